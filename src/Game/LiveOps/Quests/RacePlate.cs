/*
 * Fills the golden plate anew for each reward. RaceTrack calls ShowReward at the start and
 * whenever the plate moves on, Celebrate when the shown step is reached, and FadeOut once no step
 * is open. Celebrate adds to the existing content, and the next ShowReward or FadeOut clears it.
 */
namespace Quillet.Game;

/// <summary>The golden plate on the race track. It shows the next reward, and how many wins it takes.</summary>
internal sealed class RacePlate : Panel
{
    private static readonly Color TextColor = "#5f3307";

    public RacePlate()
    {
        Name = "Next";
        Picture = "gifts/next";
        Size = (748, 248);
    }

    public static string FormatWins(int count) => count == 1 ? "1 win" : $"{count} wins";

    public void ShowReward(ActivityItemGearData step)
    {
        DestroyChildrenNow();
        Add(new Label { Text = FormatWins(step.TargetCount), TextSize = 66, MinTextSize = 40, Size = (270, 90), Color = TextColor, X = -164 });
        Add(new Particles
        {
            Picture = "ui/spark", Size = (230, 130), X = 126, Rate = 3, Lifetime = (0.6f, 1.3f), Speed = 0, ParticleSize = (14, 34),
            ColorsOverLifetime = [Color.Clear, Color.White, Color.Clear],
        });
        var prizes = step.Gift.Prizes.ToList();
        // Several prizes share the row at 60%: icons shrink from 124 to 74.4, and text from 64 to
        // 38.4.
        var scale = prizes.Count > 1 ? 0.6f : 1;
        var row = Add(new Row { FitWidth = true, FitHeight = true, Spacing = 12 * scale, X = 154 });
        foreach (var prize in prizes)
        {
            row.Add(new Panel { Picture = prize.Icon, Size = Vec2.One * 124 * scale });
            row.Add(new Label { Text = prize.ShortText, TextSize = 64 * scale, Color = TextColor });
        }
        row.Scale = Vec2.One * 0.6f;
        row.ScaleTo(1, RaceTrack.MoveDuration).Ease(Ease.BackOut);
    }

    /// <summary>Shows that there is no next reward.</summary>
    public void FadeOut()
    {
        DestroyChildrenNow();
        // Ends halfway through the move, so RaceTrack still updates the scenery afterwards.
        // RaceScenery shows its items fully only when the plate's Alpha is 0.
        this.FadeTo(0, RaceTrack.MoveDuration / 2);
    }

    /// <summary>Shows that the player has reached the reward.</summary>
    public void Celebrate()
    {
        Add(new CheckMark(72) { Position = (296, 62) }).PunchScale((0.4f, 0.4f), RaceTrack.CheerDuration, 2);
        // The particles come from ShowReward; without them, nothing bursts.
        FindDeep<Particles>()?.Burst(24);
    }
}
