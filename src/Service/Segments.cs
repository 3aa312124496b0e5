using System.Globalization;
using System.Text.RegularExpressions;
using Newtonsoft.Json.Linq;

namespace Quillet.Service;

/// <summary>
/// Builds the configuration for each segment, a group of players. A segment is identified by its tag, such as "campaign". In a configuration file, the
/// part "all" applies to everybody. Every other part is named after the tags of the segments that it changes. Dates in these files can be placeholders,
/// such as "{next month}".
/// </summary>
public static partial class Segments
{
    /// <summary>The tag of the segment for players whose own segment is unknown or isn't in any file.</summary>
    public const string DefaultTag = "campaign";

    /// <summary>The name of the part that applies to all segments.</summary>
    public const string Everybody = "all";

    /// <summary>Combines files into the configuration of one segment. If several files set the same value, the last file wins.</summary>
    public static JObject CreateConfiguration(string tag, params IReadOnlyList<JObject> files)
    {
        if (!files.SelectMany(GetTags).Contains(tag)) tag = DefaultTag;
        var configuration = new JObject { ["ConfigName"] = tag };
        foreach (var part in files.SelectMany(static file => file.Properties()))
        {
            var appliesToSegment = part.Name == Everybody || part.Name.Split(' ').Contains(tag);
            if (appliesToSegment) JsonChanges.Merge(configuration, (JObject)part.Value);
        }
        return configuration;
    }

    /// <summary>Returns the tags of all segments in a file.</summary>
    public static IEnumerable<string> GetTags(JObject file) =>
        file.Properties().SelectMany(static part => part.Name.Split(' ')).Where(static tag => tag != Everybody);

    /// <summary>
    /// Parses a JSON file in which dates can be placeholders. "{month}" and "{next month}" are the first day of the month, "{last days}" is the
    /// third-last day of this month, "{day 15}" is its 15th day, "{week}" and "{next week}" are Mondays.
    /// </summary>
    public static JObject Parse(string text, DateTime now)
    {
        var month = new DateTime(now.Year, now.Month, 1);
        var nextMonth = month.AddMonths(1);
        var monday = GetMonday(now);
        text = DayPlaceholder().Replace(text, match => Format(month.AddDays(int.Parse(match.Groups[1].Value, CultureInfo.InvariantCulture) - 1)));
        return JObject.Parse(text
            .Replace("{month}", Format(month))
            .Replace("{next month}", Format(nextMonth))
            .Replace("{last days}", Format(nextMonth.AddDays(-3)))
            .Replace("{week}", Format(monday))
            .Replace("{next week}", Format(monday.AddDays(7))));
    }

    /// <summary>Returns the Monday of the week that contains this date.</summary>
    public static DateTime GetMonday(DateTime now)
    {
        // DayOfWeek is 0 for Sunday.
        var daysSinceMonday = ((int)now.DayOfWeek + 6) % 7;
        return now.Date.AddDays(-daysSinceMonday);
    }

    private static string Format(DateTime day) => $"{day:yyyy-MM-dd} 00:00:00";

    [GeneratedRegex(@"\{day (\d\d?)\}")]
    private static partial Regex DayPlaceholder();
}
