namespace Quillet.Game;

/// <summary>Counts combos: words that the player finds without a wrong one in between. From the second word on they bring praise and extra points.</summary>
public sealed class ComboManager : Component
{
    private int wordCount;
    private bool isInCombo;

    public required Compliment _compliment { get; init; }
    public required ComboBGEffect _comboBGEffect { get; init; }
    public BaseGame? Game { get; private set; }

    public void Init(BaseGame baseGame) => this.Game = baseGame;

    /// <param name="newWordCount">How many words were completed at once.</param>
    public void Combo(int newWordCount)
    {
        if (newWordCount <= 0) return;
        wordCount += newWordCount;
        if (wordCount > 1)
        {
            isInCombo = true;
            _compliment.Show(wordCount);
            _comboBGEffect.ShowComboBGEffect(true, wordCount);
            Data.ScoreData.PlayerScore += wordCount - 1;
            Game?.scoreComp?.OnPlayerScoreChanged();
        }
        // Activities number the combos by their praise: 0 stands for two words.
        Data.CurrentActivityData.PlayerIncreaseActivityProgress(ActivityEnum.Combo, wordCount - 2);
    }

    public void BreakCombo()
    {
        isInCombo = false;
        wordCount = 0;
        _comboBGEffect.ShowComboBGEffect(false, 0);
    }

    public int GetComboNum() => wordCount;
    public bool IsInCombo() => isInCombo;
}
