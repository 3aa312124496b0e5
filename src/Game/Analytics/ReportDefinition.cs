using System.Collections.Frozen;

namespace Quillet.Game;

/// <summary>The definition of a report, parsed from a line of <see cref="ReportDefinitions"/>.</summary>
/// <param name="Names">The names of the events. If there are several, each event is sent with the same values.</param>
/// <param name="Flags">"once", "App", and the services that get the report.</param>
/// <param name="Fields">The values of the report, in the order in which they are sent.</param>
internal sealed record ReportDefinition(string[] Names, string[] Flags, ReportField[] Fields)
{
    /// <summary>Whether the report is sent only once per player.</summary>
    public bool IsReportedOnce { get; } = Flags.Contains("once");

    /// <summary>Whether the report is only meant for Facebook.</summary>
    public bool IsAppEvent { get; } = Flags.Contains("App");

    /// <summary>The bit mask of the services that get the report. If null, <see cref="ReportDataManager.EventFilter"/> contains the services.</summary>
    public int? Services { get; } = Flags.FirstOrDefault(static flag => flag is not ("once" or "App")) is { } names
        ? GameAnalytics.GetServiceMask(names)
        : null;

    /// <summary>Parses a list of definitions. <see cref="ReportDefinitions"/> describes the format.</summary>
    /// <returns>The definitions by name, including the variant after the slash: "shop_popup/butterfly".</returns>
    /// <exception cref="FormatException">A definition is invalid.</exception>
    public static FrozenDictionary<string, ReportDefinition> ParseAll(string list)
    {
        var definitions = new Dictionary<string, ReportDefinition>();
        var fieldGroups = new Dictionary<string, string[]>();
        var joinedLines = list.Replace("\n ", " ");
        var lines = joinedLines.Split('\n').Where(static line => line is [not '#', ..]);
        foreach (var line in lines)
        {
            var words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries)
                .SelectMany((word, i) => i > 0 && word[0] == '@' ? fieldGroups[word] : [word])
                .ToArray();
            if (words[0][0] == '@') fieldGroups.Add(words[0], words[1..]);
            else definitions.Add(words[0], Parse(words));
        }
        return definitions.ToFrozenDictionary();
    }

    /// <summary>Returns the current values of all fields in the report.</summary>
    /// <param name="arguments">The values that replace "{0}", "{1}" and so on in the definition.</param>
    public KeyValuePair<string, object?>[] GetValues(object?[] arguments) =>
        Array.ConvertAll(Fields, field => KeyValuePair.Create(field.Name, field.GetValue(arguments)));

    /// <summary>Like <see cref="GetValues"/>, but converts the values to texts.</summary>
    public KeyValuePair<string, string>[] GetTexts(object?[] arguments) =>
        Array.ConvertAll(Fields, field => KeyValuePair.Create(field.Name, ReportValues.Format(field.GetValue(arguments))));

    private static ReportDefinition Parse(string[] words)
    {
        var names = words[0].Split('/')[0].Replace('␣', ' ').Split('+');
        var flags = words.Skip(1).TakeWhile(static word => !word.Contains('=')).ToArray();
        var fields = words.Skip(1 + flags.Length).Select(ReportField.Parse);
        return new(names, flags, [.. fields]);
    }
}
