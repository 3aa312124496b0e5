using Quillet.Service;

namespace Quillet.Tests;

/// <summary>Ann and Ben, three computers and one service, through all that can happen to them.</summary>
public class TwoPlayersTests : ComputersTest
{
    private readonly List<string> table = ["step | computer | name | level | coins | purchases | friends"];

    private static FaceBookManager Manager => AppFacade.Instance.GetFaceBookManager;

    private void See(string step)
    {
        WaitForSync();
        var (social, bought) = (Player.FireBaseData, Player.ShopData.PurchasedItems);
        // Until the service has said who they are now, those of the last time are shown.
        if (Manager.IsFacebookLoggedIn() && !Stage.Web.Offline && Service.Faults.Count == 0) PlayUntil(() => social.FireBaseFriendDownLoadFinished);
        table.Add(string.Join(" | ",
            step, Computer, Manager.IsFacebookLoggedIn() ? social.FBUsername : "nobody", Player.LevelData.CurrentAbsUnlockLevel,
            Player.CurrencyData.CurrentBalance, bought.Values.Sum(),
            string.Join(", ", social.Friends.Values.Select(static friend => friend.name))).TrimEnd());
    }

    private static void Buy(int coins) => PurchaserManager.Deliver(new() { productId = "quillet.coins.1", productCoins = $"{coins}" });

    private static void Meet(string code)
    {
        AddFriendResponse? met = null;
        ServiceClient.Send<AddFriendResponse>(FriendPaths.AddFriend, new AddFriendRequest(code), answer => met = answer);
        PlayUntil(() => met is not null);
        Assert.Equal(AddFriendStatus.Friends, met!.Result);
        FBGraph.GetFriends();
        PlayUntil(static () => Player.FireBaseData.Friends.Count > 0);
    }

    private void SignOut(bool offline = false)
    {
        Stage.Web.Offline = offline;
        PlayUntil(static () => !StaticUI.Instance.halloweenMapLoading.Inloading && !Stage.Input.IsLocked);
        StaticUI.Instance.ShowSetting(true, true);
        PlayFor(1);
        Tap(StaticUI.Instance.Node.FindDeep("Sign out")!);
        if (Stage.IsQuitting) SwitchComputer(Computer, offline);
        else StaticUI.Instance.ShowSetting(false, true);
        Assert.False(Manager.IsFacebookLoggedIn());
    }

    /// <summary>By name and face, as the dialog suggests them.</summary>
    private static void SignInAgain()
    {
        Manager.OnLoginClick();
        PlayUntil(static () => Manager.IsFacebookLoggedIn() && Player.FireBaseData.Friends.Count > 0);
    }

    private void Choose(string side)
    {
        PlayUntil(static () => CurrentDialog is ChooseSyncDataDialog);
        PressButton(side);
        PressButton("Confirm");
        PlayUntil(static () => !DataSyncManager.IsChoosing);
    }

    [Fact]
    public void NobodyLosesAnythingOrBecomesSomebodyElse()
    {
        SetProgress(20, 1500, 700, 5);
        SyncAfterWin();
        var anns = SignIn("Ann");
        SyncAfterWin();
        PlayUntil(static () => Player.FireBaseData.FriendCode != "");
        var code = Player.FireBaseData.FriendCode;
        See("Ann signs in");

        SwitchComputer("laptop");
        SetProgress(30, 2500, 250, 1);
        SyncAfterWin();
        var bens = SignIn("Ben");
        Meet(code);
        Buy(1000);
        See("Ben signs in, meets Ann and buys a pack");

        SwitchComputer("family");
        EnterPassphrase(anns);
        PlayUntil(static () => Player.LevelData.CurrentAbsUnlockLevel == 20);
        PlayUntil(static () => Player.FireBaseData.Friends.Count > 0);
        See("Ann enters her words at the family's");
        SignOut();
        EnterPassphrase(bens, isMine: false);
        PlayUntil(static () => Stage.IsQuitting);
        SwitchComputer("family");
        See("She signs out, Ben enters his words");
        SignOut(offline: true);
        See("He signs out, without a network");
        SwitchComputer("family");
        SignInAgain();
        See("Ann signs in again");
        Assert.Equal(anns, PassWordsDialog.StoredPassphrase);

        // A day offline, with a pack bought on each side
        SwitchComputer("family", offline: true);
        SetProgress(21, 1600, Player.CurrencyData.CurrentBalance, 5);
        Buy(300);
        See("Offline she wins a level and buys a pack");
        SwitchComputer("desk", offline: true);
        SetProgress(23, 1800, Player.CurrencyData.CurrentBalance, 5);
        Buy(40);
        See("At her desk she does so too");
        SwitchComputer("desk");
        See("The network is back");
        SwitchComputer("family");
        ShowChoiceTip();
        PressButton("Compare");
        Choose("UseWeb");
        See("She takes the desk's game");
        SwitchComputer("desk");
        See("The desk has both packs");

        var first = Service;
        Service = CreateService();
        SwitchComputer("desk");
        See("The server runs with another folder");
        Service = first;
        SwitchComputer("desk");
        See("And with the first one again");

        ServiceUrl = "https://play.invalid";
        SwitchComputer("desk");
        See("The service moves to another address");
        EnterPassphrase(anns);
        PlayUntil(static () => Manager.IsFacebookLoggedIn());
        See("There she enters her words");

        Service.Faults[""] = Fault.ConnectionReset;
        SwitchComputer("desk");
        See("The service is gone for an hour");
        Service.Faults.Clear();
        SwitchComputer("desk");
        See("It is back");
        ServiceUrl = "http://common.invalid";
        SwitchComputer("laptop");
        See("Ben at his laptop");
        SwitchComputer("family");
        SignOut(offline: true);
        EnterPassphrase(bens, isMine: false);
        SwitchComputer("family", offline: true);
        See("Ben at the family's, without a network");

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

    /// <summary>Ann's computer. Ben is signed out there from afar, and somebody goes on with his game, which then is theirs.</summary>
    [Fact]
    public void EachGuestAtAComputerFindsTheirOwnGame()
    {
        SwitchComputer("laptop");
        SetProgress(30, 2500, 250, 1);
        SyncAfterWin();
        var bens = SignIn("Ben");
        SwitchComputer("phone");
        SetProgress(40, 3500, 250, 1);
        SyncAfterWin();
        var cats = SignIn("Cat");

        SwitchComputer("family");
        SetProgress(20, 1500, 700, 5);
        Enter(bens, 30);
        SwitchComputer("laptop");
        bens = CreatePassphrase();
        SwitchComputer("family");
        Assert.False(Manager.IsFacebookLoggedIn());
        SetProgress(33, 2800, 250, 1);
        Enter(cats, 40);
        Leave(33);
        Enter(bens, 30);
        Leave(33);
        Enter(cats, 40);
        Leave(33);
        Leave(20);
        Enter(bens, 30);
        // Ann starts the game after him.
        AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Login);
        PlayUntil(static () => Toast.instance?.currentAToast?.msg.Contains("guest") == true);
        Leave(20);

        void Enter(string words, int level)
        {
            EnterPassphrase(words, isMine: false);
            PlayUntil(static () => Stage.IsQuitting);
            SwitchComputer("family");
            PlayUntil(() => Player.LevelData.CurrentAbsUnlockLevel == level);
        }

        void Leave(int level)
        {
            PlayerFolder.SignOutGuest();
            SwitchComputer("family");
            Assert.Equal(level, Player.LevelData.CurrentAbsUnlockLevel);
        }
    }
}
