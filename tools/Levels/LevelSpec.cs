using Quillet.Tools.Check;

namespace Quillet.Tools.Levels;

/// <summary>The properties of a level that <see cref="LevelGenerator"/> is to create.</summary>
/// <param name="MinWordLength">The length of the shortest answer. With four, bonus words of three letters don't count either.</param>
internal sealed record LevelSpec(int LetterCount, int WordCount, int MinWordLength, bool HasCoins)
{
    /// <summary>The first level with coins, and the distance between two of them.</summary>
    public const int FirstCoinLevel = 18, CoinInterval = 5;

    /// <summary>The places of the first world, where players learn the game.</summary>
    private const int BeginnerPlaces = LevelFiles.PlacesPerWorld;

    /// <summary>
    /// Returns the requirements for a level of the map. Difficulty rises in waves: every place starts easily and ends with its hardest level,
    /// with smaller waves of four to seven levels in between. The easy levels get harder from place to place, too.
    /// </summary>
    public static LevelSpec CreateForMap(int world, int place, int index, int number)
    {
        if (number == LevelRules.HintTutorialLevel) return new(LetterCount: 6, LevelRules.MinHintTutorialWords, MinWordLength: 3, HasCoins: false);
        var placeNumber = world * LevelFiles.PlacesPerWorld + place;
        var waveLength = 4 + placeNumber % 4;
        // Both run from 0 to 1: over the levels of the place, and over those of a wave.
        var placeProgress = index / (LevelFiles.GetLevelCount(world, place) - 1.0);
        var waveProgress = index % waveLength / (waveLength - 1.0);
        if (world >= LevelFiles.ClimbingWorlds) return CreateAfterClimb(placeProgress * 0.6 + waveProgress * 0.4, number);

        var (averageEffort, effortRise) = GetPlaceEffort(placeNumber);
        var deviation = effortRise * (placeProgress - 0.5) + (waveProgress - 0.5) * 0.1;
        // The last place of a world ends a little harder than others.
        var isLastPlace = place == LevelFiles.PlacesPerWorld - 1;
        var effort = Math.Clamp(averageEffort + deviation + (isLastPlace ? 0.04 * placeProgress : 0), 0.05, 1);
        var letterCount = Math.Max(effort switch { < 0.17 => 4, < 0.42 => 5, < 0.64 => 6, _ => 7 }, LevelRules.GetMinLetters(number));
        var wordCount = Math.Clamp((int)Math.Round(2.1 + 10.8 * effort), letterCount - 1, letterCount + 5);
        // From the third world on, every third level with a large wheel has fewer words, and none of three letters.
        var hasOnlyLongWords = world >= 2 && letterCount >= 6 && number % 3 == 1;
        return hasOnlyLongWords
            ? new(letterCount, Math.Min(wordCount, 8 + world / 4), MinWordLength: 4, IsCoinLevel(number))
            : new(letterCount, wordCount, MinWordLength: 3, IsCoinLevel(number));
    }

    public bool IsMetBy(Level level) =>
        level.Letters.Length == LetterCount && level.Words.Count == WordCount && level.Words.Min(static word => word.Word.Length) == MinWordLength
        && level.Words[^1].HasCoins == HasCoins;

    public static bool IsCoinLevel(int number) => number >= FirstCoinLevel && (number - FirstCoinLevel) % CoinInterval == 0;

    /// <summary>Returns the average effort of a place, from 0 to 1, and how much the effort rises from its first level to the last.</summary>
    private static (double Average, double Rise) GetPlaceEffort(int placeNumber)
    {
        if (placeNumber < BeginnerPlaces)
        {
            return (0.15 + 0.38 * (1 - Math.Exp(-placeNumber / 7.0)) + 0.0028 * placeNumber, 0.42 - 0.26 * Math.Exp(-placeNumber / 8.0));
        }
        // From 0 at the first place after those for beginners to 1 at the last climbing one.
        var climb = (placeNumber - BeginnerPlaces) / (LevelFiles.ClimbingWorlds * LevelFiles.PlacesPerWorld - 1.0 - BeginnerPlaces);
        return (0.36 + 0.53 * Math.Pow(climb, 0.66), 0.28 - 0.11 * climb);
    }

    /// <summary>After the climbing worlds, levels still have the same waves, but no place is harder than another.</summary>
    private static LevelSpec CreateAfterClimb(double effort, int number)
    {
        var letterCount = LevelRules.MinLettersAfterClimb + (effort < 0.5 ? 0 : 1);
        var wordCount = LevelRules.MinWordsAfterClimb + (int)(effort * 2.5);
        return new(letterCount, wordCount, MinWordLength: 3, IsCoinLevel(number));
    }
}
