namespace Quillet.Game.Blocks;

/// <summary>A glow behind the score. It appears during a streak, when the player clears lines in every round.</summary>
public sealed class StreakGlow : Node
{
    /// <summary>The glow appears when the player's streak has reached this length.</summary>
    private const int MinStreak = 3;

    private const float FadeDuration = 0.3f;

    private readonly Panel light = new("Light") { Picture = "ui/glow", Size = (620, 430), Color = "#fff3b8" };
    private readonly Particles sparks = new("Sparks")
    {
        Picture = "ui/spark", Size = (400, 60), Rate = 16, Lifetime = (0.7f, 1.3f), Speed = (90, 220), Direction = (80, 100), ParticleSize = (22, 50),
        Tints = ["#ffffff", "#fff0a8", "#ffd76b"], SizesOverLifetime = [0.3f, 1, 0],
    };

    public StreakGlow()
    {
        Name = "Streak";
        Active = false;
        Add(light);
        Add(sparks);
    }

    /// <summary>Shows or hides the glow.</summary>
    /// <param name="streak">The length of the player's streak: how many pieces have cleared lines.</param>
    /// <param name="shouldFlare">Whether the glow becomes brighter for a moment, because a line was just cleared.</param>
    public void Show(int streak, bool shouldFlare = false)
    {
        this.KillTweens();
        if (streak < MinStreak)
        {
            if (Active) this.FadeTo(0, FadeDuration).Then(() => Active = false);
            return;
        }
        Active = true;
        Alpha = 1;
        if (!shouldFlare) return;
        light.KillTweens(finish: true);
        light.PunchScale((0.5f, 0.5f), 0.6f, 1);
        sparks.Burst(24);
    }
}
