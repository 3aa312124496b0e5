namespace Quillet.Game;

/// <summary>The kinds of activities. <see cref="ActivityManager"/> only opens the puzzle games (<c>TileGame</c>).</summary>
public enum ActivityType { None, Butterfly, TileGame }

/// <summary>Opens a different puzzle game each week. The server's clock decides when a week begins and ends.</summary>
public sealed class ActivityManager : Component
{
    /// <summary>Times in seconds.</summary>
    private const float CheckInterval = 5, ServerTimeTimeout = 5;

    /// <summary>A puzzle game doesn't open any more if its week ends within this number of seconds.</summary>
    private const int MinOpenSeconds = 60;

    // The callbacks for activities that have opened or closed.
    private readonly CallbackTable<IActivity> openedCallbacks = new();
    private readonly CallbackTable<int> closedCallbacks = new();

    /// <summary>
    /// Whether the start of the game is complete. This includes the request for the server's time. If the request has failed, the computer's clock is used.
    /// </summary>
    private bool isReady;

    /// <summary>The server's time in UTC. Testers can change it in the debug options.</summary>
    public DateTime ServerTime
    {
        get => Stage.Clock.ServerNow.UtcDateTime;
        set => Stage.Clock.ServerNow = new(value, TimeSpan.Zero);
    }

    /// <summary>This week's puzzle game, or null if none is open.</summary>
    public TileGameActivity? TileGameActivity { get; private set; }

    public bool IsTileGameOpen() => TileGameActivity is not null;

    public void Init()
    {
        EventDispatcher.AddEventListener(GlobalEvents.E_TileGameRefreshOpenTime, OnScheduleLoaded);
        Stage.Scenes.Loaded += OnSceneLoaded;
        var isRequestDone = false;
        XUtils.RequestServerTime(_ => isRequestDone = true, _ => isRequestDone = true, ServerTimeTimeout);
        StartCoroutine(CheckRegularly(canStart: () => isRequestDone && AppSDK.IsInitialized));
    }

    public void AddOpenActivityEvents(ActivityType activityType, Action<IActivity> callback) => openedCallbacks.Add(activityType, callback);
    public void RemoveOpenActivityEvents(ActivityType activityType, Action<IActivity> callback) => openedCallbacks.Remove(activityType, callback);

    /// <param name="callback">Called with the id of the activity that has closed.</param>
    public void AddCloseActivityEvents(ActivityType activityType, Action<int> callback) => closedCallbacks.Add(activityType, callback);

    public void RemoveCloseActivityEvents(ActivityType activityType, Action<int> callback) => closedCallbacks.Remove(activityType, callback);

    /// <summary>Replaces this week's puzzle game with another one. Only for development and tests.</summary>
    public void OpenTestWeek(int playMode)
    {
        if (FindWeek() is not { } scheduled) return;
        CloseGame();
        var regularWeek = AppFacade.Instance.ConfigManager.GetTileOpenConfigs().FirstOrDefault(week => week.PlayMode == playMode);
        // This id must differ from those of scheduled weeks and from -1, which stands for "no activity".
        var testId = -2 - playMode;
        Open(new() { Id = testId, PlayMode = playMode, IsNewMap = 1, AutoFinish = regularWeek?.AutoFinish ?? 0 }, scheduled.Time);
    }

    protected override void OnDestroy() => Stage.Scenes.Loaded -= OnSceneLoaded;

    private IEnumerator<Wait> CheckRegularly(Func<bool> canStart)
    {
        yield return Wait.Until(canStart);
        isReady = true;
        while (true)
        {
            UpdateOpenGame();
            yield return Wait.Seconds(CheckInterval);
        }
    }

    private void OnSceneLoaded(string scene, bool onTop)
    {
        if (isReady) UpdateOpenGame();
    }

    /// <summary>Called when a new schedule of the weekly puzzle games was loaded. The game that is open may have changed.</summary>
    private void OnScheduleLoaded()
    {
        if (!isReady) return;
        CloseGame();
        TryOpenGame();
    }

    /// <summary>Closes the puzzle game if its week is over, and opens the one for the present week.</summary>
    private void UpdateOpenGame()
    {
        if (TileGameActivity?.CheckEnd(ServerTime) == true) CloseGame();
        TryOpenGame();
    }

    private void TryOpenGame()
    {
        // A player who is still playing last week's game can finish it first.
        if (TileGameActivity is not null || Stage.Scenes.Active == SceneNames.Tile) return;
        if (FindWeek() is { } scheduled) Open(scheduled.Week, scheduled.Time);
    }

    /// <summary>Returns the scheduled week whose puzzle game can open now, or null if there is none.</summary>
    private (TileOpenConfig_Data Week, TimeComponent Time)? FindWeek()
    {
        foreach (var week in AppFacade.Instance.ConfigManager.GetTileOpenConfigs())
        {
            var time = new TimeComponent(week.OpenTime, week.EndTime, MinOpenSeconds);
            if (time.IsInStartupTime(ServerTime)) return (week, time);
        }
        return null;
    }

    private void Open(TileOpenConfig_Data week, TimeComponent time)
    {
        TileGameActivity = new(week) { Time = time };
        openedCallbacks.Notify(ActivityType.TileGame, TileGameActivity);
    }

    private void CloseGame()
    {
        if (TileGameActivity is null) return;
        closedCallbacks.Notify(ActivityType.TileGame, TileGameActivity.Id);
        TileGameActivity = null;
    }

    /// <summary>Callbacks for each type of activity.</summary>
    private sealed class CallbackTable<T>
    {
        private readonly Dictionary<ActivityType, Action<T>?> callbacks = [];

        public void Add(ActivityType type, Action<T> callback) => callbacks[type] = callbacks.GetValueOrDefault(type) + callback;
        public void Remove(ActivityType type, Action<T> callback) => callbacks[type] = callbacks.GetValueOrDefault(type) - callback;

        public void Notify(ActivityType type, T value) =>
            EventController.Notify(callbacks.GetValueOrDefault(type), value, static (callback, argument) => callback(argument));
    }
}
