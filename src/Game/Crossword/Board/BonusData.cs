namespace Quillet.Game;

/// <summary>All words that count besides a level's own. They arrive shortly after the start, length by length.</summary>
public sealed class BonusData
{
    private const int ShortestWord = 3;

    private readonly Dictionary<byte, TSTNode> WordList = [];

    /// <summary>Any thread may call it. The first tree of a length stays.</summary>
    /// <param name="length">0 for words of three letters.</param>
    public void AddToWordList(byte length, TSTNode tNode)
    {
        lock (WordList) WordList.TryAdd(length, tNode);
    }

    public bool IsExitInBonusWords(string word)
    {
        TSTNode? tree;
        lock (WordList) tree = WordList.GetValueOrDefault((byte)(word.Length - ShortestWord));
        return tree?.Get(word.ToLowerInvariant()) == true;
    }
}
