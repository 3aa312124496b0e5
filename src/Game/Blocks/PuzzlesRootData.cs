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
