namespace Quillet.Desktop.Robots;

/// <summary>Waits until the title can be clicked, or the first letters can be swiped by who never played, says so and leaves.</summary>
internal sealed class StartRobot : LevelRobot
{
    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(Expect("the privacy page or the title", static () => FindPrivacyButton() is not null || IsOpen()));
        if (FindPrivacyButton() is { } agree)
        {
            Print("the privacy page can be answered");
            yield return Wait.For(Tap(agree));
            yield return Wait.For(Expect("the title", IsOpen));
        }
        yield return Wait.FrameEnd;
        Print(Master is null ? "the title can be clicked" : "the first letters can be swiped");
        yield return Wait.For(TakeScreenshot("start"));
    }

    private static bool IsOpen() => CanSwipe() || (Stage.World.FindDeep("Play") is Button play && Picking.FrontMost(GetScreenPosition(play)) == play);
}
