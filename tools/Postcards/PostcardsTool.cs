using Quillet.Tools.Check;
using Quillet.Tools.Levels;
using Quillet.Tools.Words;

namespace Quillet.Tools.Postcards;

/// <summary>Generates the levels of the postcards, ten for each.</summary>
internal static class PostcardsTool
{
    private const double ThemeWeight = 12;

    /// <summary>The words of the second level, in which a guide explains the pigs.</summary>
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
        var guidedLevel = generator.Create(GuidedWords, SuitsGuide);
        foreach (var place in places)
        {
            var hasGuidedLevel = place.Number == 0;
            var newLevelCount = hasGuidedLevel ? Place.LevelsPerPlace - 1 : Place.LevelsPerPlace;
            var levels = Enumerable.Range(0, newLevelCount).Select(index => generator.Create(CreateSpec(place.Number, index), place.Number))
                .OrderBy(rules.GetEffort).ToList();
            if (hasGuidedLevel) levels.Insert(1, guidedLevel);
            var firstNumber = place.Number * Place.LevelsPerPlace + 1;
            LevelFiles.Write(Place.GetPath(".", place), levels.Select((level, index) => level with { Number = firstNumber + index }));
        }
    }

    /// <summary>Difficulty rises from postcard to postcard, and within each of them.</summary>
    private static LevelSpec CreateSpec(int place, int index)
    {
        var difficulty = place * 0.5 + index * 0.2;
        var letterCount = difficulty switch { < 1.5 => 5, < 3.6 => 6, _ => 7 };
        return new(letterCount, (int)Math.Round(4.5 + difficulty), MinWordLength: 3, HasCoins: false);
    }
}
