using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>
/// Reads stored objects that may be damaged. A member keeps its default if its value has the wrong type, or if
/// <see cref="TolerantContractResolver"/> rejects the value. Invalid items of lists and dictionaries are left out.
/// </summary>
public static class TolerantJson
{
    /// <summary>Whether the JSON text that this thread is reading contains an invalid value.</summary>
    private static readonly ThreadLocal<bool> HasFoundDamage = new();

    private static readonly JsonSerializerSettings Settings = new(StoredJson.Settings)
    {
        ContractResolver = new TolerantContractResolver(static () => HasFoundDamage.Value = true),
        Error = static (_, args) =>
        {
            // A value of the wrong type is skipped. After a syntax error, nothing more can be read.
            if (args.ErrorContext.Error is JsonReaderException) return;
            args.ErrorContext.Handled = true;
            HasFoundDamage.Value = true;
        },
    };

    /// <param name="isDamaged">Whether something was replaced or left out.</param>
    /// <exception cref="JsonException">The text isn't valid JSON.</exception>
    public static T? Deserialize<T>(string text, out bool isDamaged)
    {
        HasFoundDamage.Value = false;
        var value = JsonConvert.DeserializeObject<T>(text, Settings);
        isDamaged = HasFoundDamage.Value;
        return value;
    }
}
