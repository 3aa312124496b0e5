/*
 * Plays through the social features against a local service: login, friends, invitations, gifts of
 * coins, rankings and scores. A typical test signs in through the dialog, waits with PlayUntil
 * until the responses have reached the shared player data, and then checks that data or the nodes
 * on the screen. Failures are simulated by assigning a fault to a request path, and clearing the
 * faults brings the service back. Some tests restart the game to see what was stored, or write
 * friends straight into the player data to get a state that the service doesn't know. Waiting for
 * the login to settle matters, because a late response could overwrite such prepared data.
 */
using System.Globalization;
using Newtonsoft.Json.Linq;
using Quillet.Service;
using Quillet.Service.Endpoints;

namespace Quillet.Tests;

/// <summary>Signing in, the list of friends, and invitations.</summary>
public class FriendsTests : GameTest
{
    private const int LoginCoins = 50;

    /// <summary>
    /// xUnit creates a new instance for each test case, so each one starts with a connected game.
    /// </summary>
    public FriendsTests() => StartOnline();

    private static FaceBookManager Manager => AppFacade.Instance.GetFaceBookManager;
    private static FireBaseData Social => Player.FireBaseData;

    /// <summary>
    /// Returns right after the taps, before the service has answered. Callers must wait for the
    /// state they need.
    /// </summary>
    private static void SignIn(string name)
    {
        Dialogs.ShowDialog(DialogType.FBSignIn);
        PlayFor(1);
        CurrentDialog!.Node.FindDeep<TextField>()!.Text = name;
        Tap(CurrentDialog.Node.FindDeep("Face5")!);
        Tap(CurrentDialog.Node.FindDeep("SignIn")!);
    }

    /// <summary>
    /// Tuples are compared by value, so one assertion covers the coins and the whole login state.
    /// </summary>
    private static (int Coins, string Id, string Name, bool IsSignedIn) GetState() =>
        (Player.CurrencyData.CurrentBalance, Social.FBUserID, Social.FBUsername, Manager.IsFacebookLoggedIn());

    /// <param name="isInterrupted">Whether the game is closed after the player has signed in, but before the coins are paid.</param>
    [Theory, InlineData(false), InlineData(true)]
    public void FirstLoginPaysCoinsOnce(bool isInterrupted)
    {
        var coins = Player.CurrencyData.CurrentBalance;
        // With this request unanswered, the login gets as far as the player's id, but the coins
        // aren't paid yet.
        if (isInterrupted) LocalService.Faults[SavePaths.Sync] = Fault.NoResponse;
        SignIn("Ann <b>");
        if (isInterrupted)
        {
            PlayUntil(static () => Social.FBUserID != "", frame: 0);
            Assert.Equal(coins, Player.CurrencyData.CurrentBalance);
            // The coins are still owed at this point. The game has to pay them after the restart,
            // without another login.
            Restart();
            StartOnline();
        }
        PlayUntil(static () => Player.PlayerData.FbLoginGiftClaimed);
        Assert.Equal(coins + LoginCoins, Player.CurrencyData.CurrentBalance);

        // The coins and the login are stored at once, in case the game is killed.
        Restart();
        StartOnline();
        PlayUntil(static () => Social.FakeFriends.Count > 0 && Social.FireBaseFriendDownLoadFinished);
        Assert.Equal(coins + LoginCoins, Player.CurrencyData.CurrentBalance);
        // The name was entered as "Ann <b>", and the angle brackets are gone.
        Assert.Equal("Ann b", Social.FBUsername);
        Assert.Equal("avatar_5", Social.FaceBookImageUrl);
        Assert.True(Manager.IsFacebookLoggedIn());

        FBLogin.FBLogout();
        Assert.False(Manager.IsFacebookLoggedIn());
        Assert.Empty(Social.listFriend);
        // Another name doesn't earn the gift again. The two seconds below leave time for a wrong
        // payment or gift dialog to show up.
        SignIn("Ann");
        PlayUntil(static () => Manager.IsFacebookLoggedIn());
        PlayFor(2);
        Assert.Equal(coins + LoginCoins, Player.CurrencyData.CurrentBalance);
        Assert.Null(CurrentDialog);
    }

    /// <summary>
    /// The theory gets names instead of the faults themselves, which keeps the cases readable in
    /// the test results. The property is evaluated on access, so it may stand before the dictionary
    /// it reads.
    /// </summary>
    public static TheoryData<string> FaultNames => [.. faults.Keys];
    private static readonly Dictionary<string, Fault> faults =
        new() { ["500"] = Fault.Status(500), ["cut off"] = Fault.ConnectionReset, ["garbage"] = Fault.Garbage, ["silent"] = Fault.NoResponse };

