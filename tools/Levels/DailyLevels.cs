using Newtonsoft.Json;
using Quillet.Tools.Check;
using Quillet.Tools.Words;

namespace Quillet.Tools.Levels;

/// <summary>
/// The daily puzzles. Their files are numbered by the day of the year. From March on, a date has different numbers in leap years and other
/// years, so themed words for a date go into both puzzles.
/// </summary>
public static class DailyLevels
{
    public const int DayCount = 366, MinWords = 7, MaxWords = 18, MaxRows = 10, MaxColumns = 10;

    private const int CommonYear = 2026, LeapYear = 2028;
    private const double ThemeWeight = 30;

    /// <summary>The intended number of words for seven successive puzzles. They mostly get harder.</summary>
    private static readonly int[] WordCounts = [8, 9, 11, 10, 12, 13, 15];

    public static string GetRelativePath(int day) => Path.Combine("dailylevel", $"daily_level_{day}.json");

    public static Level Read(string root, int day) =>
        JsonConvert.DeserializeObject<Level>(File.ReadAllText(Path.Combine(root, "content", GetRelativePath(day))))!;

    /// <summary>
    /// Returns the themed words of special days, by the day of the year. Each line of the file contains the month, the day, the number of days before and
    /// after it with the same theme, and the words.
    /// </summary>
    public static IReadOnlyDictionary<int, IReadOnlySet<string>> ReadThemes(string root)
    {
        var themes = new SortedDictionary<int, IReadOnlySet<string>>();
        foreach (var line in File.ReadLines(Path.Combine(root, "tools", "Levels", "daily.txt")))
        {
            if (line is "" or ['#', ..] || line.Split(' ') is not [var month, var day, var daysAroundText, .. var words]) continue;
            var daysAround = int.Parse(daysAroundText);
            foreach (var year in new[] { CommonYear, LeapYear })
            {
                var date = new DateTime(year, int.Parse(month), int.Parse(day));
                for (var i = -daysAround; i <= daysAround; i++) themes[date.AddDays(i).DayOfYear] = words.ToHashSet();
            }
        }
        return themes;
    }

    internal static int Run(string[] _)
    {
        var lexicon = new Lexicon(Path.Combine("tools", "Words"));
        var themes = ReadThemes(".");
        IReadOnlySet<string>[] wordsOfDays = [.. Enumerable.Range(0, DayCount + 1).Select(day => themes.GetValueOrDefault(day) ?? new HashSet<string>())];
        var generator = new LevelGenerator(lexicon, wordsOfDays, ThemeWeight, MaxRows, MaxColumns);
        var rules = new LevelRules(lexicon);
        Directory.CreateDirectory(Path.Combine("content", "dailylevel"));
        var existingDays = Enumerable.Range(1, DayCount).Where(static day => File.Exists(Path.Combine("content", GetRelativePath(day))));
        foreach (var level in existingDays.Select(static day => Read(".", day)).Where(IsValid)) generator.Keep(level);
        for (var day = 1; day <= DayCount; day++)
        {
            var level = generator.TakeKeptLevel() ?? generator.Create(CreateSpec(day), day);
            File.WriteAllText(Path.Combine("content", GetRelativePath(day)), JsonConvert.SerializeObject(level) + "\n");
            if (day % 30 == 0) Console.WriteLine($"day {day}: {level.Answers.Count} words of {level.Letters}");
        }
        return 0;

        bool IsValid(Level level) =>
            CreateSpec(level.Number).IsMetBy(level) && !DailyPuzzleCheck.FindPuzzleErrors(level, rules, themes.GetValueOrDefault(level.Number)).Any();
    }

    private static LevelSpec CreateSpec(int day)
    {
        var wordCount = WordCounts[day % WordCounts.Length];
        return new(LetterCount: wordCount <= 9 ? 6 : 7, wordCount, MinWordLength: 3, HasCoins: false);
    }
}
