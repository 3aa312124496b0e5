using Quillet.Service;

namespace Quillet.Tests;

/// <summary>Two players, Ann and Ben, share computers and a service: logins, passphrases, offline play, and a service that moves or fails.</summary>
public class TwoPlayersTests : SeveralComputersTest
{
    private readonly List<string> table = ["step | computer | name | level | coins | purchases | friends"];

    /// <summary>The time at which the game starts, on each computer.</summary>
    private DateTimeOffset now = new(2026, 3, 4, 12, 0, 0, TimeSpan.Zero);

    protected override StageOptions Options => base.Options with { Now = now };

    private static FaceBookManager Manager => AppFacade.Instance.GetFaceBookManager;

    /// <summary>Adds a row to the table with the state of the player at the present computer.</summary>
    private void AddRow(string step)
    {
        WaitForSync();
        var social = Player.FireBaseData;
        var purchases = Player.ShopData.PurchasedItems;
        // The game shows the stored friends until the service has sent the present ones.
        if (Manager.IsFacebookLoggedIn() && !Stage.Web.IsOffline && Service.Faults.Count == 0) PlayUntil(() => social.FireBaseFriendDownLoadFinished);
        table.Add(string.Join(" | ",
            step, Computer, Manager.IsFacebookLoggedIn() ? social.FBUsername : "nobody", Player.LevelData.CurrentAbsUnlockLevel,
            Player.CurrencyData.CurrentBalance, purchases.Values.Sum(),
            string.Join(", ", social.Friends.Values.Select(static friend => friend.name))).TrimEnd());
    }

    private static void Buy(int coins) => PurchaseDelivery.Deliver(new() { productId = "quillet.coins.1", productCoins = $"{coins}" });

    private static void AddFriend(string code)
    {
        AddFriendResponse? response = null;
        ServiceClient.Send<AddFriendResponse>(FriendPaths.AddFriend, new AddFriendRequest(code), result => response = result);
        PlayUntil(() => response is not null);
        Assert.Equal(AddFriendStatus.Friends, response!.Result);
        FBGraph.GetFriends();
        PlayUntil(static () => Player.FireBaseData.Friends.Count > 0);
    }

    private void SignOut(bool offline = false)
    {
        Stage.Web.IsOffline = offline;
        PlayUntil(static () => !StaticUI.Instance.halloweenMapLoading.Inloading && !Stage.Input.IsLocked);
        OpenSettings();
        PlayFor(1);
        Tap(StaticUI.Instance.Node.FindDeep("Sign out")!);
        if (Stage.IsQuitting) SwitchComputer(Computer, offline);
        else CloseSettings();
        Assert.False(Manager.IsFacebookLoggedIn());
    }

    /// <summary>Signs in with the name and picture that the dialog suggests.</summary>
    private static void SignInAgain()
    {
        Manager.OnLoginClick();
        PlayUntil(static () => Manager.IsFacebookLoggedIn() && Player.FireBaseData.Friends.Count > 0);
    }

    /// <param name="button">"UseWeb" for the other computer's save, "UseLocal" for this one's.</param>
    private void ChooseSave(string button)
    {
        PlayUntil(static () => CurrentDialog is ChooseSyncDataDialog);
        PressButton(button);
        PressButton("Confirm");
        PlayUntil(static () => !DataSyncManager.IsChoosing);
    }

