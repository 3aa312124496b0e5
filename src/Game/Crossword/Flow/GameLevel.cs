namespace Quillet.Game;

/// <summary>A level: the wheel's letters, the size of the grid and where each word stands in it.</summary>
public class GameLevel
{
    public string letter = "";
    public int level;
    public byte row;
    public byte col;
    public AnswerInfo[] data = [];
    private List<string>? m_Answers;

    public GameLevel() { }

    /// <summary>Leaves out answers that can't be read, which were logged.</summary>
    public GameLevel(LevelLayout layout)
    {
        (letter, level, row, col) = (layout.letter, layout.level, layout.row, layout.col);
        data = [.. layout.answers.Select(static text => new AnswerInfo(text)).Where(static info => info.answer != "")];
    }

    /// <summary>The words in the order of the file, which is their order everywhere.</summary>
    public List<string> Answers => m_Answers ??= [.. data.Select(static info => info.answer)];

    public AnswerInfo? GetAnswerInfo(string word) =>
        Array.Find(data, info => info.answer.Equals(word, StringComparison.OrdinalIgnoreCase));
}

/// <summary>A word and where it stands in the grid. It is empty when its text can't be read.</summary>
public sealed class AnswerInfo
{
    public string answer = "";
    public bool isHorizontal;
    /// <summary>The word that brings coins.</summary>
    public bool isAloneWord;
    public int firstLetterRow;
    public int firstLetterCol;

    /// <param name="text">"row|column|direction|word"</param>
    public AnswerInfo(string text)
    {
        if (text.Split(Const.AnswerSplit) is not [var row, var col, var direction, { Length: > 0 } word]
            || !byte.TryParse(row, out var firstRow) || !byte.TryParse(col, out var firstCol))
        {
            KeelLog.Log.Error($"词库错误: '{text}'");
            return;
        }
        (firstLetterRow, firstLetterCol, answer) = (firstRow, firstCol, word.ToUpperInvariant());
        isHorizontal = direction is Const.HorizontalShort or Const.HorizontalAloneShort;
        isAloneWord = direction is Const.HorizontalAloneShort or Const.verticalAloneShort;
    }
}
