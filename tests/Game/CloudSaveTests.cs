using Newtonsoft.Json.Linq;
using Quillet.Game.SideGames;
using Quillet.Service;

namespace Quillet.Tests;

/// <summary>
/// Saves that the service keeps for a player with several computers. Where another computer is ahead, the game offers its save, and the player
/// chooses which one to keep. The computers are called "desk", "laptop" and "tablet", and are played in turn.
/// </summary>
public class CloudSaveTests : SeveralComputersTest
{
    private const string NoAds = "quillet.noads";

    private DateTimeOffset now = new(2026, 3, 4, 12, 0, 0, TimeSpan.Zero);

    protected override StageOptions Options => base.Options with { Now = now };

    private static (int Level, int Score, int Coins, int Hints) State =>
        (Player.LevelData.CurrentAbsUnlockLevel, Player.ScoreData.All_PlayerScore, Player.CurrencyData.CurrentBalance, Player.SkillData.NormalHintRemainCount);

    private static string GetLabelText(string name) => ((Label)CurrentDialog!.Node.FindDeep(name)!).Text;

    [Fact]
    public void LaptopContinuesTheGameOfTheDesk()
    {
        SetProgress(level: 20, score: 1500, coins: 777, hints: 5);
        SyncAfterWin();
        var words = SignIn("Ann");
        var coins = Player.CurrencyData.CurrentBalance;
        SyncAfterWin();

        SwitchComputer("laptop");
        SetProgress(level: 3, score: 40, coins: 30, hints: 1);
        SyncAfterWin();
        EnterPassphrase(words);
        PlayUntil(static () => CurrentDialog is ChooseSyncDataDialog);
        Assert.Equal("20", GetLabelText("WebLevel"));
        Assert.Equal("3", GetLabelText("LocalLevel"));
        Assert.Equal($"{coins}", GetLabelText("WebCoin"));

        PlayFor(1);
        PressEscape();
        Assert.IsType<ChooseSyncDataDialog>(CurrentDialog);
        PressButton("UseWeb");
        PlayUntil(static () => CurrentDialog is ChooseSyncDataTipDialog);
        PressButton("Close");
        PlayUntil(static () => CurrentDialog is ChooseSyncDataDialog);
        PressButton("UseWeb");
        PressButton("Confirm");
        Assert.Equal((20, 1500, coins, 5), State);

        PlayUntil(static () => Stage.Scenes.Active == SceneNames.Login && !DataSyncManager.IsChoosing);
        Assert.Equal("Ann", Player.FireBaseData.FBUsername);
        Assert.True(Player.PlayerData.FbLoginGiftClaimed);

        // Both computers go on saving, and the save that was chosen isn't offered again.
        SetProgress(level: 21, score: 1600, coins: 800, hints: 5);
        SyncAfterWin();
        Assert.False(Saves.HasPendingChoice);
        SwitchComputer("desk");
        PlayUntil(static () => Saves.HasPendingChoice);
        Assert.Equal(21, Saves.CacheWebData!.ClassicAbsUnlockedLevel());
    }

    /// <summary>
    /// The game is killed at different moments between the first click and the end of the upload. Each time it has exactly one of the two saves
    /// afterwards, and all purchases.
    /// </summary>
    [Theory]
    [InlineData("UseWeb")]
    [InlineData("UseLocal")]
    public void ChoiceIsAppliedWhollyOrNotAtAllIfTheGameIsKilled(string choice)
    {
        SetProgress(level: 20, score: 1500, coins: 777, hints: 5);
        SyncAfterWin();
        var words = SignIn("Ann");
        Player.ShopData.PurchaserSucceed(NoAds);
        SyncAfterWin();
        var deskState = State;

        SwitchComputer("laptop");
        SetProgress(level: 3, score: 40, coins: 30, hints: 1);
        SyncAfterWin();
        Player.ShopData.PurchaserSucceed("quillet.coins.1");
        var laptopState = State;
        EnterPassphrase(words);
        PlayUntil(static () => CurrentDialog is ChooseSyncDataDialog);
        Service.Faults[SavePaths.Replace] = Fault.NoResponse;
        var snapshots = new List<(string Computer, bool IsDecided)> { (TakeSnapshot(), false) };
        PressButton(choice);
        snapshots.Add((TakeSnapshot(), false));
        // Raised in the middle of the frame that replaces the local save with the other one.
        EventDispatcher.AddEventListener<int>(GlobalEvents.E_TileGameRefreshGold, _ => snapshots.Add((CopyFiles(), false)));
        PressButton("Confirm");
        snapshots.Add((TakeSnapshot(), true));
        PlayFor(0.5f);
        snapshots.Add((TakeSnapshot(), true));
        Assert.Equal(choice == "UseWeb" ? 5 : 4, snapshots.Count);

        Stage.Close();
        Service.Faults.Clear();
        foreach (var (i, (computer, isDecided)) in snapshots.Index())
        {
            SwitchComputer(computer);
            Assert.Equal(isDecided && choice == "UseWeb" ? deskState : laptopState, State);
            // The first response has already merged the purchases of both computers, also "No ads".
            var bought = Player.ShopData.PurchasedItems;
            Assert.True(Player.PlayerData.IsRemoveAd);
            Assert.True(bought.ContainsKey(NoAds));
            Assert.True(bought.ContainsKey("quillet.coins.1"));
            Assert.True(Saves.HasPendingChoice == !isDecided, $"{choice} {i}: {Saves.HasPendingChoice}");
        }
        // The service knows all purchases, whichever save was kept.
        Assert.Equal(1, Saves.LastSyncData!.PurchaseRecord![NoAds]);
        Assert.Equal(1, Saves.LastSyncData.PurchaseRecord["quillet.coins.1"]);
    }

