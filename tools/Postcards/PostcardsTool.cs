using Quillet.Tools.Check;
using Quillet.Tools.Levels;
using Quillet.Tools.Words;

namespace Quillet.Tools.Postcards;

/// <summary>Makes the levels of the journey, ten for each postcard.</summary>
internal static class PostcardsTool
{
    private const double ThemeWeight = 12;

    /// <summary>The second level teaches with these: pigs hide in the first and the third of them, and the second is asked for.</summary>
    private static readonly string[] guided = ["diver", "red", "dive", "ride", "drive"];

    public static int Run(string[] _)
    {
        var places = Place.Read(".");
        WriteLevels(new Lexicon(Path.Combine("tools", "Words")), places);
        PostcardConfigFile.Write(places);
        foreach (var line in new PostcardCheck().GetSummary(".")) Console.WriteLine(line);
        return 0;
    }

    /// <summary>One word leads over the square of the first pig, another over that of the second, and the word between them over neither.</summary>
    public static bool Guides(IReadOnlyList<Answer> words)
    {
        var (first, second) = (Over(1, 3), Over(3, 1));
        return first.Except(second).Any() && second.Except(first).Any() && !first.Union(second).Contains("RED");

        string[] Over(int row, int column) =>
            [.. words.Where(word => word.Cells.Any(cell => (cell.Row, cell.Column) == (row, column))).Select(static word => word.Word.ToUpperInvariant())];
    }

    private static void WriteLevels(Lexicon lexicon, Place[] places)
    {
        var maker = new LevelGenerator(lexicon, [.. places.Select(static place => place.Words)], ThemeWeight);
        var rules = new LevelRules(lexicon);
        var second = maker.Create(guided, Guides);
        foreach (var place in places)
        {
            var levels = Enumerable.Range(0, Place.Levels - (place.Number == 0 ? 1 : 0))
                .Select(index => maker.Create(Aim(place.Number, index), place.Number)).OrderBy(rules.Effort).ToList();
            if (place.Number == 0) levels.Insert(1, second);
            LevelFiles.Write(Place.PathOf(".", place), levels.Select((level, index) => level with { Number = place.Number * Place.Levels + index + 1 }));
        }
    }

    /// <summary>Each postcard asks for more than the one before it, and so do its own levels.</summary>
    private static LevelSpec Aim(int place, int index)
    {
        var way = place * 0.5 + index * 0.2;
        return new(way switch { < 1.5 => 5, < 3.6 => 6, _ => 7 }, (int)Math.Round(4.5 + way), 3, false);
    }
}