    /// <summary>After the message, the player can sign in again.</summary>
    [Theory, MemberData(nameof(FaultNames))]
    public void FailedLoginChangesNothing(string fault)
    {
        // Both paths get the fault, so the login fails whichever of them it reaches first.
        LocalService.Faults[FriendPaths.SignIn] = LocalService.Faults[PlayerEndpoints.SecretPath] = faults[fault];
        var before = GetState();
        SignIn("Ann");
        PlayUntil(static () => CurrentDialog is FBLoginFailDialog);
        PlayFor(1);
        Assert.Equal(before, GetState());

        LocalService.Faults.Clear();
        // Closing the message must leave the game ready for the second login, which then pays the
        // coins as a first one does.
        Tap(CurrentDialog!.Node.FindDeep<Button>()!);
        PlayFor(1);
        Assert.Null(CurrentDialog);
        SignIn("Ann");
        PlayUntil(static () => CurrentDialog is FBLoginGiftDialog);
        Assert.Equal(before.Coins + LoginCoins, Player.CurrencyData.CurrentBalance);
    }

    [Fact]
    public void OpenSettingsFollowTheLoginState()
    {
        OpenSettings();
        Assert.Equal(["Sign in"], GetVisibleRows());
        // Passes name and picture directly, so no login dialog is involved while the settings are
        // open.
        Manager.OnLoginClick(new("Ann", "avatar_5"));
        PlayUntil(static () => Manager.IsFacebookLoggedIn());
        // "Your computers" is only shown with a server, as there can be no other computers without one.
        Assert.Equal(["Sign out"], GetVisibleRows());
        // The open settings must follow the event by themselves, as nothing reopens them.
        EventDispatcher.TriggerEvent(GlobalEvents.SignedOutElsewhere);
        Assert.Equal(["Sign in"], GetVisibleRows());

        static IEnumerable<string> GetVisibleRows()
        {
            // The frame lets the settings react before their rows are read.
            PlayFrame();
            return new[] { "Sign in", "Your computers", "Sign out" }.Where(static name => StaticUI.Instance.Node.FindDeep(name) is { Active: true });
        }
    }

    [Fact]
    public void RankingIsUpdatedAfterSigningInFromIt()
    {
        var ranking = Stage.World.Add(new Canvas()).Add(GlobalRankPanel.Create());
        PlayUntil(() => ranking.FindDeep("Self")?.FindDeep("Sign in") is not null);
        SignIn("Ann");
        PlayUntil(() => ranking.FindDeep("Self")?.FindDeep("Share") is not null);
        Assert.Null(ranking.FindDeep("Sign in"));
    }

    /// <summary>After the player entered a passphrase, the list of friends can arrive before the player's own profile.</summary>
    [Fact]
    public void InvitedFriendsAreKnownInWhateverOrderResponsesArrive()
    {
        SignIn("Ann");
        // The login must be complete here, or its late responses would fill in the values that are
        // reset below.
        PlayUntil(static () => CurrentDialog is FBLoginGiftDialog && Manager.InvitableFriends?.Count > 0);
        var records = AppFacade.Instance.GetFireBaseManager;
        InviteResponse? response = null;
        Manager.Platform.Invite([Manager.InvitableFriends![0].id], invited => response = invited);
        PlayUntil(() => response is not null);
        // Puts back the state in which neither the player's id nor the friends are known. The list
        // of friends is then loaded completely before the profile is requested, which is the order
        // that has to work.
        Social.FBUserID = "";
        Social.FireBaseFriendDownLoadFinished = false;
        records.InvitedFriendIds = [];
        FBGraph.GetFriends();
        PlayUntil(static () => Social.FireBaseFriendDownLoadFinished);
        FBGraph.GetPlayerInfo();
        PlayUntil(() => records.InvitedFriendIds.Contains(response!.FriendIds));
    }