    [Fact]
    public void PlayersKeepTheirProgressIdentityAndFriends()
    {
        SetProgress(level: 20, score: 1500, coins: 700, hints: 5);
        SyncAfterWin();
        var passphraseOfAnn = SignIn("Ann");
        SyncAfterWin();
        PlayUntil(static () => Player.FireBaseData.FriendCode != "");
        var code = Player.FireBaseData.FriendCode;
        AddRow("Ann signs in");

        SwitchComputer("laptop");
        SetProgress(level: 30, score: 2500, coins: 250, hints: 1);
        SyncAfterWin();
        var passphraseOfBen = SignIn("Ben");
        AddFriend(code);
        Buy(1000);
        AddRow("Ben signs in, meets Ann and buys a pack");

        SwitchComputer("family");
        EnterPassphrase(passphraseOfAnn);
        PlayUntil(static () => Player.LevelData.CurrentAbsUnlockLevel == 20);
        PlayUntil(static () => Player.FireBaseData.Friends.Count > 0);
        AddRow("Ann enters her words at the family's");
        SignOut();
        EnterPassphrase(passphraseOfBen, isMine: false);
        PlayUntil(static () => Stage.IsQuitting);

        SwitchComputer("family");
        AddRow("She signs out, Ben enters his words");
        SignOut(offline: true);
        AddRow("He signs out, without a network");

        SwitchComputer("family");
        SignInAgain();
        AddRow("Ann signs in again");
        Assert.Equal(passphraseOfAnn, PassphraseDialog.StoredPassphrase);

        // Ann plays on two computers without a network, and buys a pack on each.
        SwitchComputer("family", offline: true);
        SetProgress(level: 21, score: 1600, coins: Player.CurrencyData.CurrentBalance, hints: 5);
        Buy(300);
        AddRow("Offline she wins a level and buys a pack");

        SwitchComputer("desk", offline: true);
        SetProgress(level: 23, score: 1800, coins: Player.CurrencyData.CurrentBalance, hints: 5);
        Buy(40);
        AddRow("At her desk she does so too");

        SwitchComputer("desk");
        AddRow("The network is back");
        SwitchComputer("family");
        ShowChoiceTip();
        PressButton("Compare");
        ChooseSave("UseWeb");
        AddRow("She takes the desk's game");

        SwitchComputer("desk");
        AddRow("The desk has both packs");

        var firstService = Service;
        Service = CreateService();
        SwitchComputer("desk");
        AddRow("The server runs with another folder");
        Service = firstService;

        SwitchComputer("desk");
        AddRow("And with the first one again");

        ServiceUrl = "https://play.invalid";
        SwitchComputer("desk");
        AddRow("The service moves to another address");
        EnterPassphrase(passphraseOfAnn);
        PlayUntil(static () => Manager.IsFacebookLoggedIn());
        AddRow("There she enters her words");

        Service.Faults[""] = Fault.ConnectionReset;
        SwitchComputer("desk");
        AddRow("The service is gone for an hour");
        Service.Faults.Clear();

        SwitchComputer("desk");
        AddRow("It is back");
        ServiceUrl = "http://common.invalid";
        SwitchComputer("laptop");
        AddRow("Ben at his laptop");

        SwitchComputer("family");
        SignOut(offline: true);
        EnterPassphrase(passphraseOfBen, isMine: false);
        SwitchComputer("family", offline: true);
        AddRow("Ben at the family's, without a network");

        Assert.Equal("""
            step | computer | name | level | coins | purchases | friends
            Ann signs in | desk | Ann | 20 | 750 | 0 |
            Ben signs in, meets Ann and buys a pack | laptop | Ben | 30 | 1300 | 1 | Ann
            Ann enters her words at the family's | family | Ann | 20 | 750 | 0 | Ben
            She signs out, Ben enters his words | family | Ben | 30 | 1300 | 1 | Ann
            He signs out, without a network | family | nobody | 20 | 750 | 0 |
            Ann signs in again | family | Ann | 20 | 750 | 0 | Ben
            Offline she wins a level and buys a pack | family | Ann | 21 | 1050 | 1 | Ben
            At her desk she does so too | desk | Ann | 23 | 790 | 1 |
            The network is back | desk | Ann | 23 | 790 | 1 | Ben
            She takes the desk's game | family | Ann | 23 | 1090 | 2 | Ben
            The desk has both packs | desk | Ann | 23 | 1090 | 2 | Ben
            The server runs with another folder | desk | Ann | 23 | 1090 | 2 |
            And with the first one again | desk | Ann | 23 | 1090 | 2 | Ben
            The service moves to another address | desk | nobody | 23 | 1090 | 2 | Ben
            There she enters her words | desk | Ann | 23 | 1090 | 2 | Ben
            The service is gone for an hour | desk | Ann | 23 | 1090 | 2 | Ben
            It is back | desk | Ann | 23 | 1090 | 2 | Ben
            Ben at his laptop | laptop | Ben | 30 | 1300 | 1 | Ann
            Ben at the family's, without a network | family | Ben | 30 | 1300 | 1 | Ann
            """, string.Join("\n", table));
    }

