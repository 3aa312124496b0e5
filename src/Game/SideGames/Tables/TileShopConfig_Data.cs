namespace Quillet.Game.SideGames;

/// <summary>A product in the shop of the puzzle games: a pack of helpers, such as undo, or a single one.</summary>
public sealed class TileShopConfig_Data : SheetRow
{
    /// <summary>The id of the product. The number of times that the player can still buy it is saved under this id.</summary>
    public string ProductID = "";

    /// <summary>The price in dollars.</summary>
    public float Price;

    /// <summary>What the player gets: the id and the number of each item, such as "19002,3;10000,200;".</summary>
    public string PropString = "";

    public float OriginalPrice;
    public int SellRepeat;
    public int Type;
    public int ProductType;

    /// <summary>"TileShop" for a pack in the shop. "TileSingleProp" for a helper that is offered when the player has none left.</summary>
    public string GiftType = "";

    /// <summary>The id of the helper, if the product isn't a pack.</summary>
    public int GiftContent;

    /// <summary>The number of the puzzle game that sells the product. See <see cref="SideGame.PlayMode"/>.</summary>
    public int ShowLocation;
}
