namespace Quillet.Game;

/// <summary>
/// The dictionary of bonus words: words that count although they aren't on the board. It is loaded in the background after the game has started.
/// </summary>
public sealed class BonusData
{
    private const int MinWordLength = 3;

    /// <summary>The words of each length. The key is the number of letters minus <see cref="MinWordLength"/>.</summary>
    private readonly Dictionary<byte, TSTNode> wordsByLength = [];

    /// <summary>Adds all words of one length, unless they were already added. Thread-safe.</summary>
    /// <param name="lengthIndex">The number of letters in each word, minus 3.</param>
    public void AddToWordList(byte lengthIndex, TSTNode words)
    {
        lock (wordsByLength) wordsByLength.TryAdd(lengthIndex, words);
    }

    /// <summary>Whether the dictionary contains the word. False until the words of this length are loaded.</summary>
    public bool IsExitInBonusWords(string word)
    {
        TSTNode? words;
        lock (wordsByLength) words = wordsByLength.GetValueOrDefault((byte)(word.Length - MinWordLength));
        return words?.Get(word.ToLowerInvariant()) == true;
    }
}
