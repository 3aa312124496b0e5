using Newtonsoft.Json.Linq;

namespace Quillet.Service;

/// <summary>Who a player is belongs in no file and no log.</summary>
public static class Private
{
    private static readonly string[] keys = ["code", "id", "name", "email", "birthday", "link", "DeviceId", "deviceid", "FBid"];

    /// <summary>The same record without such values; itself if it has none.</summary>
    public static JObject Masked(JObject record)
    {
        if (!Found(record).Any()) return record;
        var copy = (JObject)record.DeepClone();
        foreach (var value in Found(copy).ToList()) value.Value = "***";
        return copy;
    }

    private static IEnumerable<JProperty> Found(JObject record) =>
        record.Descendants().OfType<JProperty>().Where(static value => keys.Contains(value.Name) && value.Value.Type != JTokenType.Null);
}
