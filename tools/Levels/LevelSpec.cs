using Quillet.Tools.Check;

namespace Quillet.Tools.Levels;

/// <summary>What a level should be like.</summary>
/// <param name="MinWordLength">The length of the shortest answer: with four, bonus words of three letters don't count either.</param>
internal sealed record LevelSpec(int LetterCount, int WordCount, int MinWordLength, bool HasCoin)
{
    public const int FirstCoinLevel = 18, CoinStep = 5;

    /// <summary>The places of the first world, on which the game is learned.</summary>
    private const int Beginners = LevelFiles.PlacesPerWorld;

    /// <summary>
    /// Difficulty climbs in waves: every place starts with a rest and ends on its hardest level, with smaller waves
    /// of four to seven levels in between. The rests rise too, so that no place begins as easily as one long before it.
    /// </summary>
    public static LevelSpec For(int world, int place, int index, int number)
    {
        if (number == LevelRules.HintLesson) return new(6, LevelRules.FewestWordsOfHintLesson, 3, false);
        var course = world * LevelFiles.PlacesPerWorld + place;
        var ripple = 4 + course % 4;
        var (way, crest) = (index / (LevelFiles.GetLevelCount(world, place) - 1.0), index % ripple / (ripple - 1.0));
        if (world >= LevelFiles.ClimbingWorlds) return Above(way * 0.6 + crest * 0.4, number);
        var (sea, wave) = (0.15 + 0.38 * (1 - Math.Exp(-course / 7.0)) + 0.0028 * course, 0.42 - 0.26 * Math.Exp(-course / 8.0));
        if (course >= Beginners)
        {
            var far = (course - Beginners) / (LevelFiles.ClimbingWorlds * LevelFiles.PlacesPerWorld - 1.0 - Beginners);
            (sea, wave) = (0.36 + 0.53 * Math.Pow(far, 0.66), 0.28 - 0.11 * far);
        }
        var swell = wave * (way - 0.5) + (crest - 0.5) * 0.1;
        var effort = Math.Clamp(sea + swell + (place == LevelFiles.PlacesPerWorld - 1 ? 0.04 * way : 0), 0.05, 1);
        var letters = Math.Max(effort switch { < 0.17 => 4, < 0.42 => 5, < 0.64 => 6, _ => 7 }, LevelRules.FewestLetters(number));
        var words = Math.Clamp((int)Math.Round(2.1 + 10.8 * effort), letters - 1, letters + 5);
        var shortest = world >= 2 && letters >= 6 && number % 3 == 1 ? 4 : 3;
        return new(letters, shortest == 4 ? Math.Min(words, 8 + world / 4) : words, shortest, IsCoin(number));
    }

    public static bool IsCoin(int number) => number >= FirstCoinLevel && (number - FirstCoinLevel) % CoinStep == 0;

    /// <summary>Behind the climb the same waves go on, and no place is harder than another.</summary>
    private static LevelSpec Above(double effort, int number) =>
        new(LevelRules.MinLettersAfterClimb + (effort < 0.5 ? 0 : 1), LevelRules.MinWordsAfterClimb + (int)(effort * 2.5), 3, IsCoin(number));
}