    [Fact]
    public void InvitedFriendsAreBackAfterSigningInAgain()
    {
        Manager.OnLoginClick(new("Ann", PlayerAppearance.GetPictureName(5)));
        // There is at least one friend before the logout, and the logout empties the list. The
        // last wait can therefore be met only by friends that the second login has loaded.
        PlayUntil(static () => Manager.InvitableFriends?.Count > 0 && Social.FakeFriends.Count > 0);
        FBGraph.InvitaFriendWithIDs([.. Manager.InvitableFriends!.Select(static friend => friend.id)], showsConfirmation: false);
        PlayUntil(static () => Manager.InvitableFriends?.Count == 0);
        FBLogin.FBLogout();
        Assert.Empty(Social.FakeFriends);
        Manager.OnLoginClick(new("Ann", PlayerAppearance.GetPictureName(5)));
        PlayUntil(static () => Social.FakeFriends.Count > 0);
    }

    /// <summary>If only this request failed, the dialog must not show all friends as invited, but send the request again.</summary>
    [Fact]
    public void FailedRequestForInvitableFriendsIsRepeated()
    {
        LocalService.Faults[FriendPaths.GetInvitablePlayers] = Fault.Status(500);
        SignIn("Ann");
        // The friend code shows that the other parts of the login worked despite the fault.
        PlayUntil(static () => CurrentDialog is FBLoginGiftDialog && Social.FriendCode != "");
        PlayFor(20);
        LocalService.Faults.Clear();
        // The dialog has to request the list itself. The condition below fails for a missing list
        // as well as for an empty one.
        Dialogs.ShowDialog(DialogType.InviteFriends, DialogShow.REPLACE_CURRENT);
        PlayUntil(static () => Manager.InvitableFriends?.Count > 0);
    }

    /// <summary>After a failed request there may still be friends and gifts.</summary>
    [Fact]
    public void FailedRequestsAreNotShownAsEmptyLists()
    {
        foreach (var path in new[] { FriendPaths.GetFriends, FriendPaths.ReadRecord }) LocalService.Faults[path] = Fault.Status(500);
        SignIn("Ann");
        PlayUntil(static () => CurrentDialog is FBLoginGiftDialog && Social.FriendCode != "");
        // Both lists are opened while the requests fail, and each must show the error instead of
        // its text for an empty list.
        var inbox = Stage.World.Add(new Canvas()).Add(InboxPanel.Create());
        Dialogs.ShowDialog(DialogType.Friends, DialogShow.REPLACE_CURRENT);
        PlayFor(20);
        Assert.All(new[] { CurrentDialog!.Node, inbox }, static list => Assert.Contains("No answer. Try again later.", GetTexts(list)));
        LocalService.Faults.Clear();
        CurrentDialog!.Close();
        PlayFor(1);
        Dialogs.ShowDialog(DialogType.Friends);
        // Opening the dialog again repeats the request. Now the text for an empty list is right:
        // entries in FakeFriends don't count as friends here.
        PlayUntil(static () => Social.FakeFriends.Count > 0
            && GetTexts(CurrentDialog!.Node).Contains("No friends here yet. Whoever you invite comes the day after."));
    }

    /// <summary>All requests at the start have failed. The map sends them again.</summary>
    [Fact]
    public void FriendsAreLoadedWhenTheNetworkIsBack()
    {
        SignIn("Ann");
        PlayUntil(static () => CurrentDialog is FBLoginGiftDialog);
        Restart();
        // Starts the game without the connection that StartOnline provides, so that the requests
        // of the start fail.
        StartGame();
        PlayFor(20);
        Assert.False(Social.FireBaseFriendDownLoadFinished);
        GoOnline();
        OpenMap();
        PlayUntil(static () => Social.FriendCode != "" && Social.FireBaseFriendDownLoadFinished && Manager.InvitableFriends?.Count > 0);
        PlayUntil(static () => Manager.FacebookFriendGiftLoad);
    }

    /// <summary>The player was signed out and signs in again. The service fails before it has sent the player's id.</summary>
    [Fact]
    public void MissingPlayerIdIsRequestedAgain()
    {
        SignIn("Ann");
        PlayUntil(static () => CurrentDialog is FBLoginGiftDialog && Social.FriendCode != "");
        EventDispatcher.TriggerEvent(GlobalEvents.SignedOutElsewhere);
        LocalService.Faults[FriendPaths.GetProfile] = Fault.Status(500);
        Manager.OnLoginClick();
        PlayUntil(static () => Manager.IsFacebookLoggedIn(), frame: 0);
        // This fault is set after the login has gone through, so that it hits the later request
        // for the id and not the login itself.
        LocalService.Faults[FriendPaths.SignIn] = Fault.Status(500);
        PlayFor(20);
        Assert.Equal("", Social.FBUserID);

        LocalService.Faults.Clear();
        // With the faults gone, opening the map is what makes the game ask for the id again.
        OpenMap();
        PlayUntil(static () => Social.FBUserID != "");
    }

