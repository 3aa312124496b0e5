using Quillet.Service;
using Quillet.Service.Endpoints;

namespace Quillet.Tests;

/// <summary>Signing in, and friends as the game keeps them.</summary>
public class FriendsTests : GameTest
{
    private const int Reward = 50;

    public FriendsTests() => Begin();

    private static GameService Service => ServiceConnection.LocalService!;
    private static FaceBookManager Manager => AppFacade.Instance.GetFaceBookManager;
    private static FireBaseData Social => Player.FireBaseData;
    private static DataManager Player => AppFacade.Instance.GetDataManager;
    private static Dialog? Current => DialogController.instance?.current;

    private static void Begin() => StartGame(prepare: static () => Stage.Web.Offline = false);

    private static void SignIn(string name)
    {
        DialogController.instance!.ShowDialog(DialogType.FBSignIn);
        PlayFor(1);
        Current!.Node.FindDeep<TextField>()!.Text = name;
        Tap(Current.Node.FindDeep("Face5")!);
        Tap(Current.Node.FindDeep("SignIn")!);
    }

    private static (int, string, string, bool) State() =>
        (Player.CurrencyData.CurrentBalance, Social.FBUserID, Social.FBUsername, Manager.IsFacebookLoggedIn());

    [Fact]
    public void TheFirstLoginBringsCoinsOnce()
    {
        var coins = Player.CurrencyData.CurrentBalance;
        SignIn("Ann <b>");
        PlayUntil(static () => Current is FBLoginGiftDialog);
        Assert.Equal(coins + Reward, Player.CurrencyData.CurrentBalance);
        // Whoever kills the game now has them, and is signed in.
        Restart();
        Begin();
        PlayUntil(static () => Social.FakeFriends.Count > 0 && Social.FireBaseFriendDownLoadFinished);
        Assert.Equal((coins + Reward, "Ann b", "avatar_5", true),
            (Player.CurrencyData.CurrentBalance, Social.FBUsername, Social.FaceBookImageUrl, Manager.IsFacebookLoggedIn()));

        FBLogin.FBLogout();
        Assert.Equal((false, 0), (Manager.IsFacebookLoggedIn(), Social.listFriend.Count));
        SignIn("Ann");
        PlayUntil(static () => Manager.IsFacebookLoggedIn());
        PlayFor(2);
        Assert.Equal((coins + Reward, null), (Player.CurrencyData.CurrentBalance, Current));
    }

    public static TheoryData<string> Names => [.. Ways.Keys];
    private static readonly Dictionary<string, Fault> Ways =
        new() { ["500"] = Fault.Status(500), ["cut off"] = Fault.ConnectionReset, ["garbage"] = Fault.Garbage, ["silent"] = Fault.NoResponse };

    [Theory, MemberData(nameof(Names))]
    public void AFailedLoginChangesNothing(string fault)
    {
        Service.Faults[FriendPaths.SignIn] = Service.Faults[PlayerEndpoints.SecretPath] = Ways[fault];
        var before = State();
        SignIn("Ann");
        PlayUntil(static () => Current is FBLoginFailDialog);
        PlayFor(1);
        Assert.Equal(before, State());
    }

    [Fact]
    public void OpenSettingsKnowWhoIsSignedIn()
    {
        StaticUI.Instance.ShowSetting(true, true);
        Assert.Equal(["Sign in"], Rows());
        Manager.OnLoginClick(new("Ann", "avatar_5"));
        PlayUntil(static () => Manager.IsFacebookLoggedIn());
        // There is no other computer without a service.
        Assert.Equal(["Sign out"], Rows());
        EventDispatcher.TriggerEvent(GlobalEvents.SignedOutElsewhere);
        Assert.Equal(["Sign in"], Rows());

        static IEnumerable<string> Rows()
        {
            PlayFrame();
            return new[] { "Sign in", "Your computers", "Sign out" }.Where(static name => StaticUI.Instance.Node.FindDeep(name) is { Active: true });
        }
    }

