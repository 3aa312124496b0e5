namespace Quillet.Game;

public partial class BaseGame
{
    private const float EntranceDelay = 0.6f, RowDelay = 0.03f;

    private float _cellSize;
    private int _numRow, _numCol;

    /// <summary>Lays the words out, the first row at the top, and lets them appear.</summary>
    public void WordInit()
    {
        var level = gameLevelData.GameLevel;
        (_numRow, _numCol) = (level.row, level.col);
        _cellSize = SideIn(Node.RealSize);
        cellShowTrans.Scale = cellNotShowTrans.Scale = Vec2.One;
        for (var i = 0; i < level.data.Length; i++) AddWord(i, level.data[i]);

        _pan.Load(this, gameLevelData.word);
        StartCoroutine(TriggerCellShowAni());
        if (PlayMode.Current.GivesClassicLessons && Data.LevelData is { CurrentWorld: 0, CurrentSubWorld: 0, CurrentLevel: 0 }
            && !Data.GuideData.FirstLevel.Value)
        {
            EventDispatcher.TriggerEvent(GlobalEvents.HideSkills, false);
        }
    }

    public IEnumerator<Wait> TriggerCellShowAni()
    {
        yield return Wait.Seconds(EntranceDelay);
        foreach (var row in cellsYIndexDictionary.Values.ToArray())
        {
            foreach (var cell in row) cell.CellShowAni();
            yield return Wait.Seconds(RowDelay);
        }
        _pan.PlayLetterAppearAni();
    }

    public void AddToYIndexDictionary(Cell cell)
    {
        if (!cellsYIndexDictionary.TryGetValue(cell.row, out var row)) cellsYIndexDictionary[cell.row] = row = [];
        row.Add(cell);
    }

    /// <summary>The board keeps fitting when the window changes its shape.</summary>
    protected override void OnLateUpdate()
    {
        if (_cellSize <= 0) return;
        var scale = Vec2.One * (SideIn(Node.RealSize) / _cellSize);
        if (cellShowTrans.Scale != scale) cellShowTrans.Scale = cellNotShowTrans.Scale = scale;
    }

    private float SideIn(Vec2 room) => Math.Clamp(Math.Min(room.X / _numCol, room.Y / _numRow), 0, Const.CELL_MAX_SIZE);

    private void AddWord(int index, AnswerInfo info)
    {
        var word = new Word { answer = info.answer, isHorizontal = info.isHorizontal, isAloneWord = info.isAloneWord };
        for (var i = 0; i < info.answer.Length; i++)
        {
            var place = info.isHorizontal
                ? new Pos(info.firstLetterRow, info.firstLetterCol + i)
                : new Pos(info.firstLetterRow + i, info.firstLetterCol);
            if (!CellPositionDictionary.TryGetValue(place, out var cell))
            {
                cell = AddCell(place, info.answer[i]);
                (cell.cellIndex, cell.lineIndex) = (i, index);
            }
            word.cellList.Add(cell);
        }
        wordList.Add(word);
    }

    private Cell AddCell(Pos place, char letter)
    {
        var cell = ObjectPool.instance.cellPool.Allocate();
        cell.Reset();
        (cell.letter, cell.row, cell.col, cell._cellSize) = (letter.ToString(), place.row, place.col, _cellSize);
        cell.UpdateTextSize();
        cellNotShowTrans.Add(cell.Node);
        cell.Node.Size = (_cellSize, _cellSize);
        cell.Node.LocalPosition = (_cellSize * (place.col - _numCol * 0.5f + 0.5f), -_cellSize * (place.row - _numRow * 0.5f + 0.5f));
        cell.originCellLocalPosition = cell.Node.LocalPosition;
        cell.originCellWorldPosition = cell.Node.WorldPosition;
        cell.Node.Scale = Vec2.Zero;
        cell.Node.Active = true;

        allCells.Add(cell);
        CellPositionDictionary[place] = cell;
        AddToYIndexDictionary(cell);
        return cell;
    }
}
