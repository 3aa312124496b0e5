namespace Quillet.Game.Tiles;

// Who plays on after a full tray gets it empty again.
public sealed partial class NormalGame
{
    /// <summary>
    /// Each empty column takes a tile, from the end of the tray. The others go back to the board, where they lie on as little as possible.
    /// </summary>
    public void PlayOn()
    {
        while (tray.Count > 0)
        {
            var tile = tray[^1];
            tray.RemoveAt(tray.Count - 1);
            var empty = Array.Find(recall, static column => column.Count == 0);
            if (empty is null && BestPlace() is { } place) PlaceTile(tile, place);
            else (empty ?? recall.MinBy(static column => column.Count)!).Add(tile);
        }
    }

    private Place? BestPlace() => Layout.Places.Where(place => FindTile(place) is null).GroupBy(static place => place.PosId)
        .Select(static stack => stack.MinBy(static place => place.Floor)!).MinBy(Cost);

    /// <summary>How many tiles of the floor below would be covered. Where it can't be seen that counts little.</summary>
    private double Cost(Place place) => place.Below.Count(below => below.Floor == place.Floor - 1 && FindTile(below) is not null) * (IsHidden(place) ? 0.1 : 1);
}
