using Newtonsoft.Json.Linq;

namespace Quillet.Service;

/// <summary>Masks values that identify a player, so that they don't end up in files and logs.</summary>
public static class PersonalData
{
    private static readonly string[] PersonalKeys = [
        "code", "id", "name", "email", "birthday", "link", "DeviceId", "deviceid", "FBid", "FbUserId", "FbId", "ChangeCode",
    ];

    /// <summary>The keys of ids by which reported rows distinguish players. The log doesn't need these ids.</summary>
    private static readonly string[] DeviceKeys = ["userid", "user_id", "oldUserid"];

    /// <summary>Returns a masked copy of a reported row, or the row itself if it has no personal data.</summary>
    public static JObject Mask(JObject record) => MaskValues(record, PersonalKeys);

    /// <summary>Like <see cref="Mask"/>, but also masks the ids of devices.</summary>
    public static JObject MaskForLog(JObject record) => MaskValues(record, [.. PersonalKeys, .. DeviceKeys]);

    private static JObject MaskValues(JObject record, string[] keys)
    {
        if (!FindProperties(record, keys).Any()) return record;
        var copy = (JObject)record.DeepClone();
        foreach (var property in FindProperties(copy, keys).ToList()) property.Value = "***";
        return copy;
    }

    private static IEnumerable<JProperty> FindProperties(JObject record, string[] keys) =>
        record.Descendants().OfType<JProperty>().Where(property => keys.Contains(property.Name) && property.Value.Type != JTokenType.Null);
}
