using Newtonsoft.Json.Linq;
using Quillet.Service;

namespace Quillet.Tests;

/// <summary>A desk and a laptop at one service, played in turn.</summary>
public class CloudSaveTests : ComputersTest
{
    private const string NoAds = "quillet.noads";

    private DateTimeOffset now = new(2026, 3, 4, 12, 0, 0, TimeSpan.Zero);

    protected override StageOptions Options => base.Options with { Now = now };

    private static (int Level, int Score, int Coins, int Hints) State =>
        (Player.LevelData.CurrentAbsUnlockLevel, Player.ScoreData.All_PlayerScore, Player.CurrencyData.CurrentBalance, Player.SkillData.NormalHintRemainCount);

    private static string Text(string name) => ((Label)CurrentDialog!.Node.FindDeep(name)!).Text;

    [Fact]
    public void TheLaptopGoesOnWhereTheDeskStopped()
    {
        SetProgress(20, 1500, 777, 5);
        SyncAfterWin();
        var words = SignIn("Ann");
        var coins = Player.CurrencyData.CurrentBalance;
        SyncAfterWin();

        SwitchComputer("laptop");
        SetProgress(3, 40, 30, 1);
        SyncAfterWin();
        EnterPassphrase(words);
        PlayUntil(static () => CurrentDialog is ChooseSyncDataDialog);
        Assert.Equal(("20", "3", $"{coins}"), (Text("WebLevel"), Text("LocalLevel"), Text("WebCoin")));
        PlayFor(1);
        Escape();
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

        // Both tell how they go on, and nobody is asked about the same record again.
        SetProgress(21, 1600, 800, 5);
        SyncAfterWin();
        Assert.False(Saves.HasPendingChoice);
        SwitchComputer("desk");
        PlayUntil(static () => Saves.HasPendingChoice);
        Assert.Equal(21, Saves.CacheWebData!.ClassicAbsUnlockedLevel());
    }

    /// <summary>Whenever the game is killed, from the first click to the end of the upload, it has one of the two records whole, and all purchases.</summary>
    [Theory]
    [InlineData("UseWeb")]
    [InlineData("UseLocal")]
    public void AKilledChoiceIsMadeOrNot(string choice)
    {
        SetProgress(20, 1500, 777, 5);
        SyncAfterWin();
        var words = SignIn("Ann");
        Player.ShopData.PurchaserSucceed(NoAds);
        SyncAfterWin();
        var there = State;

        SwitchComputer("laptop");
        SetProgress(3, 40, 30, 1);
        SyncAfterWin();
        Player.ShopData.PurchaserSucceed("quillet.coins.1");
        var here = State;
        EnterPassphrase(words);
        PlayUntil(static () => CurrentDialog is ChooseSyncDataDialog);
        Service.Faults[SavePaths.Replace] = Fault.NoResponse;
        var killed = new List<(string At, bool Decided)> { (Kill(), false) };
        PressButton(choice);
        killed.Add((Kill(), false));
        // In the middle of the frame that puts one record in the place of the other.
        EventDispatcher.AddEventListener<int>(GlobalEvents.E_TileGameRefreshGold, _ => killed.Add((CopyFiles(), false)));
        PressButton("Confirm");
        killed.Add((Kill(), true));
        PlayFor(0.5f);
        killed.Add((Kill(), true));
        Assert.Equal(choice == "UseWeb" ? 5 : 4, killed.Count);

        Stage.Close();
        Service.Faults.Clear();
        foreach (var (i, (at, decided)) in killed.Index())
        {
            SwitchComputer(at);
            Assert.Equal(decided && choice == "UseWeb" ? there : here, State);
            // What was bought is on both sides from the first answer on, and "No ads" too.
            var bought = Player.ShopData.PurchasedItems;
            Assert.Equal((true, true, true), (Player.PlayerData.IsRemoveAd, bought.ContainsKey(NoAds), bought.ContainsKey("quillet.coins.1")));
            Assert.True(Saves.HasPendingChoice == !decided, $"{choice} {i}: {Saves.HasPendingChoice}");
        }
        // Whatever was kept, the service knows of all purchases.
        Assert.Equal((1, 1), (Saves.LastSyncData!.PurchaseRecord![NoAds], Saves.LastSyncData.PurchaseRecord["quillet.coins.1"]));
    }

