namespace Quillet.Game.SideGames;

/// <summary>
/// The hub of the puzzle games. A different game is open each week. This class knows which one, whether the player may join and how far
/// they are on its map, and it opens the levels.
/// </summary>
public sealed partial class AdditionalGameManager : Component
{
    /// <summary>The puzzle games unlock after this level of the word game.</summary>
    private const int LastLockedLevel = 20;

    /// <summary>The event of this week's game. After its end, it stays set until the next one opens.</summary>
    private TileGameActivity? activity;

    /// <summary>What to open when the scene of the puzzle games has loaded; null for the start page.</summary>
    private Action? onSceneReady;

    private static ActivityManager Activities => AppFacade.Instance.ActivityManager;
    private static ConfigManager Tables => AppFacade.Instance.ConfigManager;

    // ---- which game is open ----

    public bool HasActivity => activity is not null;

    /// <summary>The id of the week; -1 before the first one opens.</summary>
    public int EventId => activity?.Id ?? -1;

    /// <summary>The <see cref="SideGame.PlayMode"/> of the week's game.</summary>
    public int PlayMode => activity?.PlayMode ?? 0;

    /// <summary>Whether a lost level sends the player back to the last gift.</summary>
    public bool NeedRollBack => activity is { TileOpenConfig.SendsBackAfterLoss: true };

    /// <summary>Whether a game of pairs counts as won when only a few tiles are left and none of them can be taken.</summary>
    public bool AutoFinish => activity?.AutoFinish == 1;

    /// <summary>Whether the player pays with a helper such as undo (prop), instead of coins, to go on after a loss.</summary>
    public bool UseProp => activity?.UseProp == 1;

    public DateTime EndDateTime() => activity?.Time.endTime ?? DateTime.MinValue;

    /// <summary>Seconds until the week's game closes.</summary>
    public int SecondsLeft => (int)Math.Clamp((EndDateTime() - Activities.ServerTime).TotalSeconds, 0, int.MaxValue);

    /// <summary>Whether the week of the present game isn't over yet.</summary>
    public bool IsDuringOpenTime => activity?.CheckEnd(Activities.ServerTime) == false;

    /// <summary>Whether players can still join the game of the week. This ends one minute before the week does.</summary>
    public bool IsInStartUpTime => activity?.Time.IsInStartupTime(Activities.ServerTime) == true;

    public bool IsUnlocked => Data.LevelData.CurrentAbsUnlockLevel > LastLockedLevel;
    public bool IsOpen => IsDuringOpenTime && IsUnlocked;

    /// <summary>Whether the word map shows the button that opens the puzzle game of the week.</summary>
    public bool CanJoinActivity => IsUnlocked && IsInStartUpTime;

    /// <summary>Whether the player has entered the map of this week.</summary>
    public bool JoinedActivity => JoinedIds.Contains(EventId);

    public bool HasJoinedOpenActivity => JoinedActivity && IsOpen;

    /// <summary>
    /// Whether a new week has opened since the player last visited the map. The progress of the earlier week stays stored until
    /// <see cref="JoinActivity"/>.
    /// </summary>
    public bool IsNewActivity => EventId != -1 && JoinedIds is [.., var last] && last != EventId;

    /// <summary>The name of the player's present page in reports.</summary>
    public static string CurrentScene => PageManager.Instance?.GetCurrentFullPage() is LevelPage ? "Tile_Level" : "Tile_LevelMap";

    /// <summary>The ids of the weeks that the player has joined, the latest last.</summary>
    private static List<int> JoinedIds => UPlayerPrefs.GetObject<List<int>>(PrefKeys.TileGameJoinedActivityIds, []);

    public void Init()
    {
        HeartManager.Instance.Init();
        Node.AddComponent(new TileStore());
        TileGameArchive.SetTimeScale(1);
        Activities.AddOpenActivityEvents(ActivityType.TileGame, OnActivityOpened);
        Activities.AddCloseActivityEvents(ActivityType.TileGame, OnActivityClosed);
        Stage.Scenes.Loaded += OnSceneLoaded;
    }

    /// <summary>
    /// Records that the player has entered the map of the week. On the first visit of a new week this resets the map if the week brings a
    /// new one, refills the hearts and makes the shop's packs available again.
    /// </summary>
    public void JoinActivity()
    {
        if (activity is null) return;
        var joinedIds = JoinedIds;
        var isNew = IsNewActivity;
        if (isNew)
        {
            if (activity.TileOpenConfig.ResetsMap) ResetMap(joinedIds[^1]);
            // If the player already joined this week before, its id moves to the end of the list, and nothing is refilled.
            var wasJoinedBefore = joinedIds.Remove(EventId);
            if (!wasJoinedBefore) RefillHeartsAndPacks();
        }
        if (!joinedIds.Contains(EventId)) UPlayerPrefs.SetObject(PrefKeys.TileGameJoinedActivityIds, joinedIds.Append(EventId));
        if (isNew) EventDispatcher.TriggerEvent(GlobalEvents.E_TileGameRefreshLevelMap);
    }

    private static void RefillHeartsAndPacks()
    {
        foreach (var pack in Tables.GetTileShopConfig()) UPlayerPrefs.SetInt(pack.ProductID, TilePropManager.MaxPackNum);
        if (HeartManager.Instance is { HeartIsMax: false } hearts) hearts.Recover(HeartManager.maxCount - hearts.Count);
    }

    // ---- entering the scene ----

    /// <summary>Loads the scene of the puzzle games.</summary>
    /// <param name="onReady">Called when the scene is ready. If left out, the start page opens.</param>
    public void EnterScene(Action? onReady = null)
    {
        onSceneReady = onReady;
        if (Stage.Scenes.Active == SceneNames.Tile) OnPagesReady();
        else AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Tile);
    }

    /// <summary>Called by the <see cref="PageManager"/> when the scene is ready to show pages.</summary>
    public void OnPagesReady()
    {
        var openPage = onSceneReady ?? (() => OpenGameStartPage(new()));
        onSceneReady = null;
        // The level that was played last may belong to the game of an earlier week.
        CurrentRun = null;
        JoinActivity();
        SideGame.Current?.WarmUp();
        openPage();
    }

    public void OpenGameStartPage(TileGameStartParams parameters)
    {
        CurrentRun = null;
        PageManager.Instance?.OpenUI(PageManager.DEFAULT_PAGE_NAME, parameters);
    }

    protected override void OnUpdate() => CurrentRun?.Update(Stage.Clock.Delta);

    protected override void OnDestroy()
    {
        Stage.Scenes.Loaded -= OnSceneLoaded;
        if (Activities is not { } activities) return;
        activities.RemoveOpenActivityEvents(ActivityType.TileGame, OnActivityOpened);
        activities.RemoveCloseActivityEvents(ActivityType.TileGame, OnActivityClosed);
    }

    /// <summary>
    /// Ends the level in play when another scene replaces that of the puzzle games. The level can't be resumed, so the heart at stake is lost.
    /// </summary>
    /// <param name="isOverlay">Whether the scene is shown over the present one, which stays loaded.</param>
    private void OnSceneLoaded(string scene, bool isOverlay)
    {
        if (isOverlay || scene == SceneNames.Tile) return;
        CurrentRun = null;
        HeartManager.Instance.LoseHeartAtStake();
    }

    private void OnActivityOpened(IActivity openedActivity)
    {
        activity = openedActivity as TileGameActivity;
        EventDispatcher.TriggerEvent(GlobalEvents.E_TileGameOpen);
    }

    private static void OnActivityClosed(int eventId) => EventDispatcher.TriggerEvent(GlobalEvents.E_TileGameClose);
}