    /// <summary>Copies the data that the game would leave behind if it were killed now.</summary>
    /// <returns>Name of a computer with that data, for <see cref="SeveralComputersTest.SwitchComputer"/>.</returns>
    private string TakeSnapshot()
    {
        // The data of a frame is on the disk once the next frame has been played.
        PlayFrame();
        return CopyFiles();
    }

    private string CopyFiles()
    {
        var copy = $"killed-{Guid.NewGuid():N}";
        // Files that are still being written are renamed when they are complete, so they could vanish while they are copied.
        foreach (var file in Directory.GetFiles(Path.Combine(DataFolder, Computer), "*", SearchOption.AllDirectories)
            .Where(static file => Path.GetExtension(file) is not (".lock" or ".part")))
        {
            var target = Path.Combine(DataFolder, copy, Path.GetRelativePath(Path.Combine(DataFolder, Computer), file));
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            File.Copy(file, target);
        }
        return copy;
    }

    /// <summary>
    /// A player who enters the passphrase on a computer with a further game has to choose, too, also after the game was restarted.
    /// The chosen save replaces everything: no letters, extra words or scores of the other game remain.
    /// </summary>
    [Fact]
    public void JoiningLetsThePlayerChooseWhichSaveToKeep()
    {
        SetProgress(level: 20, score: 1500, coins: 777, hints: 5);
        PurchaseDelivery.Deliver(new() { productId = "quillet.coins.1", productCoins = "100" });
        SyncAfterWin();
        var words = SignIn("Ann");
        var segment = Player.BusinessData.PlayerTag;
        var coins = Player.CurrencyData.CurrentBalance;
        SyncAfterWin();

        SwitchComputer("laptop");
        SetProgress(level: 40, score: 3000, coins: 30, hints: 1);
        Player.LevelData.LevelProgress = ["10", "000"];
        Player.PlayerData.SetExtraWords(ExtraWordComponent.StorageKey, ["TIE"]);
        Player.PlayerData.ExtraProgress = 3;
        Assert.NotEqual(segment, Player.BusinessData.PlayerTag);

        SyncAfterWin();
        // She has signed in there as a new player first, before she remembered her words.
        SignIn("Ann");
        EnterPassphrase(words);
        PlayUntil(static () => CurrentDialog is ChooseSyncDataDialog);
        Assert.Equal("20", GetLabelText("WebLevel"));
        Assert.Equal("40", GetLabelText("LocalLevel"));

        SwitchComputer("laptop");
        Assert.Equal(40, State.Level);
        Assert.True(Saves.HasPendingChoice);
        SwitchComputer("desk");
        Assert.False(Saves.HasPendingChoice);

        SwitchComputer("laptop");
        // Nothing is uploaded until the player has chosen, so only this computer knows about the new pack.
        PurchaseDelivery.Deliver(new() { productId = "quillet.coins.1", productCoins = "300" });
        ShowChoiceTip();
        PressButton("Compare");
        PressButton("UseWeb");
        PressButton("Confirm");
        PlayUntil(static () => !DataSyncManager.IsChoosing);
        Assert.Equal((2, coins + 300), (Player.ShopData.PurchasedItems["quillet.coins.1"], Player.CurrencyData.CurrentBalance));
        Assert.Empty(Player.LevelData.LevelProgress);
        Assert.Null(Player.PlayerData.GetExtraWords(ExtraWordComponent.StorageKey));
        Assert.Equal(0, Player.PlayerData.ExtraProgress);

        // A save at the same level resets the level, too: words that were found before would score a second time.
        Player.LevelData.LevelProgress = ["10", "000"];
        Player.LevelData.LevelProgressStar.Value = 2;
        Player.ScoreData.Score = 3;
        DataSyncManager.GetLocalSyncData().ApplyToGame();
        Assert.Empty(Player.LevelData.LevelProgress);
        Assert.Equal((0, 0), (Player.LevelData.LevelProgressStar.Value, Player.ScoreData.Score));
        Assert.Equal(segment, Player.BusinessData.ConfigData.GetCurrentUserConfig()!.ConfigName);

        UPlayerPrefs.SetString(CPlayerPrefs.GetKZRKey(PrefKeys.Unlocked_World), "x");
        SwitchComputer("laptop");
        Assert.Equal(20, State.Level);
        Assert.False(Saves.HasPendingChoice);
        Assert.Single(Errors);
        Errors.Clear();
    }

