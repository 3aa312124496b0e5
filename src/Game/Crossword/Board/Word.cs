namespace Quillet.Game;

/// <summary>An answer on the board, with the cells of its letters. Crossing words share cells.</summary>
public sealed class Word
{
    public string answer = "";
    public bool isHorizontal;
    /// <summary>The word that brings coins.</summary>
    public bool isAloneWord;
    public bool hasFind;

    public List<Cell> cellList { get; } = [];

    /// <summary>A word with all its letters shown is found, whoever showed them.</summary>
    public bool CheckHasFind() => hasFind |= cellList.TrueForAll(static cell => cell.isShown);

    /// <summary>Letters that were shown from the start get their tiles with the word.</summary>
    public void ShowPreCells()
    {
        foreach (var cell in cellList)
            if (cell.preCell is not null) cell.ShowColor();
    }

    public void ExistAnimation()
    {
        foreach (var cell in cellList) cell.CellPunch(isHorizontal);
    }
}
