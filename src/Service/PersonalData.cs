using Newtonsoft.Json.Linq;

namespace Quillet.Service;

/// <summary>Masks values that identify a player, so that files and logs don't contain them.</summary>
public static class PersonalData
{
    private static readonly string[] PersonalKeys = [
        "code", "id", "name", "email", "birthday", "link", "DeviceId", "deviceid", "FBid", "FbUserId", "FbId", "ChangeCode",
    ];

    /// <summary>The keys of ids that distinguish players in the telemetry. They are kept in the telemetry, but masked in the log.</summary>
    private static readonly string[] DeviceKeys = ["userid", "user_id", "oldUserid"];

    /// <summary>Returns a copy of the record in which personal data is masked. Returns the record itself if it has none.</summary>
    public static JObject Mask(JObject record) => MaskValues(record, PersonalKeys);

    /// <summary>Like <see cref="Mask"/>, but also masks the ids that distinguish players.</summary>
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
