using System.Globalization;

namespace Quillet.Game;

// Reads and writes lists, and prices in whole cents.
public static partial class XUtils
{
    /// <summary>Reads a number. Logs an error and returns 0 if the text isn't one.</summary>
    public static float TryParseFloat(string? text)
    {
        if (float.TryParse(text, out var number)) return number;
        Log.Error("TryParseFloat failed! string: " + text);
        return 0;
    }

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
}
