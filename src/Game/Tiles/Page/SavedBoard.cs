namespace Quillet.Game.Tiles;

/// <summary>Reads the faces of the tiles that were left when the player interrupted a level.</summary>
internal static class SavedBoard
{
    /// <summary>
    /// Returns the saved face of each tile, or <see cref="TileBoard.NoTile"/> where none is left. Returns null if nothing is saved, or if the saved tiles
    /// don't fit the board.
    /// </summary>
    public static int[]? ReadFaces(BoardLayout layout)
    {
        if (TileGameArchive.GetCreateBlockData() is not { } savedTiles) return null;
        var faces = new int[layout.Places.Count];
        Array.Fill(faces, TileBoard.NoTile);
        foreach (var tile in savedTiles)
        {
            if (tile is null || tile.card < 0) return null;
            var place = layout.Places.ElementAtOrDefault(tile.index);
            if (place is null || place.PositionId != tile.posId || place.Floor != tile.floor) return null;
            var isTaken = faces[place.Index] != TileBoard.NoTile;
            if (isTaken) return null;
            faces[place.Index] = tile.card;
        }
        return faces;
    }

    /// <summary>Like <see cref="ReadFaces"/>, but also returns null if a tile has no partner with the same face.</summary>
    public static int[]? ReadPairs(BoardLayout layout)
    {
        if (ReadFaces(layout) is not { } faces) return null;
        var faceCounts = faces.Where(static face => face != TileBoard.NoTile).CountBy(static face => face);
        return faceCounts.All(static face => face.Value % 2 == 0) ? faces : null;
    }
}
