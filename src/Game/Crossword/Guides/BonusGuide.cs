namespace Quillet.Game;

/// <summary>After the first word that isn't in the grid: where such words go and what they are good for.</summary>
public sealed class BonusGuide : NoviceGuide
{
    public override void StartGuid() =>
        Explain(Game.ExtraWordController!.extraWordCanvasObj, "A bonus word! It brings you a coin when you win the level.");
}
