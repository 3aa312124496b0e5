namespace Quillet.Game;

/// <summary>
/// Counts combos: several found words without a wrong one between them. From the second word on, the player gets praise and extra points.
/// </summary>
public sealed class ComboManager : Component
{
    /// <summary>The number of words that the player has found since the last wrong one.</summary>
    private int wordCount;

    private BaseGame? board;

    public required Compliment Compliment { get; init; }
    public required ComboBGEffect _comboBGEffect { get; init; }

    /// <summary>Called at the start of each level.</summary>
    public void Init(BaseGame baseGame) => board = baseGame;

    /// <summary>Adds found words to the combo.</summary>
    /// <param name="newWordCount">The number of words that were completed at once.</param>
    public void Combo(int newWordCount)
    {
        if (newWordCount <= 0) return;
        wordCount += newWordCount;
        if (wordCount > 1)
        {
            Compliment.Show(wordCount);
            _comboBGEffect.ShowComboBGEffect(isVisible: true, wordCount);
            Data.ScoreData.PlayerScore += wordCount - 1;
            board?.Parts.ScorePanel?.OnPlayerScoreChanged();
        }
        // Activities count the combos from 0: the shortest combo, with two words, is number 0.
        Data.CurrentActivityData.PlayerIncreaseActivityProgress(ActivityEnum.Combo, wordCount - 2);
    }

    public void BreakCombo()
    {
        wordCount = 0;
        _comboBGEffect.ShowComboBGEffect(isVisible: false, wordCount);
    }

    public int GetComboNum() => wordCount;
    public bool IsInCombo() => wordCount > 1;
}
