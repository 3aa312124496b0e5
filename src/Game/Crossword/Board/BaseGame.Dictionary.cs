namespace Quillet.Game;

// Shows the dictionary button when there are words that the player can look up.
public partial class BaseGame
{
    /// <summary>Whether the dictionary button stays hidden in this level, even when words are found.</summary>
    private bool isDictionaryHidden;

    /// <summary>Whether the dictionary button appears when a word is found. False until <see cref="CheckDictionaryBtnShow"/> is called.</summary>
    private bool isDictionaryButtonReady;

    /// <summary>Whether the dictionary opens at the word that was found last, instead of the first one.</summary>
    public bool m_needReverseDicOrder { get; set; }

    /// <summary>Shows or hides the dictionary button soon after the level has begun. Later, finding a word shows the button.</summary>
    public void CheckDictionaryBtnShow()
    {
        isDictionaryButtonReady = true;
        var hasWords = DictionaryButtonScript.DictionaryBtnNeedShow();
        if (!hasWords || !isDictionaryHidden) Parts.DictionaryButton?.Active = hasWords;
    }

    /// <summary>
    /// Adds a word to the dictionary's list and shows the dictionary button. Called several times for the same word, and also for bonus words.
    /// </summary>
    public void FindAWord(string word)
    {
        var words = DictionaryButtonScript.m_curDicWords;
        if (!words.Contains(word)) words.Add(word);
        if (isDictionaryHidden || !isDictionaryButtonReady) return;
        Parts.DictionaryButton?.Active = true;
        m_needReverseDicOrder = true;
    }
}
