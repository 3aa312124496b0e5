using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace Quillet.Game;

// Helper methods for texts, numbers, lists, prices, hashes and random choices.
public static partial class XUtils
{
    // ---- numbers and lists. The "TryParse…" methods log an error and return 0 if a text can't be read ----

    public static float TryParseFloat(string? text)
    {
        if (float.TryParse(text, out var number)) return number;
        Log.Error("TryParseFloat failed! string: " + text);
        return 0;
    }

    public static int TryParseInt(string? text)
    {
        if (int.TryParse(text, out var number)) return number;
        Log.Error("TryParseInt failed! string: " + text);
        return 0;
    }

    /// <summary>Reads a number with a decimal point, independently of the player's language. Returns null if the text isn't a number.</summary>
    public static float? ParseFloatOrNull(string? text) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? number : null;

    public static List<int> TryParseListInt(string? text, char separator) =>
        string.IsNullOrEmpty(text) ? [] : [.. text.Split(separator).Select(TryParseInt)];

    public static bool IsValidDate(string? text) => DateTime.TryParse(text, out _);
    public static bool IsValidInt32(string? text) => int.TryParse(text, out _);

    /// <summary>Reads a list of values, and skips empty ones. Throws an exception if a value can't be converted.</summary>
    public static List<T> ParseList<T>(string? text, char separator) =>
    [
        .. (text ?? "").Split(separator).Where(static item => !string.IsNullOrWhiteSpace(item))
            .Select(static item => (T)Convert.ChangeType(item.ToUpperInvariant(), typeof(T), CultureInfo.InvariantCulture)),
    ];

    public static string JoinList<T>(IEnumerable<T> values, char separator) => string.Join(separator, values);

    // ---- prices in whole cents ----

    /// <summary>Rounds a number to the given number of decimals. Halves are rounded up.</summary>
    public static double RoundHalfUp(float value, int digits)
    {
        var scale = Math.Pow(10, digits);
        return Math.Floor(value * scale + 0.5) / scale;
    }

    /// <summary>Reads a price such as "1.99", and returns it in cents.</summary>
    /// <param name="fallback">
    /// Returned as it is if the text is empty. If the text isn't a number, the result is the fallback multiplied by 100.
    /// </param>
    public static int ParseCent(string? text, int fallback) => ParseCent(text, fallback, NumberStyles.Float | NumberStyles.AllowThousands);

    /// <summary>Reads a price like <see cref="ParseCent(string?, int)"/>, but also accepts a comma instead of the decimal point.</summary>
    public static int ParseCentWithComma(string? text, int fallback) => ParseCent(text?.Replace(',', '.'), fallback, NumberStyles.Any);

    /// <summary>Reads a price from the shop, and returns it in cents. The price must have two decimals or none.</summary>
    /// <param name="fallback">Has no effect. If the text can't be read, the result is 0.</param>
    public static int ParseStorePrice(string text, int fallback)
    {
        var digits = text.Replace(".", "");
        var hasDecimals = digits != text;
        if (hasDecimals && int.TryParse(digits, out var cents)) return cents;
        return ParseCent(digits, 0);
    }

    private static int ParseCent(string? text, int fallback, NumberStyles style)
    {
        if (string.IsNullOrEmpty(text)) return fallback;
        var price = float.TryParse(text, style, CultureInfo.InvariantCulture, out var number) ? number : fallback;
        return (int)RoundHalfUp(price * 100, 0);
    }

    // ---- hashes and escape sequences ----

    public static string GetMD5(string text) => CommonMethod.FormatMD5(MD5.HashData(Encoding.UTF8.GetBytes(text)));

    public static string Md5File(string file)
    {
        try
        {
            using var stream = File.OpenRead(file);
            return CommonMethod.FormatMD5(MD5.HashData(stream));
        }
        catch (Exception error) { throw new IOException("md5file() fail, error:" + error.Message, error); }
    }

    /// <summary>Converts each character to an escape sequence, such as "\u00e9" for "é".</summary>
    public static string EscapeUnicode(string text) => string.Concat(text.Select(static unit => $"\\u{(int)unit:x4}"));

    /// <summary>
    /// Converts each character to an escape sequence with capital digits, such as "\u00E9" for "é". Emoji are lost, because they consist of two code
    /// units, each of which becomes the replacement character.
    /// </summary>
    public static string EscapeUnicodeWithoutSurrogates(string text) =>
        string.Concat(text.Select(static unit => $"\\u{(char.IsSurrogate(unit) ? 0xFFFD : unit):X4}"));

    /// <summary>Converts escape sequences such as "\u00e9" back to text. Ignores an incomplete sequence at the end.</summary>
    public static string UnescapeUnicode(string escaped)
    {
        const int sequenceLength = 6;
        var sequences = escaped.Chunk(sequenceLength).Where(static sequence => sequence.Length == sequenceLength);
        return string.Concat(sequences.Select(ParseCharacter));

        static char ParseCharacter(char[] sequence)
        {
            var digits = sequence.AsSpan("\\u".Length);
            return (char)ushort.Parse(digits, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture);
        }
    }

    // ---- random choice ----

    /// <summary>Returns a random index.</summary>
    /// <param name="percentages">The probability of each index, such as "30%". If the sum is less than 100%, the rest counts for index 0.</param>
    public static int ChooseIndexByPercent(string?[]? percentages)
    {
        var remaining = Stage.Random.Between(0, 100);
        if (percentages is null) return 0;
        for (var i = 0; i < percentages.Length; i++)
        {
            if (percentages[i] is { } percentage) remaining -= int.Parse(percentage.Replace("%", ""));
            if (remaining < 0) return i;
        }
        return 0;
    }
}
