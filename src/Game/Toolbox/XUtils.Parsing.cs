using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace Quillet.Game;

public static partial class XUtils
{
    // ---- lenient reading: what can't be read is logged and counts as nothing ----

    public static float TryParseFloat(string? pString)
    {
        if (float.TryParse(pString, out var number)) return number;
        Log.Error("TryParseFloat failed! string: " + pString);
        return 0;
    }

    public static int TryParseInt(string? pString)
    {
        if (int.TryParse(pString, out var number)) return number;
        Log.Error("TryParseInt failed! string: " + pString);
        return 0;
    }

    /// <summary>A number as tables and servers write it; none when it isn't one.</summary>
    public static float? ParseFloatOrNull(string? text) => float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? number : null;

    public static List<int> TryParseListInt(string? pString, char pSplit) =>
        string.IsNullOrEmpty(pString) ? [] : [.. pString.Split(pSplit).Select(TryParseInt)];

    public static bool IsValidDate(string? strDate) => DateTime.TryParse(strDate, out _);
    public static bool IsValidInt32(string? str) => int.TryParse(str, out _);

    /// <summary>Empty pieces are skipped; one that is no T throws.</summary>
    public static List<T> BuildListFromString<T>(string? values, char split) =>
    [
        .. (values ?? "").Split(split).Where(static piece => !string.IsNullOrWhiteSpace(piece))
            .Select(static piece => (T)Convert.ChangeType(piece.ToUpperInvariant(), typeof(T), CultureInfo.InvariantCulture)),
    ];

    public static string BuildStringFromCollection<T>(IEnumerable<T> values, char split) => string.Join(split, values);

    // ---- prices in whole cents ----

    /// <summary>Half goes up.</summary>
    public static double Round(float value, int digit)
    {
        var scale = Math.Pow(10, digit);
        return Math.Floor(value * scale + 0.5) / scale;
    }

    /// <summary>An empty text gives the fallback as it is, an unreadable one takes it for the price.</summary>
    public static int ParseCent(string? text, int defaultvalue) => ParseCent(text, defaultvalue, NumberStyles.Float | NumberStyles.AllowThousands);

    /// <summary>Takes a comma for the decimal point.</summary>
    public static int ParseCentFixBI(string? text, int defaultvalue) => ParseCent(text?.Replace(',', '.'), defaultvalue, NumberStyles.Any);

    /// <summary>Reads a store's price, which has two decimals or none.</summary>
    public static int GetDollerCent(string text, int defaultvalue)
    {
        var digits = text.Replace(".", "");
        return digits != text && int.TryParse(digits, out var cents) ? cents : ParseCent(digits, 0);
    }

    private static int ParseCent(string? text, int fallback, NumberStyles style)
    {
        if (string.IsNullOrEmpty(text)) return fallback;
        var price = float.TryParse(text, style, CultureInfo.InvariantCulture, out var read) ? read : fallback;
        return (int)Round(price * 100, 0);
    }

    // ---- digests and escapes ----

    public static string GetMD5(string str) => CommonMethod.FormatMD5(MD5.HashData(Encoding.UTF8.GetBytes(str)));

    public static string Md5File(string file)
    {
        try
        {
            using var stream = File.OpenRead(file);
            return CommonMethod.FormatMD5(MD5.HashData(stream));
        }
        catch (Exception error) { throw new IOException("md5file() fail, error:" + error.Message, error); }
    }

    /// <summary>Each UTF-16 unit as a backslash, a u and four digits.</summary>
    public static string String2Unicode(string source) => string.Concat(source.Select(static unit => $"\\u{(int)unit:x4}"));

    /// <summary>The same in capitals, for texts without signs of two units: of those only a mark is left.</summary>
    public static string StringToUnicode(string s) =>
        string.Concat(s.Select(static unit => $"\\u{(char.IsSurrogate(unit) ? 0xFFFD : unit):X4}"));

    /// <summary>The way back. What is left over after the last whole group is dropped.</summary>
    public static string UnicodeToString(string srcText) => string.Concat(srcText.Chunk(6).Where(static group => group.Length == 6)
        .Select(static group => (char)ushort.Parse(group.AsSpan(2), NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture)));

    // ---- chance ----

    /// <summary>An index, each as likely as its text says ("30%"); what is missing to a hundred goes to the first.</summary>
    public static int RandByPercent(string?[]? array)
    {
        var left = Stage.Random.Between(0, 100);
        for (var i = 0; i < (array?.Length ?? 0); i++)
        {
            left -= array![i] is { } percent ? int.Parse(percent.Replace("%", "")) : 0;
            if (left < 0) return i;
        }
        return 0;
    }
}
