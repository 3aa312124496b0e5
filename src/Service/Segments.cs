using Newtonsoft.Json.Linq;

namespace Quillet.Service;

/// <summary>
/// Builds the configuration for each segment, a group of players. In a configuration file, the part "all" applies to everybody. Every other part is
/// named after the segments that it changes. Dates in these files can be placeholders, such as "{next month}".
/// </summary>
public static class Segments
{
    /// <summary>The segment for players whose own segment is unknown or isn't in any file.</summary>
    public const string DefaultTag = "campaign";

    /// <summary>The name of the property that lists a file's changes to another file. <see cref="Merge(JObject, JObject)"/> applies them.</summary>
    public const string Changes = nameof(Changes);

    public const string Everybody = "all";

    /// <summary>Combines the files into the configuration of one segment. If several files set the same value, the last file wins.</summary>
    public static JObject CreateConfiguration(string tag, params IReadOnlyList<JObject> files)
    {
        if (!files.SelectMany(GetTags).Contains(tag)) tag = DefaultTag;
        var configuration = new JObject { ["ConfigName"] = tag };
        foreach (var part in files.SelectMany(static file => file.Properties()))
        {
            var appliesToSegment = part.Name == Everybody || part.Name.Split(' ').Contains(tag);
            if (appliesToSegment) Merge(configuration, (JObject)part.Value);
        }
        return configuration;
    }

    public static IEnumerable<string> GetTags(JObject file) =>
        file.Properties().SelectMany(static part => part.Name.Split(' ')).Where(static tag => tag != Everybody);

    /// <summary>
    /// Parses a JSON file in which dates can be placeholders. "{month}" and "{next month}" are the first day of the month, "{last days}" is the
    /// third-last day of this month, "{week}" and "{next week}" are Mondays.
    /// </summary>
    public static JObject Parse(string text, DateTime now)
    {
        var month = new DateTime(now.Year, now.Month, 1);
        var nextMonth = month.AddMonths(1);
        var monday = GetMonday(now);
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

    /// <summary>
    /// Applies changes to a JSON object; null removes a property. An array is replaced as a whole, unless its objects have an "id" or a "subworld",
    /// which is the number of a garden. Objects with the same id or number are then merged, and new ones added.
    /// </summary>
    public static void Merge(JObject target, JObject changes)
    {
        foreach (var (name, change) in changes)
        {
            if (change is null or { Type: JTokenType.Null }) target.Remove(name);
            else if (change is JObject objectChanges)
            {
                if (target[name] is not JObject) target[name] = new JObject();
                Merge((JObject)target[name]!, objectChanges);
            }
            else if (target[name] is JArray targetItems && change is JArray changedItems && changedItems.All(static item => GetId(item) is not null))
                Merge(targetItems, changedItems);
            else target[name] = change.DeepClone();
        }
    }

    private static void Merge(JArray target, JArray changedItems)
    {
        foreach (var changedItem in changedItems.Cast<JObject>())
        {
            var targetItem = target.FirstOrDefault(item => GetId(item) == GetId(changedItem)) as JObject;
            if (targetItem is null)
            {
                targetItem = [];
                target.Add(targetItem);
            }
            Merge(targetItem, changedItem);
        }
    }

    private static string? GetId(JToken item) => item is JObject properties ? (properties["id"] ?? properties["subworld"])?.ToString() : null;

    private static string Format(DateTime day) => $"{day:yyyy-MM-dd} 00:00:00";
}
