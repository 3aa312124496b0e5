namespace Quillet.Game.SideGames;

/// <summary>
/// Manages the puzzle games, of which a different one is open each week. Stores the player's progress on the game's map, and starts the levels.
/// </summary>
public sealed partial class AdditionalGameManager : Component
{
    /// <summary>Called when the scene of the puzzle games has loaded. If this is null, the start page opens.</summary>
    private Action? onSceneReady;

    private static ActivityManager Activities => AppFacade.Instance.ActivityManager;
    private static ConfigManager Tables => AppFacade.Instance.ConfigManager;

    /// <summary>The name that reports use for the current page.</summary>
    public static string CurrentScene =>
        PageManager.Instance?.GetCurrentFullPage() is LevelPage ? "Tile_Level" : "Tile_LevelMap";

    public void Init()
    {
        HeartManager.Instance.Init();
        Node.AddComponent(new TileStore());
        TileGameArchive.SetTimeScale(1);
        Activities.AddOpenActivityEvents(ActivityType.TileGame, OnActivityOpened);
        Activities.AddCloseActivityEvents(ActivityType.TileGame, OnActivityClosed);
        Stage.Scenes.Loaded += OnSceneLoaded;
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
}
