namespace Quillet.Desktop.Robots;

// Opens the screen that is tested next.
internal sealed partial class CrawlRobot
{
    /// <summary>How long it may take to open a screen, in seconds of game time.</summary>
    private const float MaxOpenDuration = 600;

    /// <summary>Closes everything that the last press has opened, and opens the screen that is tested.</summary>
    private IEnumerator<Wait> Open(TestedScreen screen)
    {
        yield return Wait.For(CloseCovers());
        currentAction = $"the way to {screen.Name}";
        SetService(isOnline: true);
        InventoryTracker.FillInventory();
        var opening = Stage.Persistent.StartCoroutine(screen.Open(this));
        var start = Stage.Clock.RealTime;
        yield return Wait.Until(() => opening.IsDone || Stage.Clock.RealTime - start > MaxOpenDuration);
        if (!opening.IsDone)
        {
            opening.Stop();
            HandleTimeout($"the way to {screen.Name} ends at {ScreenNames.GetFront()}");
        }
        yield return Wait.For(WaitUntilIdle());
        yield return Wait.For(FinishTutorials());
        if (shortage == Shortage.Service) SetService(isOnline: false);
    }

    /// <summary>Closes everything that lies over the scene, including what the last press may still open.</summary>
    private IEnumerator<Wait> CloseCovers()
    {
        var attempts = 0;
        do
        {
            if (ScreenNames.IsBackgroundCovered) yield return Wait.For(Press(Key.Escape));
            yield return Wait.Seconds(2);
            yield return Wait.For(WaitUntilIdle());
            attempts++;
        }
        while (attempts < 3 && ScreenNames.IsBackgroundCovered);
        // Close the settings, which Escape may have opened. While they are open, the next win dialog wouldn't appear.
        StaticUI.Instance.ShowSetting(show: false, immediate: true);
    }

    /// <summary>Follows the tutorials of a level until they end, because they block all other input.</summary>
    private IEnumerator<Wait> FinishTutorials()
    {
        if (Master is null) yield break;
        yield return Wait.Seconds(2);
        for (var step = 0; step < 6 && StaticUI.Instance.isUserGuideShowing && !ScreenNames.IsBackgroundCovered; step++)
        {
            yield return Wait.For(FollowTutorial());
            yield return Wait.Seconds(2);
            yield return Wait.For(WaitUntilIdle());
        }
    }

    /// <summary>Follows a tutorial: swipes the requested word or taps the highlighted node. Without either, swipes any missing word.</summary>
    private IEnumerator<Wait> FollowTutorial()
    {
        var game = CurrentGame;
        if (game?.Wheel.GetFixedAnswer() is { Length: > 0 } requestedWord) yield return Wait.For(SwipeOnce(requestedWord));
        else if (FindNodeToTap() is { } node) yield return Wait.For(Tap(node));
        else if (game?.FindAnUnSolvedAnswer() is { Length: > 0 } missingWord) yield return Wait.For(SwipeOnce(missingWord));

        IEnumerator<Wait> SwipeOnce(string word) => Swipe(GetSwipePath(game.Wheel, word));
    }

    private static void SetService(bool isOnline)
    {
        Stage.Web.IsOffline = !isOnline;
        PlatformUtil.ForceOffline = !isOnline;
    }
}
