/*
 * Checks in two stages: it first looks for days without a file, and reads the levels only if none
 * is missing. Each level then goes through the crossword rules and, on special days, a search for
 * themed words. A last pass compares the letters of all days with each other.
 */
using Quillet.Tools.Levels;
using Quillet.Tools.Words;

namespace Quillet.Tools.Check;

/// <summary>Checks the daily puzzles: one for each day of the year, all of them solvable, and themed words on special days.</summary>
internal sealed class DailyPuzzleCheck : ContentCheck
{
    public override IEnumerable<string> FindErrors(string root)
    {
        var days = Enumerable.Range(1, DailyLevels.DayCount).ToArray();
        var missing = days.Where(day => !File.Exists(Path.Combine(root, "content", DailyLevels.GetRelativePath(day)))).ToArray();
        // The checks below read the file of every day and would throw on a missing one.
        if (missing.Length > 0) return missing.Select(static day => $"day {day} has no puzzle");
        return [.. FindLevelErrors(root, days), .. FindRepeatedWheels(root, days)];
    }

    public override IEnumerable<string> GetSummary(string root)
    {
        var levels = Enumerable.Range(1, DailyLevels.DayCount).Select(day => DailyLevels.Read(root, day)).ToArray();
        // Counts levels by their number of answers, so "9 40" in the summary means that 40 levels
        // have 9 answers.
        var words = levels.CountBy(static level => level.Answers.Count).OrderBy(static count => count.Key);
        yield return $"Words: {string.Join(", ", words.Select(static count => $"{count.Key} {count.Value}"))}";
        // Days count from 1 but the array from 0, so day 45 is levels[44].
        var themedWords = DailyLevels.ReadThemes(root).Select(day => $"{day.Key} {CountThemedWords(levels[day.Key - 1], day.Value)}");
        yield return $"Themed words on special days: {string.Join(", ", themedWords)}";
    }

    private static IEnumerable<string> FindLevelErrors(string root, int[] days)
    {
        var rules = CreateRules(root);
        var themes = DailyLevels.ReadThemes(root);
        foreach (var day in days)
        {
            var level = DailyLevels.Read(root, day);
            // Ordinary days have no entry in the themes and pass null, which skips the theme
            // check.
            foreach (var error in FindPuzzleErrors(level, rules, themes.GetValueOrDefault(day))) yield return $"day {day} ({level.Letters}): {error}";
        }
    }

    /// <param name="theme">The themed words of a special day; otherwise null.</param>
    public static IEnumerable<string> FindPuzzleErrors(Level level, LevelRules rules, IReadOnlySet<string>? theme)
    {
        if (level.Words.Count is < DailyLevels.MinWords or > DailyLevels.MaxWords) yield return $"there are {level.Words.Count} words";
        foreach (var error in rules.FindCrosswordErrors(level, DailyLevels.MaxRows, DailyLevels.MaxColumns)) yield return error;
        if (theme is not null && CountThemedWords(level, theme) == 0) yield return "there is no word of its theme";
    }

    /// <summary>
    /// Sorting the letters puts wheels that differ only in order into one group, such as TEAM and
    /// MATE. Each group gives one error that names all its days.
    /// </summary>
    private static IEnumerable<string> FindRepeatedWheels(string root, int[] days) =>
        days.GroupBy(day => Spelling.SortLetters(DailyLevels.Read(root, day).Letters)).Where(static same => same.Count() > 1)
            .Select(static same => $"the days {string.Join(" and ", same)} have the same letters");

    /// <summary>
    /// Looks words up in lower case, so the themes have to be matched in that form.
    /// </summary>
    private static int CountThemedWords(Level level, IReadOnlySet<string> theme) => level.Words.Count(word => theme.Contains(word.Word.ToLowerInvariant()));
}
