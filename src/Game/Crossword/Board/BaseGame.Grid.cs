namespace Quillet.Game;

// Creates the cells of a level, plays their entrance animation, and fits the board to the window.
public partial class BaseGame
{
    // Seconds before the first row of cells appears, and between two rows.
    private const float EntranceDelay = 0.6f;
    private const float RowDelay = 0.03f;

    private float cellSize;
    private int rowCount;
    private int columnCount;

    /// <summary>Whether this is the player's very first level, which teaches how to swipe words.</summary>
    private static bool IsFirstTutorial => PlayMode.Current.GivesClassicTutorials && !Data.GuideData.FirstLevel.Value
        && Data.LevelData is { CurrentWorld: 0, CurrentSubWorld: 0, CurrentLevel: 0 };

    /// <summary>Creates the cells for the level's words and the letters of the wheel, then starts the entrance animation.</summary>
    public void WordInit()
    {
        var level = gameLevelData.GameLevel;
        rowCount = level.RowCount;
        columnCount = level.ColumnCount;
        cellSize = GetCellSize(Node.RealSize);
        ScaleBoard(Vec2.One);
        for (var i = 0; i < level.PlacedWords.Length; i++) AddWord(i, level.PlacedWords[i]);

        Parts.Wheel.Load(this, gameLevelData.Letters);
        StartCoroutine(PlayEntrance());
        if (IsFirstTutorial) HideHintButtons();
    }

    // The event's argument says whether the hint buttons are visible.
    private static void HideHintButtons() => EventDispatcher.TriggerEvent(GlobalEvents.HideSkills, false);

    /// <summary>Shows the board's cells row by row, then the letters of the wheel.</summary>
    private IEnumerator<Wait> PlayEntrance()
    {
        yield return Wait.Seconds(EntranceDelay);
        foreach (var row in cellsYIndexDictionary.Values.ToArray())
        {
            foreach (var cell in row) cell.CellShowAni();
            yield return Wait.Seconds(RowDelay);
        }
        Parts.Wheel.PlayLetterAppearAni();
    }

    /// <summary>Scales the board to fit its area, whose size changes with the window.</summary>
    protected override void OnLateUpdate()
    {
        if (cellSize <= 0) return;
        var scale = Vec2.One * (GetCellSize(Node.RealSize) / cellSize);
        if (Parts.ShownCells.Scale != scale) ScaleBoard(scale);
    }

    private void ScaleBoard(Vec2 scale)
    {
        Parts.HiddenCells.Scale = scale;
        Parts.ShownCells.Scale = scale;
    }

    /// <summary>Returns the largest cell size at which the whole board fits into an area.</summary>
    private float GetCellSize(Vec2 area) =>
        Math.Clamp(Math.Min(area.X / columnCount, area.Y / rowCount), 0, Const.CELL_MAX_SIZE);

    private void AddWord(int wordIndex, AnswerInfo info)
    {
        var word = new Word { Answer = info.Answer, isHorizontal = info.isHorizontal, isAloneWord = info.isAloneWord };
        for (var i = 0; i < info.Answer.Length; i++)
        {
            var position = info.isHorizontal
                ? new Pos(info.firstLetterRow, info.firstLetterCol + i)
                : new Pos(info.firstLetterRow + i, info.firstLetterCol);
            // Words that cross share a cell, which may exist already.
            if (!CellPositionDictionary.TryGetValue(position, out var cell))
            {
                cell = AddCell(position, info.Answer[i]);
                cell.cellIndex = i;
                cell.lineIndex = wordIndex;
            }
            word.cellList.Add(cell);
        }
        wordList.Add(word);
    }

    private Cell AddCell(Pos position, char letter)
    {
        var cell = ObjectPool.Instance.cellPool.Allocate();
        cell.Place(Parts.HiddenCells, position, letter, cellSize, GetCellPosition(position));
        allCells.Add(cell);
        CellPositionDictionary[position] = cell;
        AddToRow(cell);
        return cell;
    }

    /// <summary>Returns the position of a cell's centre, relative to the centre of the board.</summary>
    private Vec2 GetCellPosition(Pos position) =>
        (cellSize * (position.Column - columnCount * 0.5f + 0.5f), -cellSize * (position.Row - rowCount * 0.5f + 0.5f));

    private void AddToRow(Cell cell)
    {
        if (!cellsYIndexDictionary.TryGetValue(cell.Row, out var row))
        {
            row = [];
            cellsYIndexDictionary.Add(cell.Row, row);
        }
        row.Add(cell);
    }
}
