namespace Quillet.Game;

/// <summary>The data of a level: the wheel's letters, the size of the grid, and the words with their positions.</summary>
public class GameLevel
{
    /// <summary>The wheel's letters.</summary>
    public string Letters = "";

    public int Number;
    public byte RowCount;
    public byte ColumnCount;
    public AnswerInfo[] PlacedWords = [];
    private List<string>? answers;

    public GameLevel() { }

    /// <summary>Creates a level from its layout. Words that can't be parsed are logged and left out.</summary>
    public GameLevel(LevelLayout layout)
    {
        Letters = layout.Letters;
        Number = layout.Number;
        RowCount = layout.RowCount;
        ColumnCount = layout.ColumnCount;
        PlacedWords = [.. layout.Answers.Select(static text => new AnswerInfo(text)).Where(static info => info.Answer != "")];
    }

    /// <summary>The words in the order of the level file. The board and the saved progress use the same order.</summary>
    public List<string> Answers => answers ??= [.. PlacedWords.Select(static info => info.Answer)];
}

/// <summary>A word and its position in the grid. If the text can't be parsed, <see cref="Answer"/> is empty.</summary>
public sealed class AnswerInfo
{
    public string Answer = "";
    public bool isHorizontal;

    /// <summary>Whether this is the level's coin word. If the level is the newest one, it begins with a coin on each letter of this word.</summary>
    public bool isAloneWord;

    public int firstLetterRow;
    public int firstLetterCol;

    /// <summary>Reads a word and its position in the grid from a text.</summary>
    /// <param name="text">Has the form "row|column|direction|word".</param>
    public AnswerInfo(string text)
    {
        if (text.Split(Const.AnswerSplit) is not [var row, var col, var direction, { Length: > 0 } word]
            || !byte.TryParse(row, out var firstRow) || !byte.TryParse(col, out var firstCol))
        {
            // "Error in the word library"
            KeelLog.Log.Error($"词库错误: '{text}'");
            return;
        }
        firstLetterRow = firstRow;
        firstLetterCol = firstCol;
        Answer = word.ToUpperInvariant();
        isHorizontal = direction is Const.HorizontalShort or Const.HorizontalAloneShort;
        isAloneWord = direction is Const.HorizontalAloneShort or Const.verticalAloneShort;
    }
}
