using System.Globalization;

namespace Quillet.Game.Blocks;

// Converts the board to text for saved games and level files. Equal cells form a group: "1-0-0-0-0-3_0-3,8" describes filled cells of colour 3 with
// the indices 0 to 3 and 8. "&" separates the groups. CellData.GetDataKey defines the numbers before the underscore.
public sealed partial class ChessboardData
{
    private const int ColorCount = 7;

    /// <summary>How older versions stored a cell with a gem. The index is the kind of gem.</summary>
    private static readonly int[] OldGemCodes = [0, 2049, 4097, 8193, 16385, 32769, 65537];

    public string Serialize()
    {
        // The cells are stored column by column, as in older versions.
        var filled = boardCells.Where(static cell => cell.IsFilled).OrderBy(static cell => cell.PositionX).ThenBy(static cell => cell.PositionY);
        var groups = filled.GroupBy(static cell => cell.GetDataKey(), static cell => cell.Index);
        return string.Join('&', groups.Select(static indices => $"{indices.Key}_{string.Join(',', indices)}"));
    }

    /// <summary>Loads the board from a text. If the text is invalid, returns false and leaves the board empty.</summary>
    public bool Deserialize(string text)
    {
        Reset();
        if (text == "") return true;
        foreach (var group in text.Split('&'))
        {
            if (TryLoadGroup(group)) continue;
            Log.Warn("ChessboardData.Deserialize: Invalid string " + group);
            Reset();
            return false;
        }
        UpdateFilledCells();
        FilledCellsCount = System.Numerics.BitOperations.PopCount(FilledCells);
        return true;
    }

    private bool TryLoadGroup(string text)
    {
        if (text.Split('_') is not [var key, var cells]) return false;
        if (ParseKey(key) is not { } content || ParseIndices(cells) is not { } indices) return false;
        ColorsId = content.Color;
        foreach (var index in indices)
        {
            boardCells[index].OriginalColorID = content.Color;
            boardCells[index].SetCellData(content.State, content.Gem, content.Cover, content.GemCount, content.CoverCount);
        }
        return true;
    }

    /// <summary>Parses the content that all cells of a group have. Returns null if the text is invalid.</summary>
    private static CellContent? ParseKey(string text)
    {
        var numbers = PuzzleText.ParseNumbers(text, '-');
        if (numbers is null) return null;
        // If the text contains no colour, the colour depends on the day of the week.
        var color = numbers is [_, _, _, _, _, var storedColor, ..] ? storedColor % ColorCount : (int)Stage.Clock.Now.DayOfWeek;
        if (numbers is not [var state, var gem, var gemCount, var cover, var coverCount, ..]) return ParseOldState(numbers[0], color);
        var knownGem = (CellAnnexe)Math.Min(gem, CellData.ANNEXE_TYPE_COUNT);
        var knownCover = (CellOverlay)Math.Min(cover, (int)CellOverlay.Batten);
        return new((CellState)state, knownGem, gemCount, knownCover, coverCount, color);
    }

    /// <summary>Parses a cell in the format of older versions: 0 if it is empty, 1 if it is filled, plus a bit for the kind of gem.</summary>
    private static CellContent ParseOldState(int number, int color)
    {
        if (number < 2) return new((CellState)number, CellAnnexe.Empty, GemCount: 0, CellOverlay.Empty, CoverCount: 0, color);
        var gem = Math.Max(0, Array.IndexOf(OldGemCodes, number));
        return new(CellState.FilledAnnexe, (CellAnnexe)gem, GemCount: 1, CellOverlay.Empty, CoverCount: 0, color);
    }

    /// <summary>Parses the indices of the cells in a group: "0-3,8" means 0, 1, 2, 3 and 8. Returns null if the text is invalid.</summary>
    private static List<int>? ParseIndices(string text)
    {
        var indices = new List<int>();
        foreach (var range in text.Split(','))
        {
            var ends = range.Split('-');
            if (!int.TryParse(ends[0], CultureInfo.InvariantCulture, out var first)
                || !int.TryParse(ends[^1], CultureInfo.InvariantCulture, out var last)) return null;
            if (first < 0 || last >= CELLS_TOTAL_COUNT || last < first) return null;
            indices.AddRange(Enumerable.Range(first, last - first + 1));
        }
        return indices;
    }

    private readonly record struct CellContent(CellState State, CellAnnexe Gem, int GemCount, CellOverlay Cover, int CoverCount, int Color);
}
