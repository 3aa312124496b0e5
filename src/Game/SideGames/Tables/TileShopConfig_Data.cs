namespace Quillet.Game.SideGames;

/// <summary>A product of the puzzle games' shop.</summary>
public sealed class TileShopConfig_Data : SheetRow
{
    /// <summary>Also the key under which is kept how often it can still be bought.</summary>
    public string ProductID = "";
    /// <summary>In dollars.</summary>
    public float Price;
    /// <summary>What it holds: "19002,3;10000,200;"</summary>
    public string PropString = "";
    public float OriginalPrice;
    public int SellRepeat;
    public int Type;
    public int ProductType;
    /// <summary>"TileShop" for a pack of the shop, "TileSingleProp" for what is offered when a prop is used up.</summary>
    public string GiftType = "";
    /// <summary>That prop.</summary>
    public int GiftContent;
    /// <summary>The game in whose shop it stands.</summary>
    public int ShowLocation;
}
