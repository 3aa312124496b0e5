namespace Quillet.Game.Tiles;

// Empties the tray when the player pays to continue a lost level.
public sealed partial class TrayBoard
{
    /// <summary>
    /// Empties the tray, beginning with its last tile. The tiles first fill the empty columns above the tray. The others return to the board, to places where
    /// they cover as few tiles as possible.
    /// </summary>
    public void EmptyTray()
    {
        while (tray.Count > 0)
        {
            var tile = tray[^1];
            tray.RemoveAt(tray.Count - 1);
            var column = ShortestColumn;
            if (column.Count > 0 && FindBestEmptyPlace() is { } place) PlaceTile(tile, place);
            else column.Add(tile);
        }
    }

    /// <summary>Returns the empty place where a tile would cover the fewest other tiles.</summary>
    private Place? FindBestEmptyPlace()
    {
        var emptyPlaces = Layout.Places.Where(place => FindTile(place) is null);
        var stacks = emptyPlaces.GroupBy(static place => place.PositionId);
        var lowestEmptyPlaces = stacks.Select(static stack => stack.MinBy(static place => place.Floor)!);
        return lowestEmptyPlaces.MinBy(GetCost);
    }

    /// <summary>
    /// Returns a cost for putting a tile at this place. The cost is higher if the tile would cover more tiles. It is much lower if other tiles cover the whole
    /// place anyway.
    /// </summary>
    private double GetCost(Place place)
    {
        var coveredTiles = place.Below.Count(below => below.Floor == place.Floor - 1 && FindTile(below) is not null);
        return coveredTiles * (IsFullyCovered(place) ? 0.1 : 1);
    }
}
