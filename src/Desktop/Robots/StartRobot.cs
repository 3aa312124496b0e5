namespace Quillet.Desktop.Robots;

/// <summary>Waits until the title can be clicked, or the first letters can be swiped by who never played, says so and leaves.</summary>
internal sealed class StartRobot : LevelRobot
{
    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(Expect("the privacy page or the title", static () => Privacy() is not null || IsOpen()));
        if (Privacy() is { } agree)
        {
            Say("the privacy page can be answered");
            yield return Wait.For(Tap(agree));
            yield return Wait.For(Expect("the title", IsOpen));
        }
        yield return Wait.FrameEnd;
        Say(Master is null ? "the title can be clicked" : "the first letters can be swiped");
        yield return Wait.For(Shoot("start"));
    }

    private static bool IsOpen() => Ready() || (Stage.World.FindDeep("Play") is Button play && Picking.FrontMost(Place(play)) == play);
}
