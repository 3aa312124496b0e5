namespace Quillet.Game.SideGames;

/// <summary>
/// The hub of the puzzle games, of which another one is open each week: it knows which, whether the player may join, how far they
/// are on its map, and opens its levels.
/// </summary>
public sealed partial class AdditionalGameManager : Component
{
    private const int LastLevelWithout = 20;

    /// <summary>It stays the one before until the next opens.</summary>
    private TileGameActivity? activity;
    private Action? onArrival;

    private static ActivityManager Activities => AppFacade.Instance.ActivityManager;
    private static ConfigManager Tables => AppFacade.Instance.ConfigManager;

    // ---- which game is open ----

    public bool IsActivityInitialize => activity is not null;
    /// <summary>-1 before the first one opens.</summary>
    public int EventId => activity?.Id ?? -1;
    public int PlayMode => activity?.PlayMode ?? 0;
    /// <summary>Whether a lost level sends the player back to the last gift.</summary>
    public bool NeedRollBack => activity?.MapType == 1;
    /// <summary>Whether pairs finish by themselves once few are left.</summary>
    public bool AutoFinish => activity?.AutoFinish == 1;
    /// <summary>Whether play goes on for a prop where it costs coins otherwise.</summary>
    public bool UseProp => activity?.UseProp == 1;

    public DateTime EndDateTime() => activity?.Time.endTime ?? DateTime.MinValue;

    /// <summary>Until the open game ends.</summary>
    public int SecondsLeft => (int)Math.Clamp((EndDateTime() - Activities.ServerTime).TotalSeconds, 0, int.MaxValue);

    public bool IsDuringOpenTime => activity?.CheckEnd(Activities.ServerTime) == false;
    public bool IsInStartUpTime => activity?.Time.IsInStartupTime(Activities.ServerTime) == true;
    public bool IsFunctionUnlock => Data.LevelData.CurrentAbsUnlockLevel > LastLevelWithout;
    public bool IsOpen => IsDuringOpenTime && IsFunctionUnlock;
    /// <summary>Whether the way in is offered. A week lets nobody in during its last minute.</summary>
    public bool CanJoinActivity => IsFunctionUnlock && IsInStartUpTime;

    public bool JoinedActivity => JoinedIds.Contains(EventId);
    public bool JoinedAndActivityIsOpen => JoinedActivity && IsOpen;
    /// <summary>Whether the islands that the player entered last are those of another week. Their map lasts until these are entered.</summary>
    public bool IsNewActivity => EventId != -1 && JoinedIds is [.., var last] && last != EventId;

    /// <summary>In the order in which they were entered last.</summary>
    private static List<int> JoinedIds => UPlayerPrefs.GetObject<List<int>>(PrefKeys.TileGameJoinedActivityIds, []);

    public void Init()
    {
        HeartManager.Instance.Init();
        Node.AddComponent(new TileStore());
        TileGameArchive.SetTimeScale(1);
        Activities.AddOpenActivityEvents(ActivityType.TileGame, OpenEntrance);
        Activities.AddCloseActivityEvents(ActivityType.TileGame, CloseEntrance);
        Stage.Scenes.Loaded += OnSceneLoaded;
    }

    /// <summary>The player enters the islands of the week. Who was at others before finds another map, and the first time new hearts and packs.</summary>
    public void JoinActivity()
    {
        if (activity is null) return;
        var (joined, isNew) = (JoinedIds, IsNewActivity);
        if (isNew)
        {
            if (activity.TileOpenConfig.IsNewMap == 1) LeaveMap(joined[^1]);
            if (!joined.Remove(EventId)) Refill();
        }
        if (!joined.Contains(EventId)) UPlayerPrefs.SetObject(PrefKeys.TileGameJoinedActivityIds, joined.Append(EventId));
        if (isNew) EventDispatcher.TriggerEvent(GlobalEvents.E_TileGameRefreshLevelMap);
    }

    private static void Refill()
    {
        foreach (var pack in Tables.GetTileShopConfig()) UPlayerPrefs.SetInt(pack.ProductID, TilePropManager.MaxPackNum);
        if (HeartManager.Instance is { HeartIsMax: false } hearts) hearts.Recover(HeartManager.maxCount - hearts.Count);
    }

    /// <summary>Where the player is, for reports.</summary>
    public static string CurrentScene => PageManager.Instance?.GetCurrentFullPage() is LevelPage ? "Tile_Level" : "Tile_LevelMap";

    // ---- the way in ----

    /// <summary>Opens the scene of the puzzle games, and there what is asked for; its start page if left out.</summary>
    public void EnterScene(Action? open = null)
    {
        onArrival = open;
        if (Stage.Scenes.Active == SceneNames.Tile) OnPagesReady();
        else AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Tile);
    }

    /// <summary>The scene stands.</summary>
    public void OnPagesReady()
    {
        var open = onArrival ?? (() => OpenGameStartPage(new()));
        // A level that was opened before may be of another week.
        (onArrival, CurrentRun) = (null, null);
        JoinActivity();
        SideGame.Current?.WarmUp();
        open();
    }

    public void OpenGameStartPage(TileGameStartParams pParam)
    {
        CurrentRun = null;
        PageManager.Instance?.OpenUI(PageManager.DEFAULT_PAGE_NAME, pParam);
    }

    protected override void OnUpdate() => CurrentRun?.Update(Stage.Clock.Delta);

    protected override void OnDestroy()
    {
        Stage.Scenes.Loaded -= OnSceneLoaded;
        if (Activities is not { } activities) return;
        activities.RemoveOpenActivityEvents(ActivityType.TileGame, OpenEntrance);
        activities.RemoveCloseActivityEvents(ActivityType.TileGame, CloseEntrance);
    }

    /// <summary>Whatever leads out of a level, as hours away do, it is over then, and its heart gone.</summary>
    private void OnSceneLoaded(string scene, bool onTop)
    {
        if (onTop || scene == SceneNames.Tile) return;
        CurrentRun = null;
        HeartManager.Instance.LoseHeartAtStake();
    }

    private void OpenEntrance(IActivity inActivity)
    {
        activity = inActivity as TileGameActivity;
        EventDispatcher.TriggerEvent(GlobalEvents.E_TileGameOpen);
    }

    private static void CloseEntrance(int eventId) => EventDispatcher.TriggerEvent(GlobalEvents.E_TileGameClose);
}