    [Fact]
    public void WhoSignsInFromTheRankingStaysThere()
    {
        var window = Stage.World.Add(new Canvas()).Add(GlobalRankPanel.Create());
        PlayUntil(() => window.FindDeep("Self")?.FindDeep("Sign in") is not null);
        SignIn("Ann");
        PlayUntil(() => window.FindDeep("Self")?.FindDeep("Share") is not null);
        Assert.Null(window.FindDeep("Sign in"));
    }

    /// <summary>As after the five words: the list of friends comes before the game knows who the player is.</summary>
    [Fact]
    public void WhomThePlayerInvitedIsKnownWhateverComesFirst()
    {
        SignIn("Ann");
        PlayUntil(static () => Current is FBLoginGiftDialog && Manager.InvitableFriends?.Count > 0);
        var (records, answer) = (AppFacade.Instance.GetFireBaseManager, (InviteResponse?)null);
        Manager.Platform.Invite([Manager.InvitableFriends![0].id], invited => answer = invited);
        PlayUntil(() => answer is not null);
        (Social.FBUserID, Social.FireBaseFriendDownLoadFinished, records.InvitedFriendIds) = ("", false, []);
        FBGraph.GetFriends();
        PlayUntil(static () => Social.FireBaseFriendDownLoadFinished);
        FBGraph.GetPlayerInfo();
        PlayUntil(() => records.InvitedFriendIds.Contains(answer!.To));
    }

    [Fact]
    public void WhoHasInvitedEverybodySeesThemWhenSignedInAgain()
    {
        Manager.OnLoginClick(new("Ann", PlayerAppearance.GetPictureName(5)));
        PlayUntil(static () => Manager.InvitableFriends?.Count > 0 && Social.FakeFriends.Count > 0);
        FBGraph.InvitaFriendWithIDs([.. Manager.InvitableFriends!.Select(static friend => friend.id)], hasTips: false);
        PlayUntil(static () => Manager.InvitableFriends?.Count == 0);
        FBLogin.FBLogout();
        Assert.Empty(Social.FakeFriends);
        Manager.OnLoginClick(new("Ann", PlayerAppearance.GetPictureName(5)));
        PlayUntil(static () => Social.FakeFriends.Count > 0);
    }

    /// <summary>Only that question had no answer: nobody is called invited, and the next look asks again.</summary>
    [Fact]
    public void WhoCanBeInvitedIsAskedForUntilItIsKnown()
    {
        Service.Faults[FriendPaths.Invitable] = Fault.Status(500);
        SignIn("Ann");
        PlayUntil(static () => Current is FBLoginGiftDialog && Social.FriendCode != "");
        PlayFor(20);
        Service.Faults.Clear();
        DialogController.instance!.ShowDialog(DialogType.InviteFriends, DialogShow.REPLACE_CURRENT);
        PlayUntil(static () => Manager.InvitableFriends?.Count > 0);
    }

    /// <summary>Friends and gifts can be there all the same.</summary>
    [Fact]
    public void WhatHadNoAnswerIsNotCalledEmpty()
    {
        foreach (var path in new[] { FriendPaths.List, FriendPaths.ReadRecord }) Service.Faults[path] = Fault.Status(500);
        SignIn("Ann");
        PlayUntil(static () => Current is FBLoginGiftDialog && Social.FriendCode != "");
        var inbox = Stage.World.Add(new Canvas()).Add(InboxPanel.Create());
        DialogController.instance!.ShowDialog(DialogType.Friends, DialogShow.REPLACE_CURRENT);
        PlayFor(20);
        Assert.All(new[] { Current!.Node, inbox }, static list => Assert.Contains("No answer. Try again later.", Texts(list)));
        Service.Faults.Clear();
        Current!.Close();
        PlayFor(1);
        DialogController.instance.ShowDialog(DialogType.Friends);
        PlayUntil(static () => Social.FakeFriends.Count > 0 && Texts(Current!.Node).Contains("No friends here yet. Whoever you invite comes the day after."));
    }

