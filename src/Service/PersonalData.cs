using Newtonsoft.Json.Linq;

namespace Quillet.Service;

/// <summary>Who a player is belongs in no file and no log.</summary>
public static class PersonalData
{
    private static readonly string[] keys = [
        "code", "id", "name", "email", "birthday", "link", "DeviceId", "deviceid", "FBid", "FbUserId", "FbId", "ChangeCode",
    ];
    /// <summary>By these the tables of reports tell players apart.</summary>
    private static readonly string[] devices = ["userid", "user_id", "oldUserid"];

    /// <summary>The same record without such values; itself if it has none.</summary>
    public static JObject Mask(JObject record) => Without(record, keys);

    /// <summary>The same for the log, which tells nobody apart.</summary>
    public static JObject MaskForLog(JObject record) => Without(record, [.. keys, .. devices]);

    private static JObject Without(JObject record, string[] names)
    {
        if (!Found(record, names).Any()) return record;
        var copy = (JObject)record.DeepClone();
        foreach (var value in Found(copy, names).ToList()) value.Value = "***";
        return copy;
    }

    private static IEnumerable<JProperty> Found(JObject record, string[] names) =>
        record.Descendants().OfType<JProperty>().Where(value => names.Contains(value.Name) && value.Value.Type != JTokenType.Null);
}
