namespace Quillet.Game;

public partial class BaseGame
{
    private const float EntranceDelay = 0.6f, RowDelay = 0.03f;

    private float cellSize;
    private int rowCount, columnCount;

    /// <summary>Creates the cells of the level's words, loads the wheel and starts the entrance animation.</summary>
    public void WordInit()
    {
        var level = gameLevelData.GameLevel;
        (rowCount, columnCount) = (level.row, level.col);
        cellSize = GetCellSize(Node.RealSize);
        cellShowTrans.Scale = cellNotShowTrans.Scale = Vec2.One;
        for (var i = 0; i < level.data.Length; i++) AddWord(i, level.data[i]);

        _pan.Load(this, gameLevelData.word);
        StartCoroutine(PlayEntrance());
        var isFirstLesson = PlayMode.Current.GivesClassicLessons && Data.LevelData is { CurrentWorld: 0, CurrentSubWorld: 0, CurrentLevel: 0 }
            && !Data.GuideData.FirstLevel.Value;
        // The event's argument says whether the hint buttons are visible.
        if (isFirstLesson) EventDispatcher.TriggerEvent(GlobalEvents.HideSkills, false);
    }

    public IEnumerator<Wait> PlayEntrance()
    {
        yield return Wait.Seconds(EntranceDelay);
        foreach (var row in cellsYIndexDictionary.Values.ToArray())
        {
            foreach (var cell in row) cell.CellShowAni();
            yield return Wait.Seconds(RowDelay);
        }
        _pan.PlayLetterAppearAni();
    }

    public void AddToRow(Cell cell)
    {
        if (!cellsYIndexDictionary.TryGetValue(cell.row, out var row)) cellsYIndexDictionary[cell.row] = row = [];
        row.Add(cell);
    }

    /// <summary>Scales the board to its rectangle, which changes with the size of the window.</summary>
    protected override void OnLateUpdate()
    {
        if (cellSize <= 0) return;
        var scale = Vec2.One * (GetCellSize(Node.RealSize) / cellSize);
        if (cellShowTrans.Scale != scale) cellShowTrans.Scale = cellNotShowTrans.Scale = scale;
    }

    /// <summary>Returns the largest cell size at which the whole board fits into an area.</summary>
    private float GetCellSize(Vec2 area) => Math.Clamp(Math.Min(area.X / columnCount, area.Y / rowCount), 0, Const.CELL_MAX_SIZE);

    private void AddWord(int wordIndex, AnswerInfo info)
    {
        var word = new Word { answer = info.answer, isHorizontal = info.isHorizontal, isAloneWord = info.isAloneWord };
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
        var cell = ObjectPool.instance.cellPool.Allocate();
        cell.Reset();
        cell.letter = letter.ToString();
        (cell.row, cell.col) = (position.row, position.col);
        cell._cellSize = cellSize;
        cell.UpdateTextSize();
        cellNotShowTrans.Add(cell.Node);
        cell.Node.Size = (cellSize, cellSize);
        cell.Node.LocalPosition = (cellSize * (position.col - columnCount * 0.5f + 0.5f), -cellSize * (position.row - rowCount * 0.5f + 0.5f));
        cell.originCellLocalPosition = cell.Node.LocalPosition;
        cell.originCellWorldPosition = cell.Node.WorldPosition;
        cell.Node.Scale = Vec2.Zero;
        cell.Node.Active = true;

        allCells.Add(cell);
        CellPositionDictionary[position] = cell;
        AddToRow(cell);
        return cell;
    }
}
