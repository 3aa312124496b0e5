using Newtonsoft.Json.Linq;
using Quillet.Service;

namespace Quillet.Tests;

/// <summary>The server's offers, from its answer to what the player owns. The tests begin on a day with a gift pack, if they don't say otherwise.</summary>
public sealed class OfferTests : GameTest
{
    private static readonly JObject calendar = JObject.Parse(File.ReadAllText(Path.Combine(Content.ContentTests.Root, "content", "service", "offers.json")));
    private static readonly int round = calendar["Turns"]!.Sum(static turn => (int)turn["Days"]!);
    private static readonly DateTimeOffset PackDay = DayOf(RepGiftData.GiftPack), SaleDay = DayOf(RepGiftData.Sale);

    private static DataManager Player => AppFacade.Instance.GetDataManager;
    private static SaleActivityData Sale => Player.SaleActivityData;
    private static Dialog? Front => DialogController.instance!.current;

    /// <summary>Noon of the first day in spring on which the calendar has that.</summary>
    private static DateTimeOffset DayOf(int type)
    {
        var day = (DateTime)calendar["From"]!;
        while (day.Month < 3) day = day.AddDays(round);
        foreach (var turn in calendar["Turns"]!.TakeWhile(turn => (int?)turn["Offers"]?[0]!["Type"] != type)) day = day.AddDays((int)turn["Days"]!);
        return new(day.AddHours(12), TimeSpan.Zero);
    }

    private static void Begin(DateTimeOffset? day = null)
    {
        Stage.Clock.SetNow(day ?? PackDay);
        StartGame();
        GoOnline();
        Ask();
    }

    private static void Ask()
    {
        CommandBinder.DispatchBinding(GameEvent.ReqestGift);
        PlayUntil(static () => DataManager.Offer is not null);
    }

    private static void Reach(int level) =>
        (Player.LevelData.UnlockedWorld, Player.LevelData.UnlockedSubWorld, Player.LevelData.UnlockedLevel) = LevelData.FromAbsoluteLevel(level);

    private static void Show(DialogType kind)
    {
        DialogController.instance!.ShowDialog(kind);
        PlayFor(1);
    }

    private static void Press(string button) => ((Button)Front!.Node.FindDeep(button)!).Click!();

    private static void Pay()
    {
        ((Button)Stage.Persistent.FindDeep(nameof(TestPurchase))!.FindDeep("Buy")!).Click!();
        PlayFrame();
    }

