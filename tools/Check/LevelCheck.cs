/*
 * Compares the level files with the rules of the map, and describes the whole map in text for a
 * person to judge. Both entry points load the levels through Read, which returns one list per
 * place in the order of LevelFiles.All. World and place numbers, and the exemption of the first
 * place, are worked out from positions in that array, so its order matters.
 */
using Quillet.Tools.Levels;
using Quillet.Tools.Words;

namespace Quillet.Tools.Check;

/// <summary>Checks the levels of the classic game against <see cref="LevelRules"/>.</summary>
internal sealed class LevelCheck : ContentCheck
{
    /// <summary>How many examples the summary shows in a line.</summary>
    private const int ShownExamples = 12;

    public override IEnumerable<string> FindErrors(string root)
    {
        // Absent files are reported by themselves. The levels are read and the rules applied only
        // once every path exists, because the rules need the complete map.
        var missing = LevelFiles.All.Select(place => LevelFiles.GetPath(root, place.World, place.Place)).Where(path => !File.Exists(path)).ToArray();
        return missing.Length > 0 ? missing.Select(path => $"{path} is missing") : CreateRules(root).FindErrors(Read(root));
    }

    public override IEnumerable<string> GetSummary(string root)
    {
        var lexicon = new Lexicon(Path.Combine(root, "tools", "Words"));
        var rules = new LevelRules(lexicon);
        var places = Read(root);
        Level[] levels = [.. places.SelectMany(place => place)];
        // Sorted by frequency here, so that the Take calls below pick the most frequent words.
        var answers = levels.SelectMany(level => level.Words.Select(word => word.Word)).CountBy(word => word).OrderByDescending(word => word.Value).ToArray();

        yield return $"{levels.Length} levels, {answers.Sum(word => word.Value)} answers, {answers.Length} different words";
        yield return FormatCounts("Letters on the wheel", levels.CountBy(level => level.Letters.Length).OrderBy(count => count.Key));
        yield return FormatCounts("Words by grade", answers.CountBy(word => lexicon.GetGrade(word.Key.ToLowerInvariant())).OrderBy(grade => grade.Key));
        yield return FormatCounts(
            "Words with an added S in a level", levels.CountBy(level => level.Words.Count(word => lexicon.HasAddedS(word.Word.ToLowerInvariant()))));
        yield return FormatCounts("Most frequent words", answers.Take(ShownExamples));
        yield return FormatCounts("Most frequent words of four letters or more", answers.Where(word => word.Key.Length > 3).Take(ShownExamples));
        // The first place is skipped because LevelRules doesn't demand bonus words there either.
        var bonusWords = levels.Skip(places[0].Count).Select(level => KeyValuePair.Create(level.Letters, rules.GetRemainingBonusWords(level).Count()));
        yield return FormatCounts("Fewest bonus words", bonusWords.OrderBy(level => level.Value).Take(ShownExamples));
        // The cast cuts off decimals: an effort of 17.9 is shown as 17.
        yield return FormatCounts("Hardest levels",
            levels.OrderByDescending(rules.GetEffort).Take(ShownExamples).Select(level => KeyValuePair.Create(level.Letters, (int)rules.GetEffort(level))));
        yield return FormatCounts("Percentage of less-known answers, by world",
            places.Chunk(LevelFiles.PlacesPerWorld).Index()
                .Select(world => KeyValuePair.Create(world.Index + 1, (int)Math.Round(100 * rules.GetLessKnownShare(world.Item)))));
        yield return "Difficulty, one bar for each level and one row for each place:";
        var (low, high) = (levels.Min(rules.GetEffort), levels.Max(rules.GetEffort));
        foreach (var (index, place) in places.Index())
        {
            // Effort is scaled between the easiest and the hardest level of the map. The factor
            // 7.99 instead of 8 keeps the hardest at index 7, the last bar. With efforts from 10
            // to 20, a level of 15 gives 3.995, so index 3.
            var bars = string.Concat(place.Select(level => "▁▂▃▄▅▆▇█"[(int)((rules.GetEffort(level) - low) / (high - low) * 7.99)]));
            var (world, placeOfWorld) = (index / LevelFiles.PlacesPerWorld, index % LevelFiles.PlacesPerWorld);
            yield return $"  {world + 1,2}.{placeOfWorld + 1}  {bars,-18}  {place.Average(rules.GetEffort),4:0.0}";
        }
    }

    /// <summary>
    /// Writes each pair as key, then number, in the order given, so callers sort beforehand where
    /// order matters.
    /// </summary>
    private static string FormatCounts<T>(string title, IEnumerable<KeyValuePair<T, int>> counts) =>
        $"{title}: {string.Join(", ", counts.Select(count => $"{count.Key} {count.Value}"))}";

    private static IReadOnlyList<Level>[] Read(string root) =>
        [.. LevelFiles.All.Select(place => LevelFiles.Read(LevelFiles.GetPath(root, place.World, place.Place)))];
}
