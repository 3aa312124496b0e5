namespace Quillet.Game;

/// <summary>Shops by the campaign that brought the player. Nobody asks for them: the player's segment has its own.</summary>
public sealed class IapStoreList
{
    /// <summary>The place of the usual one on the list.</summary>
    public string defaultStoreId = "0";
    public List<IapStore> listStore = [];

    /// <summary>The first whose name is part of the campaign's, or else the usual one.</summary>
    public IapStore? GetIapStoreByCampaign(string campaign) =>
        (campaign == "" ? null : listStore.Find(store => campaign.Contains(store.iapCampaign, StringComparison.OrdinalIgnoreCase)))
        ?? listStore.ElementAtOrDefault(Math.Min(XUtils.TryParseInt(defaultStoreId), listStore.Count - 1));
}

/// <summary>Where the configuration of a shop lies.</summary>
public sealed class NetIapData
{
    public int code;
    public NetIapAddress data = new();
}

public sealed class NetIapAddress
{
    public string groupId = "", initUrl = "";
}

/// <summary>What is offered after an item.</summary>
public sealed class IapPopOrder
{
    public string id = "";
    public List<string> chooseoffer = [];
}