    [Theory]
    [InlineData(4)]
    [InlineData(5, 1, 2)]
    [InlineData(6, 3, 6)]
    public void AnOfferShowsItselfSeldom(int level, params int[] wins)
    {
        Begin();
        Reach(level);
        (DataManager.GiftData!.FPL, DataManager.GiftData.PN, DataManager.GiftData.PL) = (5, 2, 3);
        var shown = new List<int>();
        for (var won = 1; won <= 10; won++)
        {
            Player.PlayerData.CompleteLevelPerDay = won;
            PromoteController.Instance.OnLevelFinishedLoading(SceneNames.Play);
            if (Front is not PromoteDialog dialog) continue;
            shown.Add(won);
            dialog.Close();
            PlayFor(0.5f);
        }
        Assert.Equal(wins, shown);
        Stage.Clock.SetNow(Stage.Clock.UtcNow.AddHours(12));
        Assert.Equal(0, Player.ShopData.PromotePopupTimesPerDay);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void NoneFollowsTheJarsOwn(bool full)
    {
        Begin();
        (DataManager.GiftData!.FPL, DataManager.GiftData.PN, DataManager.GiftData.PL) = (0, 5, 1);
        (Player.PiggyBankData.IsActive, Player.BeeData.Config!.BeforeGame_RV_Rate) = (true, 0);
        TestLevel.Open("32");
        PlayFor(6);
        Front?.Close();
        PlayFor(1);
        (Player.PiggyBankData.CurrencyBalance, Player.PiggyBankData.AccountLevel) = (full ? 299 : 0, 32);
        foreach (var word in LevelMaster.instance.gamePtr.wordList.ToList()) LevelMaster.instance.gamePtr.AnswerCheckQueue(word.answer);
        var jar = false;
        PlayUntil(() =>
        {
            if (Front is PiggyBankDialog offer)
            {
                jar = true;
                offer.Close();
            }
            return Front is null && Stage.World.FindDeep<NewWinDialog>() is { ContentCanvasGroup: { Interactable: true, Alpha: 1 } };
        });
        PlayFor(1);
        Tap(Stage.World.FindDeep<NewWinDialog>()!.NextButton);
        PlayFor(1);
        Assert.Equal((full, !full), (jar, Front is PromoteDialog));
    }

    /// <summary>Also when another offer has come meanwhile.</summary>
    [Fact]
    public void ADialogSellsWhatItWasOpenedWith()
    {
        Begin();
        Show(DialogType.PromoteLargeDialog);
        var (coins, offer) = (Player.CurrencyData.CurrentBalance, DataManager.GiftData!);
        Ask();
        DataManager.GiftData!.Config!.Id = "quillet.coins.5";
        Press("Buy");
        Pay();
        Assert.Equal(coins + offer.Config!.Coin, Player.CurrencyData.CurrentBalance);
        Assert.True(offer.BuyStatus);
        Player.LevelData.UnlockedWorld = 3;
        DataManager.GiftData = offer;
        Assert.False(SalePopupCommand.IsShowPromoteDlg());
    }

    [Fact]
    public void WhatWasBoughtOfASaleStaysMarked()
    {
        Begin(SaleDay);
        Reach(20);
        Show(DialogType.SaleActivityDetailDialog);
        Assert.Equal(1, Sale.TargetPackIndex);
        Press("Buy");
        Pay();
        Assert.Equal((true, 2), (Sale.IsPackPurchased(1), Sale.TargetPackIndex));
        // The purchase was the last thing that happened.
        Restart();
        Begin(SaleDay.AddDays(1));
        Assert.Equal((true, 2), (Sale.IsPackPurchased(1), Sale.TargetPackIndex));
        Show(DialogType.SaleActivityDetailDialog);
        Press("Lovely");
        Assert.False(((Button)Front!.Node.FindDeep("Buy")!).Interactable);
        // What the player looks at is sold, not what was shown first.
        Press("Little");
        PlayFor(1);
        Press("Buy");
        Pay();
        Assert.Equal((true, false), (Sale.IsPackPurchased(0), Sale.IsPackPurchased(2)));
        // The service knows it by itself now.
        UPlayerPrefs.DeleteKey(PrefKeys.BoughtOffers);
        Restart();
        Begin(SaleDay.AddDays(1));
        Assert.True(Sale.IsPackPurchased(1));
        // The next sale has the same products.
        Restart();
        Begin(SaleDay.AddDays(round));
        Assert.False(Sale.IsPackPurchased(1));
    }

    [Theory]
    [InlineData(DialogType.SaleActivityDetailDialog)]
    [InlineData(DialogType.SaleActivityPopDialog)]
    public void ASaleThatEndedCantBeBought(DialogType kind)
    {
        Begin(SaleDay);
        Reach(20);
        Show(kind);
        Stage.Clock.SetNow(Stage.Clock.UtcNow.AddSeconds(Sale.RemainSeconds + 30));
        Press("Buy");
        PlayFrame();
        Assert.False(PurchaserManager.IsBuying);
        Assert.Null(Front);
        Assert.False(Sale.IsRunning);
    }

    /// <summary>Whoever has begun to pay in time gets it, and is told.</summary>
    [Theory]
    [InlineData(DialogType.SaleActivityDetailDialog)]
    [InlineData(DialogType.GiftPackageActivityDialog)]
    [InlineData(DialogType.LimitSale)]
    public void WhatEndsWhileItIsPaidForIsSold(DialogType kind)
    {
        if (kind == DialogType.GiftPackageActivityDialog)
        {
            Stage.Clock.SetNow(new(2026, 3, 31, 12, 0, 0, TimeSpan.Zero));
            StartGame();
        }
        else Begin(SaleDay);
        Reach(20);
        (Player.ShopData.LimitSaleIsActive, Player.ShopData.LimitSaleActiveTime) = (true, Stage.Clock.Now);
        PromoteController.Instance.StartUpdateLimitSaleClock();
        if (kind == DialogType.GiftPackageActivityDialog) GiftPackageActivity.Open();
        else Show(kind);
        PlayFor(1);
        Press("Buy");
        Stage.Clock.SetNow(Stage.Clock.UtcNow.AddDays(3));
        PlayFor(2);
        Pay();
        PlayFor(3);
        Assert.IsType<ShopSuccessDialog>(Front);
        Press("Collect");
        PlayFor(1);
        Assert.Null(Front);
    }

    [Theory]
    [InlineData(1, true)]
    [InlineData(30, false)]
    public void TheLimitedSalesDoorKnowsItsTimeAtOnce(int hours, bool open)
    {
        StartGame();
        Reach(20);
        (Player.ShopData.LimitSaleIsActive, Player.ShopData.LimitSaleActiveTime) = (true, Stage.Clock.Now.AddHours(-hours));
        AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Map);
        PlayUntil(static () => Stage.World.FindDeep<ShopLimitSaleButton>() is not null);
        PlayFrame();
        var door = Stage.World.FindDeep<ShopLimitSaleButton>()!.Node.FindDeep<SideButton>(hidden: true)!;
        Assert.Equal((open, open), (door.Active, door.Caption != ""));
    }

