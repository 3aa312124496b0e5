using System.Collections.Frozen;

namespace Quillet.Game;

/// <summary>A line of <see cref="ReportDefinitions"/>: what it is called, its remarks, and what it carries in which order.</summary>
internal sealed record ReportDefinition(string[] Names, string[] Remarks, ReportField[] Fields)
{
    /// <summary>Whether a player makes it once only.</summary>
    public bool IsReportedOnce { get; } = Remarks.Contains("once");
    /// <summary>Whether it is for the social service's own kit.</summary>
    public bool IsAppEvent { get; } = Remarks.Contains("App");
    /// <summary>For whom it is; the table decides that if left out.</summary>
    public int? Services { get; } = Remarks.FirstOrDefault(static remark => remark is not ("once" or "App")) is { } names ? GameAnalytics.GetServiceMask(names) : null;

    /// <summary>By their names with what is behind the slash. Lines that begin with a blank go on with the one before.</summary>
    /// <exception cref="FormatException">The list has a mistake.</exception>
    public static FrozenDictionary<string, ReportDefinition> ParseAll(string list)
    {
        var lines = new Dictionary<string, ReportDefinition>();
        var sets = new Dictionary<string, string[]>();
        foreach (var text in list.Replace("\n ", " ").Split('\n').Where(static line => line is [not '#', ..]))
        {
            var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries).SelectMany((word, i) => i > 0 && word[0] == '@' ? sets[word] : [word]).ToArray();
            if (words[0][0] == '@') sets.Add(words[0], words[1..]);
            else lines.Add(words[0], Parse(words));
        }
        return lines.ToFrozenDictionary();
    }

    /// <summary>Reads what it carries, now.</summary>
    public KeyValuePair<string, object?>[] GetValues(object?[] given) => Array.ConvertAll(Fields, key => KeyValuePair.Create(key.Name, key.GetValue(given)));

    private static ReportDefinition Parse(string[] words)
    {
        var remarks = words.Skip(1).TakeWhile(static word => !word.Contains('=')).ToArray();
        return new(words[0].Split('/')[0].Replace('␣', ' ').Split('+'), remarks, [.. words.Skip(1 + remarks.Length).Select(ReportField.Parse)]);
    }
}