    /// <summary>The inbox is updated when the list of gifts arrives, which is a moment after the login.</summary>
    [Fact]
    public void InboxShowsItsContentAfterSigningIn()
    {
        // The inbox exists before the login, so it has to update itself when the gifts arrive.
        var inbox = Stage.World.Add(new Canvas()).Add(InboxPanel.Create());
        SignIn("Ann");
        PlayUntil(static () => CurrentDialog is FBLoginGiftDialog);
        PlayUntil(() => GetTexts(inbox).Contains("Nothing new. Friends send gifts now and then."));
    }

    /// <summary>The inbox leads to the list of friends, where the player adds and removes some while the inbox stays open.</summary>
    [Fact]
    public void OpenInboxUpdatesTheNumberOfFriends()
    {
        SignIn("Ann");
        PlayUntil(static () => CurrentDialog is FBLoginGiftDialog && Social.FireBaseFriendDownLoadFinished);
        var inbox = Stage.World.Add(new Canvas()).Add(InboxPanel.Create());
        FBGraph.CacheFriends([new() { id = "b", name = "Bob" }]);
        PlayUntil(() => GetTexts(inbox).Contains("1 friend"));
        // Caching a list replaces the earlier one, so Bob is gone. For zero friends the inbox
        // shows a text without a number.
        FBGraph.CacheFriends([]);
        PlayUntil(() => GetTexts(inbox).Contains("Your friends"));
    }

    /// <summary>
    /// Collects the texts below a node, the children's before its own. Inactive children are left
    /// out with everything in them, but the given node itself isn't tested for being active.
    /// </summary>
    private static IEnumerable<string> GetTexts(Node node) =>
        node.Children.Where(static part => part.Active).SelectMany(GetTexts).Concat(node is Label label ? [label.Text] : []);

    /// <summary>The ranking doesn't show a friend as invited if the request failed. It also shows invitations that were sent in the dialog.</summary>
    [Fact]
    public void FailedInvitationCanBeSentAgain()
    {
        SignIn("Ann");
        PlayUntil(static () => CurrentDialog is FBLoginGiftDialog && Social.FakeFriends.Count > 0 && Manager.InvitableFriends?.Count > 0);
        CurrentDialog!.Close();
        PlayFor(1);
        var ranking = OpenRanking();
        LocalService.Faults[FriendPaths.Invite] = Fault.Status(500);
        Tap(ranking.FindDeep("Invite")!);
        PlayUntil(static () => Toast.Instance?.currentAToast?.Text == "No answer. Try again later.");
        // The failed request must leave the button as it was, since the next step taps it again.
        Assert.Null(ranking.FindDeep("Invited"));

        LocalService.Faults.Clear();
        PlayFor(1);
        Tap(ranking.FindDeep("Invite")!);
        // The invited player leaves the list of those who can be invited, which leaves 29.
        PlayUntil(() => ranking.FindDeep("Invited") is not null && Manager.InvitableFriends?.Count == 29);

        Dialogs.ShowDialog(DialogType.InviteFriends);
        PlayFor(1);
        // One tap invites all who are left. The ranking, still open behind the dialog, must then
        // have no button to invite anyone.
        Tap(CurrentDialog!.Node.FindDeep("Send")!);
        PlayUntil(static () => Manager.InvitableFriends?.Count == 0);
        Assert.Null(ranking.FindDeep("Invite"));
    }

    [Fact]
    public void FormerFriendGetsNoCoinsAndLeavesTheList()
    {
        SignIn("Ann");
        PlayUntil(static () => CurrentDialog is FBLoginGiftDialog && Social.FakeFriends.Count > 0 && Social.FireBaseFriendDownLoadFinished);
        CurrentDialog!.Close();
        PlayFor(1);
        // Bob exists in the game's data but not in the service's, as if he had ended the
        // friendship. The service refuses the coins, and the game then takes him off the list.
        Social.Friends = new() { ["bobsid"] = new() { id = "bobsid", name = "Bob", score = "99999" } };
        var ranking = OpenRanking();
        Tap(ranking.FindDeep(LanguageManager.Get("RankSend"))!);
        PlayUntil(static () => Toast.Instance?.currentAToast?.Text == "Bob is no longer on your list of friends.");
        PlayUntil(static () => Social.Friends.Count == 0);
    }

