using System.Globalization;

namespace Quillet.Game.Blocks;

/// <summary>The three slots for the pieces that the player gets in each round.</summary>
public sealed class PuzzlesRootData
{
    public const int PUZZLES_COUNT = 3;
    private const int ColorCount = 7;

    public PuzzleItemData[] PuzzleItemsData { get; } = [new(0), new(1), new(2)];

    public bool IsEmpty() => Array.TrueForAll(PuzzleItemsData, static item => item.IsEmpty);

    /// <summary>Puts up to three pieces into the slots.</summary>
    /// <param name="color">The colour of all pieces. If null, each piece gets a different colour.</param>
    public void SetPuzzlesRootData(IReadOnlyList<PuzzleData> puzzles, Random random, int? color = null)
    {
        var colors = ShuffleColors(random);
        for (var i = 0; i < Math.Min(puzzles.Count, PUZZLES_COUNT); i++) PuzzleItemsData[i].SetItemData(puzzles[i], color ?? colors[i]);
    }

    public void Reset()
    {
        foreach (var item in PuzzleItemsData) item.SetEmpty();
    }

    public void CheckPuzzleCanPlace(ChessboardData board)
    {
        foreach (var item in PuzzleItemsData) item.CheckPuzzleCanPlace(board);
    }

    /// <summary>Returns the slots with their pieces and gems as a text, such as "0_5_1~2_0,1&amp;2_18_0~". Rotations by the player aren't stored.</summary>
    public string Serialize()
    {
        var filledSlots = PuzzleItemsData.Where(static item => !item.IsEmpty);
        return string.Join('&', filledSlots.Select(static item => $"{item.PuzzleItemNumber}_{PuzzleText.Serialize(item)}"));
    }

    /// <summary>Loads the pieces from a text. If it is invalid, returns false and leaves all slots empty. The pieces get new colours.</summary>
    public bool Deserialize(string text, PuzzleDataManager puzzles, Random random, int? color = null)
    {
        Reset();
        var colors = ShuffleColors(random);
        foreach (var piece in text.Split('&', StringSplitOptions.RemoveEmptyEntries))
        {
            if (TryLoad(piece)) continue;
            Log.Warn("PuzzlesRootData.Deserialize: Invalid string " + piece);
            Reset();
            return false;
        }
        return true;

        bool TryLoad(string piece)
        {
            if (piece.Split('_', 2) is not [var slot, var shapeAndGems]) return false;
            if (!int.TryParse(slot, CultureInfo.InvariantCulture, out var index) || index is < 0 or >= PUZZLES_COUNT) return false;
            return PuzzleText.Deserialize(shapeAndGems, PuzzleItemsData[index], puzzles, color ?? colors[index]);
        }
    }

    private static int[] ShuffleColors(Random random)
    {
        var colors = Enumerable.Range(0, ColorCount).ToArray();
        random.Shuffle(colors);
        return colors;
    }
}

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

    public bool CanTake(PuzzleItemData item) => !Locked && IsEmpty && !item.IsEmpty && item != PuzzleItemData;

    /// <summary>Moves a piece from another slot to the holder, with its gems and its rotation. Returns false if that isn't possible.</summary>
    public bool TryTake(PuzzleItemData item)
    {
        if (!CanTake(item)) return false;
        PuzzleItemData.SetItemData(item.OriginalPuzzle!, item.PuzzleColorId);
        foreach (var gem in item.AnnexeDatas) PuzzleItemData.AddAnnexe(new(gem.AnnexeID, gem.OriginalPosition.X, gem.OriginalPosition.Y));
        while (PuzzleItemData.PuzzleData != item.PuzzleData) PuzzleItemData.Rotate();
        item.SetEmpty();
        return true;
    }

    public string Serialize() => IsEmpty ? "" : PuzzleText.Serialize(PuzzleItemData);
    public bool Deserialize(string text, PuzzleDataManager puzzles)
    {
        PuzzleItemData.SetEmpty();
        return text == "" || PuzzleText.Deserialize(text, PuzzleItemData, puzzles, PuzzleItemData.PuzzleColorId);
    }
}

/// <summary>Converts pieces to text and back. "5_1~2_0,1" is shape 5, rotated once, with a gem of kind 2 on the cell (0, 1).</summary>
internal static class PuzzleText
{
    public static string Serialize(PuzzleItemData item)
    {
        var puzzle = item.OriginalPuzzle!;
        var gems = item.AnnexeDatas.Select(static gem => $"{(int)gem.AnnexeID}_{gem.OriginalPosition.X},{gem.OriginalPosition.Y}");
        return $"{puzzle.ID}_{puzzle.RotateTimes}~{string.Join('#', gems)}";
    }

    /// <summary>Loads a piece from a text into a slot. Returns false if the text is invalid.</summary>
    public static bool Deserialize(string text, PuzzleItemData item, PuzzleDataManager puzzles, int colorId)
    {
        if (text.Split('~') is not [var shape, var gems]) return false;
        if (ParseNumbers(shape, '_') is not [var id, var rotations]) return false;
        if (puzzles.GetPuzzle(id, rotations) is not { } puzzle) return false;
        item.SetItemData(puzzle, colorId);
        foreach (var gem in gems.Split('#', StringSplitOptions.RemoveEmptyEntries))
        {
            if (ParseNumbers(gem, '_', ',') is not [var kind, var x, var y]) return false;
            if (kind is < 1 or > CellData.ANNEXE_TYPE_COUNT || !IsInSlot(x) || !IsInSlot(y)) return false;
            item.AddAnnexe(new((CellAnnexe)kind, x, y));
        }
        return true;

        static bool IsInSlot(int position) => position is >= 0 and < PuzzleItemData.PUZZLE_MAX_SIZE;
    }

    /// <summary>Parses a list of numbers. Returns null if any of them is invalid.</summary>
    public static int[]? ParseNumbers(string text, params char[] separators)
    {
        var numbers = new List<int>();
        foreach (var part in text.Split(separators))
        {
            if (!int.TryParse(part, CultureInfo.InvariantCulture, out var number)) return null;
            numbers.Add(number);
        }
        return [.. numbers];
    }
}