    /// <summary>
    /// Rewards of quests and tournaments make a save worth offering, although the level is the same. Each computer offers such a save once.
    /// Spending coins doesn't make a save worth offering.
    /// </summary>
    [Fact]
    public void NewRewardsOnAnotherComputerAreOffered()
    {
        SignInAndJoinFrom("laptop", "tablet");
        Player.CurrencyData.SetBalance(Player.CurrencyData.CurrentBalance - 50);
        var offers = new List<string>();
        TakeTurns();
        Assert.Empty(offers);

        GiveHints();
        TakeTurns();
        Assert.Equal(["desk 8", "laptop 8"], offers);
        SwitchAnHourLater("laptop");
        GiveHints();
        TakeTurns();
        Assert.Equal(["desk 8", "laptop 8", "desk 8", "tablet 8"], offers);

        // Starts all computers twice. The desk accepts every offer, the others decline.
        void TakeTurns()
        {
            foreach (var computer in (string[])["desk", "laptop", "tablet", "desk", "laptop", "tablet"])
            {
                SwitchAnHourLater(computer);
                if (!Saves.HasPendingChoice) continue;
                offers.Add($"{computer} {Saves.CacheWebData!.Hint1}");
                if (computer == "desk") Saves.Accept(Saves.CacheWebData);
                else Saves.Decline(Saves.CacheWebData);
                WaitForSync();
            }
        }
    }

    /// <summary>The laptop's clock is a year ahead when the player gets a gift there. Later gifts at the desk are offered all the same.</summary>
    [Fact]
    public void NewRewardsAreOfferedAfterOneWithAWrongClock()
    {
        SignInAndJoinFrom("laptop");
        now = now.AddYears(1);
        SwitchComputer("laptop");
        GiveHints();
        now = now.AddYears(-1);
        SwitchAnHourLater("desk");
        Saves.Decline(Saves.CacheWebData!);
        WaitForSync();
        GiveHints();
        GiveHints();
        SwitchAnHourLater("laptop");
        Assert.Equal(11, Saves.CacheWebData?.Hint1);
    }

    /// <summary>The player doesn't answer the offer on the laptop, and wins a level there. Now the desk gets an offer instead.</summary>
    [Fact]
    public void WinningALevelEndsTheOffer()
    {
        SignInAndJoinFrom("laptop");
        SwitchAnHourLater("desk");
        GiveHints();
        SwitchAnHourLater("laptop");
        Assert.True(Saves.HasPendingChoice);
        // A reward doesn't end the offer.
        GiveHints();
        Assert.True(Saves.HasPendingChoice);
        SetProgress(level: 21, score: 1600, coins: 700, hints: 5);
        SyncAfterWin();
        Assert.False(Saves.HasPendingChoice);
        SwitchAnHourLater("desk");
        Assert.Equal(21, Saves.CacheWebData?.ClassicAbsUnlockedLevel());
    }

    /// <summary>The desk wins levels while the laptop shows the choice. Its newer save isn't overwritten, but offered next.</summary>
    [Theory]
    [InlineData("UseWeb", 20)]
    [InlineData("UseLocal", 3)]
    public void ChoiceDoesNotOverwriteNewerProgress(string choice, int level)
    {
        SetProgress(level: 20, score: 1500, coins: 777, hints: 5);
        SyncAfterWin();
        var words = SignIn("Ann");
        SyncAfterWin();

        SwitchComputer("laptop");
        SetProgress(level: 3, score: 40, coins: 30, hints: 1);
        EnterPassphrase(words);
        PlayUntil(static () => CurrentDialog is ChooseSyncDataDialog);
        PressButton(choice);
        AdvanceOtherComputer(5);
        PressButton("Confirm");
        PlayUntil(static () => Saves.HasPendingChoice && !DataSyncManager.IsChoosing);
        Assert.Equal(level, State.Level);
        Assert.Equal(25, Saves.CacheWebData!.ClassicAbsUnlockedLevel());

        Saves.Accept(Saves.CacheWebData);
        WaitForSync();
        Assert.Equal(25, State.Level);
        Assert.False(Saves.HasPendingChoice);
    }

