namespace Quillet.Game;

/// <summary>An answer on the board, with the cells of its letters. Crossing words share cells.</summary>
public sealed class Word
{
    public string Answer = "";
    public bool isHorizontal;

    /// <summary>Whether this is the level's coin word. If the level is the newest one, it begins with a coin on each letter of this word.</summary>
    public bool isAloneWord;

    /// <summary>Whether the word is found.</summary>
    public bool hasFind;

    public List<Cell> cellList { get; } = [];

    /// <summary>
    /// Marks the word as found if all its letters are shown, even if hints or crossing words have revealed them. Returns whether it is found.
    /// </summary>
    public bool CheckHasFind()
    {
        hasFind |= cellList.TrueForAll(static cell => cell.isShown);
        return hasFind;
    }

    /// <summary>Adds the missing tiles behind letters that were visible from the start of the level.</summary>
    public void ShowPreCells()
    {
        foreach (var cell in cellList)
            if (cell.preCell is not null) cell.ShowColor();
    }

    /// <summary>Shakes the word to show that it was already found.</summary>
    public void ExistAnimation()
    {
        foreach (var cell in cellList) cell.CellPunch(isHorizontal);
    }
}
