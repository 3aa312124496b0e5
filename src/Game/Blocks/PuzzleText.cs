using System.Globalization;

namespace Quillet.Game.Blocks;

/// <summary>Converts pieces to text and back. "5_1~2_0,1" is shape 5, rotated once, with a gem of kind 2 on the cell (0, 1).</summary>
internal static class PuzzleText
{
    public static string Serialize(PuzzleItemData slot)
    {
        var piece = slot.OriginalPuzzle!;
        var gems = slot.AnnexeDatas.Select(static gem => $"{(int)gem.AnnexeID}_{gem.OriginalPosition.X},{gem.OriginalPosition.Y}");
        return $"{piece.ID}_{piece.RotateTimes}~{string.Join('#', gems)}";
    }

    /// <summary>Loads a piece from a text into a slot. Returns false if the text is invalid.</summary>
    public static bool Deserialize(string text, PuzzleItemData slot, PuzzleDataManager allPieces, int colorId)
    {
        if (text.Split('~') is not [var shape, var gems]) return false;
        if (ParseNumbers(shape, '_') is not [var id, var rotations]) return false;
        if (allPieces.GetPuzzle(id, rotations) is not { } piece) return false;
        slot.SetItemData(piece, colorId);
        foreach (var gem in gems.Split('#', StringSplitOptions.RemoveEmptyEntries))
        {
            if (ParseNumbers(gem, '_', ',') is not [var kind, var x, var y]) return false;
            if (kind is < 1 or > CellData.ANNEXE_TYPE_COUNT || !IsInSlot(x) || !IsInSlot(y)) return false;
            slot.AddGem(new((CellAnnexe)kind, x, y));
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
