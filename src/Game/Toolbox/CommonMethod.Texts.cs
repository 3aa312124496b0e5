using System.Globalization;

namespace Quillet.Game;

// Reads and writes the text formats in the tables and stored values of the puzzle games. Most methods log an error and return 0 or nothing if a text
// can't be read.
public static partial class CommonMethod
{
    public const string DATETIME_FORMAT = "yyyy/M/dd HH:mm:ss";

    /// <summary>Reads rewards such as "19002,1;19004,2;": one undo and two shuffles. Text after the last semicolon is ignored.</summary>
    /// <exception cref="FormatException">An id or a count isn't a number.</exception>
    public static List<TileRewardItemData> TryParseStringToRewardItemDataList(string rewardDatas)
    {
        var rewards = new List<TileRewardItemData>();
        foreach (var reward in rewardDatas.Split(';')[..^1])
        {
            if (reward.Split(',') is not [var id, var count, ..])
            {
                KeelLog.Log.Error("TryParseStringToRewardItemDataList: data format wrong!" + rewardDatas);
                break;
            }
            rewards.Add(new(int.Parse(id, CultureInfo.InvariantCulture), int.Parse(count, CultureInfo.InvariantCulture)));
        }
        return rewards;
    }

    /// <summary>Reads numbers and ranges: "1,3-5,9" becomes 1, 3, 4, 5 and 9.</summary>
    public static List<int> ParseNumbersAndRanges(string? pString, char pSplit, char pRangeSplit) =>
        [.. SplitList(pString, pSplit)
            .SelectMany(piece => piece.Split(pRangeSplit) is [var from, var to, ..] ? Range(ParseInt(from), ParseInt(to)) : [ParseInt(piece)])];

    public static List<int> ParseNumbers(string? pString, char pSplit) => [.. SplitList(pString, pSplit).Select(ParseInt)];
    public static List<string> SplitList(string? pString, char pSplit) => string.IsNullOrEmpty(pString) ? [] : [.. pString.Split(pSplit)];
    public static string JoinList<T>(IEnumerable<T> pList, char pSplit) => string.Join(pSplit, pList);

    /// <summary>Returns the lines of a text without the empty ones.</summary>
    public static string[] SplitLines(string? pText)
    {
        if (string.IsNullOrEmpty(pText)) Log.Error("SplitTextByLine: param IsNullOrEmpty");
        return (pText ?? "").Split(['\r', '\n'], StringSplitOptions.RemoveEmptyEntries);
    }

    public static bool ParseBool(string? pString) => Read<bool>(bool.TryParse, pString, "SafeConverter.ToBool Failed! String: ");
    public static int ParseInt(string? pString) => Read<int>(int.TryParse, pString, "SafeConverter.ToInt Failed! String: ");
    public static long ParseLong(string? pString) => Read<long>(long.TryParse, pString, "SafeConverter.ToLong Failed! String: ");
    public static float ParseFloat(string? pString) => Read<float>(float.TryParse, pString, "SafeConverter ToFloat Failed! String: ");
    public static double ParseDouble(string? pString) => Read<double>(double.TryParse, pString, "SafeConverter ToDouble Failed! String: ");
    public static int TryParseInt(string? pString) => Read<int>(int.TryParse, pString, "TryParseInt failed! string: ");

    public static string DateTimeToString(DateTime pDateTime, string pFormat) => CUtils.DateTimeToString(pDateTime, pFormat);

    /// <summary>Returns the start of 1970 if the text isn't exactly in this format.</summary>
    public static DateTime TryParseDateTime(string? pString, string pFormat) => CUtils.ConvertTimeNew(pString, new(1970, 1, 1), pFormat);

    /// <summary>Returns the name that reports use for a rewarded video that gives a prop.</summary>
    public static string GetEventNameByPropId(int propId) => AdManager.REWARD_Tile + (TileProp.Find(propId)?.VideoReportName ?? "Error");

    /// <summary>Returns the id of coins if the name doesn't belong to a prop.</summary>
    public static int GetPropIdByEventName(string? eventName) =>
        TileProp.All.FirstOrDefault(prop => AdManager.REWARD_Tile + prop.VideoReportName == eventName)?.Id ?? TileGamePropId.Quillet_Coin;

    private delegate bool TryParse<T>(string? text, out T value);

    /// <param name="error">Logged together with the text if that can't be read.</param>
    private static T Read<T>(TryParse<T> tryParse, string? text, string error)
    {
        if (tryParse(text, out var value)) return value;
        Log.Error(error + text);
        return value;
    }

    private static IEnumerable<int> Range(int from, int to) => from > to ? [] : Enumerable.Range(from, to - from + 1);
}
