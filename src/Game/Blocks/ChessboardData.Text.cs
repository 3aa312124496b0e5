using System.Globalization;

namespace Quillet.Game.Blocks;

// The board as a text, in which levels are written and games are saved: "1-0-0-0-0-3_0-3,8&1025-2-1-0-0-5_12" has four squares of colour
// 3 in the first row and one in the second, and one of colour 5 with a gem.
public sealed partial class ChessboardData
{
    private const int OldColors = 7;

    public string Serialize()
    {
        // Column by column, as the first boards were written.
        var filled = mCellsData.Where(static cell => cell.IsFilled).OrderBy(static cell => cell.PositionX).ThenBy(static cell => cell.PositionY);
        return string.Join('&', filled.GroupBy(static cell => cell.GetDataKey())
            .Select(static group => $"{group.Key}_{string.Join(',', group.Select(static cell => cell.Index))}"));
    }

    /// <summary>Answers false, and leaves the board empty, when it can't be read.</summary>
    public bool Deserialize(string text)
    {
        Reset();
        if (text == "") return true;
        foreach (var group in text.Split('&'))
        {
            if (group.Split('_') is [var key, var cells] && Key(key) is { } data && Indices(cells) is { } indices)
            {
                ColorsId = data.Color;
                foreach (var index in indices)
                {
                    mCellsData[index].OriginalColorID = data.Color;
                    mCellsData[index].SetCellData(data.State, data.Gem, data.Cover, data.GemCount, data.CoverCount);
                }
                continue;
            }
            Log.Warn("ChessboardData.Deserialize: Invalid string " + group);
            Reset();
            return false;
        }
        Recount();
        FilledCellsCount = System.Numerics.BitOperations.PopCount(FilledCells);
        return true;
    }

    private static (CellState State, CellAnnexe Gem, int GemCount, CellOverlay Cover, int CoverCount, int Color)? Key(string text)
    {
        var parts = text.Split('-')
            .Select(static part => int.TryParse(part, CultureInfo.InvariantCulture, out var number) && number >= 0 ? number : -1).ToArray();
        if (parts.Contains(-1)) return null;
        var color = parts.Length > 5 ? parts[5] % OldColors : (int)Stage.Clock.Now.DayOfWeek;
        if (parts.Length >= 5)
            return ((CellState)parts[0], (CellAnnexe)Math.Min(parts[1], CellData.ANNEXE_TYPE_COUNT), parts[2],
                (CellOverlay)Math.Min(parts[3], 1), parts[4], color);
        // Boards of old: a single number, with a bit for the gem.
        if (parts[0] < 2) return ((CellState)parts[0], CellAnnexe.Empty, 0, CellOverlay.Empty, 0, color);
        var gem = Math.Max(0, Array.IndexOf([0, 2049, 4097, 8193, 16385, 32769, 65537], parts[0]));
        return (CellState.FilledAnnexe, (CellAnnexe)gem, 1, CellOverlay.Empty, 0, color);
    }

    /// <summary>"0-3,8"</summary>
    private static List<int>? Indices(string text)
    {
        var indices = new List<int>();
        foreach (var part in text.Split(','))
        {
            var ends = part.Split('-');
            if (!int.TryParse(ends[0], CultureInfo.InvariantCulture, out var first)
                || !int.TryParse(ends[^1], CultureInfo.InvariantCulture, out var last)) return null;
            if (first < 0 || last >= CELLS_TOTAL_COUNT || last < first) return null;
            indices.AddRange(Enumerable.Range(first, last - first + 1));
        }
        return indices;
    }
}
