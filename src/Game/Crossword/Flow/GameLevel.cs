namespace Quillet.Game;

/// <summary>A level: the wheel's letters, the size of the grid and where each word stands in it.</summary>
public class GameLevel(LevelLayout layout)
{
    public string letter = layout.letter;
    public int level = layout.level;
    public byte row = layout.row;
    public byte col = layout.col;
    public AnswerInfo[] data = [.. layout.answers.Select(static answer => new AnswerInfo(answer))];
}

/// <summary>A word and where it stands in the grid.</summary>
public sealed class AnswerInfo
{
    public string answer = "";
    public bool isHorizontal;
    /// <summary>The word that brings coins.</summary>
    public bool isAloneWord;
    public int firstLetterRow;
    public int firstLetterCol;

    public AnswerInfo(string text)
    {
        if (text.Split(Const.AnswerSplit) is not [var row, var col, var direction, var word])
        {
            KeelLog.Log.Error("词库错误");
            return;
        }
        (firstLetterRow, firstLetterCol, answer) = (byte.Parse(row), byte.Parse(col), word.ToUpperInvariant());
        isHorizontal = direction is Const.HorizontalShort or Const.HorizontalAloneShort;
        isAloneWord = direction is Const.HorizontalAloneShort or Const.verticalAloneShort;
    }
}