    /// <summary>What a killed game leaves behind: its files as they are now, without half-written ones.</summary>
    private string Kill()
    {
        // By the next frame the last one is on the disk.
        PlayFrame();
        return CopyFiles();
    }

    private string CopyFiles()
    {
        var copy = $"killed-{Guid.NewGuid():N}";
        // What is just being written has another name a moment later.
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
    /// Who enters the words where somebody is further is asked all the same, also after a kill.
    /// What is taken has no trace of the other game.
    /// </summary>
    [Fact]
    public void JoiningAsksWhichSaveToKeep()
    {
        SetProgress(20, 1500, 777, 5);
        PurchaserManager.Deliver(new() { productId = "quillet.coins.1", productCoins = "100" });
        SyncAfterWin();
        var (words, segment) = (SignIn("Ann"), Player.BusinessData.PlayerTag);
        SyncAfterWin();
        SwitchComputer("laptop");
        SetProgress(40, 3000, 30, 1);
        Player.LevelData.LevelProgress = ["10", "000"];
        Player.PlayerData.SetExtraWords(ExtraWordComponent.Preferkey, ["TIE"]);
        Player.PlayerData.ExtraProgress = 3;
        Assert.NotEqual(segment, Player.BusinessData.PlayerTag);
        SyncAfterWin();
        EnterPassphrase(words);
        PlayUntil(static () => CurrentDialog is ChooseSyncDataDialog);
        Assert.Equal(("20", "40"), (Text("WebLevel"), Text("LocalLevel")));

        SwitchComputer("laptop");
        Assert.Equal((40, true), (State.Level, Saves.HasPendingChoice));
        SwitchComputer("desk");
        Assert.False(Saves.HasPendingChoice);
        SwitchComputer("laptop");
        ShowChoiceTip();
        PressButton("Compare");
        PressButton("UseWeb");
        PressButton("Confirm");
        PlayUntil(static () => !DataSyncManager.IsChoosing);
        Assert.Equal((0, null, 0),
            (Player.LevelData.LevelProgress.Length, Player.PlayerData.GetExtraWords(ExtraWordComponent.Preferkey), Player.PlayerData.ExtraProgress));
        // Nor where it stands at the same level: the words found here would bring their points again.
        (Player.LevelData.LevelProgress, Player.ScoreData.Score) = (["10", "000"], 3);
        DataSyncManager.GetLocalSyncData().Apply();
        Assert.Equal((0, 0), (Player.LevelData.LevelProgress.Length, Player.ScoreData.Score));
        Assert.Equal(segment, Player.BusinessData.ConfigData.GetCurrentUserConfig()!.ConfigName);
        UPlayerPrefs.SetString(CPlayerPrefs.GetKZRKey(PrefKeys.Unlocked_World), "x");
        SwitchComputer("laptop");
        Assert.Equal((20, false), (State.Level, Saves.HasPendingChoice));
        Assert.Single(Errors);
        Errors.Clear();
    }

    /// <summary>
    /// A quest's hints, a tournament's prize: no level is won with them, and still they are the player's on the other computer. Whoever has heard of
    /// them isn't asked again, and what was used up is worth no question.
    /// </summary>
    [Fact]
    public void NewRewardsOnAnotherComputerAreOffered()
    {
        Gather("laptop", "tablet");
        Player.CurrencyData.SetBalance(Player.CurrencyData.CurrentBalance - 50);
        var asked = new List<string>();
        TakeTurns();
        Assert.Empty(asked);

        GiveHints();
        TakeTurns();
        Assert.Equal(["desk 8", "laptop 8"], asked);
        Later("laptop");
        GiveHints();
        TakeTurns();
        Assert.Equal(["desk 8", "laptop 8", "desk 8", "tablet 8"], asked);

        // The desk takes it, and the others keep what they have.
        void TakeTurns()
        {
            foreach (var computer in (string[])["desk", "laptop", "tablet", "desk", "laptop", "tablet"])
            {
                Later(computer);
                if (!Saves.HasPendingChoice) continue;
                asked.Add($"{computer} {Saves.CacheWebData!.Hint1}");
                if (computer == "desk") Saves.Accept(Saves.CacheWebData);
                else Saves.Decline(Saves.CacheWebData);
                WaitForSync();
            }
        }
    }

    /// <summary>"Later", says the player at the laptop, and wins a level. There is nothing left to ask, and the desk hears of it.</summary>
    [Fact]
    public void WinningALevelEndsTheOffer()
    {
        Gather("laptop");
        Later("desk");
        GiveHints();
        Later("laptop");
        Assert.True(Saves.HasPendingChoice);
        // Another gift doesn't end the question.
        GiveHints();
        Assert.True(Saves.HasPendingChoice);
        SetProgress(21, 1600, 700, 5);
        SyncAfterWin();
        Assert.False(Saves.HasPendingChoice);
        Later("desk");
        Assert.Equal(21, Saves.CacheWebData?.ClassicAbsUnlockedLevel());
    }

    /// <summary>The desk goes on while the laptop shows both games. Whatever is chosen there takes nothing from it, and the player hears of the rest.</summary>
    [Theory]
    [InlineData("UseWeb", 20)]
    [InlineData("UseLocal", 3)]
    public void AGameThatHasGoneOnMeanwhileIsNotReplaced(string choice, int level)
    {
        SetProgress(20, 1500, 777, 5);
        SyncAfterWin();
        var words = SignIn("Ann");
        SyncAfterWin();
        SwitchComputer("laptop");
        SetProgress(3, 40, 30, 1);
        EnterPassphrase(words);
        PlayUntil(static () => CurrentDialog is ChooseSyncDataDialog);
        PressButton(choice);
        Further(5);
        PressButton("Confirm");
        PlayUntil(static () => Saves.HasPendingChoice && !DataSyncManager.IsChoosing);
        Assert.Equal((level, 25), (State.Level, Saves.CacheWebData!.ClassicAbsUnlockedLevel()));
        Saves.Accept(Saves.CacheWebData);
        WaitForSync();
        Assert.Equal((25, false), (State.Level, Saves.HasPendingChoice));
    }

    /// <summary>
    /// The curtain closes already when a touch brings the question, and it goes with its scene.
    /// Nobody has answered, so it comes again at once.
    /// </summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(false, true)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    public void AQuestionThatGoesWithItsSceneComesAgain(bool compares, bool covered)
    {
        Gather("laptop");
        Later("desk");
        GiveHints();
        Later("laptop");
        Player.GuideData.CheckToClose();
        AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Map);
        if (compares) Saves.ShowCacheWebDataChoose();
        else Assert.True(Saves.PromptForChoice());
        if (covered) DialogController.instance!.ShowDialog(DialogType.QuitDialog);
        PlayUntil(static () => Stage.Scenes.Active == SceneNames.Map);
        Assert.Equal((false, true), (DataSyncManager.IsChoosing, Saves.ShouldOfferChoice));
        PlayUntil(static () => CurrentDialog is TipSyncDataChooseDialog);
    }

