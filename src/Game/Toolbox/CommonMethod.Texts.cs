using System.Globalization;

namespace Quillet.Game;

// The texts in the side games' tables and stores. What can't be read is told, and counts as nothing.
public static partial class CommonMethod
{
    public const string DATETIME_FORMAT = "yyyy/M/dd HH:mm:ss";

    /// <summary>"19002,1;19004,2;" is one undo and two shuffles. Each piece ends in a semicolon; what follows the last one is no part of it.</summary>
    /// <exception cref="FormatException">An id or a count is no number.</exception>
    public static List<TileRewardItemData> TryParseStringToRewardItemDataList(string rewardDatas)
    {
        var rewards = new List<TileRewardItemData>();
        foreach (var piece in rewardDatas.Split(';')[..^1])
        {
            if (piece.Split(',') is not [var id, var count, ..])
            {
                KeelLog.Log.Error("TryParseStringToRewardItemDataList: data format wrong!" + rewardDatas);
                break;
            }
            rewards.Add(new(int.Parse(id, CultureInfo.InvariantCulture), int.Parse(count, CultureInfo.InvariantCulture)));
        }
        return rewards;
    }

    /// <summary>"1,3-5,9" is 1, 3, 4, 5 and 9.</summary>
    public static List<int> StringWithRangeToListInt(string? pString, char pSplit, char pRangeSplit) =>
        [.. TryParseListString(pString, pSplit)
            .SelectMany(piece => piece.Split(pRangeSplit) is [var from, var to, ..] ? Range(ToInt(from), ToInt(to)) : [ToInt(piece)])];

    public static List<int> ToListInt(string? pString, char pSplit) => [.. TryParseListString(pString, pSplit).Select(ToInt)];
    public static List<string> TryParseListString(string? pString, char pSplit) => string.IsNullOrEmpty(pString) ? [] : [.. pString.Split(pSplit)];
    public static string ListToString<T>(IEnumerable<T> pList, char pSplit) => string.Join(pSplit, pList);

    /// <summary>Without empty lines.</summary>
    public static string[] SplitTextByLine(string? pText)
    {
        if (string.IsNullOrEmpty(pText)) Log.Error("SplitTextByLine: param IsNullOrEmpty");
        return (pText ?? "").Split(['\r', '\n'], StringSplitOptions.RemoveEmptyEntries);
    }

    public static bool ToBool(string? pString) => Read<bool>(bool.TryParse, pString, "SafeConverter.ToBool Failed! String: ");
    public static int ToInt(string? pString) => Read<int>(int.TryParse, pString, "SafeConverter.ToInt Failed! String: ");
    public static long ToLong(string? pString) => Read<long>(long.TryParse, pString, "SafeConverter.ToLong Failed! String: ");
    public static float ToFloat(string? pString) => Read<float>(float.TryParse, pString, "SafeConverter ToFloat Failed! String: ");
    public static double ToDouble(string? pString) => Read<double>(double.TryParse, pString, "SafeConverter ToDouble Failed! String: ");
    public static int TryParseInt(string? pString) => Read<int>(int.TryParse, pString, "TryParseInt failed! string: ");

    public static string DateTimeToString(DateTime pDateTime, string pFormat) => CUtils.DateTimeToString(pDateTime, pFormat);
    /// <summary>The beginning of 1970 for what isn't exactly in that form.</summary>
    public static DateTime TryParseDateTime(string? pString, string pFormat) => CUtils.ConvertTimeNew(pString, new(1970, 1, 1), pFormat);

    /// <summary>Under which name a video is watched for a prop.</summary>
    public static string GetEventNameByPropId(int propId) => AdManager.REWARD_Tile + (TileProp.Find(propId)?.VideoReportName ?? "Error");
    /// <summary>That of coins for a name that stands for no prop.</summary>
    public static int GetPropIdByEventName(string? eventName) =>
        TileProp.All.FirstOrDefault(prop => AdManager.REWARD_Tile + prop.VideoReportName == eventName)?.Id ?? TileGamePropId.Quillet_Coin;

    private delegate bool Reader<T>(string? text, out T value);

    private static T Read<T>(Reader<T> read, string? text, string fault)
    {
        if (read(text, out var value)) return value;
        Log.Error(fault + text);
        return value;
    }

    private static IEnumerable<int> Range(int from, int to) => from > to ? [] : Enumerable.Range(from, to - from + 1);
}
