namespace Quillet.Game;

/// <summary>Explains the level's coin word: a word with coins on its letters.</summary>
public sealed class ChallengeGuid : NoviceGuide
{
    public override void StartGuid()
    {
        var cells = FindCoinCells(Game.wordList);
        foreach (var cell in cells) Node.Add(HighlightCopy.Create(cell.Node));
        Board = new GuideBoard("A word with coins!\nFind it, and they are yours.");
        Board.PointAt(cells[cells.Count / 2].Node);
    }

    public override void CloseBaseBoard()
    {
        ReportDataManager.Extraword_expain();
        base.CloseBaseBoard();
    }

    /// <summary>Returns the cells of the last word that has coins on all its letters; empty if there is none.</summary>
    public static List<Cell> FindCoinCells(List<Word> wordList) =>
        wordList.FindLast(static word => word.cellList.Count > 0 && word.cellList.TrueForAll(static cell => cell.isCoin))?.cellList ?? [];
}
