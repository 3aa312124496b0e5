namespace Quillet.Game;

/// <summary>Counts the words that are found without a wrong one between them.</summary>
public sealed class ComboManager : Component
{
    public void Init(BaseGame baseGame) { }
    public void Combo(int times) { }
    public void BreakCombo() { }
}
