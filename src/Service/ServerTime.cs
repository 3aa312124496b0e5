using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quillet.Service;

/// <summary>The response with the service's current time.</summary>
/// <param name="time">Unix time in seconds or milliseconds.</param>
[JsonConverter(typeof(Converter))]
public sealed record ServerTime(string time)
{
    /// <summary>Reads the time from a JSON object, or from a string that contains such an object, because some services send that.</summary>
    private sealed class Converter : JsonConverter<ServerTime>
    {
        public override bool CanWrite => false;

        public override ServerTime ReadJson(JsonReader reader, Type type, ServerTime? existing, bool hasExisting, JsonSerializer serializer)
        {
            var record = JToken.Load(reader);
            if (record.Type == JTokenType.String) record = JToken.Parse($"{record}");
            return new(record is JObject and { Count: > 0 } ? $"{record["time"]}" : "");
        }

        public override void WriteJson(JsonWriter writer, ServerTime? value, JsonSerializer serializer) => throw new NotSupportedException();
    }
}
