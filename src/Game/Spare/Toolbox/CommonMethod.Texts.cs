namespace Quillet.Game;

// Reads lists and numbers. If a text can't be read, most of these methods log an error, and return 0 or an empty list.
public static partial class CommonMethod
{
    /// <summary>Reads a list of numbers and ranges. For example, "1,3-5,9" becomes 1, 3, 4, 5 and 9.</summary>
    public static List<int> ParseNumbersAndRanges(string? text, char separator, char rangeSeparator)
    {
        var numbers = new List<int>();
        foreach (var item in SplitList(text, separator))
        {
            if (item.Split(rangeSeparator) is [var first, var last, ..]) numbers.AddRange(Range(ParseInt(first), ParseInt(last)));
            else numbers.Add(ParseInt(item));
        }
        return numbers;
    }

    public static List<int> ParseNumbers(string? text, char separator) => [.. SplitList(text, separator).Select(ParseInt)];
    public static List<string> SplitList(string? text, char separator) => string.IsNullOrEmpty(text) ? [] : [.. text.Split(separator)];
    public static string JoinList<T>(IEnumerable<T> items, char separator) => string.Join(separator, items);

    /// <summary>Splits a text into lines. Leaves out empty lines.</summary>
    public static string[] SplitLines(string? text)
    {
        if (string.IsNullOrEmpty(text)) Log.Error("SplitTextByLine: param IsNullOrEmpty");
        return (text ?? "").Split(['\r', '\n'], StringSplitOptions.RemoveEmptyEntries);
    }

    public static bool ParseBool(string? text) => ParseOrLog<bool>(bool.TryParse, text, "SafeConverter.ToBool Failed! String: ");
    public static int ParseInt(string? text) => ParseOrLog<int>(int.TryParse, text, "SafeConverter.ToInt Failed! String: ");
    public static long ParseLong(string? text) => ParseOrLog<long>(long.TryParse, text, "SafeConverter.ToLong Failed! String: ");
    public static float ParseFloat(string? text) => ParseOrLog<float>(float.TryParse, text, "SafeConverter ToFloat Failed! String: ");
    public static double ParseDouble(string? text) => ParseOrLog<double>(double.TryParse, text, "SafeConverter ToDouble Failed! String: ");

    private delegate bool TryParse<T>(string? text, out T value);

    /// <param name="error">The beginning of the message that is logged if the text can't be read.</param>
    private static T ParseOrLog<T>(TryParse<T> tryParse, string? text, string error)
    {
        if (tryParse(text, out var value)) return value;
        Log.Error(error + text);
        return value;
    }

    /// <summary>Returns all whole numbers from the first to the last one. Returns none if the last one is smaller.</summary>
    private static IEnumerable<int> Range(int first, int last) => first > last ? [] : Enumerable.Range(first, last - first + 1);
}
