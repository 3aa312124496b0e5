namespace Quillet.Game;

/// <summary>Explains the counter of bonus words after the player has found the first such word.</summary>
public sealed class BonusGuide : NoviceGuide
{
    public override void StartGuid()
    {
        var bonusWords = Game.Parts.BonusWords!;
        // In replayed levels, bonus words bring no coins.
        Explain(bonusWords.extraWordCanvasObj, bonusWords.IsLastLevel
            ? "A bonus word! It brings you a coin when you win the level."
            : "A bonus word! The book collects them. In a new level each brings a coin.");
    }
}
