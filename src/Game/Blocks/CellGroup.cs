using System.Globalization;

namespace Quillet.Game.Blocks;

/// <summary>
/// A group of equal cells in the text of a board. "1-0-0-0-0-3_0-3,8" describes filled cells of colour 3 with the indices 0 to 3 and 8.
/// <see cref="CellData.GetDataKey"/> defines the numbers before the underscore.
/// </summary>
internal sealed record CellGroup
{
    private const int ColorCount = 7;

    /// <summary>How older versions stored a cell with a gem. The index is the kind of gem.</summary>
    private static readonly int[] OldGemCodes = [0, 2049, 4097, 8193, 16385, 32769, 65537];

    public CellState State { get; init; }
    public int Color { get; init; }
    public CellAnnexe Gem { get; init; }
    public int GemCount { get; init; }
    public CellOverlay Cover { get; init; }
    public int CoverCount { get; init; }

    /// <summary>The indices of the cells on the board.</summary>
    public IReadOnlyList<int> Indices { get; init; } = [];

    /// <summary>Returns null if the text is invalid.</summary>
    public static CellGroup? Parse(string text)
    {
        if (text.Split('_') is not [var content, var cells]) return null;
        if (PuzzleText.ParseNumbers(content, '-') is not { } numbers || ParseIndices(cells) is not { } indices) return null;
        return ParseContent(numbers) with { Indices = indices };
    }

    private static CellGroup ParseContent(int[] numbers)
    {
        // If the text contains no colour, the colour depends on the day of the week.
        var color = numbers is [_, _, _, _, _, var storedColor, ..] ? storedColor % ColorCount : (int)Stage.Clock.Now.DayOfWeek;
        if (numbers is not [var state, var gem, var gemCount, var cover, var coverCount, ..]) return ParseOldContent(numbers[0], color);
        return new()
        {
            State = (CellState)state,
            Color = color,
            Gem = (CellAnnexe)Math.Min(gem, CellData.ANNEXE_TYPE_COUNT),
            GemCount = gemCount,
            Cover = (CellOverlay)Math.Min(cover, (int)CellOverlay.Batten),
            CoverCount = coverCount,
        };
    }

    /// <summary>Parses a cell in the format of older versions: 0 if it is empty, 1 if it is filled, plus a bit for the kind of gem.</summary>
    private static CellGroup ParseOldContent(int number, int color)
    {
        if (number < 2) return new() { State = (CellState)number, Color = color };
        var gem = Math.Max(0, Array.IndexOf(OldGemCodes, number));
        return new() { State = CellState.FilledAnnexe, Color = color, Gem = (CellAnnexe)gem, GemCount = 1 };
    }

    /// <summary>Parses the indices of the cells: "0-3,8" means 0, 1, 2, 3 and 8. Returns null if the text is invalid.</summary>
    private static List<int>? ParseIndices(string text)
    {
        var indices = new List<int>();
        foreach (var range in text.Split(','))
        {
            var ends = range.Split('-');
            if (!int.TryParse(ends[0], CultureInfo.InvariantCulture, out var first)) return null;
            if (!int.TryParse(ends[^1], CultureInfo.InvariantCulture, out var last)) return null;
            if (first < 0 || last >= ChessboardData.CELLS_TOTAL_COUNT || last < first) return null;
            indices.AddRange(Enumerable.Range(first, last - first + 1));
        }
        return indices;
    }
}
