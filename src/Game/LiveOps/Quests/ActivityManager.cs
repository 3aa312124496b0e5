namespace Quillet.Game;

public enum ActivityType { None, Butterfly, TileGame }

/// <summary>
/// Opens and closes the tile games' activity by the server's clock, for which it asks at the start.
/// </summary>
public sealed class ActivityManager : Component
{
    private const float Tick = 5, AnswerTime = 5;
    /// <summary>An activity doesn't open for less than this.</summary>
    private const int LeastSeconds = 60;

    private readonly Dictionary<ActivityType, Action<IActivity>?> openActivityEvents = [];
    private readonly Dictionary<ActivityType, Action<int>?> closeActivityEvents = [];
    private bool isGetServerTime;

    /// <summary>In universal time. Testers set it.</summary>
    public DateTime ServerTime
    {
        get => Stage.Clock.ServerNow.UtcDateTime;
        set => Stage.Clock.ServerNow = new(value, TimeSpan.Zero);
    }

    /// <summary>None while none is open.</summary>
    public TileGameActivity? TileGameActivity { get; private set; }

    public bool IsTileGameActivityActive() => TileGameActivity is not null;

    public void Init()
    {
        EventDispatcher.AddEventListener(GlobalEvents.E_TileGameRefreshOpenTime, OnRecieveNewStaticData);
        Stage.Scenes.Loaded += OnSceneLoaded;
        var answered = false;
        XUtils.RequestServerTime(_ => answered = true, _ => answered = true, AnswerTime);
        StartCoroutine(Watch(() => answered && AppSDK.IsInitialized));
    }

    public void AddOpenActivityEvents(ActivityType activityType, Action<IActivity> callback) =>
        openActivityEvents[activityType] = openActivityEvents.GetValueOrDefault(activityType) + callback;
    public void RemoveOpenActivityEvents(ActivityType activityType, Action<IActivity> callback) =>
        openActivityEvents[activityType] = openActivityEvents.GetValueOrDefault(activityType) - callback;
    /// <summary>They hear the activity's id.</summary>
    public void AddCloseActivityEvents(ActivityType activityType, Action<int> callback) =>
        closeActivityEvents[activityType] = closeActivityEvents.GetValueOrDefault(activityType) + callback;
    public void RemoveCloseActivityEvents(ActivityType activityType, Action<int> callback) =>
        closeActivityEvents[activityType] = closeActivityEvents.GetValueOrDefault(activityType) - callback;

    protected override void OnDestroy() => Stage.Scenes.Loaded -= OnSceneLoaded;

    private IEnumerator<Wait> Watch(Func<bool> ready)
    {
        yield return Wait.Until(ready);
        isGetServerTime = true;
        while (true)
        {
            Look();
            yield return Wait.Seconds(Tick);
        }
    }

    private void OnSceneLoaded(string scene, bool onTop)
    {
        if (isGetServerTime) Look();
    }

    private void Look()
    {
        if (TileGameActivity?.CheckEnd(ServerTime) == true) CloseTileGameActivity();
        TryOpenTileGameActivity();
    }

    /// <summary>The table of activities is a new one, so the open one may be over, or be another.</summary>
    private void OnRecieveNewStaticData()
    {
        if (!isGetServerTime) return;
        CloseTileGameActivity();
        TryOpenTileGameActivity();
    }

    /// <summary>Turns this week into one of another game, for whoever makes or tests that.</summary>
    public void OpenTestWeek(int playMode)
    {
        if (FindWeek() is not var (_, time)) return;
        CloseTileGameActivity();
        var like = AppFacade.Instance.ConfigManager.GetTileOpenConfigs().FirstOrDefault(week => week.PlayMode == playMode);
        // Another id, so that the usual game begins anew afterwards.
        Open(new() { Id = -2 - playMode, PlayMode = playMode, IsNewMap = 1, AutoFinish = like?.AutoFinish ?? 0 }, time);
    }

    private void TryOpenTileGameActivity()
    {
        // Whoever is still among the games of the week before goes on in peace.
        if (TileGameActivity is null && Stage.Scenes.Active != SceneNames.Tile && FindWeek() is var (week, time)) Open(week, time);
    }

    private (TileOpenConfig_Data Week, TimeComponent Time)? FindWeek()
    {
        foreach (var row in AppFacade.Instance.ConfigManager.GetTileOpenConfigs())
            if (new TimeComponent(row.OpenTime, row.EndTime, LeastSeconds) is var time && time.IsInStartupTime(ServerTime)) return (row, time);
        return null;
    }

    private void Open(TileOpenConfig_Data row, TimeComponent time)
    {
        TileGameActivity = new(row) { Time = time };
        EventController.Notify(openActivityEvents.GetValueOrDefault(ActivityType.TileGame), TileGameActivity, static (call, activity) => call(activity));
    }

    private void CloseTileGameActivity()
    {
        if (TileGameActivity is not { } over) return;
        EventController.Notify(closeActivityEvents.GetValueOrDefault(ActivityType.TileGame), over.Id, static (call, id) => call(id));
        TileGameActivity = null;
    }
}
