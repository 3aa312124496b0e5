namespace Quillet.Desktop.Robots;

/// <summary>Signs in alone, looks around, invites everybody, and comes back on the next day to meet them.</summary>
internal sealed class FriendsRobot : SocialRobot
{
    private const int Level = 42, People = 30;

    private int day;

    public override bool ComesBack => day < 2;

    private static FireBaseManager Records => AppFacade.Instance.GetFireBaseManager;

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(++day == 1 ? GoIn(Level) : GoIn());
        // Each day has a gift.
        KnowTheMap();
        yield return Wait.For(ToMap());
        yield return Wait.For(day == 1 ? MakeFriends() : MeetThem());
    }

    private IEnumerator<Wait> MakeFriends()
    {
        var coins = Player.CurrencyData.CurrentBalance;
        yield return Wait.For(SignIn(7));
        if (Player.CurrencyData.CurrentBalance != coins + FBLoginGiftDialog.rewardCoin) Fail("the first login brought the wrong coins");
        yield return Wait.For(Look("inbox"));

        yield return Wait.For(TapOn("OwnFace"));
        yield return Wait.For(Look("friends"));
        yield return Wait.For(TapOn("Invite"));
        yield return Wait.For(Look("invite"));
        yield return Wait.For(TapOn("Codes"));
        yield return Wait.For(Look("codes"));
        yield return Wait.For(Tap(Current!.Node.FindDeep("Tabs")!.Children[1]));
        yield return Wait.For(TapOn("Send"));
        yield return Wait.For(Expect("all to be invited", static () => AppFacade.Instance.GetFaceBookManager.InvitableFriends?.Count == 0));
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
}
