using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Newtonsoft.Json.Serialization;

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
            // The reader of a text can't continue after this exception, see `DeserializeText`.
            if (args.ErrorContext.Error is not JsonReaderException) Skip(args.ErrorContext);
        },
    };

    /// <summary>Settings for JSON whose syntax is known to be valid. All errors are values of the wrong type then.</summary>
    private static readonly JsonSerializerSettings TokenSettings = new(Settings) { Error = static (_, args) => Skip(args.ErrorContext) };

    /// <param name="isDamaged">Whether something was replaced or left out.</param>
    /// <exception cref="JsonException">The text isn't valid JSON.</exception>
    public static T? Deserialize<T>(string text, out bool isDamaged)
    {
        HasFoundDamage.Value = false;
        var value = DeserializeText<T>(text);
        isDamaged = HasFoundDamage.Value;
        return value;
    }

    private static T? DeserializeText<T>(string text)
    {
        try { return JsonConvert.DeserializeObject<T>(text, Settings); }
        catch (JsonReaderException)
        {
            // The cause is a syntax error, or a value of the wrong type, such as a word in place of a number. Only a syntax error is thrown again here.
            var tokens = StoredJson.Deserialize<JToken>(text);
            return tokens is null ? default : tokens.ToObject<T>(JsonSerializer.Create(TokenSettings));
        }
    }

    /// <summary>Leaves out a value of the wrong type.</summary>
    private static void Skip(ErrorContext error)
    {
        error.Handled = true;
        HasFoundDamage.Value = true;
    }
}
