namespace Quillet.Desktop.Robots;

/// <summary>A robot that signs in and uses the panels for friends, gifts and the ranking.</summary>
internal abstract class SocialRobot : LevelRobot
{
    protected static FireBaseData Social => Player.FireBaseData;
    protected static Dialog? CurrentDialog => DialogController.Instance?.Current;

    protected IEnumerator<Wait> GoToMap()
    {
        var oldSidebar = Stage.World.FindDeep<MapSidebar>();
        AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Map);
        yield return Wait.For(Expect("the map",
            () => Stage.World.FindDeep<MapSidebar>() is { } sidebar && sidebar != oldSidebar && !StaticUI.Instance.halloweenMapLoading.Inloading));
        yield return Wait.For(ClosePopups());
    }

    /// <summary>Signs in through the inbox on the map, with screenshots.</summary>
    /// <param name="face">The number of the player's picture.</param>
    protected IEnumerator<Wait> SignIn(int face)
    {
        yield return Wait.For(OpenTab("Inbox", "inbox-alone"));
        yield return Wait.For(TapByName("SignIn"));
        yield return Wait.For(TakeDelayedScreenshot("sign-in"));
        yield return Wait.For(TapByName($"Face{face}"));
        yield return Wait.For(TakeDelayedScreenshot("face"));
        yield return Wait.For(TapByName("SignIn"));
        yield return Wait.For(Expect("the coins", static () => CurrentDialog is FBLoginGiftDialog));
        yield return Wait.For(TakeDelayedScreenshot("coins"));
        yield return Wait.For(TapByName("Collect"));
        yield return Wait.For(Expect("their end", static () => CurrentDialog is null));
        yield return Wait.For(Expect("neighbours", static () => Social.FakeFriends.Count > 0 && Social.FriendCode != ""));
    }

    protected IEnumerator<Wait> OpenTab(string tab, string picture)
    {
        yield return Wait.For(TapByName(tab));
        yield return Wait.For(TakeDelayedScreenshot(picture));
    }

    /// <summary>Waits for a node with this name, in the current dialog or else in the scene, and taps it.</summary>
    protected IEnumerator<Wait> TapByName(string name)
    {
        yield return Wait.For(Expect(name, () => FindNode() is not null));
        yield return Wait.For(Tap(FindNode()!));

        Node? FindNode() => (CurrentDialog?.Node ?? Stage.World).FindDeep(name);
    }

    protected IEnumerator<Wait> TakeDelayedScreenshot(string what)
    {
        yield return Wait.Seconds(1.2f);
        yield return Wait.For(TakeScreenshot(what));
    }
}
