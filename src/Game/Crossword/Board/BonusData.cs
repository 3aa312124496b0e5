namespace Quillet.Game;

/// <summary>The dictionary of words that count as bonus words. It is loaded in the background after the start, one word length at a time.</summary>
public sealed class BonusData
{
    private const int ShortestWord = 3;

    private readonly Dictionary<byte, TSTNode> WordList = [];

    /// <summary>Adds all words of one length. Thread-safe; if the length is there already, nothing changes.</summary>
    /// <param name="length">The words' length minus 3.</param>
    public void AddToWordList(byte length, TSTNode words)
    {
        lock (WordList) WordList.TryAdd(length, words);
    }

    public bool IsExitInBonusWords(string word)
    {
        TSTNode? tree;
        lock (WordList) tree = WordList.GetValueOrDefault((byte)(word.Length - ShortestWord));
        return tree?.Get(word.ToLowerInvariant()) == true;
    }
}
