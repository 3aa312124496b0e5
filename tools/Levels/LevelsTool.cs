/*
 * Rebuilds the bonus word lists and then each level file of the map, sharing one lexicon between
 * both steps. For the levels, the requirements for the whole map are computed first, then the
 * levels on disk that still meet them are handed to the generator. Only after that does the
 * writing loop go through the places in playing order, taking a kept level where the generator
 * offers one and creating a new one otherwise. Paths are relative, so it has to run from the root
 * of the repository.
 */
using Newtonsoft.Json;
using Quillet.Game;
using Quillet.Tools.Check;
using Quillet.Tools.Words;

namespace Quillet.Tools.Levels;

/// <summary>
/// Generates the levels of the classic game and the lists of bonus words. Existing levels that are still valid stay as they are. If there are none, the
/// same sources always produce the same files.
/// </summary>
internal static class LevelsTool
{
    private const double UnfamiliarWordWeight = 0.45;

    public static int Run(string[] _)
    {
        var lexicon = new Lexicon(Path.Combine("tools", "Words"));
        WriteBonusWords(lexicon);
        WriteLevels(lexicon);
        return 0;
    }

    private static void WriteBonusWords(Lexicon lexicon)
    {
        var folder = Path.Combine("content", "extraword");
        // One file per word length, so a length without words gets no file, and an older file for
        // it stays. Ordinal order keeps the output the same whatever the culture of the machine.
        foreach (var list in lexicon.BonusWords.GroupBy(word => word.Length))
            File.WriteAllText(Path.Combine(folder, $"{list.Key}.json"), JsonConvert.SerializeObject(list.Order(StringComparer.Ordinal)) + "\n");
    }

    private static void WriteLevels(Lexicon lexicon)
    {
        var landThemes = ReadLines("themes.txt").Select(line => line.Split(' ').ToHashSet()).ToArray();
        // The line order in themes.txt matters: a world takes the line at the land index of its
        // first place.
        var themes = Enumerable.Range(0, LevelFiles.WorldCount).Select(world => landThemes[new WorldResLocation(world, 0).LandIndex]).ToArray();
        var firstLevels = ReadLines("opening.txt").Select(line => line.Split(' ')).ToArray();
        var specs = CreateSpecs();
        var rules = new LevelRules(lexicon);
        var generator = new LevelGenerator(lexicon, themes, unfamiliarWordWeight: UnfamiliarWordWeight);
        var paths = LevelFiles.All.Select(static place => LevelFiles.GetPath(".", place.World, place.Place));
        // This has to finish before the loop below, which overwrites the same files.
        foreach (var level in paths.Where(File.Exists).SelectMany(LevelFiles.Read).Where(IsValid)) generator.Keep(level);
        var number = 0;
        foreach (var (world, place) in LevelFiles.All)
        {
            var levels = new Level[LevelFiles.GetLevelCount(world, place)];
            for (var index = 0; index < levels.Length; index++)
            {
                number++;
                // The opening levels come from fixed words, the others from a spec. As index
                // restarts in each place while number runs on, opening.txt must not have more
                // lines than the first place has levels.
                levels[index] = generator.TakeKeptLevel()
                    ?? (number <= firstLevels.Length ? generator.Create(firstLevels[index]) : generator.Create(specs[number - 1], world));
            }
            LevelFiles.Write(LevelFiles.GetPath(".", world, place), levels);
            Console.WriteLine($"{LevelFiles.GetName(world, place),-12} {levels.Length} levels, up to {levels.Max(level => level.Answers.Count)} words");
        }

        bool IsValid(Level level)
        {
            var index = level.Number - 1;
            // The range check comes first because specs[index] below would throw for a level
            // beyond the end of the map.
            if (index >= specs.Length || rules.FindLevelErrors(level, index).Any()) return false;
            return index < firstLevels.Length ? level.ConsistsOf(firstLevels[index]) : specs[index].IsMetBy(level);
        }
    }

    /// <summary>Returns the requirements for all levels of the map, in playing order.</summary>
    private static LevelSpec[] CreateSpecs()
    {
        var levels = from place in LevelFiles.All
                     from index in Enumerable.Range(0, LevelFiles.GetLevelCount(place.World, place.Place))
                     select (place.World, place.Place, Index: index);
        // Here i counts across places: if the first place had 10 levels, index 0 of the second
        // would get number 11.
        return [.. levels.Select(static (level, i) => LevelSpec.CreateForMap(level.World, level.Place, level.Index, number: i + 1))];
    }

    /// <summary>
    /// Skipped lines don't count, so comments and blank lines in a file don't shift the positions
    /// that callers index by.
    /// </summary>
    private static IEnumerable<string> ReadLines(string name) =>
        File.ReadLines(Path.Combine("tools", "Levels", name)).Where(line => line != "" && !line.StartsWith('#'));
}