    /// <summary>A double click sends coins once. After a failure the player can try again at once, and after a success six hours later.</summary>
    [Fact]
    public void FriendGetsCoinsOnceInSixHours()
    {
        SignIn("Ann");
        PlayUntil(static () => CurrentDialog is FBLoginGiftDialog && Social.FakeFriends.Count > 0 && Social.FireBaseFriendDownLoadFinished);
        CurrentDialog!.Close();
        PlayFor(1);
        var friendId = ComputerFriend.GetId(0);
        // Makes the friendship known to the service, too. The copy of the account keeps its other
        // values, and without this entry the coins would be refused as for a former friend.
        LocalService.Documents.Update<JObject>($"person/{Social.FBUserID}", account => new(account!) { ["Friends"] = new JObject { [friendId] = 0 } });
        Social.Friends = new() { [friendId] = new() { id = friendId, name = "Bob", score = "99999" } };
        var ranking = OpenRanking();

        LocalService.Faults["/sendGift"] = Fault.Status(500);
        Assert.Equal(LanguageManager.Get("CHECK_CONNECTION"), PressTwice("Send"));
        LocalService.Faults.Clear();
        Assert.Equal("Your coins are on their way.", PressTwice("Send"));
        // After a success the button is called "Sent", and pressing it shows the time that is left
        // of the six hours.
        Assert.StartsWith("You can send coins again in 5:59", PressTwice("Sent"));
        // The service has stored 1, although "Send" was pressed twice during the fault and twice
        // after it.
        Assert.Equal(1, (int?)LocalService.Documents.Get<JObject>($"person/{Social.FBUserID}")!["Sent"]![friendId]);
        Assert.Equal([friendId], SentGifts.RecipientIds);
        Stage.Clock.SkipAhead(TimeSpan.FromHours(6));
        Assert.Empty(SentGifts.RecipientIds);

        // Returns the message that the game shows.
        string PressTwice(string name)
        {
            // Waits until the previous message is gone, so that the text returned below belongs to
            // this press.
            PlayUntil(static () => Toast.Instance!.currentAToast is null);
            var button = (Button)ranking.FindDeep(name)!;
            // No frame passes between the two presses, so the second one comes before any response
            // to the first.
            button.Press();
            button.Press();
            PlayUntil(static () => Toast.Instance!.currentAToast is not null);
            return Toast.Instance!.currentAToast!.Text;
        }
    }

    [Fact]
    public void OpeningTheRankingRefreshesFriends()
    {
        SignIn("Ann");
        PlayUntil(static () => CurrentDialog is FBLoginGiftDialog && Social.FakeFriends.Count > 0 && Social.FireBaseFriendDownLoadFinished);
        CurrentDialog!.Close();
        PlayFor(16);
        // The service doesn't know this friend, so he disappears once opening the ranking has
        // loaded the list anew.
        Social.Friends = new() { ["bobsid"] = new() { id = "bobsid", name = "Bob", score = "99999" } };
        OpenRanking();
        PlayUntil(static () => !Social.listFriend.ContainsKey("bobsid"));
    }

    /// <summary>
    /// Puts the panel on a canvas of its own instead of going through the map. It has to be given a
    /// size by hand, and a second to fill.
    /// </summary>
    private static LocalFriendsPanel OpenRanking()
    {
        var panel = Stage.World.Add(new Canvas()).Add(new LocalFriendsPanel { Size = (590, 900) });
        PlayFor(1);
        return panel;
    }

