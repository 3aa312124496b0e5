using System.Collections;
using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Quillet.Game;

/// <summary>
/// Rejects damaged values when an object is read from JSON. A member keeps its default if the value is null but the default isn't, or if the value is
/// negative and less than the default. Null is removed from lists, and null and negative numbers from dictionaries.
/// </summary>
/// <param name="onDamage">Called when a value was replaced or removed.</param>
public sealed class TolerantContractResolver(Action onDamage) : DefaultContractResolver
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

    protected override JsonArrayContract CreateArrayContract(Type objectType)
    {
        var contract = base.CreateArrayContract(objectType);
        contract.OnDeserializedCallbacks.Add((value, _) => RemoveNulls(value as IList));
        return contract;
    }

    protected override JsonDictionaryContract CreateDictionaryContract(Type objectType)
    {
        var contract = base.CreateDictionaryContract(objectType);
        contract.OnDeserializedCallbacks.Add((value, _) => RemoveInvalidValues(value as IDictionary));
        return contract;
    }

    /// <summary>Makes sure that a member keeps its default if the stored value is negative or null.</summary>
    private void KeepDefault(JsonProperty member, Func<object?> getDefault)
    {
        if (member.PropertyType == typeof(int)) member.Converter = new IntConverter(() => (int)getDefault()!, onDamage);
        else if (member is { Readable: true, PropertyType.IsValueType: false } && getDefault() is not null)
            member.NullValueHandling = NullValueHandling.Ignore;
    }

    private void RemoveNulls(IList? list)
    {
        if (list is null or { IsFixedSize: true }) return;
        for (var i = list.Count - 1; i >= 0; i--)
        {
            if (list[i] is not null) continue;
            list.RemoveAt(i);
            onDamage();
        }
    }

    private void RemoveInvalidValues(IDictionary? values)
    {
        if (values is null) return;
        var invalidKeys = values.Keys.Cast<object>().Where(key => values[key] is null or < 0).ToList();
        foreach (var key in invalidKeys)
        {
            values.Remove(key);
            onDamage();
        }
    }

    /// <summary>
    /// Replaces a negative number by the member's default, unless the default is negative too. Limits large numbers, so that the game can add to them without
    /// an overflow.
    /// </summary>
    private sealed class IntConverter(Func<int> getDefault, Action onDamage) : JsonConverter<int>
    {
        public override bool CanWrite => false;

        public override int ReadJson(JsonReader reader, Type objectType, int existingValue, bool hasExistingValue, JsonSerializer serializer)
        {
            var value = Convert.ToInt32(reader.Value, CultureInfo.InvariantCulture);
            if (value >= 0 || value >= getDefault()) return Math.Min(value, UPlayerPrefs.MaxInt);
            onDamage();
            return getDefault();
        }

        public override void WriteJson(JsonWriter writer, int value, JsonSerializer serializer) => throw new NotSupportedException();
    }
}
