namespace Quillet.Game;

/// <summary>Counts combos: words that the player finds without a wrong one in between. From the second word on they bring praise and extra points.</summary>
public sealed class ComboManager : Component
{
    private int _comboNum;
    private bool isComboStatus;

    public required Compliment Compliment { get; init; }
    public required ComboBGEffect _comboBGEffect { get; init; }
    public BaseGame? Game { get; private set; }

    public void Init(BaseGame baseGame) => this.Game = baseGame;

    /// <param name="times">How many words were completed at once.</param>
    public void Combo(int times)
    {
        if (times <= 0) return;
        _comboNum += times;
        if (_comboNum > 1)
        {
            isComboStatus = true;
            Compliment.Show(_comboNum);
            _comboBGEffect.ShowComboBGEffect(true, _comboNum);
            Data.ScoreData.PlayerScore += _comboNum - 1;
            Game?.scoreComp?.OnPlayerScoreChanged();
        }
        // Activities number the combos by their praise: 0 stands for two words.
        Data.CurrentActivityData.PlayerIncreaseActivityProgress(ActivityEnum.Combo, _comboNum - 2);
    }

    public void BreakCombo()
    {
        isComboStatus = false;
        _comboNum = 0;
        _comboBGEffect.ShowComboBGEffect(false, 0);
    }

    public int GetComboNum() => _comboNum;
    public bool IsInCombo() => isComboStatus;
}
