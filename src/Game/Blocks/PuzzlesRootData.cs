using System.Globalization;

namespace Quillet.Game.Blocks;

/// <summary>The three pieces on offer.</summary>
public sealed class PuzzlesRootData
{
    public const int PUZZLES_COUNT = 3;
    private const int Colors = 7;

    public PuzzleItemData[] PuzzleItemsData { get; } = [new(0), new(1), new(2)];

    public bool IsEmpty() => Array.TrueForAll(PuzzleItemsData, static item => item.IsEmpty);

    /// <summary>Deals up to three pieces.</summary>
    /// <param name="color">The colour of all; without it each gets another one.</param>
    public void SetPuzzlesRootData(IReadOnlyList<PuzzleData> puzzles, Random chance, int? color = null)
    {
        var colors = DrawColors(chance);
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

    /// <summary>"0_5_1~2_0,1&amp;2_18_0~": pieces as they were dealt, each with its place and its gems.</summary>
    public string Serialize() => string.Join('&', PuzzleItemsData.Where(static item => !item.IsEmpty)
        .Select(static item => $"{item.PuzzleItemNumber}_{PuzzleText.Write(item)}"));

    /// <summary>Answers false, and leaves the row empty, when it can't be read. Colours aren't kept.</summary>
    public bool Deserialize(string text, PuzzleDataManager puzzles, Random chance, int? color = null)
    {
        Reset();
        var colors = DrawColors(chance);
        foreach (var piece in text.Split('&', StringSplitOptions.RemoveEmptyEntries))
        {
            if (piece.Split('_', 2) is [var place, var rest]
                && int.TryParse(place, CultureInfo.InvariantCulture, out var index) && index is >= 0 and < PUZZLES_COUNT
                && PuzzleText.Read(rest, PuzzleItemsData[index], puzzles, color ?? colors[index])) continue;
            Log.Warn("PuzzlesRootData.Deserialize: Invalid string " + piece);
            Reset();
            return false;
        }
        return true;
    }

    private static int[] DrawColors(Random chance)
    {
        var colors = Enumerable.Range(0, Colors).ToArray();
        chance.Shuffle(colors);
        return colors;
    }
}

/// <summary>A place to put a piece aside. It is locked in all games that there are.</summary>
public sealed class PuzzleHolderData
{
    public PuzzleItemData PuzzleItemData { get; } = new(PuzzlesRootData.PUZZLES_COUNT);

    /// <summary>Locking empties it.</summary>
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

    /// <summary>Takes a piece from the row, gems and all.</summary>
    public bool TryTake(PuzzleItemData item)
    {
        if (!CanTake(item)) return false;
        PuzzleItemData.SetItemData(item.OriginalPuzzle!, item.PuzzleColorId);
        foreach (var gem in item.AnnexeDatas) PuzzleItemData.AddAnnexe(new(gem.AnnexeID, gem.OriginalPosition.X, gem.OriginalPosition.Y));
        while (PuzzleItemData.PuzzleData != item.PuzzleData) PuzzleItemData.Rotate();
        item.SetEmpty();
        return true;
    }

    public string Serialize() => IsEmpty ? "" : PuzzleText.Write(PuzzleItemData);
    public bool Deserialize(string text, PuzzleDataManager puzzles)
    {
        PuzzleItemData.SetEmpty();
        return text == "" || PuzzleText.Read(text, PuzzleItemData, puzzles, PuzzleItemData.PuzzleColorId);
    }
}

/// <summary>A piece as a text: "5_1~2_0,1" is shape 5, turned once, with a gem of kind 2.</summary>
internal static class PuzzleText
{
    public static string Write(PuzzleItemData item) =>
        $"{item.OriginalPuzzle!.ID}_{item.OriginalPuzzle.RotateTimes}~"
            + string.Join('#', item.AnnexeDatas.Select(static gem => $"{(int)gem.AnnexeID}_{gem.OriginalPosition.X},{gem.OriginalPosition.Y}"));

    public static bool Read(string text, PuzzleItemData item, PuzzleDataManager puzzles, int colorId)
    {
        if (text.Split('~') is not [var shape, var gems] || Numbers(shape, '_') is not [var id, var turns]
            || puzzles.GetPuzzle(id, turns) is not { } puzzle) return false;
        item.SetItemData(puzzle, colorId);
        foreach (var gem in gems.Split('#', StringSplitOptions.RemoveEmptyEntries))
        {
            if (Numbers(gem, '_', ',') is not [var kind and >= 1 and <= CellData.ANNEXE_TYPE_COUNT,
                var x and >= 0 and < PuzzleItemData.PUZZLE_MAX_SIZE, var y and >= 0 and < PuzzleItemData.PUZZLE_MAX_SIZE]) return false;
            item.AddAnnexe(new((CellAnnexe)kind, x, y));
        }
        return true;
    }

    /// <summary>Null where one of them is none.</summary>
    public static int[]? Numbers(string text, params char[] between)
    {
        var numbers = new List<int>();
        foreach (var part in text.Split(between))
        {
            if (!int.TryParse(part, CultureInfo.InvariantCulture, out var number)) return null;
            numbers.Add(number);
        }
        return [.. numbers];
    }
}
