using System.Globalization;

namespace Quillet.Game.Blocks;

/// <summary>The three slots for the pieces that the player gets in each round.</summary>
public sealed class PuzzlesRootData
{
    public const int PUZZLES_COUNT = 3;
    private const int ColorCount = 7;

    public PuzzleItemData[] PuzzleItemsData { get; } = [new(0), new(1), new(2)];

    public bool IsEmpty() => Array.TrueForAll(PuzzleItemsData, static slot => slot.IsEmpty);

    /// <summary>Puts up to three pieces into the slots.</summary>
    /// <param name="color">The colour of all pieces. If null, each piece gets a different colour.</param>
    public void SetPuzzlesRootData(IReadOnlyList<PuzzleData> pieces, Random random, int? color = null)
    {
        var colors = ShuffleColors(random);
        for (var i = 0; i < Math.Min(pieces.Count, PUZZLES_COUNT); i++) PuzzleItemsData[i].SetItemData(pieces[i], color ?? colors[i]);
    }

    public void Reset()
    {
        foreach (var slot in PuzzleItemsData) slot.SetEmpty();
    }

    public void CheckPuzzleCanPlace(ChessboardData board)
    {
        foreach (var slot in PuzzleItemsData) slot.CheckPuzzleCanPlace(board);
    }

    /// <summary>Returns the slots with their pieces and gems as a text, such as "0_5_1~2_0,1&amp;2_18_0~". Rotations by the player aren't stored.</summary>
    public string Serialize()
    {
        var filledSlots = PuzzleItemsData.Where(static slot => !slot.IsEmpty);
        return string.Join('&', filledSlots.Select(static slot => $"{slot.PuzzleItemNumber}_{PuzzleText.Serialize(slot)}"));
    }

    /// <summary>Loads the pieces from a text. If it is invalid, returns false and leaves all slots empty. The pieces get new colours.</summary>
    public bool Deserialize(string text, PuzzleDataManager allPieces, Random random, int? color = null)
    {
        Reset();
        var colors = ShuffleColors(random);
        foreach (var pieceText in text.Split('&', StringSplitOptions.RemoveEmptyEntries))
        {
            if (TryLoad(pieceText)) continue;
            Log.Warn("PuzzlesRootData.Deserialize: Invalid string " + pieceText);
            Reset();
            return false;
        }
        return true;

        bool TryLoad(string pieceText)
        {
            if (pieceText.Split('_', 2) is not [var slotNumber, var shapeAndGems]) return false;
            if (!int.TryParse(slotNumber, CultureInfo.InvariantCulture, out var index) || index is < 0 or >= PUZZLES_COUNT) return false;
            return PuzzleText.Deserialize(shapeAndGems, PuzzleItemsData[index], allPieces, color ?? colors[index]);
        }
    }

    private static int[] ShuffleColors(Random random)
    {
        var colors = Enumerable.Range(0, ColorCount).ToArray();
        random.Shuffle(colors);
        return colors;
    }
}
