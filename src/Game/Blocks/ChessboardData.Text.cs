namespace Quillet.Game.Blocks;

// Converts the board to text for saved games and level files. Equal cells form a CellGroup. "&" separates the groups.
public sealed partial class ChessboardData
{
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
        foreach (var groupText in text.Split('&'))
        {
            if (CellGroup.Parse(groupText) is not { } group)
            {
                Log.Warn("ChessboardData.Deserialize: Invalid string " + groupText);
                Reset();
                return false;
            }
            SetCells(group);
        }
        UpdateFilledCells();
        FilledCellsCount = System.Numerics.BitOperations.PopCount(FilledCells);
        return true;
    }

    private void SetCells(CellGroup group)
    {
        ColorsId = group.Color;
        foreach (var index in group.Indices)
        {
            boardCells[index].OriginalColorID = group.Color;
            boardCells[index].SetCellData(group.State, group.Gem, group.Cover, group.GemCount, group.CoverCount);
        }
    }
}
