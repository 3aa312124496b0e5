using Quillet.Tools.Levels;
using Quillet.Tools.Words;

namespace Quillet.Tools.Check;

/// <summary>There is a puzzle for each day of any year, each can be won, and special days hold words of their own.</summary>
internal sealed class DailyPuzzleCheck : ContentCheck
{
    public override IEnumerable<string> FindErrors(string root)
    {
        var days = Enumerable.Range(1, DailyLevels.Days).ToArray();
        var missing = days.Where(day => !File.Exists(Path.Combine(root, "content", DailyLevels.NameOf(day)))).ToArray();
        return missing.Length > 0 ? missing.Select(static day => $"day {day} has no puzzle") : [.. Judge(root, days), .. Repeats(root, days)];
    }

    public override IEnumerable<string> GetSummary(string root)
    {
        var levels = Enumerable.Range(1, DailyLevels.Days).Select(day => DailyLevels.Read(root, day)).ToArray();
        var words = levels.CountBy(static level => level.Answers.Count).OrderBy(static count => count.Key);
        yield return $"Words: {string.Join(", ", words.Select(static count => $"{count.Key} {count.Value}"))}";
        yield return $"Special days: {string.Join(", ", DailyLevels.Themes(root).Select(day => $"{day.Key} {Themed(levels[day.Key - 1], day.Value)}"))}";
    }

    private static IEnumerable<string> Judge(string root, int[] days)
    {
        var rules = new LevelRules(new Lexicon(Path.Combine(root, "tools", "Words")));
        var themes = DailyLevels.Themes(root);
        foreach (var day in days)
        {
            var level = DailyLevels.Read(root, day);
            if (level.Words.Count is < DailyLevels.FewestWords or > DailyLevels.MostWords) yield return $"day {day} has {level.Words.Count} words";
            foreach (var text in rules.FindCrosswordErrors(level, DailyLevels.MostRows, DailyLevels.MostColumns)) yield return $"day {day} ({level.Letters}): {text}";
            if (themes.TryGetValue(day, out var theme) && Themed(level, theme) == 0) yield return $"day {day} has no word of its own";
        }
    }

    private static IEnumerable<string> Repeats(string root, int[] days) =>
        days.GroupBy(day => Spelling.Sorted(DailyLevels.Read(root, day).Letters)).Where(static same => same.Count() > 1)
            .Select(static same => $"the days {string.Join(" and ", same)} have the same letters");

    private static int Themed(Level level, IReadOnlySet<string> theme) => level.Words.Count(word => theme.Contains(word.Word.ToLowerInvariant()));
}
