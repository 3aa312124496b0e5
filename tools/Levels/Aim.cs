namespace Quillet.Tools.Levels;

/// <summary>What a level should be like.</summary>
/// <param name="Shortest">The length of the shortest answer: with four, bonus words of three letters don't count either.</param>
internal sealed record Aim(int Letters, int Words, int Shortest, bool Coin)
{
    public const int FirstCoinLevel = 18, CoinStep = 5;

    /// <summary>
    /// Difficulty climbs in waves: every place starts with a rest and ends on its hardest level, with a smaller
    /// wave every six levels, while all of it rises fast through the first worlds and slowly from there.
    /// </summary>
    public static Aim Of(int world, int place, int index, int number)
    {
        var course = world * LevelFiles.Places + place;
        var sea = 0.13 + 0.4 * (1 - Math.Exp(-course / 9.0)) + 0.0028 * course;
        var way = index / (LevelFiles.Count(world, place) - 1.0);
        var swell = (0.42 - 0.18 * Math.Exp(-course / 12.0)) * (way - 0.5) + (index % 6 - 2.5) * 0.018;
        var effort = Math.Clamp(sea + swell + (place == LevelFiles.Places - 1 ? 0.04 * way : 0), 0.05, 1);
        var letters = effort switch { < 0.17 => 4, < 0.42 => 5, < 0.64 => 6, _ => 7 };
        var words = Math.Clamp((int)Math.Round(2.2 + 10 * effort), letters - 1, letters + 5);
        var shortest = world >= 2 && letters >= 6 && number % 3 == 1 ? 4 : 3;
        return new(letters, shortest == 4 ? Math.Min(words, 8) : words, shortest, IsCoin(number));
    }

    public static bool IsCoin(int number) => number >= FirstCoinLevel && (number - FirstCoinLevel) % CoinStep == 0;
}
