namespace Quillet.Game;

/// <summary>Counts combos: words that the player finds without a wrong one in between. From the second word on they bring praise and extra points.</summary>
public sealed class ComboManager : Component
{
    /// <summary>The words since the last wrong one.</summary>
    private int wordCount;

    private BaseGame? board;

    public required Compliment Compliment { get; init; }
    public required ComboBGEffect _comboBGEffect { get; init; }

    /// <summary>Called at the start of each level.</summary>
    public void Init(BaseGame baseGame) => board = baseGame;

    /// <summary>Adds words to the combo.</summary>
    /// <param name="newWordCount">How many words were completed at once.</param>
    public void Combo(int newWordCount)
    {
        if (newWordCount <= 0) return;
        wordCount += newWordCount;
        if (wordCount > 1)
        {
            Compliment.Show(wordCount);
            _comboBGEffect.ShowComboBGEffect(true, wordCount);
            Data.ScoreData.PlayerScore += wordCount - 1;
            board?.Parts.ScorePanel?.OnPlayerScoreChanged();
        }
        // Activities number the combos by their praise: 0 stands for two words.
        Data.CurrentActivityData.PlayerIncreaseActivityProgress(ActivityEnum.Combo, wordCount - 2);
    }

    public void BreakCombo()
    {
        wordCount = 0;
        _comboBGEffect.ShowComboBGEffect(false, 0);
    }

    public int GetComboNum() => wordCount;
    public bool IsInCombo() => wordCount > 1;
}
