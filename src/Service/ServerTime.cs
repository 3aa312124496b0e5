using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quillet.Service;

/// <summary>What time it is for the service: seconds or milliseconds since 1970. Other services send the record as a text.</summary>
[JsonConverter(typeof(Reader))]
public sealed record ServerTime(string time)
{
    private sealed class Reader : JsonConverter<ServerTime>
    {
        public override bool CanWrite => false;

        public override ServerTime ReadJson(JsonReader reader, Type type, ServerTime? known, bool hasKnown, JsonSerializer serializer)
        {
            var record = JToken.Load(reader);
            if (record.Type == JTokenType.String) record = JToken.Parse($"{record}");
            return new(record is JObject and { Count: > 0 } ? $"{record["time"]}" : "");
        }

        public override void WriteJson(JsonWriter writer, ServerTime? value, JsonSerializer serializer) => throw new NotSupportedException();
    }
}
