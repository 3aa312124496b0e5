using System.Numerics;

namespace Quillet.Game.Bowl;

/// <summary>The tray for the tiles that the player has taken out of the bowl. Equal tiles are next to each other.</summary>
public sealed class TileTray
{
    /// <summary>How long a tile takes to fly to its slot, in seconds.</summary>
    public const float MoveDuration = 0.4f;

    /// <summary>The tiles, from left to right.</summary>
    public List<TileEntity> Tiles { get; } = [];

    public int FreeSlots => Tile3dConst.Capacity - Tiles.Count;

    /// <summary>Returns the position of a slot. Slots are numbered from the left. The default is for games without a page.</summary>
    public Func<int, Vector3> GetSlotPosition { get; set; } = static slot => new((slot - 3) * 0.8f, 0.3f, 4.2f);

    /// <summary>Adds a tile next to equal ones, or else at the end.</summary>
    public void Add(TileEntity tile)
    {
        var lastEqual = Tiles.FindLastIndex(other => other.Id == tile.Id);
        Tiles.Insert(lastEqual < 0 ? Tiles.Count : lastEqual + 1, tile);
    }

    /// <summary>Lets all tiles fly to their slots.</summary>
    public void MoveTilesToSlots()
    {
        for (var slot = 0; slot < Tiles.Count; slot++) Tiles[slot].MoveTo(GetSlotPosition(slot), MoveDuration);
    }

    /// <summary>Removes the first three equal tiles and returns them. Returns null if there aren't three.</summary>
    public List<TileEntity>? TakeMatch()
    {
        for (var slot = 0; slot + Tile3dConst.MatchSize <= Tiles.Count; slot++)
        {
            var match = Tiles.GetRange(slot, Tile3dConst.MatchSize);
            if (match.Exists(tile => tile.Id != match[0].Id)) continue;
            Tiles.RemoveRange(slot, Tile3dConst.MatchSize);
            return match;
        }
        return null;
    }

    /// <summary>
    /// Finds a kind of tile that isn't complete yet. If there are several, returns the one of which the most tiles are missing. The tray must have space
    /// for them.
    /// </summary>
    /// <param name="isCandidate">Returns whether a kind of tile may be chosen.</param>
    public (string? Kind, int Missing) FindIncompleteMatch(Func<string, bool> isCandidate)
    {
        string? bestKind = null;
        var mostMissing = 0;
        foreach (var kind in Tiles.Where(tile => isCandidate(tile.Id)).GroupBy(static tile => tile.Id))
        {
            var missing = Tile3dConst.MatchSize - kind.Count();
            if (FreeSlots < missing || missing <= mostMissing) continue;
            bestKind = kind.Key;
            mostMissing = missing;
        }
        return (bestKind, mostMissing);
    }

    /// <summary>Returns whether the tile in this slot is next to an equal one.</summary>
    public bool HasEqualNeighbour(int slot) => HaveSameKind(slot, slot - 1) || HaveSameKind(slot, slot + 1);

    /// <summary>Returns whether two slots contain equal tiles.</summary>
    private bool HaveSameKind(int slot, int otherSlot)
    {
        var areFilled = otherSlot >= 0 && Math.Max(slot, otherSlot) < Tiles.Count;
        return areFilled && Tiles[slot].Id == Tiles[otherSlot].Id;
    }
}
