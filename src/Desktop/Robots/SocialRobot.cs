namespace Quillet.Desktop.Robots;

/// <summary>A robot that has friends.</summary>
internal abstract class SocialRobot : LevelRobot
{
    protected static FireBaseData Social => Player.FireBaseData;
    protected static Dialog? Current => DialogController.instance?.current;

    protected IEnumerator<Wait> ToMap()
    {
        var before = Stage.World.FindDeep<MapSidebar>();
        AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Map);
        yield return Wait.For(Expect("the map",
            () => Stage.World.FindDeep<MapSidebar>() is { } now && now != before && !StaticUI.Instance.halloweenMapLoading.Inloading));
        yield return Wait.For(Greet());
    }

    /// <summary>From the map, with its pictures.</summary>
    protected IEnumerator<Wait> SignIn(int face)
    {
        yield return Wait.For(Open("Inbox", "inbox-alone"));
        yield return Wait.For(TapOn("SignIn"));
        yield return Wait.For(Look("sign-in"));
        yield return Wait.For(TapOn($"Face{face}"));
        yield return Wait.For(Look("face"));
        yield return Wait.For(TapOn("SignIn"));
        yield return Wait.For(Expect("the coins", static () => Current is FBLoginGiftDialog));
        yield return Wait.For(Look("coins"));
        yield return Wait.For(TapOn("Collect"));
        yield return Wait.For(Expect("their end", static () => Current is null));
        yield return Wait.For(Expect("neighbours", static () => Social.FakeFriends.Count > 0 && Social.FriendCode != ""));
    }

    protected IEnumerator<Wait> Open(string tab, string picture)
    {
        yield return Wait.For(TapOn(tab));
        yield return Wait.For(Look(picture));
    }

    /// <summary>In the dialog that is open, if there is one.</summary>
    protected IEnumerator<Wait> TapOn(string name)
    {
        yield return Wait.For(Expect(name, () => There() is not null));
        yield return Wait.For(Tap(There()!));

        Node? There() => (Current?.Node ?? Stage.World).FindDeep(name);
    }

    protected IEnumerator<Wait> Look(string what)
    {
        yield return Wait.Seconds(1.2f);
        yield return Wait.For(Shoot(what));
    }
}
