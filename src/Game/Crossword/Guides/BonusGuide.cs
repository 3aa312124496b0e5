namespace Quillet.Game;

/// <summary>After the first word that isn't in the grid: where such words go and what they are good for.</summary>
public sealed class BonusGuide : NoviceGuide
{
    public override void StartGuid()
    {
        var counter = Game.ExtraWordController!.extraWordCanvasObj;
        Node.Add(Twin.Of(counter));
        Board = new GuideBoard("A bonus word! It isn't in the puzzle, but it brings you a coin when you win the level.");
        Board.PointAt(counter);
    }
}
