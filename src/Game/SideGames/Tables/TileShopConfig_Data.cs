namespace Quillet.Game.SideGames;

/// <summary>A product in the shop of the puzzle games.</summary>
public sealed class TileShopConfig_Data : SheetRow
{
    /// <summary>Also the key of the preference that stores how often the player can still buy the product.</summary>
    public string ProductID = "";

    /// <summary>In dollars.</summary>
    public float Price;

    /// <summary>The contents, as pairs of id and count: "19002,3;10000,200;"</summary>
    public string PropString = "";

    public float OriginalPrice;
    public int SellRepeat;
    public int Type;
    public int ProductType;

    /// <summary>"TileShop" for a pack in the shop; "TileSingleProp" for a single helper, which is offered when the player has none left.</summary>
    public string GiftType = "";

    /// <summary>The id of the single helper; not used for packs.</summary>
    public int GiftContent;

    /// <summary>The <see cref="SideGame.PlayMode"/> of the game that sells the product.</summary>
    public int ShowLocation;
}
