/*
 * Shows three particle effects around a gift: snow and sparks flow at a steady rate, and confetti
 * comes in bursts. The confetti has its own variable in `Create` because the button and the
 * component `CallAfterStart` both call `Burst` on the same instance.
 */
using static Quillet.Engine.Theme;

namespace Quillet.Desktop;

internal static class ParticleExample
{
    public static Node Create()
    {
        // Sets no `Rate`, unlike the other two effects: the particles are requested by `Burst`, 80
        // at a time. The directions 45 to 135 lie around 90, upwards, and the negative gravity
        // pulls the confetti back down.
        var confetti = new Particles
        {
            Picture = "ui/confetti", Y = 250, Lifetime = (2, 3), Speed = (300, 900), Direction = (45, 135), Gravity = (0, -900), Drag = 0.8f,
            Spin = (-200, 200), Tumble = (0.5f, 2), Tints = [Coral, Gold, Blue, Green, Purple], ColorsOverLifetime = [Color.White, Color.White, Color.Clear],
        };
        return new Node
        {
            Anchor = Anchor.Fill,
            Children = [
                new Particles
                {
                    Picture = "ui/snowflake", Anchor = Anchor.TopRow, Rate = 12, Lifetime = 9, Speed = (90, 160), Direction = (260, 280),
                    ParticleSize = (14, 34), Spin = (-60, 60), ColorsOverLifetime = [Color.White, Color.White, Color.Clear],
                },
                new Particles
                {
                    Picture = "ui/spark", Y = 120, Rate = 30, Lifetime = (0.5f, 1), Speed = (60, 260), ParticleSize = (20, 50),
                    Tints = ["#fff3b0", "#ffd76b"], SizesOverLifetime = [0, 1, 0],
                },
                new Panel { Picture = "ui/icon-gift", Size = (200, 200), Y = 100 },
                confetti,
                new Button(Green, "Again") { Y = -250, Click = () => confetti.Burst(80) },
            ],
            Components = [new CallAfterStart(() => confetti.Burst(80))],
        };
    }

    private sealed class CallAfterStart(Action call) : Component
    {
        /// <summary>
        /// The 0.6 seconds count from the start of the component, not from its construction.
        /// </summary>
        protected override void OnStart() => After(0.6f, call);
    }
}
