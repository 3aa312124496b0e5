namespace Quillet.Game.Blocks;

/// <summary>The holder: an extra slot where the player can keep a piece for later. It is locked in all current games.</summary>
public sealed class PuzzleHolderData
{
    public PuzzleItemData PuzzleItemData { get; } = new(PuzzlesRootData.PUZZLES_COUNT);

    /// <summary>Whether the player can't use the holder. Locking the holder removes its piece.</summary>
    public bool Locked
    {
        get;
        set
        {
            field = value;
            if (value) PuzzleItemData.SetEmpty();
        }
    }

    public bool IsEmpty => PuzzleItemData.IsEmpty;

    public bool CanTake(PuzzleItemData source) => !Locked && IsEmpty && !source.IsEmpty && source != PuzzleItemData;

    /// <summary>Moves a piece from another slot to the holder, with its gems and its rotation. Returns false if that isn't possible.</summary>
    public bool TryTake(PuzzleItemData source)
    {
        if (!CanTake(source)) return false;
        var holder = PuzzleItemData;
        holder.SetItemData(source.OriginalPuzzle!, source.PuzzleColorId);
        foreach (var gem in source.AnnexeDatas) holder.AddGem(new(gem.AnnexeID, gem.OriginalPosition.X, gem.OriginalPosition.Y));
        while (holder.PuzzleData != source.PuzzleData) holder.Rotate();
        source.SetEmpty();
        return true;
    }

    public string Serialize() => IsEmpty ? "" : PuzzleText.Serialize(PuzzleItemData);

    public bool Deserialize(string text, PuzzleDataManager allPieces)
    {
        PuzzleItemData.SetEmpty();
        return text == "" || PuzzleText.Deserialize(text, PuzzleItemData, allPieces, PuzzleItemData.PuzzleColorId);
    }
}
