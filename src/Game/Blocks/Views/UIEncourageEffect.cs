using System.Globalization;

namespace Quillet.Game.Blocks;

/// <summary>
/// Praises the player for clearing lines. Shows the points, the length of the streak, and a word such as "Great" if several lines were cleared at
/// once.
/// </summary>
public sealed class UIEncourageEffect : Column
{
    private const float DurationSeconds = 1;

    /// <summary>If at least this number of lines were cleared at once, there are two stars on each side of the word instead of one.</summary>
    private const int TwoStarsLines = 4;

    /// <summary>The text "Streak!" appears when the player's streak has reached this length.</summary>
    private const int MinStreak = 2;

    // The colours of the word and the stars. The index is the colour of the piece.
    private static readonly Tone[] WordTones = [Theme.Coral, Theme.Gold, Theme.Gold, Theme.Green, Theme.Blue, Theme.Blue, Theme.Purple];
    private static readonly Color[] StarColors = ["#ff9999", "#ffb380", "#ffe6b3", "#b3ffb3", "#b3e6ff", "#66b3ff", "#b3ccff"];

    /// <param name="word">The word that praises the player, or empty for none.</param>
    /// <param name="streak">The length of the player's streak: how many pieces have cleared lines.</param>
    /// <param name="lines">The number of lines that the last piece has cleared.</param>
    public UIEncourageEffect(string word, int points, int streak, int colorId, int lines = 0)
    {
        Name = "Praise";
        Size = (900, 320);
        Alpha = 0;
        if (streak >= MinStreak) Add(new Caption(streak == MinStreak ? "Streak!" : $"Streak {streak - 1}", 62, Theme.Purple) { Size = (700, 76) });
        if (word != "") Add(new Row
        {
            FitWidth = true, FitHeight = true, Spacing = 8,
            Children = [.. CreateStars(colorId, lines), new Caption(word, 104, WordTones[colorId]), .. CreateStars(colorId, lines).Reverse()],
        });
        if (points > 0) Add(new Caption("+" + points.ToString("N0", CultureInfo.InvariantCulture), 76, Theme.Green) { Size = (500, 90) });
    }

    private static Panel[] CreateStars(int colorId, int lines)
    {
        int[] sizes = lines < TwoStarsLines ? [64] : [44, 64];
        return Array.ConvertAll(sizes, size => new Panel("Star") { Picture = "ui/star", Size = (size, size), Color = StarColors[colorId] });
    }

    public void Play(float delay)
    {
        Scale = (0.4f, 0.4f);
        new Sequence(this)
            .Insert(delay, this.FadeTo(1, 0.12f))
            .Insert(delay, this.ScaleTo(1, 0.3f).Ease(Ease.BackOut))
            .Insert(delay + DurationSeconds, this.FadeTo(0, 0.25f))
            .Insert(delay + DurationSeconds, this.MoveYTo(Y + 60, 0.25f))
            .Then(Destroy);
    }
}
