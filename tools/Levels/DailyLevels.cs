using Newtonsoft.Json;
using Quillet.Tools.Words;

namespace Quillet.Tools.Levels;

/// <summary>
/// The daily puzzles. Their files are numbered by the day of the year. From March on, a date has different numbers in leap years and other
/// years, so themed words for a date go into both puzzles.
/// </summary>
public static class DailyLevels
{
    public const int Days = 366, FewestWords = 7, MostWords = 18, MostRows = 10, MostColumns = 10;

    private const int CommonYear = 2026, LeapYear = 2028;
    private const double ThemeWeight = 30;

    /// <summary>The intended number of words for seven successive puzzles. They mostly get harder.</summary>
    private static readonly int[] WordCounts = [8, 9, 11, 10, 12, 13, 15];

    public static string NameOf(int day) => Path.Combine("dailylevel", $"daily_level_{day}.json");

    public static Level Read(string root, int day) => JsonConvert.DeserializeObject<Level>(File.ReadAllText(Path.Combine(root, "content", NameOf(day))))!;

    /// <summary>Returns the themed words of special days, by the day of the year.</summary>
    public static IReadOnlyDictionary<int, IReadOnlySet<string>> Themes(string root)
    {
        var themes = new SortedDictionary<int, IReadOnlySet<string>>();
        foreach (var line in File.ReadLines(Path.Combine(root, "tools", "Levels", "daily.txt")))
        {
            if (line is "" or ['#', ..] || line.Split(' ') is not [var month, var day, var daysAround, .. var words]) continue;
            foreach (var year in new[] { CommonYear, LeapYear })
                for (var i = -int.Parse(daysAround); i <= int.Parse(daysAround); i++)
                    themes[new DateTime(year, int.Parse(month), int.Parse(day)).AddDays(i).DayOfYear] = words.ToHashSet();
        }
        return themes;
    }

    internal static int Run(string[] _)
    {
        var lexicon = new Lexicon(Path.Combine("tools", "Words"));
        var themes = Themes(".");
        IReadOnlySet<string>[] wordsOfDays = [.. Enumerable.Range(0, Days + 1).Select(day => themes.GetValueOrDefault(day) ?? new HashSet<string>())];
        var generator = new LevelGenerator(lexicon, wordsOfDays, ThemeWeight, MostRows, MostColumns);
        Directory.CreateDirectory(Path.Combine("content", "dailylevel"));
        for (var day = 1; day <= Days; day++)
        {
            var words = WordCounts[day % WordCounts.Length];
            var level = generator.Create(new(words <= 9 ? 6 : 7, words, 3, false), day);
            File.WriteAllText(Path.Combine("content", NameOf(day)), JsonConvert.SerializeObject(level) + "\n");
            if (day % 30 == 0) Console.WriteLine($"day {day}: {level.Answers.Count} words of {level.Letters}");
        }
        return 0;
    }
}
