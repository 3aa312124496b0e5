using Newtonsoft.Json;

namespace Quillet.Service;

/// <summary>Lists the addresses of the configurations of all player segments.</summary>
public sealed class NetConfigData
{
    /// <summary>The version of the shop that the player gets.</summary>
    public string groupId = "";

    public NetBusinessLevel[] records = [];
}

/// <summary>The name of a segment and the address of its configuration, both encrypted.</summary>
public sealed class NetBusinessLevel
{
    [JsonRequired]
    public string userLevel = "", initUrl = "";
}