    /// <summary>It would go with the game that goes, and can't be had again.</summary>
    [Fact]
    public void APresentWaitsForTheChoice()
    {
        Gather("laptop");
        Later("desk");
        GiveHints();
        Later("laptop");
        var before = State;
        // The winners may have been shown before the service told of the other game.
        var tournament = Player.WeekendRankData;
        (tournament.IsDone.Value, tournament.IsRewardClaimed.Value) = (false, false);
        tournament.FinalRankList.Value = [new() { DeviceID = DataSyncManager.DeviceId, RewardCoin = 100 }];
        DialogController.instance!.ShowDialog(DialogType.WeekRankEndDialog);
        PressButton("Continue");
        PlayFor(1);
        Assert.IsNotType<WeekRankGiftDialog>(CurrentDialog);
        Player.FireBaseData.giftList.Add(new() { RankRewardGifts = "0:100" });
        var inbox = Stage.World.Add(new Canvas { Order = 900 }).Add(InboxPanel.Create());
        PlayFor(1);
        ((Button)inbox.FindDeep("Cards")!.FindDeep("Collect")!).Press();
        Assert.Equal((before, 1), (State, Player.FireBaseData.giftList.Count));
        Assert.IsType<TipSyncDataChooseDialog>(CurrentDialog);
    }

