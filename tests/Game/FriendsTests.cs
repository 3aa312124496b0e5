using Quillet.Service;
using Quillet.Service.Endpoints;

namespace Quillet.Tests;

/// <summary>Signing in, and friends as the game keeps them.</summary>
public class FriendsTests : GameTest
{
    private const int Reward = 50;

    public FriendsTests() => Begin();

    private static GameService Service => OwnService.Here!;
    private static FaceBookManager Manager => AppFacade.Instance.GetFaceBookManager;
    private static FireBaseData Social => Player.FireBaseData;
    private static DataManager Player => AppFacade.Instance.GetDataManager;
    private static Dialog? Current => DialogController.instance?.current;

    private static void Begin() => Start(prepare: static () => Stage.Web.Offline = false);

    private static void SignIn(string name)
    {
        DialogController.instance!.ShowDialog(DialogType.FBSignIn);
        Play(1);
        Current!.Node.FindIn<TextField>()!.Text = name;
        Tap(Current.Node.FindDeep("Face5")!);
        Tap(Current.Node.FindDeep("SignIn")!);
    }

    private static (int, string, string, bool) State() => (Player.CurrencyData.CurrentBalance, Social.FBUserID, Social.FBUsername, Manager.IsFacebookLoggedIn());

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
        Assert.Equal((coins + Reward, "Ann b", "avatar_5", true), (Player.CurrencyData.CurrentBalance, Social.FBUsername, Social.FaceBookImageUrl, Manager.IsFacebookLoggedIn()));

        FBLogin.FBLogout();
        Assert.Equal((false, 0), (Manager.IsFacebookLoggedIn(), Social.listFriend.Count));
        SignIn("Ann");
        PlayUntil(static () => Manager.IsFacebookLoggedIn());
        Play(2);
        Assert.Equal((coins + Reward, null), (Player.CurrencyData.CurrentBalance, Current));
    }

    public static TheoryData<string> Names => [.. Ways.Keys];
    private static readonly Dictionary<string, Fault> Ways = new() { ["500"] = Fault.Status(500), ["cut off"] = Fault.CutOff, ["garbage"] = Fault.Garbage, ["silent"] = Fault.Silence };

    [Theory, MemberData(nameof(Names))]
    public void AFailedLoginChangesNothing(string fault)
    {
        Service.Faults[FriendPaths.SignIn] = Service.Faults[PlayerEndpoints.Secret] = Ways[fault];
        var (before, asked) = (State(), Environment.TickCount64);
        SignIn("Ann");
        PlayUntil(static () => Current is FBLoginFailDialog);
        Assert.InRange(Environment.TickCount64 - asked, 0, 10_000);
        Play(1);
        Assert.Equal(before, State());
    }

    /// <summary>The player appears there as before, under another id.</summary>
    [Fact]
    public void AServiceThatLostItsStoreMeetsThePlayerAgain()
    {
        SignIn("Ann");
        PlayUntil(static () => Social.FakeFriends.Count > 0);
        var before = Social.FBUserID;
        Service.Documents.DeleteAll("", "~");
        Restart();
        Begin();
        PlayUntil(() => Social.FBUserID != before);
        Assert.Equal(("Ann", "avatar_5", true), (Social.FBUsername, Social.FaceBookImageUrl, Manager.IsFacebookLoggedIn()));
        PlayUntil(static () => Manager.InvitableFriends.Count > 0);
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
