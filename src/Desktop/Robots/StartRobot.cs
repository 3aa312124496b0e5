namespace Quillet.Desktop.Robots;

/// <summary>Waits until the title can be clicked, or the first letters can be swiped by who never played, says so and leaves.</summary>
internal sealed class StartRobot : LevelRobot
{
    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(Expect("the title", static () => Ready() || (Stage.World.FindDeep("Play") is Button play && Picking.FrontMost(Place(play)) == play)));
        yield return Wait.FrameEnd;
        Say(Master is null ? "the title can be clicked" : "the first letters can be swiped");
        yield return Wait.For(Shoot("start"));
    }
}