    /// <summary>Ann signs in at the desk, and takes her game to the others.</summary>
    private void Gather(params string[] others)
    {
        SetProgress(20, 1500, 700, 5);
        SyncAfterWin();
        var words = SignIn("Ann");
        SyncAfterWin();
        foreach (var computer in others)
        {
            Later(computer);
            EnterPassphrase(words);
            PlayUntil(static () => Player.LevelData.CurrentAbsUnlockLevel == 20);
            WaitForSync();
        }
    }

    private void Later(string computer)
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

    /// <summary>Ann has signed in, and is in the middle of a level.</summary>
    private static void PlayAtTheDesk()
    {
        SetProgress(35, 1500, 777, 5);
        SyncAfterWin();
        SignIn("Ann");
        SyncAfterWin();
        Player.GuideData.CheckToClose();
        AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Play);
        PlayFor(6);
    }

    /// <summary>The other computer wins levels meanwhile.</summary>
    private void Further(int levels)
    {
        // Whoever has just come in was a player of their own, who is still at the beginning.
        var (key, save) = Service.Documents.GetByPrefix<JObject>("save/").MaxBy(static one => (int)one.Value["Record"]!["UnlockedLevel"]!);
        (save["Record"]!["UnlockedLevel"], save["Record"]!["DeviceId"]) = ((int)save["Record"]!["UnlockedLevel"]! + levels, "other");
        Service.Documents.Set(key, save);
    }

    /// <summary>The laptop has only counted its purchases so far, and the service knows which ones they are.</summary>
    [Fact]
    public void AnUpdatedGameGetsNoPackTwice()
    {
        SetProgress(20, 1500, 700, 5);
        PurchaserManager.Deliver(new() { productId = "quillet.coins.1", productCoins = "1000" });
        SyncAfterWin();
        var words = SignIn("Ann");
        SyncAfterWin();
        var coins = Player.CurrencyData.CurrentBalance;
        SwitchComputer("laptop");
        EnterPassphrase(words);
        PlayUntil(static () => Player.LevelData.CurrentAbsUnlockLevel == 20);
        WaitForSync();
        UPlayerPrefs.DeleteKey(PrefKeys.Purchases);
        foreach (var at in new[] { "laptop", "desk", "laptop" })
        {
            SwitchComputer(at);
            SyncAfterWin();
            Assert.Equal((coins, 1), (Player.CurrencyData.CurrentBalance, Player.ShopData.PurchasedItems["quillet.coins.1"]));
        }
    }

    [Fact]
    public void ADeclinedRecordComesBackOnlyWhenItIsFurther()
    {
        SetProgress(20, 1500, 777, 5);
        SyncAfterWin();
        var words = SignIn("Ann");
        SyncAfterWin();
        SwitchComputer("laptop");
        SetProgress(3, 40, 30, 1);
        SyncAfterWin();
        EnterPassphrase(words);
        PlayUntil(static () => CurrentDialog is ChooseSyncDataDialog);
        PressButton("UseLocal");
        PressButton("Confirm");
        PlayUntil(static () => !DataSyncManager.IsChoosing);
        Assert.Equal((3, 40, 30, 1), State);

        // The desk tells the same again, and the laptop isn't asked.
        SwitchComputer("desk");
        SyncAfterWin();
        Assert.False(Saves.HasPendingChoice);
        SwitchComputer("laptop");
        SyncAfterWin();
        Assert.False(Saves.HasPendingChoice);
        SwitchComputer("desk");
        SetProgress(21, 1510, 777, 5);
        SyncAfterWin();
        SwitchComputer("laptop");
        SyncAfterWin();
        Assert.True(Saves.HasPendingChoice);

        // Whoever closes the tip is told again, and the title's button shows what waits.
        ShowChoiceTip();
        Escape();
        PlayUntil(static () => CurrentDialog is null);
        // Frames pass quickly while an answer is awaited, and the key can be the first sign of the player for minutes.
        WaitForSync();
        Assert.Equal((false, true), (DataSyncManager.IsChoosing, Saves.HasPendingChoice));
        Saves.OnSyncBtnClick(static () => { });
        PlayFor(1);
        Assert.Equal("21", Text("WebLevel"));
    }

    /// <summary>The laptop sleeps, while the desk goes on twice. What was told before the night is old, and the network comes later than the player.</summary>
    [Fact]
    public void AGameThatIsNeverClosedHearsOfTheOther()
    {
        SetProgress(20, 1500, 777, 5);
        SyncAfterWin();
        SignIn("Ann");
        SyncAfterWin();
        Further(5);
        Saves.OnDailySignClaimed();
        PlayUntil(static () => Saves.HasPendingChoice);
        Further(5);
        Stage.Web.Offline = true;
        Stage.Clock.SkipAhead(TimeSpan.FromHours(9));
        PlayFor(5);
        Assert.Equal((SceneNames.Login, false), (Stage.Scenes.Active, Saves.HasPendingChoice));
        Stage.Web.Offline = false;
        // The gift of the day would go with the game that goes, so it lets the question come first.
        Player.PlayerData.LastDailySignClaimDate = Stage.Clock.Now.AddDays(-1);
        AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Map);
        PlayUntil(static () => Saves.HasPendingChoice, frame: 0);
        PlayUntil(static () => CurrentDialog is TipSyncDataChooseDialog);
        Assert.Equal((30, false), (Saves.CacheWebData!.ClassicAbsUnlockedLevel(), StaticUI.Instance.isMapSidebarShowing));
        PressButton("Close");
        PlayUntil(static () => StaticUI.Instance.isMapSidebarShowing);
    }

    /// <summary>The answer comes while the curtain closes on the scene that the player leaves. Nobody would see the question there.</summary>
    [Fact]
    public void ChoiceWaitsForTheNextScene()
    {
        SetProgress(35, 1500, 777, 5);
        SyncAfterWin();
        SignIn("Ann");
        SyncAfterWin();
        AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Login);
        PlayFor(2);
        Further(5);
        // The coins that welcome the player would go with the game that goes.
        UPlayerPrefs.SetBool(PrefKeys.WelcomeBackDue, true);
        Stage.Clock.SkipAhead(TimeSpan.FromMinutes(30));
        PlayFrame();
        AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Map);
        PlayUntil(static () => Saves.HasPendingChoice, frame: 0);
        Assert.NotEqual(SceneNames.Map, Stage.Scenes.Active);
        PlayUntil(static () => Stage.Scenes.Active == SceneNames.Map && CurrentDialog is TipSyncDataChooseDialog);
    }

    /// <summary>A look at the other computer takes minutes, while this game stays in front; and a laptop wakes before its network.</summary>
    [Theory]
    [InlineData(3, false)]
    [InlineData(30, true)]
    public void WhoTouchesTheGameAgainHearsOfTheOther(int minutes, bool sleeps)
    {
        PlayAtTheDesk();
        Tap((3, 3));
        Further(5);
        Stage.Web.Offline = sleeps;
        if (sleeps) Stage.Clock.SkipAhead(TimeSpan.FromMinutes(minutes));
        else Stage.Clock.SetNow(Stage.Clock.UtcNow.AddMinutes(minutes));
        PlayFor(6);
        PlayUntil(static () => !Saves.HasPendingRequests);
        // The first touch can come before the network.
        if (sleeps) Tap((3, 3));
        PlayUntil(static () => !Saves.HasPendingRequests);
        PlayFor(6);
        Stage.Web.Offline = false;
        Assert.False(Saves.HasPendingChoice);
        Press((3, 3));
        PlayUntil(static () => Saves.HasPendingChoice);
        PlayFor(0.5f);
        // It may be a stroke over the letters.
        Assert.Null(CurrentDialog);
        Release();
        PlayUntil(static () => CurrentDialog is TipSyncDataChooseDialog);
    }

    /// <summary>
    /// What is won or taken before the question goes with one of the two games, so it comes with the player. Who doesn't want to know has an hour's
    /// rest.
    /// </summary>
    [Fact]
    public void WhoWasAwayForHalfAnHourHearsOfTheOtherAtOnce()
    {
        PlayAtTheDesk();
        Assert.True(Puzzle.IsPlaying);
        Further(5);
        StaticUI.Instance.isUserGuideShowing = true;
        Stage.Clock.SkipAhead(TimeSpan.FromMinutes(30));
        PlayUntil(static () => Saves.HasPendingChoice);
        PlayFor(1);
        Assert.Null(CurrentDialog);
        // Now the lesson is over.
        StaticUI.Instance.isUserGuideShowing = false;
        PlayUntil(static () => CurrentDialog is TipSyncDataChooseDialog);
        PressButton("Close");
        PlayUntil(static () => CurrentDialog is null);
        Assert.Equal((true, false), (Saves.HasPendingChoice, Saves.TryOfferChoice()));
        Stage.Clock.SetNow(Stage.Clock.UtcNow.AddHours(1));
        AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.ButterflyMap);
        PlayUntil(static () => CurrentDialog is TipSyncDataChooseDialog);
    }

    public static TheoryData<string> Names => [.. Ways.Keys];
    private static readonly Dictionary<string, Fault> Ways = new()
    {
        ["late"] = Fault.Delay(6), ["silent"] = Fault.NoResponse, ["500"] = Fault.Status(500), ["garbage"] = Fault.Garbage,
    };

    [Theory, MemberData(nameof(Names))]
    public void NobodyWaitsLongerThanFiveSeconds(string fault)
    {
        SetProgress(20, 1500, 777, 5);
        SyncAfterWin();
        Service.Faults[SavePaths.Sync] = Ways[fault];
        var ended = 0;
        Saves.OnSyncBtnClick(() => ended++);
        for (var left = DataSyncManager.MaxTime + 0.5f; left > 0 && ended == 0; left -= FrameTime) PlayFrame();
        PlayFor(1);
        Assert.Equal((1, true, null), (ended, Saves.IsWaitEnd(), CurrentDialog));
        Service.Faults.Clear();
        SetProgress(21, 1600, 800, 5);
        PlayUntil(static () =>
        {
            // The older question can still be answered after the newer one. The next occasion tells it again.
            Saves.OnCompleteLevel();
            return Saves.LastSyncData!.ClassicAbsUnlockedLevel() == 21;
        });
    }

    [Fact]
    public void NewWordsSignThisComputerOut()
    {
        var words = SignIn("Ann");
        SwitchComputer("laptop");
        EnterPassphrase(words);
        PlayUntil(static () => Player.FireBaseData.FBUserID != "");
        CreatePassphrase();
        SwitchComputer("desk");
        PlayUntil(static () => !AppFacade.Instance.GetFaceBookManager.IsFacebookLoggedIn());
        Assert.Equal(("", ""), (Player.FireBaseData.FBUserID, PassWordsDialog.StoredPassphrase));
        Assert.True(ArrivalPopups.All.First(static step => step.Name == "signed out").IsDue);
        // A name alone brings nobody's friends back.
        DialogController.instance!.ShowDialog(DialogType.FBSignIn);
        PlayFor(1);
        Assert.Contains("Another computer has signed this one out", CurrentDialog!.Node.FindDeep<Paragraph>()!.Text);
        Escape();
        // It goes on as a player of its own.
        SyncAfterWin();
        Assert.Null(Saves.CacheWebData);
    }

    private static void Escape()
    {
        Stage.Input.KeyDown(Key.Escape);
        PlayFrame();
        Stage.Input.KeyUp(Key.Escape);
        PlayFrame();
    }
}
