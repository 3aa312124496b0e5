using Newtonsoft.Json;
using Quillet.Tools.Words;

namespace Quillet.Tools.Levels;

/// <summary>
/// A puzzle for each day of any year. Files go by the day of the year, so from March on a date has two: its number depends on
/// whether the year has a 29th of February.
/// </summary>
public static class DailyLevels
{
    public const int Days = 366, FewestWords = 7, MostWords = 18, MostRows = 10, MostColumns = 10;

    private const int AYear = 2026, ALeapYear = 2028;
    private const double ThemeWeight = 30;

    /// <summary>How many words the days of a week aim at: it begins gently and ends with something to chew on.</summary>
    private static readonly int[] Week = [8, 9, 11, 10, 12, 13, 15];

    public static string NameOf(int day) => Path.Combine("dailylevel", $"daily_level_{day}.json");

    public static Level Read(string root, int day) => JsonConvert.DeserializeObject<Level>(File.ReadAllText(Path.Combine(root, "content", NameOf(day))))!;

    /// <summary>The words of special days, by the day of the year; all others have none.</summary>
    public static IReadOnlyDictionary<int, IReadOnlySet<string>> Themes(string root)
    {
        var themes = new SortedDictionary<int, IReadOnlySet<string>>();
        foreach (var line in File.ReadLines(Path.Combine(root, "tools", "Levels", "daily.txt")))
        {
            if (line is "" or ['#', ..] || line.Split(' ') is not [var month, var day, var around, .. var words]) continue;
            foreach (var year in new[] { AYear, ALeapYear })
                for (var i = -int.Parse(around); i <= int.Parse(around); i++)
                    themes[new DateTime(year, int.Parse(month), int.Parse(day)).AddDays(i).DayOfYear] = words.ToHashSet();
        }
        return themes;
    }

    internal static int Run(string[] _)
    {
        var lexicon = new Lexicon(Path.Combine("tools", "Words"));
        var themes = Themes(".");
        IReadOnlySet<string>[] ofDay = [.. Enumerable.Range(0, Days + 1).Select(day => themes.GetValueOrDefault(day) ?? new HashSet<string>())];
        var maker = new LevelGenerator(lexicon, ofDay, ThemeWeight, MostRows, MostColumns);
        Directory.CreateDirectory(Path.Combine("content", "dailylevel"));
        for (var day = 1; day <= Days; day++)
        {
            var words = Week[day % Week.Length];
            var level = maker.Create(new(words <= 9 ? 6 : 7, words, 3, false), day);
            File.WriteAllText(Path.Combine("content", NameOf(day)), JsonConvert.SerializeObject(level) + "\n");
            if (day % 30 == 0) Console.WriteLine($"day {day}: {level.Answers.Count} words of {level.Letters}");
        }
        return 0;
    }
}
