using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace Quillet.Game;

// Reads numbers, and calculates hashes of texts.
public static partial class XUtils
{
    /// <summary>Reads a number. Logs an error and returns 0 if the text isn't one.</summary>
    public static int TryParseInt(string? text)
    {
        if (int.TryParse(text, out var number)) return number;
        Log.Error("TryParseInt failed! string: " + text);
        return 0;
    }

    /// <summary>Reads a number with a decimal point, independently of the player's language. Returns null if the text isn't a number.</summary>
    public static float? ParseFloatOrNull(string? text) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? number : null;

    /// <summary>Reads a list of numbers. Logs an error for each item that isn't a number, and returns 0 for it.</summary>
    public static List<int> TryParseListInt(string? text, char separator) =>
        string.IsNullOrEmpty(text) ? [] : [.. text.Split(separator).Select(TryParseInt)];

    public static string GetMD5(string text) => CommonMethod.FormatMD5(MD5.HashData(Encoding.UTF8.GetBytes(text)));
}
