namespace Quillet.Game.SideGames;

/// <summary>
/// Manages the puzzle games, of which a different one is open each week. Stores the player's progress on the game's map, and starts the levels.
/// </summary>
public sealed partial class AdditionalGameManager : Component
{
    /// <summary>The player can play the puzzle games after winning this level of the word game.</summary>
    private const int LastLockedLevel = 20;

    /// <summary>This week's puzzle game. After the week, this stays set until the next game opens.</summary>
    private TileGameActivity? activity;

    /// <summary>Called when the scene of the puzzle games has loaded. If this is null, the start page opens.</summary>
    private Action? onSceneReady;

    private static ActivityManager Activities => AppFacade.Instance.ActivityManager;
    private static ConfigManager Tables => AppFacade.Instance.ConfigManager;

    // ---- which game is open ----

    public bool HasActivity => activity is not null;

    /// <summary>The id of this week's event. -1 before the first event.</summary>
    public int EventId => activity?.Id ?? -1;

    /// <summary>The number of this week's puzzle game. See <see cref="SideGameId"/>.</summary>
    public int PlayMode => activity?.PlayMode ?? 0;

    /// <summary>Whether the player has to go back to the level with the last gift after a loss.</summary>
    public bool NeedRollBack => activity is { TileOpenConfig.SendsBackAfterLoss: true };

    /// <summary>Whether the player wins a game of pairs if only a few tiles are left and no pair can be taken.</summary>
    public bool AutoFinish => activity?.AutoFinish == 1;

    /// <summary>Whether the player pays with a helper such as undo to continue a lost level. Otherwise, the price is in coins.</summary>
    public bool UseProp => activity?.UseProp == 1;

    public DateTime EndDateTime() => activity?.Time.endTime ?? DateTime.MinValue;

    /// <summary>The time until this week's puzzle game closes, in seconds.</summary>
    public int SecondsLeft => (int)Math.Clamp((EndDateTime() - Activities.ServerTime).TotalSeconds, 0, int.MaxValue);

    /// <summary>Whether this week's puzzle game is still open.</summary>
    public bool IsDuringOpenTime => activity?.CheckEnd(Activities.ServerTime) == false;

    /// <summary>Whether players can still join this week's puzzle game. This ends one minute before the game closes.</summary>
    public bool IsInStartUpTime => activity?.Time.IsInStartupTime(Activities.ServerTime) == true;

    public bool IsUnlocked => Data.LevelData.CurrentAbsUnlockLevel > LastLockedLevel;
    public bool IsOpen => IsDuringOpenTime && IsUnlocked;

    /// <summary>Whether the player can join this week's puzzle game. If so, the map of the word game shows a button for it.</summary>
    public bool CanJoinActivity => IsUnlocked && IsInStartUpTime;

    /// <summary>Whether the player has already visited this week's puzzle game.</summary>
    public bool JoinedActivity => JoinedIds.Contains(EventId);

    public bool HasJoinedOpenActivity => JoinedActivity && IsOpen;

    /// <summary>
    /// Whether a new puzzle game has opened since the player's last visit. The progress in the previous game stays saved until <see cref="JoinActivity"/>.
    /// </summary>
    public bool IsNewActivity => EventId != -1 && JoinedIds is [.., var last] && last != EventId;

    /// <summary>The name that reports use for the current page.</summary>
    public static string CurrentScene => PageManager.Instance?.GetCurrentFullPage() is LevelPage ? "Tile_Level" : "Tile_LevelMap";

    /// <summary>The ids of all weekly events that the player has joined. The latest is last.</summary>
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
    /// Called when the player enters the map. On the first visit of a week, it refills the player's hearts, and makes the shop's packs available again.
    /// If the week has a new map, it also resets the player's progress.
    /// </summary>
    public void JoinActivity()
    {
        if (activity is null) return;
        var joinedIds = JoinedIds;
        var isNew = IsNewActivity;
        if (isNew)
        {
            if (activity.TileOpenConfig.ResetsMap) ResetMap(joinedIds[^1]);
            // If the player already joined this game earlier, its id only moves to the end of the list. The hearts are refilled only on the first visit.
            var wasJoinedBefore = joinedIds.Remove(EventId);
            if (!wasJoinedBefore) RefillHeartsAndPacks();
        }
        if (!joinedIds.Contains(EventId)) UPlayerPrefs.SetObject(PrefKeys.TileGameJoinedActivityIds, joinedIds.Append(EventId));
        if (isNew) EventDispatcher.TriggerEvent(GlobalEvents.E_TileGameRefreshLevelMap);
    }

    private static void RefillHeartsAndPacks()
    {
        foreach (var pack in Tables.GetTileShopConfig()) UPlayerPrefs.SetInt(pack.ProductID, TilePropManager.MaxPackNum);
        var hearts = HeartManager.Instance;
        if (!hearts.HeartIsMax) hearts.Recover(HeartManager.maxCount - hearts.Count);
    }

    // ---- entering the scene ----

    /// <summary>Loads the scene of the puzzle games.</summary>
    /// <param name="onReady">Called when the scene has loaded. If it is null, the start page opens.</param>
    public void EnterScene(Action? onReady = null)
    {
        onSceneReady = onReady;
        if (Stage.Scenes.Active == SceneNames.Tile) OnPagesReady();
        else AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Tile);
    }

    /// <summary>Called when the scene of the puzzle games has loaded and can show pages.</summary>
    public void OnPagesReady()
    {
        var openPage = onSceneReady ?? (() => OpenGameStartPage(new()));
        onSceneReady = null;
        // Forget the last level. It may belong to another game, from an earlier week.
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
    /// Ends the current level when another scene replaces the puzzle games. The level can't be resumed, so the player loses the heart for it.
    /// </summary>
    /// <param name="isOverlay">Whether the new scene only covers the current one, which stays loaded.</param>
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