    /// <summary>The gifts come a moment after the name.</summary>
    [Fact]
    public void WhoSignsInAtTheInboxIsToldWhatIsThere()
    {
        var inbox = Stage.World.Add(new Canvas()).Add(InboxPanel.Create());
        SignIn("Ann");
        PlayUntil(static () => Current is FBLoginGiftDialog);
        PlayUntil(() => Texts(inbox).Contains("Nothing new. Friends send gifts now and then."));
    }

    /// <summary>From there the way leads to the friends, where some are met and others left.</summary>
    [Fact]
    public void AnOpenInboxCountsFriendsAsTheyComeAndGo()
    {
        SignIn("Ann");
        PlayUntil(static () => Current is FBLoginGiftDialog && Social.FireBaseFriendDownLoadFinished);
        var inbox = Stage.World.Add(new Canvas()).Add(InboxPanel.Create());
        FBGraph.CacheFriends([new() { id = "b", name = "Bob" }]);
        PlayUntil(() => Texts(inbox).Contains("1 friend"));
        FBGraph.CacheFriends([]);
        PlayUntil(() => Texts(inbox).Contains("Your friends"));
    }

    private static IEnumerable<string> Texts(Node node) =>
        node.Children.Where(static part => part.Active).SelectMany(Texts).Concat(node is Label label ? [label.Text] : []);

    /// <summary>Nobody is called invited who isn't, and whom the dialog has invited is known here too.</summary>
    [Fact]
    public void AnInvitationThatFailedCanBeSentAgain()
    {
        SignIn("Ann");
        PlayUntil(static () => Current is FBLoginGiftDialog && Social.FakeFriends.Count > 0 && Manager.InvitableFriends?.Count > 0);
        Current!.Close();
        PlayFor(1);
        var ranking = Ranking();
        Service.Faults[FriendPaths.Invite] = Fault.Status(500);
        Tap(ranking.FindDeep("Invite")!);
        PlayUntil(static () => Toast.instance?.currentAToast?.msg == "No answer. Try again later.");
        Assert.Null(ranking.FindDeep("Invited"));
        Service.Faults.Clear();
        PlayFor(1);
        Tap(ranking.FindDeep("Invite")!);
        PlayUntil(() => ranking.FindDeep("Invited") is not null && Manager.InvitableFriends?.Count == 29);

        DialogController.instance!.ShowDialog(DialogType.InviteFriends);
        PlayFor(1);
        Tap(Current!.Node.FindDeep("Send")!);
        PlayUntil(static () => Manager.InvitableFriends?.Count == 0);
        Assert.Null(ranking.FindDeep("Invite"));
    }

    [Fact]
    public void WhoHasEndedTheFriendshipGetsNoCoinsAndLeavesTheList()
    {
        SignIn("Ann");
        PlayUntil(static () => Current is FBLoginGiftDialog && Social.FakeFriends.Count > 0 && Social.FireBaseFriendDownLoadFinished);
        Current!.Close();
        PlayFor(1);
        Social.listFriend = new() { ["bobsid"] = new() { id = "bobsid", name = "Bob", score = "99999" } };
        var ranking = Ranking();
        Tap(ranking.FindDeep(LanguageManager.Get("RankSend"))!);
        PlayUntil(static () => Toast.instance?.currentAToast?.msg == "Bob is no longer on your list of friends.");
        PlayUntil(static () => Social.Friends.Count == 0);
    }

    [Fact]
    public void WhoStaysOnTheMapSeesInTheRankingHowFarFriendsAreNow()
    {
        SignIn("Ann");
        PlayUntil(static () => Current is FBLoginGiftDialog && Social.FakeFriends.Count > 0 && Social.FireBaseFriendDownLoadFinished);
        Current!.Close();
        PlayFor(16);
        Social.listFriend = new() { ["bobsid"] = new() { id = "bobsid", name = "Bob", score = "99999" } };
        Ranking();
        PlayUntil(static () => !Social.listFriend.ContainsKey("bobsid"));
    }

    private static LocalFriendsPanel Ranking()
    {
        var panel = Stage.World.Add(new Canvas()).Add(new LocalFriendsPanel { Size = (590, 900) });
        PlayFor(1);
        return panel;
    }

