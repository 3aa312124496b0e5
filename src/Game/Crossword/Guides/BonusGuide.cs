namespace Quillet.Game;

/// <summary>After the first word that isn't in the grid: where such words go and what they are good for.</summary>
public sealed class BonusGuide : NoviceGuide
{
    public override void StartGuid()
    {
        var words = Game.ExtraWordController!;
        // An older level that is played again brings none.
        Explain(words.extraWordCanvasObj, words.IsLastLevel
            ? "A bonus word! It brings you a coin when you win the level."
            : "A bonus word! The book collects them. In a new level each brings a coin.");
    }
}
