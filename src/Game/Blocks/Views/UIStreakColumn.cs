namespace Quillet.Game.Blocks;

/// <summary>Glows behind the score as long as a streak runs, and flares up with each line.</summary>
public sealed class UIStreakColumn : Node
{
    /// <summary>A streak has to be longer.</summary>
    private const int From = 2;
    private const float FadeTime = 0.3f;

    private static readonly Vec2 column = (620, 430);

    private readonly Panel light = new("Light") { Picture = "ui/glow", Size = column, Color = "#fff3b8" };
    private readonly Particles sparks = new("Sparks")
    {
        Picture = "ui/spark", Size = (400, 60), Rate = 16, Lifetime = (0.7f, 1.3f), Speed = (90, 220), Direction = (80, 100), PieceSize = (22, 50),
        Tints = ["#ffffff", "#fff0a8", "#ffd76b"], SizesOverLifetime = [0.3f, 1, 0],
    };

    public UIStreakColumn()
    {
        (Name, Active) = ("Streak", false);
        Add(light);
        Add(sparks);
    }

    /// <param name="flares">Whether a line has just gone.</param>
    public void Show(int streak, bool flares = false)
    {
        this.KillTweens();
        if (streak <= From)
        {
            if (Active) this.FadeTo(0, FadeTime).Then(() => Active = false);
            return;
        }
        (Active, Alpha) = (true, 1);
        if (!flares) return;
        light.KillTweens(finish: true);
        light.PunchScale((0.5f, 0.5f), 0.6f, 1);
        sparks.Burst(24);
    }
}
