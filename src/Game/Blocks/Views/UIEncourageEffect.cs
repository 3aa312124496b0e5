using System.Globalization;

namespace Quillet.Game.Blocks;

/// <summary>Praise for a move: a word where several lines went, the points, and how long the streak is.</summary>
public sealed class UIEncourageEffect : Column
{
    private const float Seconds = 1;

    private static readonly Tone[] tones = [Theme.Coral, Theme.Gold, Theme.Gold, Theme.Green, Theme.Blue, Theme.Blue, Theme.Purple];

    /// <param name="word">Empty for none.</param>
    /// <param name="streak">0 for none.</param>
    public UIEncourageEffect(string word, int points, int streak, int colorId)
    {
        (Name, Size, Alpha) = ("Praise", (900, 320), 0);
        if (streak > 0) Add(new Caption($"Streak {streak}", 62, Theme.Purple) { Size = (700, 76) });
        if (word != "") Add(new Caption(word, 92, tones[colorId]) { Size = (860, 110) });
        if (points > 0) Add(new Caption("+" + points.ToString("N0", CultureInfo.InvariantCulture), 76, Theme.Green) { Size = (500, 90) });
    }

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
