namespace Quillet.Game;

// The grid: creates the cells of a level, lets them appear and fits them to the window.
public partial class BaseGame
{
    // In seconds: before the first row of cells appears, and between two rows.
    private const float EntranceDelay = 0.6f, RowDelay = 0.03f;

    private float cellSize;
    private int rowCount, columnCount;

    /// <summary>Creates the cells of the level's words, loads the wheel and starts the entrance animation.</summary>
    public void WordInit()
    {
        var level = gameLevelData.GameLevel;
        rowCount = level.row;
        columnCount = level.col;
        cellSize = GetCellSize(Node.RealSize);
        Parts.ShownCells.Scale = Parts.HiddenCells.Scale = Vec2.One;
        for (var i = 0; i < level.data.Length; i++) AddWord(i, level.data[i]);

        Parts.Wheel.Load(this, gameLevelData.word);
        StartCoroutine(PlayEntrance());
        var isFirstLevel = Data.LevelData is { CurrentWorld: 0, CurrentSubWorld: 0, CurrentLevel: 0 };
        var isFirstLesson = PlayMode.Current.GivesClassicLessons && isFirstLevel && !Data.GuideData.FirstLevel.Value;
        // The event's argument says whether the hint buttons are visible.
        if (isFirstLesson) EventDispatcher.TriggerEvent(GlobalEvents.HideSkills, false);
    }

    /// <summary>Lets the cells appear row by row, then the letters of the wheel.</summary>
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

    /// <summary>Scales the board to its rectangle, which changes with the size of the window.</summary>
    protected override void OnLateUpdate()
    {
        if (cellSize <= 0) return;
        var scale = Vec2.One * (GetCellSize(Node.RealSize) / cellSize);
        if (Parts.ShownCells.Scale != scale) Parts.ShownCells.Scale = Parts.HiddenCells.Scale = scale;
    }

    /// <summary>Returns the largest cell size at which the whole board fits into an area.</summary>
    private float GetCellSize(Vec2 area) => Math.Clamp(Math.Min(area.X / columnCount, area.Y / rowCount), 0, Const.CELL_MAX_SIZE);

    private void AddWord(int wordIndex, AnswerInfo info)
    {
        var word = new Word { Answer = info.answer, isHorizontal = info.isHorizontal, isAloneWord = info.isAloneWord };
        for (var i = 0; i < info.answer.Length; i++)
        {
            var position = info.isHorizontal
                ? new Pos(info.firstLetterRow, info.firstLetterCol + i)
                : new Pos(info.firstLetterRow + i, info.firstLetterCol);
            if (!CellPositionDictionary.TryGetValue(position, out var cell))
            {
                cell = AddCell(position, info.answer[i]);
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
        cell.Reset();
        cell.Letter = letter.ToString();
        cell.Row = position.Row;
        cell.Column = position.Column;
        cell._cellSize = cellSize;
        cell.UpdateTextSize();
        Parts.HiddenCells.Add(cell.Node);
        cell.Node.Size = (cellSize, cellSize);
        cell.Node.LocalPosition = GetCellPosition(position);
        cell.originCellLocalPosition = cell.Node.LocalPosition;
        cell.originCellWorldPosition = cell.Node.WorldPosition;
        cell.Node.Scale = Vec2.Zero;
        cell.Node.Active = true;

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
