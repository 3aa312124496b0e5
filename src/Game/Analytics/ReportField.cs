using System.Globalization;

namespace Quillet.Game;

/// <summary>A value that a report carries: its key, and where it comes from.</summary>
internal sealed record ReportField(string Name, Func<object?[], object?> GetValue)
{
    private const string AsText = ":text";

    /// <summary>
    /// "abslevel=newestLevel" is filled with one of <see cref="ReportValues"/>, "type={0}" with what the caller gives along,
    /// "leveltype='daily'" and "pigs=-1" are always the same. With ":text" at its end a number is told as a text.
    /// </summary>
    /// <exception cref="FormatException">It isn't written so.</exception>
    public static ReportField Parse(string text)
    {
        if (text.Split('=') is not [{ Length: > 0 } name, { Length: > 0 } source]) throw new FormatException($"\"{text}\" isn't a key with its value");
        if (!source.EndsWith(AsText)) return new(name, Source(source));
        var read = Source(source[..^AsText.Length]);
        return new(name, given => ReportValues.Format(read(given)));
    }

    private static Func<object?[], object?> Source(string source)
    {
        if (source is ['\'', .. var same, '\'']) return _ => same;
        if (int.TryParse(source, CultureInfo.InvariantCulture, out var number)) return _ => number;
        if (source is ['{', .. var digits, '}'])
        {
            var place = int.Parse(digits, CultureInfo.InvariantCulture);
            return given => given[place];
        }
        var read = ReportValues.GetReader(source);
        return _ => read();
    }
}
