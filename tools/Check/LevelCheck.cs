using Quillet.Tools.Levels;
using Quillet.Tools.Words;

namespace Quillet.Tools.Check;

internal sealed class LevelCheck : ContentCheck
{
    public override IEnumerable<string> Breaks(string root)
    {
        var missing = LevelFiles.All.Select(place => PathOf(root, place)).Where(path => !File.Exists(path)).ToArray();
        return missing.Length > 0 ? missing.Select(path => $"{path} is missing") : Rules(root).Breaks(Read(root));
    }

    public override IEnumerable<string> Report(string root)
    {
        var lexicon = new Lexicon(Path.Combine(root, "tools", "Words"));
        var rules = new LevelRules(lexicon);
        var places = Read(root);
        Level[] levels = [.. places.SelectMany(place => place)];
        var answers = levels.SelectMany(level => level.Words.Select(word => word.Word)).CountBy(word => word).OrderByDescending(word => word.Value).ToArray();
        var left = levels.Select(level => (level, Count: rules.BonusLeft(level).Count())).ToArray();

        yield return $"{levels.Length} levels, {answers.Sum(word => word.Value)} answers, {answers.Length} different words, {levels.Count(level => level.Words[^1].Coin)} coin levels";
        yield return $"Wheels: {string.Join(", ", levels.CountBy(level => level.Letters.Length).OrderBy(count => count.Key).Select(count => $"{count.Value} of {count.Key} letters"))}";
        yield return $"Grades of answers: {string.Join(", ", answers.GroupBy(word => lexicon.GradeOf(word.Key.ToLowerInvariant())).OrderBy(grade => grade.Key).Select(grade => $"{grade.Count()} of {grade.Key}"))}";
        yield return "";
        yield return "Difficulty, a bar a level and a place a row:";
        var (low, high) = (levels.Min(rules.Effort), levels.Max(rules.Effort));
        foreach (var (index, place) in places.Index())
            yield return $"  {index / LevelFiles.Places + 1,2}.{index % LevelFiles.Places + 1}  {string.Concat(place.Select(level => "▁▂▃▄▅▆▇█"[(int)((rules.Effort(level) - low) / (high - low) * 7.99)])),-18}  {place.Average(rules.Effort),5:0.0}";
        yield return "";
        yield return $"Met most often: {string.Join(' ', answers.Take(12).Select(word => $"{word.Key} {word.Value}"))}";
        yield return $"Of four letters or more: {string.Join(' ', answers.Where(word => word.Key.Length > 3).Take(12).Select(word => $"{word.Key} {word.Value}"))}";
        yield return $"Fewest bonus words: {string.Join(' ', left.Where(level => level.level.Number > LevelFiles.Count(0, 0)).OrderBy(level => level.Count).Take(12).Select(level => $"{level.level.Letters} {level.Count}"))}";
        yield return $"Hardest: {string.Join(' ', levels.OrderByDescending(rules.Effort).Take(8).Select(level => $"{level.Letters} {rules.Effort(level):0.0}"))}";
    }

    private static LevelRules Rules(string root) => new(new Lexicon(Path.Combine(root, "tools", "Words")));

    private static IReadOnlyList<Level>[] Read(string root) => [.. LevelFiles.All.Select(place => LevelFiles.Read(PathOf(root, place)))];

    private static string PathOf(string root, (int World, int Place) place) =>
        Path.Combine(root, "content", "level", LevelFiles.Name(place.World, place.Place) + ".json");
}
