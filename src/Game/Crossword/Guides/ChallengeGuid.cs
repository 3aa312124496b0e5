namespace Quillet.Game;

/// <summary>Points at the word that brings coins.</summary>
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

    /// <summary>The last word all of whose cells have coins; none if there is no such word.</summary>
    public static List<Cell> FindCoinCells(List<Word> wordList) =>
        wordList.FindLast(static word => word.cellList.Count > 0 && word.cellList.TrueForAll(static cell => cell.isCoin))?.cellList ?? [];
}