    /// <summary>The win dialog shows the friends whose scores the player has passed. Each card must have the right place number and position.</summary>
    [Theory, InlineData(0), InlineData(1), InlineData(2), InlineData(5), InlineData(8)]
    public void PassedFriendsHaveTheRightPlaces(int count)
    {
        SignIn("Ann");
        PlayUntil(static () => CurrentDialog is FBLoginGiftDialog && Social.FakeFriends.Count > 0 && Social.FireBaseFriendDownLoadFinished);
        // From here on no response may replace the friends that are set up below.
        Stage.Web.IsOffline = true;
        Social.FakeFriends = [];
        // Nine friends with the scores 100, 200 and so on up to 900. With 150 points the player is
        // ahead of the first one only, and so has place 9 of 10.
        Social.Friends = Enumerable.Range(1, 9)
            .ToDictionary(static i => $"{i}", static i => new FBFriendItem { id = $"{i}", name = $"P{i}", score = $"{i * 100}" });
        const float cardDistance = 88;
        var strip = Stage.World.Add(new Canvas()).Add(new winFriendComp());
        // Each further 100 points pass one more friend. A count of 2 gives 350, which passes 200
        // and 300.
        var newScore = 150 + count * 100;
        strip.StartFunc(150, newScore);
        Assert.Equal(9, GetPlace("Self"));

        var passing = strip.StartOverAnimation();
        // If nobody is passed there is no animation, and the wait below ends at once for null.
        Assert.Equal(count > 0, passing is not null);
        PlayUntil(() => passing is not { IsDone: false });
        Assert.Equal(9 - count, GetPlace("Self"));

        foreach (var friend in strip.FindDeep("Others")!.Children.Concat(strip.FindDeep("Passed")!.Children))
        {
            var score = int.Parse(((Label)friend.FindDeep("Score")!).Text, NumberStyles.AllowThousands);
            var friendsAhead = (900 - score) / 100;
            // Counts the friends with higher scores, and the player if ahead. For a count of 2,
            // the friend with 300 points has 6 friends and the player's 350 ahead, which makes
            // place 8.
            var place = 1 + friendsAhead + (score < newScore ? 1 : 0);
            Assert.Equal($"{place}", ((Label)friend.FindDeep("No")!).Text);
            // The player's card is the origin, and better places lie at higher X. For a count of 2
            // the player has place 7, so place 8 is at -88 and place 6 at 88.
            Assert.Equal((9 - count - place) * cardDistance, strip.ToLocal(friend.WorldPosition).X, 0.1f);
        }

        int GetPlace(string card) => int.Parse(((Label)strip.FindDeep(card)!.FindDeep("No")!).Text);
    }

    [Fact]
    public void ScoreIsPostedOnlyWhenSignedIn()
    {
        // Without a login the game opens a dialog about publishing instead of posting the score.
        FBGraph.PostScore(7);
        PlayFor(1);
        Assert.Equal(DialogType.PromptForPublishDialog, CurrentDialog?.dialogType);
        CurrentDialog!.Close();
        PlayFor(1);
        SignIn("Ann");
        PlayUntil(static () => Social.FBUserID != "");
        bool? isPosted = null;
        FBGraph.PostScore(7, success => isPosted = success);
        PlayUntil(static () => Manager.Scores.Count > 0);
        // The value is still null if the callback hasn't run, and the assertion fails for null,
        // too. So the success must have been reported by the time the scores are loaded.
        Assert.True(isPosted);
        Assert.Equal("Ann", Assert.Single(Manager.Scores).name);
        Assert.Equal(7, (int?)LocalService.Documents.Get<JObject>($"person/{Social.FBUserID}")?["Score"]);
    }

    /// <summary>The player keeps name and picture, and gets a new id.</summary>
    [Fact]
    public void PlayerIsRegisteredAgainAfterTheServiceLostItsData()
    {
        SignIn("Ann");
        PlayUntil(static () => Social.FakeFriends.Count > 0);
        var before = Social.FBUserID;
        // In ASCII "~" comes after letters, digits and the slash, so the range includes keys such
        // as those that start with "person/".
        LocalService.Documents.DeleteRange("", "~");
        Restart();
        StartOnline();
        PlayUntil(() => Social.FBUserID != before);
        Assert.Equal("Ann", Social.FBUsername);
        Assert.Equal("avatar_5", Social.FaceBookImageUrl);
        Assert.True(Manager.IsFacebookLoggedIn());
        PlayUntil(static () => Manager.InvitableFriends?.Count > 0);
    }

    /// <summary>An empty record in the list keeps the data that was known of that friend. Friends that are unknown and empty are left out.</summary>
    [Fact]
    public void EmptyFriendRecordKeepsTheKnownData()
    {
        FBGraph.CacheFriends([new() { id = "a", name = "Ann", score = "5" }, new() { id = "b", name = "Bob", score = "many" }]);
        FBGraph.CacheFriends([new() { id = "a", name = "" }, new() { id = "c", name = "Cleo" }, new() { id = "d", name = "" }]);
        // Ann keeps her name although her second record is empty. Cleo is new and has a name, the
        // record "d" is new and empty, and Bob is missing from the second list, so he is dropped.
        Assert.Equal(["Cleo", "Ann"], Manager.GetFriendList().Select(static friend => friend.name));
        // The property returns a copy, so clearing it changes nothing.
        Social.listFriend.Clear();
        Assert.Equal(2, Social.listFriend.Count);
        // Asking for an unknown id returns a substitute with the id "001" and not null.
        Assert.Equal("001", Manager.GetFriendByID("b").id);
    }
}
