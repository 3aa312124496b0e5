using System.Globalization;

namespace Quillet.Game.Blocks;

/// <summary>Praise for a move: a word where several lines went, the points, and how long the streak is.</summary>
public sealed class UIEncourageEffect : Column
{
    private const float Seconds = 1;
    /// <summary>From so many lines at once on there are four stars and not two.</summary>
    private const int ManyStars = 4;
    /// <summary>The first time that lines follow each other, a streak has no number yet.</summary>
    private const int FirstStreak = 2;

    private static readonly Tone[] tones = [Theme.Coral, Theme.Gold, Theme.Gold, Theme.Green, Theme.Blue, Theme.Blue, Theme.Purple];

    private static readonly Color[] lights = ["#ff9999", "#ffb380", "#ffe6b3", "#b3ffb3", "#b3e6ff", "#66b3ff", "#b3ccff"];

    /// <param name="word">Empty for none.</param>
    /// <param name="lines">How many went at once.</param>
    /// <param name="streak">So many placements in a row have erased something.</param>
    public UIEncourageEffect(string word, int points, int streak, int colorId, int lines = 0)
    {
        (Name, Size, Alpha) = ("Praise", (900, 320), 0);
        if (streak >= FirstStreak) Add(new Caption(streak == FirstStreak ? "Streak!" : $"Streak {streak - 1}", 62, Theme.Purple) { Size = (700, 76) });
        if (word != "") Add(new Row
        {
            FitWidth = true, FitHeight = true, Spacing = 8,
            Children = [.. Stars(colorId, lines), new Caption(word, 104, tones[colorId]), .. Stars(colorId, lines).Reverse()],
        });
        if (points > 0) Add(new Caption("+" + points.ToString("N0", CultureInfo.InvariantCulture), 76, Theme.Green) { Size = (500, 90) });
    }

    private static Panel[] Stars(int colorId, int lines) =>
        [.. (lines < ManyStars ? new[] { 64 } : [44, 64])
            .Select(size => new Panel("Star") { Picture = "ui/star", Size = (size, size), Color = lights[colorId] })];

    public void Play(float delay)
    {
        Scale = (0.4f, 0.4f);
        new Sequence(this)
            .Insert(delay, this.FadeTo(1, 0.12f))
            .Insert(delay, this.ScaleTo(1, 0.3f).Ease(Ease.BackOut))
            .Insert(delay + Seconds, this.FadeTo(0, 0.25f))
            .Insert(delay + Seconds, this.MoveYTo(Y + 60, 0.25f))
            .Then(Destroy);
    }
}
