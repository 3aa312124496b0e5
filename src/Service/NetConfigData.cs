using Newtonsoft.Json;

namespace Quillet.Service;

/// <summary>Lists the groups of players, and the address of each group's configuration.</summary>
public sealed class NetConfigData
{
    /// <summary>Which version of the shop the player sees.</summary>
    public string groupId = "";

    public NetBusinessLevel[] records = [];
}

/// <summary>The name of a group of players and the address of its configuration. Both texts are encrypted.</summary>
public sealed class NetBusinessLevel
{
    [JsonRequired]
    public string userLevel = "", initUrl = "";
}