    /// <summary>Another catalogue knows the offer too, and changes nothing about its end.</summary>
    [Fact]
    public void AnOfferOutlastsAnotherConfiguration()
    {
        Begin(SaleDay);
        var end = Sale.EndDateTime;
        PlayFor(5);
        EventDispatcher.TriggerEvent(GlobalEvents.PlayTagChange);
        Assert.All([0, 1, 2], static pack => Assert.NotNull(Sale.GetPack(pack)!.Item));
        Assert.Equal(end, Sale.EndDateTime, TimeSpan.FromSeconds(1));
    }

    /// <summary>They come at the end of each month, show themselves if nothing else did that day, and begin with what was chosen.</summary>
    [Fact]
    public void GiftDaysEnd()
    {
        Stage.Clock.SetNow(new(2026, 3, 31, 12, 0, 0, TimeSpan.Zero));
        StartGame();
        Assert.False(GiftPackageActivity.IsDue());
        Reach(20);
        Assert.True(GiftPackageActivity.IsDue());
        GiftPackageActivity.ShowPopup();
        Assert.False(GiftPackageActivity.IsDue());
        PlayFor(1);
        Press("Buy");
        Pay();
        Assert.Equal(1, Player.ShopData.PurchasedItems["quillet.days.2"]);
        PlayFor(3);
        Press("Collect");
        PlayFor(2);
        Assert.Equal("$1.99", ((Button)Front!.Node.FindDeep("Buy")!).Text);
        Stage.Clock.SetNow(new(2026, 4, 1, 0, 0, 1, TimeSpan.Zero));
        PlayFor(1);
        Assert.Null(Front);
        Assert.Null(GiftPackageActivity.GetActiveItem());
    }

    [Fact]
    public void WithoutAnAnswerThereIsNoOffer()
    {
        Begin();
        ServiceConnection.LocalService!.Faults["/quilletABusiness"] = ServiceConnection.LocalService.Faults["/quilletABusinessTest"] = Fault.Status(500);
        CommandBinder.DispatchBinding(GameEvent.ReqestGift);
        PlayFor(1);
        Assert.Null(DataManager.Offer);
    }

    [Theory]
    [InlineData("", 1, 1)]
    [InlineData("1", 1, 2)]
    [InlineData("12", 1, 0)]
    [InlineData("012", 1, 2)]
    [InlineData("2", 2, 1)]
    [InlineData("", -1, 0)]
    public void ASaleOpensWithAPackThatIsLeft(string bought, int marked, int first)
    {
        DataManager.ActivatyGiftData = [.. Enumerable.Range(0, 3)
            .Select(tab => new RepGiftData { Tab = tab, Show = tab == marked, BuyStatus = bought.Contains($"{tab}") })];
        AppFacade.Instance.AddManager<DataManager>(ManagerName.DataManager);
        Assert.Equal(first, Sale.TargetPackIndex);
    }
}
