using Newtonsoft.Json.Linq;

namespace Quillet.Service;

/// <summary>Who a player is belongs in no file and no log.</summary>
public static class Private
{
    private static readonly string[] keys = ["code", "id", "name", "email", "birthday", "link", "DeviceId", "deviceid", "FBid", "FbUserId", "FbId", "ChangeCode"];

    /// <summary>The same record without such values; itself if it has none.</summary>
    /// <param name="more">Another key whose values are private there.</param>
    public static JObject Masked(JObject record, string more = "")
    {
        if (!Found(record, more).Any()) return record;
        var copy = (JObject)record.DeepClone();
        foreach (var value in Found(copy, more).ToList()) value.Value = "***";
        return copy;
    }

    private static IEnumerable<JProperty> Found(JObject record, string more) =>
        record.Descendants().OfType<JProperty>().Where(value => (value.Name == more || keys.Contains(value.Name)) && value.Value.Type != JTokenType.Null);
}
