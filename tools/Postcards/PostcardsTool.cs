using Quillet.Tools.Check;
using Quillet.Tools.Levels;
using Quillet.Tools.Words;

namespace Quillet.Tools.Postcards;

/// <summary>Generates the levels of the postcards, ten for each. Existing levels that are still valid stay as they are.</summary>
internal static class PostcardsTool
{
    private const double ThemeWeight = 12;

    /// <summary>The number of the level in which a guide explains the pigs.</summary>
    private const int GuidedLevel = 2;

    /// <summary>The words of the guided level.</summary>
    private static readonly string[] GuidedWords = ["diver", "red", "dive", "ride", "drive"];

    public static int Run(string[] _)
    {
        var places = Place.Read(".");
        WriteLevels(new Lexicon(Path.Combine("tools", "Words")), places);
        PostcardConfigFile.Write(places);
        foreach (var line in new PostcardCheck().GetSummary(".")) Console.WriteLine(line);
        return 0;
    }

    /// <summary>Whether a layout suits the guide: its two pigs sit on different words, and "red" crosses neither of their cells.</summary>
    public static bool SuitsGuide(IReadOnlyList<Answer> words)
    {
        var (first, second) = (FindWordsAt(1, 3), FindWordsAt(3, 1));
        return first.Except(second).Any() && second.Except(first).Any() && !first.Union(second).Contains("RED");

        string[] FindWordsAt(int row, int column) =>
            [.. words.Where(word => word.Cells.Any(cell => (cell.Row, cell.Column) == (row, column))).Select(static word => word.Word.ToUpperInvariant())];
    }

    private static void WriteLevels(Lexicon lexicon, Place[] places)
    {
        var generator = new LevelGenerator(lexicon, [.. places.Select(static place => place.Words)], ThemeWeight);
        var rules = new LevelRules(lexicon);
        var existingPlaces = places.Where(static place => File.Exists(Place.GetPath(".", place))).ToArray();
        foreach (var place in existingPlaces)
            foreach (var level in LevelFiles.Read(Place.GetPath(".", place)).Where(level => IsValid(level, place)))
                generator.Keep(level with { Number = GetCreationNumber(level.Number) });
        var guidedLevel = generator.TakeKeptLevel() ?? generator.Create(GuidedWords, SuitsGuide);
        foreach (var place in places)
        {
            var hasGuidedLevel = place.Number == 0;
            var newLevelCount = hasGuidedLevel ? Place.LevelsPerPlace - 1 : Place.LevelsPerPlace;
            var levels = Enumerable.Range(0, newLevelCount)
                .Select(index => generator.TakeKeptLevel() ?? generator.Create(CreateSpec(place.Number, index), place.Number)).ToList();
            // Sort only the levels of a new file. In an existing file, valid levels keep their numbers, and a new level gets the number of an invalid one.
            if (!existingPlaces.Contains(place)) levels = [.. levels.OrderBy(rules.GetEffort)];
            if (hasGuidedLevel) levels.Insert(GuidedLevel - 1, guidedLevel);
            var firstNumber = place.Number * Place.LevelsPerPlace + 1;
            LevelFiles.Write(Place.GetPath(".", place), levels.Select((level, index) => level with { Number = firstNumber + index }));
        }

        bool IsValid(Level level, Place place)
        {
            if (level.Number == GuidedLevel) return level.ConsistsOf(GuidedWords) && SuitsGuide(level.Words);
            // The levels of a postcard were sorted by effort after they had been created. This level may have been created for another index than its own.
            return Enumerable.Range(0, Place.LevelsPerPlace).Any(index => CreateSpec(place.Number, index).IsMetBy(level))
                && !PostcardCheck.FindLevelErrors(level, rules, place).Any();
        }
    }

    /// <summary>Returns when a level is created, counted from 1: the guided level comes before all others.</summary>
    private static int GetCreationNumber(int number) => number switch { < GuidedLevel => number + 1, GuidedLevel => 1, _ => number };

    /// <summary>Difficulty rises from postcard to postcard, and within each of them.</summary>
    private static LevelSpec CreateSpec(int place, int index)
    {
        var difficulty = place * 0.5 + index * 0.2;
        var letterCount = difficulty switch { < 1.5 => 5, < 3.6 => 6, _ => 7 };
        return new(letterCount, (int)Math.Round(4.5 + difficulty), MinWordLength: 3, HasCoins: false);
    }
}
