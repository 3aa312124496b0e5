namespace Quillet.Desktop.Robots;

/// <summary>Base class of the robots that sign in to use friends, gifts or the ranking.</summary>
internal abstract class SocialRobot : LevelRobot
{
    protected static FireBaseData Social => Player.FireBaseData;

    /// <summary>Loads the map, and closes the dialogs that open there by themselves.</summary>
    protected IEnumerator<Wait> GoToMap()
    {
        yield return Wait.For(LoadMapBehindCurtain());
        yield return Wait.For(ClosePopups());
    }

    /// <summary>Signs in from the inbox on the map, and takes screenshots.</summary>
    /// <param name="pictureNumber">The number of the profile picture that the player chooses.</param>
    protected IEnumerator<Wait> SignIn(int pictureNumber)
    {
        yield return Wait.For(OpenTab("Inbox", "inbox-alone"));
        yield return Wait.For(TapByName("SignIn"));
        yield return Wait.For(TakeDelayedScreenshot("sign-in"));
        yield return Wait.For(TapByName($"Face{pictureNumber}"));
        yield return Wait.For(TakeDelayedScreenshot("face"));
        yield return Wait.For(TapByName("SignIn"));
        yield return Wait.For(Expect("the gift for signing in", static () => CurrentDialog is FBLoginGiftDialog));
        yield return Wait.For(TakeDelayedScreenshot("coins"));
        yield return Wait.For(TapByName("Collect"));
        yield return Wait.For(Expect("the end of the gift", static () => CurrentDialog is null));
        yield return Wait.For(Expect("the friends played by the computer",
            static () => Social.FakeFriends.Count > 0 && Social.FriendCode != ""));
    }

    /// <summary>Signs in without any dialog, invites players, and goes on to the next day, on which they are friends.</summary>
    protected IEnumerator<Wait> MakeFriends()
    {
        const int FriendCount = 6;
        var account = AppFacade.Instance.GetFaceBookManager;
        if (!account.IsFacebookLoggedIn()) account.OnLoginClick(new("Bee", Service.PlayerAppearance.GetPictureName(3)));
        yield return Wait.For(Expect("players to invite", () => account.InvitableFriends is { Count: > 0 }));
        var hasResponse = false;
        FBGraph.InvitaFriendWithIDs([.. account.InvitableFriends!.Take(FriendCount).Select(static person => person.id)], showsConfirmation: false,
            () => hasResponse = true);
        yield return Wait.For(Expect("the invitations", () => hasResponse));
        SkipToNoon(daysAhead: 1);
        FBGraph.GetFriends();
        yield return Wait.For(Expect("the friends", static () => Social.Friends.Count > 0));
    }

    protected IEnumerator<Wait> OpenTab(string tab, string screenshotName)
    {
        yield return Wait.For(TapByName(tab));
        yield return Wait.For(TakeDelayedScreenshot(screenshotName));
    }

    /// <summary>Waits until a node with the given name exists, and taps it. Searches the current dialog first, and then the scene.</summary>
    /// <param name="pause">How long to wait after the tap, in seconds.</param>
    protected IEnumerator<Wait> TapByName(string name, float pause = 0)
    {
        yield return Wait.For(Expect(name, () => FindNode() is not null));
        yield return Wait.For(Tap(FindNode()!, pause));

        Node? FindNode() => (CurrentDialog?.Node ?? Stage.World).FindDeep(name);
    }

    /// <summary>Takes a screenshot as soon as a panel or dialog has fully appeared.</summary>
    protected IEnumerator<Wait> TakeDelayedScreenshot(string screenshotName) => TakeScreenshot(screenshotName, delay: 1.2f);
}
