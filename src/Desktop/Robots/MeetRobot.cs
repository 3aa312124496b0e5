using Quillet.Service;

namespace Quillet.Desktop.Robots;

/// <summary>
/// Tests friendship between two players, each played by one of these robots. The first robot prints its friend code. The second one is started with
/// this code, and sends a gift. When both robots start again with the same data, the players must still be friends.
/// </summary>
/// <param name="code">The friend code of the first robot. Empty for the first robot itself.</param>
internal sealed class MeetRobot(string code) : SocialRobot
{
    private const int Level = 42;
    private const float GiftTimeout = 240;

    /// <summary>How long the second robot pauses after each step, so that the first one can notice it. In seconds.</summary>
    private const float StepDuration = 60;

    /// <summary>The time between two reloads of the map, in seconds.</summary>
    private const float ReloadInterval = 14;

    /// <summary>How often the robot loads the map again before it gives up.</summary>
    private const int MaxReloads = 20;

    /// <summary>Whether this is the first robot, which waits until the other one uses its friend code.</summary>
    private bool IsFirstRobot => code == "";

    private static FBFriendItem? Friend => Social.Friends.Values.FirstOrDefault();

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(EnterNewestLevel());
        var isSignedIn = AppFacade.Instance.GetFaceBookManager.IsFacebookLoggedIn();
        yield return Wait.For(isSignedIn ? GoToMap() : SignInOnMap());
        if (Friend is not null)
        {
            Print($"{Social.FBUsername} knows {Friend.name} at level {FaceBookManager.GetLevelNumber(Friend)}, "
                + $"and has {CoinBalance} coins");
        }
        else if (IsFirstRobot) yield return Wait.For(WaitForFriend());
        else
        {
            yield return Wait.For(AddFriend());
            yield return Wait.For(WinLevelAndSendGift());
        }
        yield return Wait.For(TakeDelayedScreenshot("end"));
    }

    private IEnumerator<Wait> SignInOnMap()
    {
        TestLevel.Open($"{Level}");
        yield return Wait.Seconds(1);
        SkipMapTutorials();
        // Mark the level as already shown on the map. Otherwise, something could open by itself when the map is loaded.
        Player.LevelData.UnlockedMapLevel = Level - 1;
        yield return Wait.For(GoToMap());
        yield return Wait.For(SignIn(pictureNumber: IsFirstRobot ? 0 : 4));
        yield return Wait.For(Press(Key.Escape, pause: 1));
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
        // The gift must arrive while the map is open, without loading the map again.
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
    }

    private IEnumerator<Wait> WinLevelAndSendGift()
    {
        yield return Wait.Seconds(StepDuration);
        yield return Wait.For(OpenLevelAndClosePopups(Level));
        yield return Wait.For(Win());
        yield return Wait.For(GoToMap());
        yield return Wait.For(TakeDelayedScreenshot("won"));
        yield return Wait.Seconds(StepDuration);
        var isSent = false;
        AppFacade.Instance.GetFireBaseManager.SendNormalGift(Friend!.id, status => isSent = status == GiftStatus.Good);
        yield return Wait.For(Expect("the gift to be taken", () => isSent));
    }

    /// <summary>Loads the map again and again until the condition is met, because the game only updates the friends when the map is loaded.</summary>
    private IEnumerator<Wait> ReloadMapUntil(string what, Func<bool> condition)
    {
        for (var reloads = 0; !condition(); reloads++)
        {
            if (reloads > MaxReloads) Fail($"{what} didn't come");
            yield return Wait.Seconds(ReloadInterval);
            yield return Wait.For(GoToMap());
        }
    }
}
