namespace Quillet.Desktop.Robots;

// Enters the room (a scene, level, page or dialog) that is tested next.
internal sealed partial class CrawlRobot
{
    /// <summary>Closes everything that the last press has opened, and opens the scene, level, page or dialog that is tested.</summary>
    private IEnumerator<Wait> Enter(Room room)
    {
        // The last press may still open a dialog. Wait for it, and close everything that lies over the scene.
        for (var tries = 0; tries < 3 && (tries == 0 || GetFrontName() != GetBackgroundName()); tries++)
        {
            if (GetFrontName() != GetBackgroundName()) yield return Wait.For(Press(Key.Escape));
            yield return Wait.Seconds(2);
            yield return Wait.For(WaitUntilIdle(null));
        }
        // Close the settings, which Escape may have opened. While they are open, the next win dialog wouldn't appear.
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
        yield return Wait.For(FinishTutorials());
        if (shortage == Shortage.Service) SetService(isOnline: false);
    }

    /// <summary>Follows the tutorials of a level until they end, because they block all other input.</summary>
    private IEnumerator<Wait> FinishTutorials()
    {
        if (Master is null) yield break;
        yield return Wait.Seconds(2);
        for (var tutorial = 0; tutorial < 6 && StaticUI.Instance.isUserGuideShowing && GetFrontName() == GetBackgroundName(); tutorial++)
        {
            if (CurrentGame is { } game && game.Wheel.GetFixedAnswer() is { Length: > 0 } guidedWord)
                yield return Wait.For(Swipe(GetSwipePath(game.Wheel, guidedWord)));
            else if (FindNodeToTap() is { } guidedNode) yield return Wait.For(Tap(guidedNode));
            // If the tutorial doesn't point to anything, any missing word continues it.
            else if (CurrentGame is { } board && board.FindAnUnSolvedAnswer() is { Length: > 0 } word)
                yield return Wait.For(Swipe(GetSwipePath(board.Wheel, word)));
            yield return Wait.Seconds(2);
            yield return Wait.For(WaitUntilIdle(null));
        }
    }

    private static void SetService(bool isOnline) => PlatformUtil.ForceOffline = Stage.Web.IsOffline = !isOnline;
}
