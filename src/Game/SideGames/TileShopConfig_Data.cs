namespace Quillet.Game.SideGames;

/// <summary>A product of the tile games' shop.</summary>
public sealed class TileShopConfig_Data : SheetRow
{
    public float Price;
}
