namespace Quillet.Desktop.Robots;

// Enters a room, and prepares it for the test.
internal sealed partial class CrawlRobot
{
    /// <summary>Leaves what the last press has opened, and enters the room.</summary>
    private IEnumerator<Wait> Enter(Room room)
    {
        // The last press may still open something, so wait, and close what lies over the scene.
        for (var tries = 0; tries < 3 && (tries == 0 || GetFrontName() != GetBackgroundName()); tries++)
        {
            if (GetFrontName() != GetBackgroundName()) yield return Wait.For(Press(Key.Escape));
            yield return Wait.Seconds(2);
            yield return Wait.For(WaitUntilIdle(null));
        }
        // Over the win dialog, Escape opens the settings. The next win would wait until they are closed.
        StaticUI.Instance.ShowSetting(false, true);
        currentAction = $"the way to {room.Name}";
        SetService(isOnline: true);
        InventoryTracker.FillInventory();
        var entering = Stage.Persistent.StartCoroutine(room.Enter(this));
        var start = Stage.Clock.RealTime;
        yield return Wait.Until(() => entering.IsDone || Stage.Clock.RealTime - start > MaxEnterDuration);
        if (!entering.IsDone)
        {
            entering.Stop();
            HandleTimeout($"the way to {room.Name} ends at {GetFrontName()}");
        }
        yield return Wait.For(WaitUntilIdle(null));
        yield return Wait.For(FinishLessons());
        if (shortage == Shortage.Service) SetService(isOnline: false);
    }

    /// <summary>Does what the lessons of a level ask, because they block all other input.</summary>
    private IEnumerator<Wait> FinishLessons()
    {
        if (Master is null) yield break;
        yield return Wait.Seconds(2);
        for (var lesson = 0; lesson < 6 && StaticUI.Instance.isUserGuideShowing && GetFrontName() == GetBackgroundName(); lesson++)
        {
            if (CurrentGame is { } game && game.Wheel.GetFixedAnswer() is { Length: > 0 } guidedWord)
                yield return Wait.For(Swipe(GetSwipePath(game.Wheel, guidedWord)));
            else if (FindNodeToTap() is { } guidedNode) yield return Wait.For(Tap(guidedNode));
            // The lesson accepts any word.
            else if (CurrentGame is { } board && board.FindAnUnSolvedAnswer() is { Length: > 0 } word)
                yield return Wait.For(Swipe(GetSwipePath(board.Wheel, word)));
            yield return Wait.Seconds(2);
            yield return Wait.For(WaitUntilIdle(null));
        }
    }

    private static void SetService(bool isOnline) => PlatformUtil.ForceOffline = Stage.Web.IsOffline = !isOnline;
}
