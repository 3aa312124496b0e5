namespace Quillet.Desktop.Robots;

/// <summary>Signs in alone, looks around, invites everybody, and comes back on the next day to meet them.</summary>
internal sealed class FriendsRobot : LevelRobot
{
    private const int Level = 42, People = 30;

    private int day;

    public override bool ComesBack => day < 2;

    private static FireBaseData Social => Player.FireBaseData;
    private static Dialog? Current => DialogController.instance?.current;
    private static FireBaseManager Records => AppFacade.Instance.GetFireBaseManager;

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(GoIn());
        if (++day == 1)
        {
            TestLevel.Open($"{Level}");
            yield return Wait.Seconds(1);
        }
        Player.PlayerData.LastDailySignClaimDate = Stage.Clock.Now.Date;
        KnowTheMap();
        yield return Wait.For(ToMap());
        yield return Wait.For(day == 1 ? MakeFriends() : MeetThem());
    }

    private IEnumerator<Wait> MakeFriends()
    {
        yield return Wait.For(Open("Inbox", "inbox-alone"));
        yield return Wait.For(TapOn("SignIn"));
        yield return Wait.For(Look("sign-in"));
        var coins = Player.CurrencyData.CurrentBalance;
        yield return Wait.For(TapOn("Face7"));
        yield return Wait.For(Look("face"));
        yield return Wait.For(Tap(Current!.Node.FindDeep("SignIn")!));
        yield return Wait.For(Expect("the coins", static () => Current is FBLoginGiftDialog));
        if (Player.CurrencyData.CurrentBalance != coins + FBLoginGiftDialog.rewardCoin) Fail("the first login brought the wrong coins");
        yield return Wait.For(Look("coins"));
        yield return Wait.For(Tap(Current!.Node.FindDeep("Collect")!));
        yield return Wait.For(Expect("their end", static () => Current is null));
        yield return Wait.For(Expect("neighbours", static () => Social.FakeFriends.Count > 0));
        yield return Wait.For(Look("inbox"));

        yield return Wait.For(TapOn("OwnFace"));
        yield return Wait.For(Look("friends"));
        yield return Wait.For(TapOn("Invite"));
        yield return Wait.For(Look("invite"));
        yield return Wait.For(TapOn("Codes"));
        yield return Wait.For(Look("codes"));
        yield return Wait.For(Tap(Current!.Node.FindDeep("Tabs")!.Children[1]));
        yield return Wait.For(TapOn("Send"));
        yield return Wait.For(Expect("all to be invited", static () => AppFacade.Instance.GetFaceBookManager.InvitableFriends.Count == 0));
        yield return Wait.For(Look("invited"));
        yield return Wait.For(Press(Key.Escape));
        yield return Wait.Seconds(1);
        yield return Wait.For(Press(Key.Escape));
        yield return Wait.For(Look("road"));
        yield return Wait.For(Open("Worlds", "worlds"));
        Say($"signed in as {Social.FBUsername}; {Social.FakeFriends.Count} people stand near, {People} are invited");
    }

    private IEnumerator<Wait> MeetThem()
    {
        yield return Wait.For(Expect("friends", static () => Social.Friends.Count == People && Records.invitedSuccessCount == People));
        yield return Wait.For(Expect("a gift", static () => Social.Gifts.Count > 0));
        yield return Wait.For(Look("next-day"));
        yield return Wait.For(Open("Worlds", "next-day-worlds"));
        yield return Wait.For(Press(Key.Escape));
        yield return Wait.Seconds(1);
        yield return Wait.For(Open("Inbox", "next-day-inbox"));
        yield return Wait.For(TapOn("OwnFace"));
        yield return Wait.For(Look("next-day-friends"));
        Say($"{Social.Friends.Count} friends, {Records.invitedSuccessCount} of them invited, {Social.Gifts.Count} gifts");
    }

    private IEnumerator<Wait> ToMap()
    {
        AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Map);
        yield return Wait.For(Expect("the map", static () => Stage.Scenes.Active == SceneNames.Map && !StaticUI.Instance.halloweenMapLoading.Inloading));
        yield return Wait.Seconds(3);
    }

    private IEnumerator<Wait> Open(string tab, string picture)
    {
        yield return Wait.For(TapOn(tab));
        yield return Wait.For(Look(picture));
    }

    /// <summary>Looks first in the dialog that is open.</summary>
    private IEnumerator<Wait> TapOn(string name) => Tap((Current?.Node ?? Stage.World).FindDeep(name)!);

    private IEnumerator<Wait> Look(string what)
    {
        yield return Wait.Seconds(1.2f);
        yield return Wait.For(Shoot(what));
    }
}
