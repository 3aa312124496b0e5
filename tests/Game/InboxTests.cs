using Newtonsoft.Json.Linq;
using Quillet.Service;

namespace Quillet.Tests;

/// <summary>Gifts from friends are credited once, even if requests fail or the game is killed.</summary>
public class InboxTests : GameTest
{
    public InboxTests()
    {
        StartOnline();
        Manager.OnLoginClick(new("Ann", "avatar_1"));
        // The coins for signing in are credited only after some more responses.
        PlayUntil(static () => Social.FBUserID != "" && Player.PlayerData.FbLoginGiftClaimed && LocalService.Documents.GetByPrefix<Gift>("gift/").Count == 0);
        PlayFor(1);
    }

    private static FaceBookManager Manager => AppFacade.Instance.GetFaceBookManager;
    private static FireBaseData Social => Player.FireBaseData;
    private static int Coins => Player.CurrencyData.CurrentBalance;

    /// <summary>Stores gifts for the player at the service, as if friends had sent them.</summary>
    private static void SendGifts(int count)
    {
        for (var i = 0; i < count; i++)
        {
            var gift = new Gift { id = $"{i}", type = Gift.Coins, fromfbid = $"friend{i % 3}", fromfbName = "Bob" };
            LocalService.Documents.Set($"gift/{Social.FBUserID}/{i}", gift);
        }
    }

    private static void LoadGifts()
    {
        AppFacade.Instance.GetFireBaseManager.GetGiftData(FBGraph.SetGiftData);
        PlayFor(0.2f);
    }

    /// <returns>The coins that were credited.</returns>
    private static int Collect(IReadOnlyList<Gift> gifts)
    {
        int? received = null;
        Social.FriendGifts.Claim(gifts, coins => received = coins ?? 0);
        PlayUntil(() => received is not null);
        return received!.Value;
    }

    public static TheoryData<string> FaultNames => [.. faults.Keys];
    private static readonly Dictionary<string, Fault> faults =
        new() { ["500"] = Fault.Status(500), ["lost"] = Fault.ResponseLost, ["garbage"] = Fault.Garbage, ["silent"] = Fault.NoResponse };

    [Theory, MemberData(nameof(FaultNames))]
    public void GiftIsCreditedOnceWhateverFails(string fault)
    {
        SendGifts(3);
        LoadGifts();
        PlayUntil(static () => Social.FriendGifts.Unclaimed.Count == 3);
        var coins = Coins;
        var gifts = Social.FriendGifts.Unclaimed;

        LocalService.Faults[FriendPaths.TakeGifts] = faults[fault];
        Assert.Equal(0, Collect([gifts[0]]));
        Assert.Equal(coins, Coins);
        Assert.Equal(3, Social.FriendGifts.Unclaimed.Count);

        // The game ends while the service handles the request.
        Social.FriendGifts.Claim([gifts[1]], static _ => { });
        Restart();
        StartOnline();
        LoadGifts();
        PlayUntil(static () => Social.FriendGifts.Unclaimed.Count == 3);
        Assert.Equal(coins, Coins);

        // Collecting one gift doesn't remove those whose requests failed.
        Assert.Equal(FriendGifts.CoinsPerGift, Collect([gifts[2]]));
        Assert.Equal(2, Social.FriendGifts.Unclaimed.Count);
        Assert.Equal(2 * FriendGifts.CoinsPerGift, Collect(Social.FriendGifts.Unclaimed));
        // An older response that arrives late doesn't bring the gifts back.
        Social.Gifts = gifts;
        Assert.Empty(Social.FriendGifts.Unclaimed);
        Assert.Equal(coins + 3 * FriendGifts.CoinsPerGift, Coins);
    }

    /// <summary>After a lost response, the game can have more gifts than the service accepts in one request.</summary>
    [Fact]
    public void AnyNumberOfGiftsCanBeCollected()
    {
        SendGifts(1);
        LoadGifts();
        PlayUntil(static () => Social.FriendGifts.Unclaimed.Count == 1);
        Social.Gifts = [.. Enumerable.Range(0, GiftIds.MaxCount + 3).Select(static i => new Gift { id = $"gift-{i}", type = Gift.Coins })];
        Assert.Equal(GiftIds.MaxCount * FriendGifts.CoinsPerGift, Collect(Social.FriendGifts.Unclaimed));
        Assert.Equal(3 * FriendGifts.CoinsPerGift, Collect(Social.FriendGifts.Unclaimed));
        Assert.Empty(Social.FriendGifts.Unclaimed);
    }

