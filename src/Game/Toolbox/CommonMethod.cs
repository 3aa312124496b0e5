using System.Globalization;

namespace Quillet.Game;

/// <summary>Loads assets of the puzzle games, and reads and writes the text formats in their tables and saved games.</summary>
public static partial class CommonMethod
{
    public const string DATETIME_FORMAT = "yyyy/M/dd HH:mm:ss";

    /// <summary>Loads an asset. Logs an error and returns null if it doesn't exist.</summary>
    /// <param name="path">The path of the bundle. Its last part is also the asset's name.</param>
    public static T? Load<T>(string path) where T : class
    {
        var name = path[(path.LastIndexOf('/') + 1)..];
        var asset = AppFacade.Instance.GetResourceManager.LoadLocalAsset<T>(path, name);
        if (asset is null) KeelLog.Log.Error($"Load Fail! Path : Assets/PKResources/Local/{path}.{GetExtension(typeof(T))}");
        return asset;
    }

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

    /// <summary>Reads a number. Logs an error and returns 0 if the text isn't one.</summary>
    public static int TryParseInt(string? text) => XUtils.TryParseInt(text);

    public static string DateTimeToString(DateTime time, string format) => CUtils.DateTimeToString(time, format);

    /// <summary>Reads a date in exactly the given format. Returns 1 January 1970 if the text has another format.</summary>
    public static DateTime TryParseDateTime(string? text, string format) =>
        CUtils.ConvertTimeNew(text, new(1970, 1, 1), format);

    /// <summary>Returns the name by which reports identify a video that the player watches to get a helper, such as undo.</summary>
    public static string GetEventNameByPropId(int propId) =>
        AdManager.REWARD_Tile + (TileProp.Find(propId)?.VideoReportName ?? "Error");

    /// <summary>Returns the id of the helper that belongs to a video's name in reports. Returns the id of coins if there is none.</summary>
    public static int GetPropIdByEventName(string? eventName) =>
        TileProp.All.FirstOrDefault(prop => AdManager.REWARD_Tile + prop.VideoReportName == eventName)?.Id ?? TileGamePropId.Quillet_Coin;

    public static string FormatMD5(byte[] data) => Convert.ToHexStringLower(data);

    private static string GetExtension(Type assetType)
    {
        if (assetType == typeof(Picture)) return "png";
        if (assetType == typeof(string)) return "txt";
        return assetType == typeof(Node) ? "prefab" : "asset";
    }
}
