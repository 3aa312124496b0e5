using System.Globalization;

namespace Quillet.Service;

/// <summary>How far the player is in a saved game. Compares the level first, then the score, then the time of the latest gift.</summary>
/// <param name="LastGiftTime">When the player last received a gift, as Unix time in seconds; 0 if unknown.</param>
public readonly record struct Progress(int Level, int Score, long LastGiftTime) : IComparable<Progress>
{
    /// <summary>
    /// Parses the text that <see cref="ToString"/> returns. Missing or invalid numbers count as 0, because older versions don't send all of them.
    /// </summary>
    public static Progress Parse(string? text)
    {
        var numbers = Array.ConvertAll($"{text} 0 0 0".Split(' ', StringSplitOptions.RemoveEmptyEntries),
            static part => long.TryParse(part, CultureInfo.InvariantCulture, out var number) ? number : 0);
        return new((int)numbers[0], (int)numbers[1], numbers[2]);
    }

    public int CompareTo(Progress other) => (Level, Score, LastGiftTime).CompareTo((other.Level, other.Score, other.LastGiftTime));

    public override string ToString() => $"{Level} {Score} {LastGiftTime}";
}
