using Quillet.Tools.Check;

namespace Quillet.Tools.Levels;

/// <summary>The properties of a level that <see cref="LevelGenerator"/> is to create.</summary>
/// <param name="MinWordLength">The length of the shortest answer. With four, bonus words of three letters don't count either.</param>
internal sealed record LevelSpec(int LetterCount, int WordCount, int MinWordLength, bool HasCoin)
{
    /// <summary>The first level with coins, and the distance between two of them.</summary>
    public const int FirstCoinLevel = 18, CoinStep = 5;

    /// <summary>The places of the first world, where players learn the game.</summary>
    private const int BeginnerPlaces = LevelFiles.PlacesPerWorld;

    /// <summary>
    /// Returns the requirements for a level of the map. Difficulty rises in waves: every place starts easily and ends with its hardest level,
    /// with smaller waves of four to seven levels in between. The easy levels get harder from place to place, too.
    /// </summary>
    public static LevelSpec For(int world, int place, int index, int number)
    {
        if (number == LevelRules.HintLesson) return new(6, LevelRules.FewestWordsOfHintLesson, 3, false);
        var placeNumber = world * LevelFiles.PlacesPerWorld + place;
        var waveLength = 4 + placeNumber % 4;
        // Both run from 0 to 1: over the levels of the place, and over those of a wave.
        var placeProgress = index / (LevelFiles.GetLevelCount(world, place) - 1.0);
        var waveProgress = index % waveLength / (waveLength - 1.0);
        if (world >= LevelFiles.ClimbingWorlds) return AfterClimb(placeProgress * 0.6 + waveProgress * 0.4, number);

        // The average effort of the place, and how much it rises from the first level to the last.
        double average, rise;
        if (placeNumber < BeginnerPlaces)
        {
            average = 0.15 + 0.38 * (1 - Math.Exp(-placeNumber / 7.0)) + 0.0028 * placeNumber;
            rise = 0.42 - 0.26 * Math.Exp(-placeNumber / 8.0);
        }
        else
        {
            var climb = (placeNumber - BeginnerPlaces) / (LevelFiles.ClimbingWorlds * LevelFiles.PlacesPerWorld - 1.0 - BeginnerPlaces);
            average = 0.36 + 0.53 * Math.Pow(climb, 0.66);
            rise = 0.28 - 0.11 * climb;
        }
        var deviation = rise * (placeProgress - 0.5) + (waveProgress - 0.5) * 0.1;
        var isLastPlace = place == LevelFiles.PlacesPerWorld - 1;
        var effort = Math.Clamp(average + deviation + (isLastPlace ? 0.04 * placeProgress : 0), 0.05, 1);
        var letters = Math.Max(effort switch { < 0.17 => 4, < 0.42 => 5, < 0.64 => 6, _ => 7 }, LevelRules.FewestLetters(number));
        var words = Math.Clamp((int)Math.Round(2.1 + 10.8 * effort), letters - 1, letters + 5);
        var shortest = world >= 2 && letters >= 6 && number % 3 == 1 ? 4 : 3;
        return new(letters, shortest == 4 ? Math.Min(words, 8 + world / 4) : words, shortest, IsCoin(number));
    }

    public static bool IsCoin(int number) => number >= FirstCoinLevel && (number - FirstCoinLevel) % CoinStep == 0;

    /// <summary>After the climbing worlds, levels still have the same waves, but no place is harder than another.</summary>
    private static LevelSpec AfterClimb(double effort, int number) =>
        new(LevelRules.MinLettersAfterClimb + (effort < 0.5 ? 0 : 1), LevelRules.MinWordsAfterClimb + (int)(effort * 2.5), 3, IsCoin(number));
}
