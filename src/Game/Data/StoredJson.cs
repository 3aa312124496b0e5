using System.Collections;
using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Quillet.Game;

/// <summary>How objects are stored. Dates carry their offset, so that an hour lasts an hour wherever the player travels.</summary>
public static class StoredJson
{
    private static readonly JsonSerializerSettings Settings = new() { DateParseHandling = DateParseHandling.None, Converters = [new Dates()] };
    /// <summary>Whether something was left out of what is read now.</summary>
    private static readonly ThreadLocal<bool> isDamaged = new();
    private static readonly JsonSerializerSettings Careful = new(Settings)
    {
        ContractResolver = new SoundContracts(),
        Error = static (_, told) =>
        {
            // Behind a sign that is none there is nothing to go on with.
            if (told.ErrorContext.Error is not JsonReaderException) isDamaged.Value = told.ErrorContext.Handled = true;
        },
    };

    public static string Serialize(object value) => JsonConvert.SerializeObject(value, Settings);
    public static T? Deserialize<T>(string text) => JsonConvert.DeserializeObject<T>(text, Settings);

    /// <summary>
    /// Reads what can be read. A member that can't be, nothing where a new object has something, or a number below zero where the game
    /// begins with none, stays as in a new object; nothing in a list, or what can't stand there, is left out.
    /// </summary>
    /// <exception cref="JsonException">All of it is damaged.</exception>
    public static T? Deserialize<T>(string text, out bool damaged)
    {
        isDamaged.Value = false;
        var value = JsonConvert.DeserializeObject<T>(text, Careful);
        damaged = isDamaged.Value;
        return value;
    }

    private sealed class SoundContracts : DefaultContractResolver
    {
        protected override JsonObjectContract CreateObjectContract(Type objectType)
        {
            var contract = base.CreateObjectContract(objectType);
            if (contract.DefaultCreator is null) return contract;
            var begin = new Lazy<object>(contract.DefaultCreator);
            foreach (var member in contract.Properties)
            {
                if (member is not { Ignored: false, Converter: null, ValueProvider: { } values }) continue;
                if (member.PropertyType == typeof(int)) member.Converter = new Count(() => (int)values.GetValue(begin.Value)!);
                else if (member is { Readable: true, PropertyType.IsValueType: false } && values.GetValue(begin.Value) is not null)
                    member.NullValueHandling = NullValueHandling.Ignore;
            }
            return contract;
        }

        protected override JsonArrayContract CreateArrayContract(Type objectType)
        {
            var contract = base.CreateArrayContract(objectType);
            contract.OnDeserializedCallbacks.Add(static (read, _) =>
            {
                if (read is not IList { IsFixedSize: false } list) return;
                for (var i = list.Count - 1; i >= 0; i--)
                {
                    if (list[i] is not null) continue;
                    list.RemoveAt(i);
                    isDamaged.Value = true;
                }
            });
            return contract;
        }

        protected override JsonDictionaryContract CreateDictionaryContract(Type objectType)
        {
            var contract = base.CreateDictionaryContract(objectType);
            contract.OnDeserializedCallbacks.Add(static (read, _) =>
            {
                if (read is not IDictionary values) return;
                foreach (var key in values.Keys.Cast<object>().Where(key => values[key] is null or < 0).ToList())
                {
                    values.Remove(key);
                    isDamaged.Value = true;
                }
            });
            return contract;
        }
    }

    /// <summary>Never less than it was at first, or than zero, and never so much that one more would be.</summary>
    private sealed class Count(Func<int> begin) : JsonConverter<int>
    {
        public override bool CanWrite => false;

        public override int ReadJson(JsonReader reader, Type objectType, int existingValue, bool hasExistingValue, JsonSerializer serializer)
        {
            var value = Convert.ToInt32(reader.Value, CultureInfo.InvariantCulture);
            if (value >= 0 || value >= begin()) return Math.Min(value, UPlayerPrefs.MaxInt);
            isDamaged.Value = true;
            return begin();
        }

        public override void WriteJson(JsonWriter writer, int value, JsonSerializer serializer) => throw new NotSupportedException();
    }

    private sealed class Dates : JsonConverter<DateTime>
    {
        public override void WriteJson(JsonWriter writer, DateTime value, JsonSerializer serializer) => writer.WriteValue(XUtils.ToDateTimeOffset(value));

        /// <summary>Those of older versions have no offset, and stand for the time on the player's wall.</summary>
        public override DateTime ReadJson(JsonReader reader, Type objectType, DateTime existingValue, bool hasExistingValue, JsonSerializer serializer)
        {
            var text = $"{reader.Value}";
            if (DateTime.TryParse(text, CultureInfo.InvariantCulture, DateTimeStyles.RoundtripKind, out var wall)
                && wall.Kind == DateTimeKind.Unspecified)
            {
                return wall;
            }
            var time = DateTimeOffset.Parse(text, CultureInfo.InvariantCulture);
            // These stand for none.
            return time.Year is 1 or 9999 ? time.DateTime : TimeZoneInfo.ConvertTime(time, Stage.Clock.Zone).DateTime;
        }
    }
}
