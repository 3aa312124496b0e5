namespace Quillet.Game;

/// <summary>
/// Controls a play scene: starts its levels, gives access to its board, lessons and layers, and shows the video button when a video is
/// available.
/// </summary>
public sealed class LevelMaster : Component
{
    /// <summary>Seconds after the start of a level before the video and dictionary buttons are updated.</summary>
    private const float ButtonUpdateDelay = 1;

    private const float VideoCheckInterval = 10;

    private bool isListening;

    // Layers from back to front. Nodes are moved into a higher one when they have to show above the board, for example during a lesson.
    public required Node BaseUIGroup { get; init; }
    public required Node PriorUIGroup { get; init; }
    public required Node HighestUIGroup { get; init; }

    public required BaseGame gamePtr { get; init; }
    public UserGuid? userGuide { get; init; }
    public GameTV? gameTV { get; init; }

    /// <summary>Shown on the shop button while a sale runs.</summary>
    public Node? ShopSaleTag { get; init; }

    public Node? GardenExitDialog { get; init; }
    public Node? GardenGiveUpDialog { get; init; }

    /// <summary>The map world of the level being played.</summary>
    public MapWorldData CurrentMapWorldData { get; private set; } = new();

    /// <summary>The master of the open play scene.</summary>
    public static LevelMaster instance => SceneComponents.Find<LevelMaster>()!;

    private static AdManager Ads => AppFacade.Instance.GetAdManager;

    /// <summary>Starts the current level. Returns false if there is no such level, or if it has no words; the scene then stays as it is.</summary>
    public bool StartPlayGame()
    {
        CheckLevelIndex();
        var level = Data.LevelData;
        if (!level.LoadGameLevel())
        {
            Log.Warn($"Level {level.CurrentWorld}-{level.CurrentSubWorld}-{level.CurrentLevel} of the mode {level.gameMode} is missing or has no words");
            Toast.instance?.ShowMessage("This level can't be played.");
            return false;
        }
        CurrentMapWorldData = Data.MapData?.GetWorld(level.CurrentWorld) ?? CurrentMapWorldData;
        gamePtr.Restart();
        OtherStatusInit();
        StartListening();
        ReportDataManager.Loading_level();
        if (Const.AutoPlay) gamePtr.GameComplete();
        return true;
    }

    // ---- layers ----

    /// <param name="index">The node's index in the layer; -1 puts it in front.</param>
    public void JoinBaseUIGroup(Node transform, int index) => transform.SetParent(BaseUIGroup, keepWorldPosition: true, index);

    public void JoinPriorUIGroup(Node transform, int index = -1) => transform.SetParent(PriorUIGroup, keepWorldPosition: true, index);
    public void JoinPriorUIGroup(Node transform, bool worldPositionStays) => transform.SetParent(PriorUIGroup, worldPositionStays);
    public void JoinHighestUIGroup(Node transform) => transform.SetParent(HighestUIGroup, keepWorldPosition: true);

    // ---- the video button ----

    /// <summary>Shows the button if a video is available. Doesn't hide it otherwise.</summary>
    public void ShowVideoButtonIfAvailable()
    {
        if (gameTV is not { isShown: false } || gamePtr.IsGameFinish() || !PlayMode.Current.IsVideoAvailable) return;
        gameTV.Node.Active = true;
        gameTV.SetAppearEffect();
    }

    /// <summary>Shows the button after wrong words, even if the usual waiting time between videos isn't over. Hides it if there is no video.</summary>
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

    // Choose the level that testers start next.
    public void SelectTestLevel()
    {
        var level = Data.LevelData;
        (level.CurrentWorld, level.CurrentSubWorld, level.CurrentLevel) = (0, 0, 6);
    }

    public void SelectDailyTestLevel() => Data.LevelData.gameMode = LevelData.GameMode.Daily;

    protected override void OnDestroy()
    {
        if (isListening && Ads.Exists()) Ads.onRewardedVideoAvailabilityChangedEvent -= OnRewardedVideoAvailabilityChanged;
    }

    /// <summary>Starts with the first classic level if no current level is stored. The other modes store their own positions.</summary>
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
        if (ShopSaleTag is not null && Data.ShopData.LimitSaleIsActive) ShopSaleTag.Active = true;
        SetTVButton();
        After(ButtonUpdateDelay, InitDicionaryBtnStatus);
        Data.PropStatisticsData.ResetInGameData();
    }

    private void SetTVButton() => After(ButtonUpdateDelay, ShowVideoButtonIfAvailable);

    private void InitDicionaryBtnStatus()
    {
        gamePtr.CheckDictionaryBtnShow();
        DictionaryButtonScript.InitDictionaryDilog();
    }

    /// <summary>Registers the event handlers when the scene's first level starts.</summary>
    private void StartListening()
    {
        if (isListening) return;
        isListening = true;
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
            yield return Wait.Seconds(VideoCheckInterval);
            ShowVideoButtonIfAvailable();
        }
    }

    /// <summary>Shows a dialog that is part of the scene, and locks the wheel.</summary>
    public void PauseForDialog(Node? dialog)
    {
        if (dialog is not null) dialog.Active = true;
        gamePtr._pan.lineDrawer.canControl = false;
    }
}
