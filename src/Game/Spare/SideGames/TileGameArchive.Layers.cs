using Quillet.Game.Tiles;

namespace Quillet.Game.SideGames;

// Stores the layers of a board.
public static partial class TileGameArchive
{
    /// <summary>Returns the layers of a level in which three equal tiles clear each other.</summary>
    public static List<FloorInfo>? GetShowItemList() => UPlayerPrefs.GetObject<List<FloorInfo>?>(PrefKeys.TileGameShowItemList, null);

    public static void SetShowItemList(IEnumerable<FloorInfo>? floors) => Store(PrefKeys.TileGameShowItemList, floors);
}