    /// <summary>On the card of a win, whatever number of them was passed, each stands beside the right place.</summary>
    [Theory, InlineData(0), InlineData(1), InlineData(2), InlineData(5), InlineData(8)]
    public void PassedFriendsCountDown(int count)
    {
        SignIn("Ann");
        PlayUntil(static () => Current is FBLoginGiftDialog && Social.FakeFriends.Count > 0 && Social.FireBaseFriendDownLoadFinished);
        Stage.Web.Offline = true;
        Social.FakeFriends = [];
        Social.listFriend = Enumerable.Range(1, 9)
            .ToDictionary(static i => $"{i}", static i => new FBFriendItem { id = $"{i}", name = $"P{i}", score = $"{i * 100}" });
        var strip = Stage.World.Add(new Canvas()).Add(new winFriendComp());
        strip.StartFunc(150, 150 + count * 100);
        Assert.Equal(9, Number("Self"));
        var passing = strip.StartOverAnimation();
        Assert.Equal(count > 0, passing is not null);
        PlayUntil(() => passing is not { IsDone: false });
        Assert.Equal(9 - count, Number("Self"));
        foreach (var friend in strip.FindDeep("Others")!.Children.Concat(strip.FindDeep("Passed")!.Children))
        {
            var score = int.Parse(((Label)friend.FindDeep("Score")!).Text, System.Globalization.NumberStyles.AllowThousands);
            var place = 1 + (900 - score) / 100 + (score < 150 + count * 100 ? 1 : 0);
            Assert.Equal($"{place}", ((Label)friend.FindDeep("No")!).Text);
            Assert.Equal((9 - count - place) * 88, strip.ToLocal(friend.WorldPosition).X, 0.1f);
        }

        int Number(string card) => int.Parse(((Label)strip.FindDeep(card)!.FindDeep("No")!).Text);
    }

    [Fact]
    public void OnlyWhoIsSignedInTellsAScore()
    {
        FBGraph.PostScore(7);
        PlayFor(1);
        Assert.Equal(DialogType.PromptForPublishDialog, Current?.dialogType);
        Current!.Close();
        PlayFor(1);
        SignIn("Ann");
        PlayUntil(static () => Social.FBUserID != "");
        bool? told = null;
        FBGraph.PostScore(7, done => told = done);
        PlayUntil(static () => Manager.Scores.Count > 0);
        Assert.Equal((true, "Ann"), (told, Assert.Single(Manager.Scores).name));
        Assert.Equal(7, (int?)Service.Documents.Get<Newtonsoft.Json.Linq.JObject>($"person/{Social.FBUserID}")?["Score"]);
    }

    /// <summary>The player appears there as before, under another id.</summary>
    [Fact]
    public void AServiceThatLostItsStoreMeetsThePlayerAgain()
    {
        SignIn("Ann");
        PlayUntil(static () => Social.FakeFriends.Count > 0);
        var before = Social.FBUserID;
        Service.Documents.DeleteRange("", "~");
        Restart();
        Begin();
        PlayUntil(() => Social.FBUserID != before);
        Assert.Equal(("Ann", "avatar_5", true), (Social.FBUsername, Social.FaceBookImageUrl, Manager.IsFacebookLoggedIn()));
        PlayUntil(static () => Manager.InvitableFriends?.Count > 0);
    }

    /// <summary>One friend whose record is lost doesn't cost the others.</summary>
    [Fact]
    public void WhoCantBeReadStaysAsTheyWereKnown()
    {
        FBGraph.CacheFriends([new() { id = "a", name = "Ann", score = "5" }, new() { id = "b", name = "Bob", score = "many" }]);
        FBGraph.CacheFriends([new() { id = "a", name = "" }, new() { id = "c", name = "Cleo" }, new() { id = "d", name = "" }]);
        Assert.Equal(["Cleo", "Ann"], Manager.GetFriendList().Select(static friend => friend.name));
        // A new list each time.
        Social.listFriend.Clear();
        Assert.Equal(2, Social.listFriend.Count);
        Assert.Equal("001", Manager.GetFriendByID("b").id);
    }
}
