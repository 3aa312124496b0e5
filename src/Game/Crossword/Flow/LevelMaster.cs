namespace Quillet.Game;

/// <summary>Controls the scene in which levels are played: starts the levels, and gives access to the board, the tutorials and the layers.</summary>
public sealed partial class LevelMaster : Component
{
    /// <summary>Seconds after the start of a level until the dictionary button appears, if it is needed.</summary>
    private const float DictionaryButtonDelay = 1;

    private readonly VideoOffer videoOffer;
    private bool isListening;

    public LevelMaster() => videoOffer = new(this);

    // The layers of the scene, from back to front. A tutorial, for example, moves nodes to a higher layer to show them above the board.
    public required Node BaseUIGroup { get; init; }
    public required Node PriorUIGroup { get; init; }
    public required Node HighestUIGroup { get; init; }

    public required BaseGame gamePtr { get; init; }
    public UserGuid? userGuide { get; init; }
    public GameTV? gameTV { get; init; }

    /// <summary>The instance in the open play scene.</summary>
    public static LevelMaster Instance => SceneComponents.Find<LevelMaster>()!;

    private static AdManager Ads => AppFacade.Instance.GetAdManager;

    /// <summary>Starts the current level. Returns false and leaves the scene unchanged if the level doesn't exist or has no words.</summary>
    public bool StartPlayGame()
    {
        EnsureCurrentLevel();
        var level = Data.LevelData;
        if (!level.LoadGameLevel())
        {
            Log.Warn($"Level {level.CurrentWorld}-{level.CurrentSubWorld}-{level.CurrentLevel} of the mode {level.gameMode} is missing or has no words");
            Toast.Instance?.ShowMessage("This level can't be played.");
            return false;
        }
        gamePtr.Restart();
        videoOffer.Restart();
        After(DictionaryButtonDelay, UpdateDictionaryButton);
        Data.PropStatisticsData.ResetInGameData();
        StartListening();
        ReportDataManager.Loading_level();
        if (Const.AutoPlay) gamePtr.GameComplete();
        return true;
    }

    // ---- layers ----

    /// <summary>Moves a node to the scene's base layer.</summary>
    /// <param name="index">The node's index in the layer; -1 puts the node in front of the others.</param>
    public void JoinBaseUIGroup(Node node, int index) => node.SetParent(BaseUIGroup, keepWorldPosition: true, index);

    /// <summary>Moves a node to the layer above the base layer.</summary>
    public void JoinPriorUIGroup(Node node, int index) => node.SetParent(PriorUIGroup, keepWorldPosition: true, index);

    /// <summary>Shows a dialog that is part of the scene, and locks the letter wheel.</summary>
    public void PauseForDialog(Node? dialog)
    {
        if (dialog is not null) dialog.Active = true;
        gamePtr.Parts.Wheel.lineDrawer.canControl = false;
    }

    /// <summary>Leaves the level when the player clicks "To the map" in the settings.</summary>
    public void OnSettingPanelBottomButtonClick() => PlayMode.Current.Leave(this);

    // ---- the button that plays a video for a reward ----

    /// <inheritdoc cref="VideoOffer.ShowAfterMistakes"/>
    public void CheckTVButton_IgnoreCD() => videoOffer.ShowAfterMistakes();

    public void TVButtonClick() => videoOffer.PlayVideo();
    public void DisableTVButton() => videoOffer.HideButton();

    // ---- the start of a level ----

    /// <summary>Sets the current level to the first classic level if none is stored. Other modes store their own position.</summary>
    private static void EnsureCurrentLevel()
    {
        if (!PlayMode.Current.HasClassicLevels) return;
        string[] keys = [PrefKeys.Current_World, PrefKeys.Current_Sub_World, PrefKeys.Current_Level];
        var isStored = Array.TrueForAll(keys, CPlayerPrefs.HasKey);
        if (isStored) return;
        var level = Data.LevelData;
        level.gameMode = LevelData.GameMode.Classic;
        level.CurrentWorld = 0;
        level.CurrentSubWorld = 0;
        level.CurrentLevel = 0;
        Data.LoadLevel(0, 0);
        Data.ProcessData.LevelTemp = 1;
    }

    private void UpdateDictionaryButton()
    {
        gamePtr.CheckDictionaryBtnShow();
        DictionaryButtonScript.InitDictionaryDilog();
    }

    /// <summary>Registers the event handlers when the scene's first level starts.</summary>
    private void StartListening()
    {
        if (isListening) return;
        isListening = true;
        StartCoroutine(videoOffer.CheckRegularly());
        Ads.onRewardedVideoAvailabilityChangedEvent += videoOffer.OnAvailabilityChanged;
        EventDispatcher.AddEventListener(GlobalEvents.RemoveAd, DisableTVButton);
        EventDispatcher.AddEventListener(GlobalEvents.RewardVideoRunOutOf, DisableTVButton);
        EventDispatcher.AddEventListener(GlobalEvents.SettingPanelBottomButtonClick, OnSettingPanelBottomButtonClick);
    }

    protected override void OnDestroy()
    {
        if (isListening && Ads.Exists())
            Ads.onRewardedVideoAvailabilityChangedEvent -= videoOffer.OnAvailabilityChanged;
    }
}
