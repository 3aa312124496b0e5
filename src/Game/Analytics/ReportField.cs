using System.Globalization;

namespace Quillet.Game;

/// <summary>A value in a report.</summary>
/// <param name="Name">The key of the value.</param>
/// <param name="GetValue">Returns the current value. The parameter contains the arguments that were passed for the report.</param>
internal sealed record ReportField(string Name, Func<object?[], object?> GetValue)
{
    private const string TextSuffix = ":text";

    /// <summary>
    /// Parses the definition of a value: "abslevel=newestLevel" reads one of <see cref="ReportValues"/>, "type={0}" is an argument of the report, and
    /// "leveltype='daily'" or "pigs=-1" is a constant. The suffix ":text" converts a number to a text.
    /// </summary>
    /// <exception cref="FormatException">The text is invalid.</exception>
    public static ReportField Parse(string text)
    {
        if (text.Split('=') is not [{ Length: > 0 } name, { Length: > 0 } source]) throw new FormatException($"\"{text}\" must be a key, \"=\" and a value");
        if (!source.EndsWith(TextSuffix)) return new(name, CreateReader(source));
        var read = CreateReader(source[..^TextSuffix.Length]);
        return new(name, arguments => ReportValues.Format(read(arguments)));
    }

    private static Func<object?[], object?> CreateReader(string source)
    {
        if (source is ['\'', .. var text, '\'']) return _ => text;
        if (int.TryParse(source, CultureInfo.InvariantCulture, out var number)) return _ => number;
        if (source is ['{', .. var digits, '}'])
        {
            var index = int.Parse(digits, CultureInfo.InvariantCulture);
            return arguments => arguments[index];
        }
        var read = ReportValues.GetValueReader(source);
        return _ => read();
    }
}