    /// <summary>
    /// Ben and Cat are guests at Ann's computer, and each has a game of their own there. When a new passphrase signs Ben out, his game stays,
    /// and the next person who plays it becomes a new player.
    /// </summary>
    [Fact]
    public void EachGuestAtAComputerHasTheirOwnGame()
    {
        SwitchComputer("laptop");
        SetProgress(level: 30, score: 2500, coins: 250, hints: 1);
        SyncAfterWin();
        var passphraseOfBen = SignIn("Ben");

        SwitchComputer("phone");
        SetProgress(level: 40, score: 3500, coins: 250, hints: 1);
        SyncAfterWin();
        var passphraseOfCat = SignIn("Cat");

        SwitchComputer("family");
        SetProgress(level: 20, score: 1500, coins: 700, hints: 5);
        EnterAsGuest(passphraseOfBen, 30);
        SwitchComputer("laptop");
        passphraseOfBen = CreatePassphrase();

        SwitchComputer("family");
        Assert.False(Manager.IsFacebookLoggedIn());
        SetProgress(level: 33, score: 2800, coins: 250, hints: 1);
        EnterAsGuest(passphraseOfCat, 40);
        LeaveAndExpectLevel(33);
        EnterAsGuest(passphraseOfBen, 30);
        LeaveAndExpectLevel(33);
        EnterAsGuest(passphraseOfCat, 40);
        LeaveAndExpectLevel(33);
        LeaveAndExpectLevel(20);
        EnterAsGuest(passphraseOfBen, 30);
        // Ann starts the game after him.
        LoadScene(SceneNames.Login);
        PlayUntil(static () => Toast.Instance?.currentAToast?.Text.Contains("guest") == true);
        LeaveAndExpectLevel(20);
    }

    /// <summary>After Ben was signed out at the family's computer, Dan continues there and signs in himself. Ben's next visit must not replace Dan's game.</summary>
    [Fact]
    public void GuestDoesNotGetTheGameOfTheNextPlayer()
    {
        SetProgress(level: 30, score: 2500, coins: 250, hints: 1);
        SyncAfterWin();
        var passphraseOfBen = SignIn("Ben");
        SwitchComputer("family");
        SetProgress(level: 20, score: 1500, coins: 700, hints: 5);
        EnterAsGuest(passphraseOfBen, 30);
        SwitchComputer("desk");
        passphraseOfBen = CreatePassphrase();

        SwitchComputer("family");
        SetProgress(level: 33, score: 2800, coins: 250, hints: 1);
        Manager.OnLoginClick(new("Dan", "avatar_2"));
        PlayUntil(static () => Player.FireBaseData is { FBUsername: "Dan", FBUserID: not "" });
        var passphraseOfDan = CreatePassphrase();
        LeaveAndExpectLevel(20);
        EnterAsGuest(passphraseOfBen, 30);
        Assert.Equal("Ben", Player.FireBaseData.FBUsername);
        LeaveAndExpectLevel(20);
        EnterAsGuest(passphraseOfDan, 33);
        Assert.Equal("Dan", Player.FireBaseData.FBUsername);
    }

    private void LeaveAndExpectLevel(int level)
    {
        PlayerFolder.SignOutGuest();
        SwitchComputer("family");
        Assert.Equal(level, Player.LevelData.CurrentAbsUnlockLevel);
    }

