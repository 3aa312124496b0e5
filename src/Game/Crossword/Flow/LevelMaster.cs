namespace Quillet.Game;

/// <summary>
/// The master of a play scene. It starts each level, knows the scene's board, guides and layers, and offers a video now and
/// then.
/// </summary>
public sealed class LevelMaster : Component
{
    private const float SettleTime = 1;
    private const float VideoCheckTime = 10;

    private bool listening;

    // What must stand above the board is moved into one of these, from the lowest to the highest.
    public required Node BaseUIGroup { get; init; }
    public required Node PriorUIGroup { get; init; }
    public required Node HighestUIGroup { get; init; }

    public required BaseGame gamePtr { get; init; }
    public UserGuid? userGuide { get; init; }
    public GameTV? gameTV { get; init; }
    /// <summary>The shop button's look while a sale runs.</summary>
    public Node? shopButtonLimitSale { get; init; }
    public Node? butterflyExitGameDialog { get; init; }
    public Node? butterflyGiveUpGameDialog { get; init; }

    /// <summary>The map world of the level being played.</summary>
    public MapWorldData CurrentMapWorldData { get; private set; } = new();

    /// <summary>That of the open scene.</summary>
    public static LevelMaster instance => SceneComponents.Find<LevelMaster>()!;

    private static AdManager Ads => AppFacade.Instance.GetAdManager;

    /// <summary>Answers false when there is no such level, or nothing to find in it; then the scene waits as it is.</summary>
    public bool StartPlayGame()
    {
        CheckLevelIndex();
        var level = Data.LevelData;
        if (!level.LoadGameLevel())
        {
            Log.Warn($"There is nothing to play at {level.CurrentWorld}-{level.CurrentSubWorld}-{level.CurrentLevel} of the mode {level.gameMode}");
            Toast.instance?.ShowMessage("This level can't be played.");
            return false;
        }
        CurrentMapWorldData = Data.MapData?.GetWorld(level.CurrentWorld) ?? CurrentMapWorldData;
        gamePtr.Restart();
        OtherStatusInit();
        Listen();
        ReportDataManager.Loading_level();
        if (Const.AutoPlay) gamePtr.GameComplete();
        return true;
    }

    // ---- layers ----

    /// <param name="index">Its place among the siblings; -1 for the front.</param>
    public void JoinBaseUIGroup(Node transform, int index) => transform.SetParent(BaseUIGroup, keepPlace: true, index);
    public void JoinPriorUIGroup(Node transform, int index = -1) => transform.SetParent(PriorUIGroup, keepPlace: true, index);
    public void JoinPriorUIGroup(Node transform, bool worldPositionStays) => transform.SetParent(PriorUIGroup, worldPositionStays);
    public void JoinHighestUIGroup(Node transform) => transform.SetParent(HighestUIGroup, keepPlace: true);

    // ---- the video button ----

    /// <summary>Shows the button when there is a video to watch. It never hides it.</summary>
    public void CheckTVButton()
    {
        if (gameTV is not { isShown: false } || gamePtr.IsGameFinish() || !PlayMode.Current.IsVideoAvailable) return;
        gameTV.Node.Active = true;
        gameTV.SetAppearEffect();
    }

    /// <summary>After a wrong word help is offered sooner.</summary>
    public void CheckTVButton_IgnoreCD()
    {
        if (!PlayMode.Current.OffersVideoAfterMistakes || gameTV is null) return;
        if (!Ads.GameVideoIsAvailable_IgnoreCD()) DisableTVButton();
        else if (!gameTV.isShown)
        {
            gameTV.Node.Active = true;
            gameTV.SetAppearEffect();
            gameTV.SetNormalEffect();
            gameTV.Get<Animator>()?.Play("Shake");
        }
    }

    public void TVButtonClick()
    {
        PlayMode.Current.ShowVideo();
        DisableTVButton();
    }

    public void DisableTVButton()
    {
        if (gameTV.Exists()) gameTV.Node.Active = false;
    }

    public void OnRewardedVideoAvailabilityChanged(bool isAvailable)
    {
        if (isAvailable) SetTVButton();
        else DisableTVButton();
    }

    public void OnSettingPanelBottomButtonClick() => PlayMode.Current.Leave(this);

    // For testers: what the next start of a level opens.
    public void TestLevelFunc()
    {
        var level = Data.LevelData;
        (level.CurrentWorld, level.CurrentSubWorld, level.CurrentLevel) = (0, 0, 6);
    }

    public void TestLevelFuncDaily() => Data.LevelData.gameMode = LevelData.GameMode.Daily;

    protected override void OnDestroy()
    {
        if (!listening) return;
        if (Ads.Exists()) Ads.onRewardedVideoAvailabilityChangedEvent -= OnRewardedVideoAvailabilityChanged;
    }

    /// <summary>A player whose place on the road isn't known begins at its first level. Other modes know their own, and would be won with the road's.</summary>
    private static void CheckLevelIndex()
    {
        if (!PlayMode.Current.HasClassicLevels) return;
        if (CPlayerPrefs.HasKey(PrefKeys.Current_World) && CPlayerPrefs.HasKey(PrefKeys.Current_Sub_World) && CPlayerPrefs.HasKey(PrefKeys.Current_Level))
            return;
        var level = Data.LevelData;
        level.gameMode = LevelData.GameMode.Classic;
        (level.CurrentWorld, level.CurrentSubWorld, level.CurrentLevel) = (0, 0, 0);
        Data.LoadLevel(0, 0);
        Data.ProcessData.LevelTemp = 1;
    }

    private void OtherStatusInit()
    {
        DisableTVButton();
        if (shopButtonLimitSale is not null && Data.ShopData.LimitSaleIsActive) shopButtonLimitSale.Active = true;
        SetTVButton();
        After(SettleTime, InitDicionaryBtnStatus);
        Data.PropStatisticsData.ResetInGameData();
    }

    private void SetTVButton() => After(SettleTime, CheckTVButton);

    private void InitDicionaryBtnStatus()
    {
        gamePtr.CheckDictionaryBtnShow();
        DictionaryButtonScript.InitDictionaryDilog();
    }

    /// <summary>Once for all levels of the scene.</summary>
    private void Listen()
    {
        if (listening) return;
        listening = true;
        StartCoroutine(CycleCheckTVButton());
        Ads.onRewardedVideoAvailabilityChangedEvent += OnRewardedVideoAvailabilityChanged;
        EventDispatcher.AddEventListener(GlobalEvents.RemoveAd, DisableTVButton);
        EventDispatcher.AddEventListener(GlobalEvents.RewardVideoRunOutOf, DisableTVButton);
        EventDispatcher.AddEventListener(GlobalEvents.SettingPanelBottomButtonClick, OnSettingPanelBottomButtonClick);
    }

    private IEnumerator<Wait> CycleCheckTVButton()
    {
        while (true)
        {
            yield return Wait.Seconds(VideoCheckTime);
            CheckTVButton();
        }
    }

    /// <summary>Shows a question that belongs to the scene, and stops the game for it.</summary>
    public void PauseForDialog(Node? dialog)
    {
        if (dialog is not null) dialog.Active = true;
        gamePtr._pan.lineDrawer.canControl = false;
    }
}