    /// <summary>
    /// Collecting a gift doesn't scroll the list. The inbox is unlocked early by gifts, and stays unlocked when all have been collected.
    /// </summary>
    [Fact]
    public void CollectingKeepsTheScrollOffsetAndTheInboxUnlocked()
    {
        SetNewestLevel(Const.InboxUnlockLevel);
        Assert.True(InboxStatus.TryUnlock());
        SetNewestLevel(1);
        Assert.False(InboxStatus.TryUnlock());
        for (var i = 0; i < 20; i++)
        {
            var gift = new Gift { id = $"{i}", type = Gift.Coins, fromfbid = $"friend{i}", fromfbName = "Bob" };
            LocalService.Documents.Set($"gift/{Social.FBUserID}/{i}", gift);
        }
        LoadGifts();
        PlayUntil(static () => Social.FriendGifts.Unclaimed.Count == 20);
        Assert.True(InboxStatus.TryUnlock());

        var panel = Stage.World.Add(new Canvas { DrawOrder = 900 }).Add(InboxPanel.Create());
        PlayFor(1);
        var list = panel.FindDeep<Scroller>()!;
        var card = panel.FindDeep("Cards")!.Children[7];
        list.Offset = (0, 600);
        PlayFor(0.2f);
        // After a failed request, the same button works again.
        LocalService.Faults[FriendPaths.TakeGifts] = Fault.Status(500);
        ((Button)card.Find("Collect")!).Press();
        PlayUntil(static () => Toast.Instance?.currentAToast?.Text == "No answer. Try again later.");
        LocalService.Faults.Clear();
        PlayFor(0.2f);
        Tap(card.Find("Collect")!);
        PlayUntil(() => !card.Exists());
        PlayFor(0.5f);
        Assert.Equal(19, Social.FriendGifts.Unclaimed.Count);
        Assert.Equal(600f, list.Offset.Y);

        // Coins that still fly don't block the list: a tap neither ends their animation nor is ignored.
        var flyingCoins = CoinFlight.HiddenCoins;
        Tap(list);
        Assert.Equal(flyingCoins, CoinFlight.HiddenCoins);
        Assert.False(Stage.Input.ShouldIgnorePress(GetScreenPosition(list)));

        ((Button)panel.FindDeep("CollectAll")!).Press();
        PlayUntil(() => panel.FindDeep("CollectAll") is null);
        Assert.True(InboxStatus.TryUnlock());
    }

    /// <summary>The tab of the inbox appears with the first gift, even if the player is already on the map.</summary>
    [Fact]
    public void GiftThatArrivesOnTheMapUnlocksTheInbox()
    {
        OpenMap();
        var tab = SceneComponents.Find<MapSidebar>()!.FindButton(MapTab.Inbox)!;
        Assert.False(tab.Active);
        SendGifts(1);
        // The game looks for new gifts every twenty seconds. Long frames make the test faster.
        PlayUntil(() => tab.Active, frame: 0.2f);
    }

    [Fact]
    public void InvitationRewardsAreReadFromTheConfiguration()
    {
        Assert.Equal([(5, 25), (10, 50), (20, 80), (40, 100), (80, 250)], InviteSuccessGift.GetSteps());
        Player.SourceData!.facebookScoreData = new() { InviteFriendCount = "5,x,20", InviteFriendReward = "25,50" };
        Assert.Equal([(5, 25)], InviteSuccessGift.GetSteps());
    }

    /// <summary>When the inbox changes, it replaces the button that the player has clicked, even if the service hasn't responded yet.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void InvitationRewardIsClaimedIfTheInboxChangesDuringTheRequest(bool clicksAgain)
    {
        string[] friends = ["1", "2", "3", "4", "5"];
        LocalService.Documents.Update<JObject>($"person/{Social.FBUserID}", account => new(account!) { ["Invited"] = new JArray(friends) });
        AppFacade.Instance.GetFireBaseManager.InvitedSuccessCount(friends);
        PlayUntil(static () => InviteSuccessGift.IsAvailable);
        var panel = Stage.World.Add(new Canvas { DrawOrder = 900 }).Add(InboxPanel.Create());
        PlayFor(1);

        var (coins, flyingCoins) = (Coins, CoinFlight.HiddenCoins);
        // A request that fails doesn't use up the reward.
        LocalService.Faults[ClaimRewardRequest.Path] = Fault.Status(500);
        GetStep().Press();
        PlayUntil(static () => Toast.Instance?.currentAToast?.Text == "No answer. Try again later.");
        LocalService.Faults.Clear();
        Assert.Equal(coins, Coins);

        GetStep().Press();
        // Without this, the response to the second click could arrive first. The next frame handles the response.
        Assert.True(SpinWait.SpinUntil(static () => !Stage.Web.HasPendingRequests, TimeSpan.FromSeconds(5)));
        EventDispatcher.TriggerEvent(GlobalEvents.InboxChanged);
        if (clicksAgain) GetStep().Press();
        PlayUntil(() => Coins == coins + 25);
        PlayFor(0.3f);
        Assert.False(GetStep().Interactable);
        Assert.Equal(flyingCoins, CoinFlight.HiddenCoins);

        Button GetStep() => (Button)panel.FindDeep("Step0")!;
    }
}