    /// <summary>
    /// The offer opens while the scene is already changing, and disappears with the old scene. The player had no time to answer,
    /// so the next scene shows it again at once.
    /// </summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(false, true)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    public void OfferThatDisappearsWithItsSceneIsShownAgain(bool isComparing, bool isCovered)
    {
        SignInAndJoinFrom("laptop");
        SwitchAnHourLater("desk");
        GiveHints();
        SwitchAnHourLater("laptop");
        Player.GuideData.CheckToClose();
        AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Map);
        if (isComparing) Saves.ShowCacheWebDataChoose();
        else Assert.True(Saves.PromptForChoice());
        if (isCovered) Dialogs.ShowDialog(DialogType.QuitDialog);
        PlayUntilScene(SceneNames.Map);
        Assert.False(DataSyncManager.IsChoosing);
        Assert.True(Saves.ShouldOfferChoice);
        PlayUntil(static () => CurrentDialog is TipSyncDataChooseDialog);
    }

    /// <summary>A reward that is claimed before the choice would be lost with the other save, and can't be claimed again.</summary>
    [Fact]
    public void RewardsCannotBeClaimedBeforeTheChoice()
    {
        SignInAndJoinFrom("laptop");
        SwitchAnHourLater("desk");
        GiveHints();
        SwitchAnHourLater("laptop");
        var before = State;
        // The tournament's winners can be on screen already when the service reports the other save.
        var tournament = Player.WeekendRankData;
        tournament.IsDone.Value = false;
        tournament.IsRewardClaimed.Value = false;
        tournament.FinalRankList.Value = [new() { DeviceID = DataSyncManager.DeviceId, RewardCoin = 100 }];
        Dialogs.ShowDialog(DialogType.WeekRankEndDialog);
        PressButton("Continue");
        PlayFor(1);
        Assert.IsNotType<WeekRankGiftDialog>(CurrentDialog);

        Player.FireBaseData.giftList.Add(new() { RankRewardGifts = "0:100" });
        var inbox = Stage.World.Add(new Canvas { DrawOrder = 900 }).Add(InboxPanel.Create());
        PlayFor(1);
        ((Button)inbox.FindDeep("Cards")!.FindDeep("Collect")!).Press();
        Assert.Equal(before, State);
        Assert.Single(Player.FireBaseData.giftList);
        Assert.IsType<TipSyncDataChooseDialog>(CurrentDialog);
    }

    /// <summary>Signs Ann in at the desk, and joins her game on the other computers with her passphrase.</summary>
    private void SignInAndJoinFrom(params string[] otherComputers)
    {
        SetProgress(level: 20, score: 1500, coins: 700, hints: 5);
        SyncAfterWin();
        var words = SignIn("Ann");
        SyncAfterWin();
        foreach (var computer in otherComputers)
        {
            SwitchAnHourLater(computer);
            EnterPassphrase(words);
            PlayUntil(static () => Player.LevelData.CurrentAbsUnlockLevel == 20);
            WaitForSync();
        }
    }

    /// <summary>Continues at another computer, one hour later.</summary>
    private void SwitchAnHourLater(string computer)
    {
        now = now.AddHours(1);
        SwitchComputer(computer);
    }

    private static void GiveHints()
    {
        Prize.Give(PropStatisticsData.RewardLocation.quest, new Prize(PrizeKind.NormalHints, 3));
        PlayFor(2);
        WaitForSync();
    }

    /// <summary>Signs Ann in, and opens a level.</summary>
    private static void SignInAndOpenLevel()
    {
        SetProgress(level: 35, score: 1500, coins: 777, hints: 5);
        SyncAfterWin();
        SignIn("Ann");
        SyncAfterWin();
        Player.GuideData.CheckToClose();
        LoadScene(SceneNames.Play);
        PlayFor(6);
    }

    /// <summary>Changes the stored save as if another computer had won levels.</summary>
    private void AdvanceOtherComputer(int levels)
    {
        // Before this computer joined the game, it had a save of its own. That one is still at the first levels.
        var (key, save) = Service.Documents.GetByPrefix<JObject>("save/").MaxBy(static one => (int)one.Value["Record"]!["UnlockedLevel"]!);
        var record = save["Record"]!;
        record["UnlockedLevel"] = (int)record["UnlockedLevel"]! + levels;
        record["DeviceId"] = "other";
        Service.Documents.Set(key, save);
    }

    /// <summary>An older version on the laptop stored only the number of purchases. The service knows which ones they are.</summary>
    [Fact]
    public void PurchasesAreNotCreditedAgainAfterAnUpdateOfTheGame()
    {
        SetProgress(level: 20, score: 1500, coins: 700, hints: 5);
        PurchaseDelivery.Deliver(new() { productId = "quillet.coins.1", productCoins = "1000" });
        // A purchase is uploaded at once, not only with the next win.
        WaitForSync();
        Assert.Equal(1, Saves.LastSyncData!.PurchaseRecord!["quillet.coins.1"]);
        var words = SignIn("Ann");
        SyncAfterWin();
        var coins = Player.CurrencyData.CurrentBalance;

        SwitchComputer("laptop");
        EnterPassphrase(words);
        PlayUntil(static () => Player.LevelData.CurrentAbsUnlockLevel == 20);
        WaitForSync();
        UPlayerPrefs.DeleteKey(PrefKeys.Purchases);
        foreach (var computer in new[] { "laptop", "desk", "laptop" })
        {
            SwitchComputer(computer);
            SyncAfterWin();
            Assert.Equal(coins, Player.CurrencyData.CurrentBalance);
            Assert.Equal(1, Player.ShopData.PurchasedItems["quillet.coins.1"]);
        }
    }

    [Fact]
    public void DeclinedSaveIsOfferedAgainOnlyAfterNewProgress()
    {
        SetProgress(level: 20, score: 1500, coins: 777, hints: 5);
        SyncAfterWin();
        var words = SignIn("Ann");
        SyncAfterWin();

        SwitchComputer("laptop");
        SetProgress(level: 3, score: 40, coins: 30, hints: 1);
        SyncAfterWin();
        EnterPassphrase(words);
        PlayUntil(static () => CurrentDialog is ChooseSyncDataDialog);
        PressButton("UseLocal");
        PressButton("Confirm");
        PlayUntil(static () => !DataSyncManager.IsChoosing);
        Assert.Equal((3, 40, 30, 1), State);

        // The desk sends the same save again, and the laptop doesn't offer it.
        SwitchComputer("desk");
        SyncAfterWin();
        Assert.False(Saves.HasPendingChoice);
        SwitchComputer("laptop");
        SyncAfterWin();
        Assert.False(Saves.HasPendingChoice);

        SwitchComputer("desk");
        SetProgress(level: 21, score: 1510, coins: 777, hints: 5);
        SyncAfterWin();
        SwitchComputer("laptop");
        SyncAfterWin();
        Assert.True(Saves.HasPendingChoice);

        // Closing the tip isn't an answer: the offer remains, and the button on the title opens the choice.
        ShowChoiceTip();
        PressEscape();
        PlayUntil(static () => CurrentDialog is null);
        // Much game time can pass until a response arrives. The key press then counts as the player's return, and sends a request of its own.
        WaitForSync();
        Assert.False(DataSyncManager.IsChoosing);
        Assert.True(Saves.HasPendingChoice);

        Saves.OnSyncBtnClick(static () => { });
        PlayFor(1);
        Assert.Equal("21", GetLabelText("WebLevel"));
    }

    /// <summary>
    /// The game stays open while the computer sleeps for a night, and another computer goes on. The offer from the evening is outdated in the
    /// morning, and the network is back only after the player.
    /// </summary>
    [Fact]
    public void GameLeftOpenOvernightOffersTheNewestSave()
    {
        SetProgress(level: 20, score: 1500, coins: 777, hints: 5);
        SyncAfterWin();
        SignIn("Ann");
        SyncAfterWin();
        AdvanceOtherComputer(5);
        Saves.OnDailySignClaimed();
        PlayUntil(static () => Saves.HasPendingChoice);
        AdvanceOtherComputer(5);
        Stage.Web.IsOffline = true;
        Stage.Clock.SkipAhead(TimeSpan.FromHours(9));
        PlayFor(5);
        Assert.Equal(SceneNames.Login, Stage.Scenes.Active);
        Assert.False(Saves.HasPendingChoice);

        Stage.Web.IsOffline = false;
        // Daily gifts would be lost with the save that isn't kept, so the offer comes before the gift.
        Player.PlayerData.LastDailySignClaimDate = Stage.Clock.Now.AddDays(-1);
        LoadScene(SceneNames.Map);
        PlayUntil(static () => Saves.HasPendingChoice, frame: 0);
        PlayUntil(static () => CurrentDialog is TipSyncDataChooseDialog);
        Assert.Equal(30, Saves.CacheWebData!.ClassicAbsUnlockedLevel());
        Assert.False(StaticUI.Instance.isMapSidebarShowing);
        PressButton("Close");
        PlayUntil(static () => StaticUI.Instance.isMapSidebarShowing);
    }

    /// <summary>The response arrives while the scene changes. In the old scene the offer would disappear at once.</summary>
    [Fact]
    public void OfferWaitsForTheNextScene()
    {
        SetProgress(level: 35, score: 1500, coins: 777, hints: 5);
        SyncAfterWin();
        SignIn("Ann");
        SyncAfterWin();
        LoadScene(SceneNames.Login);
        PlayFor(2);
        AdvanceOtherComputer(5);
        // The welcome-back coins would be lost with the save that isn't kept, so the offer comes before them.
        UPlayerPrefs.SetBool(PrefKeys.WelcomeBackDue, true);
        Stage.Clock.SkipAhead(TimeSpan.FromMinutes(30));
        PlayFrame();
        AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Map);
        PlayUntil(static () => Saves.HasPendingChoice, frame: 0);
        Assert.NotEqual(SceneNames.Map, Stage.Scenes.Active);
        PlayUntil(static () => Stage.Scenes.Active == SceneNames.Map && CurrentDialog is TipSyncDataChooseDialog);
    }

    /// <summary>
    /// The player used the other computer for some minutes while this game stayed open; or this computer was asleep, and its network comes back
    /// after the first touch.
    /// </summary>
    [Theory]
    [InlineData(3, false)]
    [InlineData(30, true)]
    public void FirstTouchAfterABreakChecksForANewerSave(int minutes, bool wasAsleep)
    {
        SignInAndOpenLevel();
        Tap((3, 3));
        AdvanceOtherComputer(5);
        Stage.Web.IsOffline = wasAsleep;
        if (wasAsleep) Stage.Clock.SkipAhead(TimeSpan.FromMinutes(minutes));
        else Stage.Clock.SetNow(Stage.Clock.UtcNow.AddMinutes(minutes));
        PlayFor(6);
        PlayUntil(static () => !Saves.HasPendingRequests);
        // The first touch can come before the network is back.
        if (wasAsleep) Tap((3, 3));
        PlayUntil(static () => !Saves.HasPendingRequests);
        PlayFor(6);
        Stage.Web.IsOffline = false;
        Assert.False(Saves.HasPendingChoice);

        Press((3, 3));
        PlayUntil(static () => Saves.HasPendingChoice);
        PlayFor(0.5f);
        // The press can be the start of a swipe over the letters, so the offer waits for its end.
        Assert.Null(CurrentDialog);
        Release();
        PlayUntil(static () => CurrentDialog is TipSyncDataChooseDialog);
    }

    /// <summary>
    /// Whatever the player wins before the choice can be lost with it, so the offer comes as soon as they are back. After it was closed, it isn't
    /// shown again for an hour.
    /// </summary>
    [Fact]
    public void NewerSaveIsOfferedAtOnceAfterHalfAnHourAway()
    {
        SignInAndOpenLevel();
        Assert.True(Puzzle.IsPlaying);
        AdvanceOtherComputer(5);
        StaticUI.Instance.isUserGuideShowing = true;
        Stage.Clock.SkipAhead(TimeSpan.FromMinutes(30));
        PlayUntil(static () => Saves.HasPendingChoice);
        PlayFor(1);
        Assert.Null(CurrentDialog);

        // The tutorial is over, which had held the offer back.
        StaticUI.Instance.isUserGuideShowing = false;
        PlayUntil(static () => CurrentDialog is TipSyncDataChooseDialog);
        PressButton("Close");
        PlayUntil(static () => CurrentDialog is null);
        Assert.True(Saves.HasPendingChoice);
        Assert.False(Saves.TryOfferChoice());

        Stage.Clock.SetNow(Stage.Clock.UtcNow.AddHours(1));
        LoadScene(SceneNames.ButterflyMap);
        PlayUntil(static () => CurrentDialog is TipSyncDataChooseDialog);
    }

    public static TheoryData<string> FaultNames => [.. faults.Keys];
    private static readonly Dictionary<string, Fault> faults = new()
    {
        ["late"] = Fault.Delay(6), ["silent"] = Fault.NoResponse, ["500"] = Fault.Status(500), ["garbage"] = Fault.Garbage,
    };

    [Theory, MemberData(nameof(FaultNames))]
    public void WaitForTheServiceEndsAfterFiveSeconds(string fault)
    {
        SetProgress(level: 20, score: 1500, coins: 777, hints: 5);
        SyncAfterWin();
        Service.Faults[SavePaths.Sync] = faults[fault];
        var ended = 0;
        Saves.OnSyncBtnClick(() => ended++);
        for (var left = DataSyncManager.MaxTime + 0.5f; left > 0 && ended == 0; left -= FrameTime) PlayFrame();
        PlayFor(1);
        Assert.Equal(1, ended);
        Assert.True(Saves.IsWaitDialogClosed());
        Assert.Null(CurrentDialog);

        Service.Faults.Clear();
        SetProgress(level: 21, score: 1600, coins: 800, hints: 5);
        PlayUntil(static () =>
        {
            // The response to the older request can arrive after the newer one. The next win sends the save again.
            Saves.OnCompleteLevel();
            return Saves.LastSyncData!.ClassicAbsUnlockedLevel() == 21;
        });
    }

    /// <summary>After "Sign out" in the settings, a computer still saves for the player. It must go on saving when another one signs it out, too.</summary>
    [Fact]
    public void ComputerSavesAfterItWasSignedOutTwice()
    {
        var words = SignIn("Ann");
        SwitchComputer("laptop");
        EnterPassphrase(words);
        PlayUntil(static () => Player.FireBaseData.FBUserID != "");
        SwitchComputer("desk");
        FBLogin.FBLogout();
        SwitchComputer("laptop");
        CreatePassphrase();

        SwitchComputer("desk");
        PlayUntil(static () => Saves.LastSyncData is not null);
        Assert.False(UPlayerPrefs.GetBool(PrefKeys.WasSignedOut, false));
    }

    [Fact]
    public void NewPassphraseSignsTheOtherComputerOut()
    {
        var words = SignIn("Ann");
        SwitchComputer("laptop");
        EnterPassphrase(words);
        PlayUntil(static () => Player.FireBaseData.FBUserID != "");
        CreatePassphrase();

        SwitchComputer("desk");
        PlayUntil(static () => !AppFacade.Instance.GetFaceBookManager.IsFacebookLoggedIn());
        Assert.Equal("", Player.FireBaseData.FBUserID);
        Assert.Equal("", PassphraseDialog.StoredPassphrase);
        Assert.True(ArrivalPopups.All.First(static step => step.Name == "signed out").IsDue);

        // Signing in with a name again doesn't bring the friends back, so the dialog explains what happened.
        Dialogs.ShowDialog(DialogType.FBSignIn);
        PlayFor(1);
        Assert.Contains("Another computer has signed this one out", CurrentDialog!.Node.FindDeep<Paragraph>()!.Text);
        PressEscape();
        // This computer continues as a new player.
        SyncAfterWin();
        Assert.Null(Saves.CacheWebData);
    }

    /// <summary>
    /// The player can read the words in the settings again and again. Only new words sign the other computers out, and replace the old words even if the
    /// response is lost.
    /// </summary>
    [Fact]
    public void WordsInTheSettingsOpenTheGameOnAnotherComputer()
    {
        SetProgress(level: 20, score: 1500, coins: 777, hints: 5);
        SignIn("Ann");
        SyncAfterWin();
        PassphraseDialog.StoredPassphrase = "";
        var words = ReadWords();
        SwitchComputer("laptop");
        EnterPassphrase(words);
        PlayUntil(static () => State.Level == 20);
        WaitForSync();
        Assert.Equal(words, ReadWords());

        SwitchComputer("desk");
        Assert.Equal(words, ReadWords());
        Dialogs.Open(new PassphraseDialog());
        Service.Faults[ComputerPaths.NewPassphrase] = Fault.ResponseLost;
        PressButton("Renew");
        PressButton("Draw");
        PlayUntil(static () => CurrentDialog is PassphraseDialog && GetLabelText("Words").StartsWith("No answer", StringComparison.Ordinal));
        Service.Faults.Clear();
        var newWords = ReadWords();
        Assert.NotEqual(words, newWords);

        SwitchComputer("laptop");
        PlayUntil(static () => !AppFacade.Instance.GetFaceBookManager.IsFacebookLoggedIn());
        EnterPassphrase(newWords);
        PlayUntil(static () => AppFacade.Instance.GetFaceBookManager.IsFacebookLoggedIn());
    }

    /// <summary>Opens the dialog with the player's five words, and returns them.</summary>
    private static string ReadWords()
    {
        Dialogs.CloseAll();
        Dialogs.Open(new PassphraseDialog());
        PlayUntil(static () => PassphraseDialog.StoredPassphrase != "" && GetLabelText("Words") == PassphraseDialog.StoredPassphrase);
        CurrentDialog!.Close();
        PlayFor(1);
        return PassphraseDialog.StoredPassphrase;
    }

    /// <summary>
    /// The response to the laptop's last win arrives only after Ann has signed in there. It belongs to the previous player, and must not make her own game
    /// look like one that she has seen already: the laptop's game would replace it without a question.
    /// </summary>
    [Fact]
    public void LateResponseDoesNotPreventTheChoice()
    {
        SetProgress(level: 20, score: 1500, coins: 777, hints: 5);
        SyncAfterWin();
        var words = SignIn("Ann");
        SyncAfterWin();

        SwitchComputer("laptop");
        SetProgress(level: 40, score: 3000, coins: 30, hints: 1);
        var (hasAnswered, delay, profileDelay) = (false, new TaskCompletionSource(), new TaskCompletionSource());
        Stage.Web.Serve(new Uri(ServiceUrl).Host, async (request, cancellation) =>
        {
            var response = await Service.Send(request, cancellation);
            if (request.RequestUri!.AbsolutePath != SavePaths.Sync || hasAnswered) return response;
            hasAnswered = true;
            await delay.Task;
            return response;
        });
        Saves.OnCompleteLevel();
        PlayUntil(() => hasAnswered);
        // The game synchronises again as soon as it has the player's profile.
        Service.Faults[FriendPaths.GetProfile] = Fault.DelayUntil(profileDelay.Task);
        EnterPassphrase(words);
        PlayUntil(static () => AppFacade.Instance.GetFaceBookManager.IsFacebookLoggedIn(), frame: 0);
        delay.SetResult();
        PlayUntil(static () => !Saves.HasPendingRequests, frame: 0);
        profileDelay.SetResult();
        PlayUntil(static () => CurrentDialog is ChooseSyncDataDialog);
        Assert.Equal("20", GetLabelText("WebLevel"));
    }

    /// <summary>
    /// The service is so slow that the game stops waiting for the player's save after the sign-in. The player continues with the laptop's game, and can
    /// still choose the other one when it arrives.
    /// </summary>
    [Theory]
    [InlineData(FriendPaths.GetProfile)]
    [InlineData(SavePaths.Sync)]
    public void SlowSignInOffersTheOtherSaveLater(string slowRequest)
    {
        const int loginCoins = 50;
        SetProgress(level: 20, score: 1500, coins: 777, hints: 5);
        SyncAfterWin();
        var words = SignIn("Ann");
        SyncAfterWin();
        var deskState = State;

        SwitchComputer("laptop");
        SetProgress(level: 3, score: 40, coins: 30, hints: 1);
        SyncAfterWin();
        var delay = new TaskCompletionSource();
        // If the game gets no profile, it signs the player in again.
        Service.Faults[slowRequest] = Service.Faults[FriendPaths.SignIn] = Fault.DelayUntil(delay.Task);
        EnterPassphrase(words);
        // Long frames let the game stop waiting before the request itself times out, also on a busy computer.
        PlayUntil(static () => CurrentDialog is FBLoginGiftDialog, frame: 0.1f);
        CurrentDialog!.Close();
        PlayFor(1);
        Assert.Null(CurrentDialog);
        Assert.True(Saves.IsWaitDialogClosed());
        Assert.Equal((3, 40, 30 + loginCoins, 1), State);

        delay.SetResult();
        PlayUntil(static () => Saves.HasPendingChoice);
        Assert.Equal((3, 40, 30 + loginCoins, 1), State);
        ShowChoiceTip();
        PressButton("Compare");
        PressButton("UseWeb");
        PressButton("Confirm");
        PlayUntil(static () => !DataSyncManager.IsChoosing);
        Assert.Equal(deskState, State);
    }

    [Fact]
    public void ButtonOnTheTitleOffersTheNewerSave()
    {
        SetProgress(level: 20, score: 1500, coins: 777, hints: 5);
        SyncAfterWin();
        AdvanceOtherComputer(5);
        var hasEnded = false;
        Saves.OnSyncBtnClick(() => hasEnded = true);
        PlayUntil(() => hasEnded, frame: 0);
        Assert.True(Saves.IsWaitDialogClosed());
        PlayFor(1);
        Assert.Equal("25", GetLabelText("WebLevel"));
    }

    /// <summary>
    /// Ben is a guest at the family's computer, and gets new words at home. When he enters them as a guest, he finds what is stored only on that computer.
    /// </summary>
    [Fact]
    public void GuestWithNewWordsFindsTheSameGame()
    {
        SetProgress(level: 30, score: 2500, coins: 250, hints: 1);
        SyncAfterWin();
        var words = SignIn("Ben");
        SwitchComputer("family");
        SetProgress(level: 20, score: 1500, coins: 700, hints: 5);
        EnterAsGuest(words, level: 30);
        AppFacade.Instance.AdditionalGameManager.MaxReachLevel = 7;
        PlayerFolder.SignOutGuest();

        SwitchComputer("desk");
        words = CreatePassphrase();
        SwitchComputer("family");
        EnterAsGuest(words, level: 30);
        Assert.Equal(7, AppFacade.Instance.AdditionalGameManager.MaxReachLevel);
    }

    /// <summary>The player comes back to a puzzle game, in which the time may be running. The offer waits for its end.</summary>
    [Fact]
    public void OfferDoesNotInterruptAPuzzleGame()
    {
        const int blocks = 4;
        SetProgress(level: 20, score: 1500, coins: 777, hints: 5);
        SyncAfterWin();
        LoadScene(SceneNames.Tile);
        PlayFor(2);
        AppFacade.Instance.AdditionalGameManager.Play(SideGame.FindByPlayMode(blocks)!, new LevelRun(null));
        PlayFor(2);
        AdvanceOtherComputer(5);
        Stage.Clock.SkipAhead(TimeSpan.FromMinutes(30));
        PlayUntil(static () => Saves.HasPendingChoice);
        PlayFor(2);
        Assert.Null(CurrentDialog);
    }
}
