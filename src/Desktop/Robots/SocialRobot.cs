namespace Quillet.Desktop.Robots;

/// <summary>A robot that has friends.</summary>
internal abstract class SocialRobot : LevelRobot
{
    protected static FireBaseData Social => Player.FireBaseData;
    protected static Dialog? CurrentDialog => DialogController.instance?.current;

    protected IEnumerator<Wait> ToMap()
    {
        var before = Stage.World.FindDeep<MapSidebar>();
        AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Map);
        yield return Wait.For(Expect("the map",
            () => Stage.World.FindDeep<MapSidebar>() is { } now && now != before && !StaticUI.Instance.halloweenMapLoading.Inloading));
        yield return Wait.For(ClosePopups());
    }

    /// <summary>From the map, with its pictures.</summary>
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

    /// <summary>In the dialog that is open, if there is one.</summary>
    protected IEnumerator<Wait> TapByName(string name)
    {
        yield return Wait.For(Expect(name, () => There() is not null));
        yield return Wait.For(Tap(There()!));

        Node? There() => (CurrentDialog?.Node ?? Stage.World).FindDeep(name);
    }

    protected IEnumerator<Wait> TakeDelayedScreenshot(string what)
    {
        yield return Wait.Seconds(1.2f);
        yield return Wait.For(TakeScreenshot(what));
    }
}