    /// <summary>
    /// Ann and Ben send each other coins and win points, and Ann invites thirty neighbours. On Monday they collect everything. After that, neither a
    /// restart nor another computer brings anything again.
    /// </summary>
    [Fact]
    public void GiftsAndRewardsAreCreditedOnce()
    {
        const int startCoins = 200, loginCoins = 50, giftCoins = 5, invitationCoins = 25 + 50 + 80;
        SetProgress(level: 40, score: 29_000, startCoins, hints: 0);
        var passphraseOfAnn = SignIn("Ann");
        PlayUntil(static () => Player.FireBaseData.FriendCode != "" && Manager.InvitableFriends?.Count == 30);
        var code = Player.FireBaseData.FriendCode;
        FBGraph.InvitaFriendWithIDs([.. Manager.InvitableFriends!.Select(static person => person.id)], showsConfirmation: true);
        PlayUntil(static () => Manager.InvitableFriends?.Count == 0);

        SwitchComputer("laptop");
        SetProgress(level: 40, score: 28_000, startCoins, hints: 0);
        SignIn("Ben");
        AddFriend(code);
        SendCoins("Ann");
        SwitchComputer("desk");
        SendCoins("Ben");

        // The neighbours are friends from Thursday to Monday. Each day, three of them send a gift.
        now += TimeSpan.FromDays(5);
        const int giftsOfNeighbours = 5 * 3;
        SwitchComputer("desk");
        CollectFromInbox(giftsOfNeighbours + 1, rewards: 2);
        var ownedByAnn = (startCoins + loginCoins + (giftsOfNeighbours + 1) * giftCoins + invitationCoins, 10);
        Assert.Equal(ownedByAnn, GetCoinsAndHints());

        SwitchComputer("laptop");
        CollectFromInbox(gifts: 1, rewards: 1);
        var ownedByBen = (startCoins + loginCoins + giftCoins, 7);
        Assert.Equal(ownedByBen, GetCoinsAndHints());

        foreach (var (computer, owned) in new[] { ("desk", ownedByAnn), ("laptop", ownedByBen) })
        {
            SwitchComputer(computer);
            CollectFromInbox(gifts: 0, rewards: 0);
            Assert.Equal(owned, GetCoinsAndHints());
        }
        // A new computer doesn't know yet that the invitations were already rewarded.
        SwitchComputer("phone");
        EnterPassphrase(passphraseOfAnn);
        PlayUntil(static () => Player.LevelData.CurrentAbsUnlockLevel == 40);
        SwitchComputer("phone");
        CollectFromInbox(gifts: 0, rewards: 1);
        Assert.Equal(ownedByAnn, GetCoinsAndHints());

        static (int Coins, int Hints) GetCoinsAndHints() => (Player.CurrencyData.CurrentBalance, Player.SkillData.MultiHintRemainCount);
    }

    /// <summary>Sends coins from the ranking of friends.</summary>
    private static void SendCoins(string friendName)
    {
        PlayUntil(() => Player.FireBaseData.Friends.Values.Any(friend => friend.name == friendName));
        // Rows outside the panel don't exist, so it is high enough for all.
        var ranking = Stage.World.Add(new Canvas()).Add(new LocalFriendsPanel { Size = (590, 5000) });
        PlayFor(0.5f);
        ((Button)ranking.FindDeep("Send")!).Press();
        PlayUntil(static () => Toast.Instance?.currentAToast?.Text == "Your coins are on their way.");
    }

    /// <summary>Waits until the inbox has this number of gifts and rewards, and collects all of them.</summary>
    /// <param name="rewards">The reward of the ranking counts as one, and all rewards for invitations together as another.</param>
    private static void CollectFromInbox(int gifts, int rewards)
    {
        PlayUntil(() => Manager.FacebookFriendGiftLoad && InboxStatus.Count == gifts + rewards);
        WaitForSync();
        var inbox = Stage.World.Add(new Canvas()).Add(InboxPanel.Create());
        PlayFor(0.5f);
        foreach (var name in new[] { "CollectAll", "Collect", "Step0", "Step1", "Step2" })
        {
            (inbox.FindDeep(name) as Button)?.Press();
            PlayUntil(static () => !Stage.Web.HasPendingRequests);
            PlayFor(0.5f);
            CurrentDialog?.Close();
            PlayFor(0.5f);
        }
        Assert.Equal(0, InboxStatus.Count);
        WaitForSync();
    }
}
