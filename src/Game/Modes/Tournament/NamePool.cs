using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>First names for players who haven't chosen a name.</summary>
public sealed class NamePool
{
    [JsonProperty("boys")]
    public List<string> BoyNames = [];

    [JsonProperty("girls")]
    public List<string> GirlNames = [];
}
