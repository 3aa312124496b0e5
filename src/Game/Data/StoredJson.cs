using System.Globalization;
using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>
/// Converts stored objects to and from JSON. Dates are written with their offset from UTC, so that they stay correct if the player changes the
/// time zone.
/// </summary>
public static class StoredJson
{
    public static JsonSerializerSettings Settings { get; } = new() { DateParseHandling = DateParseHandling.None, Converters = [new DateConverter()] };

    public static string Serialize(object value) => JsonConvert.SerializeObject(value, Settings);
    public static T? Deserialize<T>(string text) => JsonConvert.DeserializeObject<T>(text, Settings);

    private sealed class DateConverter : JsonConverter<DateTime>
    {
        public override void WriteJson(JsonWriter writer, DateTime value, JsonSerializer serializer) => writer.WriteValue(XUtils.ToDateTimeOffset(value));

        /// <summary>Reads a date as local time. Dates from older versions of the game have no UTC offset, because they are local already.</summary>
        public override DateTime ReadJson(JsonReader reader, Type objectType, DateTime existingValue, bool hasExistingValue, JsonSerializer serializer)
        {
            var text = $"{reader.Value}";
            if (DateTime.TryParse(text, CultureInfo.InvariantCulture, DateTimeStyles.RoundtripKind, out var localTime)
                && localTime.Kind == DateTimeKind.Unspecified)
            {
                return localTime;
            }
            var time = DateTimeOffset.Parse(text, CultureInfo.InvariantCulture);
            // The smallest and the largest date stand for "none", so they aren't converted to another time zone.
            return time.Year is 1 or 9999 ? time.DateTime : TimeZoneInfo.ConvertTime(time, Stage.Clock.TimeZone).DateTime;
        }
    }
}
