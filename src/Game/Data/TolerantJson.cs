using System.Collections;
using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Quillet.Game;

/// <summary>
/// Reads stored objects that may be damaged. A member keeps its default if its value has the wrong type, if the value is null but the default isn't,
/// or if the value is negative and less than the default. Invalid items of lists and dictionaries are left out.
/// </summary>
public static class TolerantJson
{
    /// <summary>Whether the JSON text that this thread is reading contains an invalid value.</summary>
    private static readonly ThreadLocal<bool> HasFoundDamage = new();

    private static readonly JsonSerializerSettings Settings = new(StoredJson.Settings)
    {
        ContractResolver = new TolerantContractResolver(),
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

    private sealed class TolerantContractResolver : DefaultContractResolver
    {
        protected override JsonObjectContract CreateObjectContract(Type objectType)
        {
            var contract = base.CreateObjectContract(objectType);
            if (contract.DefaultCreator is null) return contract;
            // This new object is only used to find the default value of each member.
            var newObject = new Lazy<object>(contract.DefaultCreator);
            foreach (var member in contract.Properties)
            {
                if (member is { Ignored: false, Converter: null, ValueProvider: { } values })
                    KeepDefault(member, () => values.GetValue(newObject.Value));
            }
            return contract;
        }

        /// <summary>Makes sure that a member keeps its default if the stored value is negative or null.</summary>
        private static void KeepDefault(JsonProperty member, Func<object?> getDefault)
        {
            if (member.PropertyType == typeof(int)) member.Converter = new IntConverter(() => (int)getDefault()!);
            else if (member is { Readable: true, PropertyType.IsValueType: false } && getDefault() is not null)
                member.NullValueHandling = NullValueHandling.Ignore;
        }

        protected override JsonArrayContract CreateArrayContract(Type objectType)
        {
            var contract = base.CreateArrayContract(objectType);
            contract.OnDeserializedCallbacks.Add(static (value, _) => RemoveInvalidItems(value as IList));
            return contract;
        }

        protected override JsonDictionaryContract CreateDictionaryContract(Type objectType)
        {
            var contract = base.CreateDictionaryContract(objectType);
            contract.OnDeserializedCallbacks.Add(static (value, _) => RemoveInvalidValues(value as IDictionary));
            return contract;
        }

        private static void RemoveInvalidItems(IList? list)
        {
            if (list is null or { IsFixedSize: true }) return;
            for (var i = list.Count - 1; i >= 0; i--)
            {
                if (list[i] is not null) continue;
                list.RemoveAt(i);
                HasFoundDamage.Value = true;
            }
        }

        private static void RemoveInvalidValues(IDictionary? values)
        {
            if (values is null) return;
            var invalidKeys = values.Keys.Cast<object>().Where(key => values[key] is null or < 0).ToList();
            foreach (var key in invalidKeys)
            {
                values.Remove(key);
                HasFoundDamage.Value = true;
            }
        }
    }

    /// <summary>
    /// Replaces a negative number by the member's default, unless the default is negative too. Limits large numbers, so that the game can add to them without
    /// an overflow.
    /// </summary>
    private sealed class IntConverter(Func<int> getDefault) : JsonConverter<int>
    {
        public override bool CanWrite => false;

        public override int ReadJson(JsonReader reader, Type objectType, int existingValue, bool hasExistingValue, JsonSerializer serializer)
        {
            var value = Convert.ToInt32(reader.Value, CultureInfo.InvariantCulture);
            if (value >= 0 || value >= getDefault()) return Math.Min(value, UPlayerPrefs.MaxInt);
            HasFoundDamage.Value = true;
            return getDefault();
        }

        public override void WriteJson(JsonWriter writer, int value, JsonSerializer serializer) => throw new NotSupportedException();
    }
}
