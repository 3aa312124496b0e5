using Quillet.Tools.Levels;
using Quillet.Tools.Words;

namespace Quillet.Tools.Check;

internal sealed class LevelCheck : ContentCheck
{
    private const int Worst = 12;

    public override IEnumerable<string> FindErrors(string root)
    {
        var missing = LevelFiles.All.Select(place => PathOf(root, place)).Where(path => !File.Exists(path)).ToArray();
        return missing.Length > 0 ? missing.Select(path => $"{path} is missing") : Rules(root).FindErrors(Read(root));
    }

    public override IEnumerable<string> GetSummary(string root)
    {
        var lexicon = new Lexicon(Path.Combine(root, "tools", "Words"));
        var rules = new LevelRules(lexicon);
        var places = Read(root);
        Level[] levels = [.. places.SelectMany(place => place)];
        var answers = levels.SelectMany(level => level.Words.Select(word => word.Word)).CountBy(word => word).OrderByDescending(word => word.Value).ToArray();

        yield return $"{levels.Length} levels, {answers.Sum(word => word.Value)} answers, {answers.Length} different words";
        yield return Line("Letters on the wheel", levels.CountBy(level => level.Letters.Length).OrderBy(count => count.Key));
        yield return Line("Words by grade", answers.CountBy(word => lexicon.GetGrade(word.Key.ToLowerInvariant())).OrderBy(grade => grade.Key));
        yield return Line("Plurals in a level", levels.CountBy(level => level.Words.Count(word => lexicon.IsPlural(word.Word.ToLowerInvariant()))));
        yield return Line("Met most often", answers.Take(Worst));
        yield return Line("The same, longer than three", answers.Where(word => word.Key.Length > 3).Take(Worst));
        var left = levels.Skip(places[0].Count).Select(level => KeyValuePair.Create(level.Letters, rules.BonusLeft(level).Count()));
        yield return Line("Fewest bonus words", left.OrderBy(level => level.Value).Take(Worst));
        yield return Line("Hardest",
            levels.OrderByDescending(rules.Effort).Take(Worst).Select(level => KeyValuePair.Create(level.Letters, (int)rules.Effort(level))));
        yield return Line("Of a hundred answers so many that fewer people know, by world",
            places.Chunk(LevelFiles.PlacesPerWorld).Index()
                .Select(world => KeyValuePair.Create(world.Index + 1, (int)Math.Round(100 * rules.LessKnownShare(world.Item)))));
        yield return "Difficulty, a bar a level and a place a row:";
        var (low, high) = (levels.Min(rules.Effort), levels.Max(rules.Effort));
        foreach (var (index, place) in places.Index())
        {
            var bars = string.Concat(place.Select(level => "▁▂▃▄▅▆▇█"[(int)((rules.Effort(level) - low) / (high - low) * 7.99)]));
            yield return $"  {index / LevelFiles.PlacesPerWorld + 1,2}.{index % LevelFiles.PlacesPerWorld + 1}  {bars,-18}  {place.Average(rules.Effort),4:0.0}";
        }
    }

    private static string Line<T>(string title, IEnumerable<KeyValuePair<T, int>> counts) =>
        $"{title}: {string.Join(", ", counts.Select(count => $"{count.Key} {count.Value}"))}";

    private static LevelRules Rules(string root) => new(new Lexicon(Path.Combine(root, "tools", "Words")));

    private static IReadOnlyList<Level>[] Read(string root) => [.. LevelFiles.All.Select(place => LevelFiles.Read(PathOf(root, place)))];

    private static string PathOf(string root, (int World, int Place) place) =>
        Path.Combine(root, "content", "level", LevelFiles.Name(place.World, place.Place) + ".json");
}
