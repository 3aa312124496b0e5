namespace Quillet.Game;

/// <summary>The configuration of the shop by the player's campaign. It was replaced by the configuration of the player's segment.</summary>
public sealed class IapStoreList
{
    /// <summary>The index of the default shop in the list.</summary>
    public string defaultStoreId = "0";

    public List<IapStore> listStore = [];

    /// <summary>Returns the first shop whose name is part of the campaign's name, or the default one.</summary>
    public IapStore? FindByCampaign(string campaign)
    {
        var store = campaign == "" ? null : listStore.Find(store => campaign.Contains(store.iapCampaign, StringComparison.OrdinalIgnoreCase));
        return store ?? listStore.ElementAtOrDefault(Math.Min(XUtils.TryParseInt(defaultStoreId), listStore.Count - 1));
    }
}

/// <summary>The server's response with the address of a shop's configuration.</summary>
public sealed class NetIapData
{
    public int code;
    public NetIapAddress data = new();
}

public sealed class NetIapAddress
{
    public string groupId = "", initUrl = "";
}

/// <summary>The offers that follow an item.</summary>
public sealed class IapPopOrder
{
    public string id = "";
    public List<string> chooseoffer = [];
}
