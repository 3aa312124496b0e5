/*
 * Throws petals upwards in a fan and lets gravity pull them down; the constructor holds all
 * settings.
 */
namespace Quillet.Game;

/// <summary>Petals that rain down after a win. Start the effect with <c>petals.Burst(60)</c>.</summary>
public sealed class Petals : Particles
{
    public Petals()
    {
        Name = "Petals";
        Picture = "ui/petal";
        Size = (460, 40);
        IgnoresLayout = true;
        Lifetime = (2, 3.4f);
        Speed = (300, 950);
        Direction = (35, 145);
        Gravity = (0, -620);
        Drag = 0.9f;
        Spin = (-200, 200);
        Tumble = (0.5f, 2);
        ParticleSize = (20, 34);
        Tints = ["#ff9cc0", "#ffd1e0", "#ff7d9c", "#ffe08a"];
        // White leaves the tints as they are; the clear last entry fades each petal out.
        ColorsOverLifetime = [Color.White, Color.White, Color.White, Color.Clear];
    }
}
