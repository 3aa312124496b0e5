using Quillet.Service;

namespace Quillet.Desktop.Robots;

/// <summary>
/// Two of these robots become friends at the same service. The first one prints its friend code and waits. The second one gets the code as
/// its argument, wins a level and sends a gift. When they start again with the same data, they must still be friends.
/// </summary>
internal sealed class MeetRobot(string code) : SocialRobot
{
    private const int Level = 42;
    private const float GiftTimeout = 240;

    private static FBFriendItem? Friend => Social.Friends.Values.FirstOrDefault();

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(EnterNewestLevel());
        if (!AppFacade.Instance.GetFaceBookManager.IsFacebookLoggedIn())
        {
            TestLevel.Open($"{Level}");
            yield return Wait.Seconds(1);
            SkipMapGuides();
            // The map has already shown this level, so that nothing opens on arrival.
            Player.LevelData.UnlockedMapLevel = Level - 1;
            yield return Wait.For(GoToMap());
            yield return Wait.For(SignIn(code == "" ? 0 : 4));
            yield return Wait.For(Press(Key.Escape, pause: 1));
        }
        else yield return Wait.For(GoToMap());
        if (Friend is not null)
            Print($"{Social.FBUsername} knows {Friend.name} at level {FaceBookManager.GetLevelNumber(Friend)}, "
                + $"and has {Player.CurrencyData.CurrentBalance} coins");
        else yield return Wait.For(code == "" ? WaitForFriend() : AddFriend());
        yield return Wait.For(TakeDelayedScreenshot("end"));
    }

    private IEnumerator<Wait> WaitForFriend()
    {
        Print($"code {Social.FriendCode}");
        yield return Wait.For(ReloadMapUntil("a friend", static () => Friend is not null));
        Print($"{Friend!.name} stands at level {FaceBookManager.GetLevelNumber(Friend)}");
        yield return Wait.For(TakeDelayedScreenshot("friend"));
        yield return Wait.For(ReloadMapUntil("the friend's win", static () => FaceBookManager.GetLevelNumber(Friend!) > Level));
        Print($"{Friend.name} stands at level {FaceBookManager.GetLevelNumber(Friend)}");
        yield return Wait.For(TakeDelayedScreenshot("friend-moved"));
        // The gift must arrive without another visit to the map.
        yield return Wait.For(Expect("a gift", static () => Social.Gifts.Count > 0, GiftTimeout));
        Print($"a gift from {Social.Gifts[0].fromfbName}");
        yield return Wait.For(TakeDelayedScreenshot("gift"));
    }

    private IEnumerator<Wait> AddFriend()
    {
        yield return Wait.For(TapByName("Inbox", pause: 1));
        yield return Wait.For(TapByName("OwnFace", pause: 1));
        yield return Wait.For(TapByName("Invite", pause: 1));
        yield return Wait.For(TapByName("Codes", pause: 1));
        CurrentDialog!.Node.FindDeep<TextField>()!.Text = code;
        yield return Wait.For(TakeDelayedScreenshot("code"));
        yield return Wait.For(TapByName("Meet"));
        yield return Wait.For(Expect("a friend", static () => Friend is not null));
        Print($"{Friend!.name} stands at level {FaceBookManager.GetLevelNumber(Friend)}");
        yield return Wait.Seconds(60);
        yield return Wait.For(OpenLevel(Level));
        yield return Wait.For(Win());
        yield return Wait.For(GoToMap());
        yield return Wait.For(TakeDelayedScreenshot("won"));
        yield return Wait.Seconds(60);
        var isSent = false;
        AppFacade.Instance.GetFireBaseManager.SendNormalGift(Friend!.id, (isSuccess, _) => isSent = isSuccess);
        yield return Wait.For(Expect("the gift to be taken", () => isSent));
    }

    /// <summary>Reloads the map until the condition is met, because the game updates the friends on each arrival.</summary>
    private IEnumerator<Wait> ReloadMapUntil(string what, Func<bool> condition)
    {
        for (var i = 0; !condition(); i++)
        {
            if (i > 20) Fail($"{what} didn't come");
            yield return Wait.Seconds(14);
            yield return Wait.For(GoToMap());
        }
    }
}
