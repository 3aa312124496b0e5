/*
 * Shows the score against the target as a bar and a text. Refresh starts a tween that calls Show
 * at each step, and Show stores the number on display for the next tween to start from.
 */
using System.Globalization;

namespace Quillet.Game.Blocks;

/// <summary>A progress bar for levels in which the player must reach a score.</summary>
public sealed class UIAchieveScore : TargetView
{
    private readonly GameMode_Journey_AchieveScore mode;
    private readonly Meter progressBar = new() { Size = (330, 34), Y = -16 };
    private readonly Label text = new("Text") { TextSize = 32, Color = Color.White, Y = 20 };
    private int shownScore;
    private Tween? countTween;

    public UIAchieveScore(GameMode_Journey_AchieveScore mode)
    {
        this.mode = mode;
        Name = "AchieveScore";
        Picture = "ui/bar";
        Size = (400, 96);
        Add(progressBar);
        Add(text);
        Show(0);
    }

    public override void Refresh()
    {
        // Without this, two tweens would write the score at once. The end is capped: with a target
        // of 1000 and a progress of 1.3, counting stops at 1000.
        countTween?.Kill();
        countTween = this.TweenValue(shownScore, (int)Math.Round(Math.Min(mode.Progress, 1) * mode.Target), 0.2f, Show);
    }

    private void Show(float score)
    {
        shownScore = (int)score;
        progressBar.Value = score / mode.Target;
        text.Text = string.Create(CultureInfo.InvariantCulture, $"{shownScore:N0} / {mode.Target:N0}");
    }
}
