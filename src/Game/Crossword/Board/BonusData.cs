namespace Quillet.Game;

/// <summary>The dictionary of words that count as bonus words. It is loaded in the background after the start, one word length at a time.</summary>
public sealed class BonusData
{
    private const int MinWordLength = 3;

    /// <summary>The words of each length. The key is the number of letters minus <see cref="MinWordLength"/>.</summary>
    private readonly Dictionary<byte, TSTNode> wordsByLength = [];

    /// <summary>Adds all words of one length. Thread-safe; if the length is there already, nothing changes.</summary>
    /// <param name="lengthIndex">The words' length minus 3.</param>
    public void AddToWordList(byte lengthIndex, TSTNode words)
    {
        lock (wordsByLength) wordsByLength.TryAdd(lengthIndex, words);
    }

    /// <summary>Whether the dictionary contains the word. False while words of that length aren't loaded yet.</summary>
    public bool IsExitInBonusWords(string word)
    {
        TSTNode? words;
        lock (wordsByLength) words = wordsByLength.GetValueOrDefault((byte)(word.Length - MinWordLength));
        return words?.Get(word.ToLowerInvariant()) == true;
    }
}
