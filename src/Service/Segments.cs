using Newtonsoft.Json.Linq;

namespace Quillet.Service;

/// <summary>
/// What the game offers to whom. A file says what everybody gets, under "all", and what is different for the segments that a part
/// names. Its dates can follow the calendar.
/// </summary>
public static class Segments
{
    /// <summary>That of players of whom nothing is known, and of those whose segment nobody knows.</summary>
    public const string DefaultTag = "campaign";

    /// <summary>Under this name stands what <see cref="Merge(JObject, JObject)"/> brings into another file.</summary>
    public const string Changes = nameof(Changes);

    public const string Everybody = "all";

    /// <summary>One segment's configuration, from files of which later ones win.</summary>
    public static JObject CreateConfiguration(string tag, params IReadOnlyList<JObject> files)
    {
        if (!files.SelectMany(GetTags).Contains(tag)) tag = DefaultTag;
        var result = new JObject { ["ConfigName"] = tag };
        foreach (var file in files)
            foreach (var part in file.Properties())
                if (part.Name == Everybody || part.Name.Split(' ').Contains(tag)) Merge(result, (JObject)part.Value);
        return result;
    }

    public static IEnumerable<string> GetTags(JObject file) =>
        file.Properties().SelectMany(static part => part.Name.Split(' ')).Where(static name => name != Everybody);

    /// <summary>
    /// Reads a file in which "{month}" stands for its first day, "{next month}" for that of the next; so with "{week}".
    /// On "{last days}" the last three of the month begin.
    /// </summary>
    public static JObject Read(string text, DateTime now)
    {
        var (month, week) = (new DateTime(now.Year, now.Month, 1), GetMonday(now));
        return JObject.Parse(text
            .Replace("{month}", Day(month)).Replace("{next month}", Day(month.AddMonths(1))).Replace("{last days}", Day(month.AddMonths(1).AddDays(-3)))
            .Replace("{week}", Day(week)).Replace("{next week}", Day(week.AddDays(7))));
    }

    /// <summary>With which the week began.</summary>
    public static DateTime GetMonday(DateTime now) => now.Date.AddDays(-((int)now.DayOfWeek + 6) % 7);

    /// <summary>
    /// Into the first, member by member; null takes one out.
    /// Lists of things with ids, or numbers as gardens have, are merged thing by thing, others replaced.
    /// </summary>
    public static void Merge(JObject target, JObject changes)
    {
        foreach (var (name, change) in changes)
        {
            if (change is null or { Type: JTokenType.Null }) target.Remove(name);
            else if (change is JObject more) Merge(target[name] as JObject ?? (JObject)(target[name] = new JObject()), more);
            else if (target[name] is JArray list && change is JArray things && things.All(static thing => Id(thing) is not null)) Merge(list, things);
            else target[name] = change.DeepClone();
        }
    }

    private static void Merge(JArray list, JArray things)
    {
        foreach (var thing in things.Cast<JObject>())
        {
            if (list.FirstOrDefault(known => Id(known) == Id(thing)) is not JObject known) list.Add(known = []);
            Merge(known, thing);
        }
    }

    private static string? Id(JToken thing) => thing is JObject named ? (named["id"] ?? named["subworld"])?.ToString() : null;

    private static string Day(DateTime day) => $"{day:yyyy-MM-dd} 00:00:00";
}
