using System.Globalization;
using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>How objects are stored. Dates carry their offset, so that an hour lasts an hour wherever the player travels.</summary>
public static class StoredJson
{
    private static readonly JsonSerializerSettings Settings = new() { DateParseHandling = DateParseHandling.None, Converters = [new Dates()] };

    public static string Write(object value) => JsonConvert.SerializeObject(value, Settings);
    public static T? Read<T>(string text) => JsonConvert.DeserializeObject<T>(text, Settings);

    private sealed class Dates : JsonConverter<DateTime>
    {
        public override void WriteJson(JsonWriter writer, DateTime value, JsonSerializer serializer) => writer.WriteValue(XUtils.ToUniversal(value));

        /// <summary>Those of older versions have no offset, and stand for the time on the player's wall.</summary>
        public override DateTime ReadJson(JsonReader reader, Type objectType, DateTime existingValue, bool hasExistingValue, JsonSerializer serializer)
        {
            var text = $"{reader.Value}";
            if (DateTime.TryParse(text, CultureInfo.InvariantCulture, DateTimeStyles.RoundtripKind, out var wall) && wall.Kind == DateTimeKind.Unspecified) return wall;
            var time = DateTimeOffset.Parse(text, CultureInfo.InvariantCulture);
            // These stand for none.
            return time.Year is 1 or 9999 ? time.DateTime : TimeZoneInfo.ConvertTime(time, Stage.Clock.Zone).DateTime;
        }
    }
}
