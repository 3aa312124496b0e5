using System.Globalization;

namespace Quillet.Game;

// Reads and writes the text formats that the puzzle games use in tables and saved games. If a text can't be read, most of these methods log an error
// and return 0 or an empty list.
public static partial class CommonMethod
{
    public const string DATETIME_FORMAT = "yyyy/M/dd HH:mm:ss";

    /// <summary>Reads rewards such as "19002,1;19004,2;", which means one undo and two shuffles. Text after the last semicolon is ignored.</summary>
    /// <exception cref="FormatException">An id or a count isn't a number.</exception>
    public static List<TileRewardItemData> TryParseStringToRewardItemDataList(string text)
    {
        var rewards = new List<TileRewardItemData>();
        foreach (var reward in text.Split(';')[..^1])
        {
            if (reward.Split(',') is not [var id, var count, ..])
            {
                KeelLog.Log.Error("TryParseStringToRewardItemDataList: data format wrong!" + text);
                break;
            }
            rewards.Add(new(int.Parse(id, CultureInfo.InvariantCulture), int.Parse(count, CultureInfo.InvariantCulture)));
        }
        return rewards;
    }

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
    public static int TryParseInt(string? text) => ParseOrLog<int>(int.TryParse, text, "TryParseInt failed! string: ");

    public static string DateTimeToString(DateTime time, string format) => CUtils.DateTimeToString(time, format);

    /// <summary>Reads a date in exactly the given format. Returns 1 January 1970 if the text has another format.</summary>
    public static DateTime TryParseDateTime(string? text, string format) => CUtils.ConvertTimeNew(text, new(1970, 1, 1), format);

    /// <summary>Returns the name by which reports identify a video that the player watches to get a prop (an item such as undo).</summary>
    public static string GetEventNameByPropId(int propId) => AdManager.REWARD_Tile + (TileProp.Find(propId)?.VideoReportName ?? "Error");

    /// <summary>
    /// Returns the id of the prop that belongs to a video's name in reports. If no prop belongs to the name, returns the id of coins.
    /// </summary>
    public static int GetPropIdByEventName(string? eventName) =>
        TileProp.All.FirstOrDefault(prop => AdManager.REWARD_Tile + prop.VideoReportName == eventName)?.Id ?? TileGamePropId.Quillet_Coin;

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
