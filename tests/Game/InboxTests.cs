using Quillet.Service;

namespace Quillet.Tests;

/// <summary>Presents come into the purse once, whatever goes wrong on the way.</summary>
public class InboxTests : GameTest
{
    public InboxTests()
    {
        Begin();
        Manager.OnLoginClick(new("Ann", "avatar_1"));
        // The coins for signing in wait for other answers.
        PlayUntil(static () => Social.FBUserID != "" && Player.PlayerData.FbLoginGiftClaimed && Service.Documents.GetByPrefix<Gift>("gift/").Count == 0);
        PlayFor(1);
    }

    private static GameService Service => ServiceConnection.LocalService!;
    private static FaceBookManager Manager => AppFacade.Instance.GetFaceBookManager;
    private static DataManager Player => AppFacade.Instance.GetDataManager;
    private static FireBaseData Social => Player.FireBaseData;
    private static int Coins => Player.CurrencyData.CurrentBalance;

    private static void Begin() => StartGame(prepare: static () => Stage.Web.Offline = false);

    private static void Send(int count)
    {
        for (var i = 0; i < count; i++)
            Service.Documents.Set($"gift/{Social.FBUserID}/{i}", new Gift { id = $"{i}", type = Gift.Coins, fromfbid = $"friend{i % 3}", fromfbName = "Bob" });
    }

    private static void Read()
    {
        AppFacade.Instance.GetFireBaseManager.GetGiftData(FBGraph.SetGiftData);
        PlayFor(0.2f);
    }

    private static int Take(IReadOnlyList<Gift> gifts)
    {
        int? brought = null;
        Social.FriendGifts.Collect(gifts, coins => brought = coins ?? 0);
        PlayUntil(() => brought is not null);
        return brought!.Value;
    }

    public static TheoryData<string> Names => [.. Ways.Keys];
    private static readonly Dictionary<string, Fault> Ways =
        new() { ["500"] = Fault.Status(500), ["lost"] = Fault.ResponseLost, ["garbage"] = Fault.Garbage, ["silent"] = Fault.NoResponse };

    [Theory, MemberData(nameof(Names))]
    public void AGiftPaysOnce(string fault)
    {
        Send(3);
        Read();
        PlayUntil(static () => Social.FriendGifts.Uncollected.Count == 3);
        var (coins, gifts) = (Coins, Social.FriendGifts.Uncollected);

        Service.Faults[FriendPaths.TakeGifts] = Ways[fault];
        Assert.Equal(0, Take([gifts[0]]));
        Assert.Equal((coins, 3), (Coins, Social.FriendGifts.Uncollected.Count));
        // Killed while the service thinks about it.
        Social.FriendGifts.Collect([gifts[1]], static _ => { });
        Restart();
        Begin();
        Read();
        PlayUntil(static () => Social.FriendGifts.Uncollected.Count == 3);
        Assert.Equal(coins, Coins);

        Assert.Equal(3 * FriendGifts.CoinsPerGift, Take(Social.FriendGifts.Uncollected));
        // An answer that is older than that.
        Social.Gifts = gifts;
        Assert.Empty(Social.FriendGifts.Uncollected);
        Assert.Equal(coins + 3 * FriendGifts.CoinsPerGift, Coins);
    }

    /// <summary>Whoever collects in the middle of a long list goes on there, and an early inbox stays when it is empty.</summary>
    [Fact]
    public void ThePanelKeepsItsPlaceAndTheTabStays()
    {
        Assert.False(InboxPanel.IsUnlocked);
        for (var i = 0; i < 20; i++)
        {
            var gift = new Gift { id = $"{i}", type = Gift.Coins, fromfbid = $"friend{i}", fromfbName = "Bob" };
            Service.Documents.Set($"gift/{Social.FBUserID}/{i}", gift);
        }
        Read();
        PlayUntil(static () => Social.FriendGifts.Uncollected.Count == 20);
        Assert.True(InboxPanel.IsUnlocked);
        var panel = Stage.World.Add(new Canvas { Order = 900 }).Add(InboxPanel.Create());
        PlayFor(1);
        var (list, card) = (panel.FindDeep<Scroller>()!, panel.FindDeep("Cards")!.Children[7]);
        list.Offset = (0, 600);
        PlayFor(0.2f);
        ((Button)card.Find("Collect")!).Press();
        PlayUntil(() => !card.Exists());
        PlayFor(0.5f);
        Assert.Equal((19, 600f), (Social.FriendGifts.Uncollected.Count, list.Offset.Y));
        // Nobody waits for the coins here: they fly on, and the next press is for the list.
        var flying = CoinFlight.HiddenCoins;
        Tap(list);
        Assert.Equal((flying, false), (CoinFlight.HiddenCoins, Stage.Input.ShouldIgnorePress(GetScreenPosition(list))));
        ((Button)panel.FindDeep("CollectAll")!).Press();
        PlayUntil(() => panel.FindDeep("CollectAll") is null);
        Assert.True(InboxPanel.IsUnlocked);
    }

    [Fact]
    public void TheLadderPaysEachStepOnce()
    {
        Assert.Equal([(5, 25), (10, 50), (20, 80), (40, 100), (80, 250)], InviteSuccessGift.GetSteps());
        Player.SourceData!.facebookScoreData = new() { InviteFriendCount = "5,x,20", InviteFriendReward = "25,50" };
        Assert.Equal([(5, 25)], InviteSuccessGift.GetSteps());
    }
}
