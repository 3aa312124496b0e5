using Newtonsoft.Json;

namespace Quillet.Service;

/// <summary>Where the configuration of each segment lies.</summary>
public sealed class NetConfigData
{
    /// <summary>The shop that the player was given.</summary>
    public string groupId = "";
    public NetBusinessLevel[] records = [];
}

/// <summary>A segment's name and the address of its configuration. Both are enciphered on the way.</summary>
public sealed class NetBusinessLevel
{
    [JsonRequired]
    public string userLevel = "", initUrl = "";
}
