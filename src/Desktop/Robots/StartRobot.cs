namespace Quillet.Desktop.Robots;

/// <summary>Waits until the game accepts input, prints a message and closes the game. Used to measure how long the start takes.</summary>
internal sealed class StartRobot : LevelRobot
{
    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(Expect("the privacy page or the title", static () => FindPrivacyButton() is not null || AcceptsInput()));
        if (FindPrivacyButton() is { } agree)
        {
            Print("the privacy page can be answered");
            yield return Wait.For(Tap(agree));
            yield return Wait.For(Expect("the title", AcceptsInput));
        }
        yield return Wait.FrameEnd;
        Print(Master is null ? "the title can be clicked" : "the first letters can be swiped");
        yield return Wait.For(TakeScreenshot("start"));
    }

    /// <summary>Whether the player can swipe letters, or press "Play" on the title screen.</summary>
    private static bool AcceptsInput()
    {
        if (CanSwipe()) return true;
        return Stage.World.FindDeep("Play") is Button playButton && Picking.FindFrontMost(GetScreenPosition(playButton)) == playButton;
    }
}
