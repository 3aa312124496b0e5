namespace Quillet.Game;

/// <summary>
/// Updates the map's activities from the server's time: which of them are open, and which rewards the player hasn't received yet. It also
/// shows the pop-up that greets the player on the map. It isn't a button, whatever its name says.
/// </summary>
public sealed class MapSlideButton : Component
{
    private Coroutine? popupRoutine;

    public required MapActivityCanvas mapActivityCanvas { get; init; }

    /// <summary>Tests set pop-ups of their own.</summary>
    public IReadOnlyList<ArrivalPopup> Popups { get; init; } = ArrivalPopups.All;

    private static CurrentActivityData Activities => Data.CurrentActivityData;
    private static bool AreActivitiesEnabled => ConsoleManager.Instance is { OpenActivity: true };

    // ---- the server's time ----

    /// <summary>Requests the server's time, which some pop-ups need, and then shows the next pop-up.</summary>
    public void MapslideGetTime() => RequestServerTime(ShowPopupWhenFree);

    /// <summary>Requests the server's time and then opens the panel of an activity whose reward the player hasn't received yet.</summary>
    public void ShowMapslideRewardPanel() => RequestServerTime(() => StartCoroutine(ShowReward()));

    /// <param name="onDone">Called after the activities are up to date, even if the request failed.</param>
    /// <param name="reportsFailure">Whether the player is told when the request fails.</param>
    private void RequestServerTime(Action? onDone = null, bool reportsFailure = false) =>
        XUtils.RequestServerTime(time => OnServerTimeResponse(time, onDone, reportsFailure), _ => OnServerTimeResponse(null, onDone, reportsFailure));

    /// <param name="time">Null if the request failed.</param>
    private void OnServerTimeResponse(DateTimeOffset? time, Action? onDone, bool reportsFailure)
    {
        // The player may have left the map before the response.
        if (!this.Exists()) return;
        SetServerTimeReachable(time is not null);
        if (time is not null)
        {
            Activities.ServerTimeSynchroed = true;
            Data.BigActivitysdata.OnServerTimeReceived();
        }
        else if (reportsFailure) MapSidebar.ShowOfflineMessage();
        ActivityConfigLoader.LoadOncePerDay(() => OnActivitiesLoaded(onDone));
    }

    private void OnActivitiesLoaded(Action? onDone)
    {
        if (!this.Exists()) return;
        NotifyActivitiesChanged();
        onDone?.Invoke();
    }

    private static void SetServerTimeReachable(bool isReachable)
    {
        SceneComponents.Find<MapSidebar>()?.ServerTimeReachable(isReachable);
        Data.ProcessData.TimeServerReachAble = isReachable;
        if (!isReachable) ReportDataManager.PlayerTimeUnReach();
    }

    /// <summary>Opens the panel of one activity. If others have rewards too, they wait until the next visit to the map.</summary>
    private IEnumerator<Wait> ShowReward()
    {
        // The player may have opened a tab or a dialog since the request.
        yield return Wait.Until(IsFree);
        var rewarding = Activities.ActivityData.Activities.Values.FirstOrDefault(static activity => activity.UnclaimedSteps.Any());
        if (rewarding is null) yield break;
        if (Enum.TryParse<ActivityEnum>(rewarding.activityType, out var kind)) mapActivityCanvas.ShowPanel(kind, isAutomatic: true);
    }

    // ---- open activities ----

    /// <summary>Notifies the buttons and rows of all activities that something may have changed.</summary>
    private static void NotifyActivitiesChanged() => EventDispatcher.TriggerEvent(GlobalEvents.MapSliderButtonFlushedButtons);

    private IEnumerator<Wait> WatchActivities()
    {
        while (true)
        {
            yield return Wait.Seconds(1);
            if (Activities.HandleValidActivitys()) NotifyActivitiesChanged();
        }
    }

    // ---- pop-ups ----

    /// <summary>Shows the one pop-up of this visit to the map as soon as nothing else is open.</summary>
    public void ShowPopupWhenFree()
    {
        if (popupRoutine is null or { IsDone: true }) popupRoutine = StartCoroutine(ShowPopup());
    }

    /// <summary>Shows the result of a tournament if it arrives while the player is on the map. If the daily gift is due, the result follows after it.</summary>
    private void OnTournamentChanged()
    {
        if (!Data.sliderData.GetDailySignMustShow()) ShowPopupWhenFree();
    }

    private IEnumerator<Wait> ShowPopup()
    {
        yield return Wait.Until(IsFree);
        ArrivalPopups.TryShowFirst(Popups);
    }

    /// <summary>Whether nothing lies over the map and no guide is running or about to start.</summary>
    private bool IsFree()
    {
        if (DialogController.Instance?.Current is not null || StaticUI.Instance.HasSomethingShow()) return false;
        if (mapActivityCanvas.isShowing || SceneComponents.Find<MapSidebar>() is { OpenTab: >= 0 }) return false;
        if (AppFacade.Instance.GetSceneLoadManager.IsChangingScene || ArrivalPopups.MustWait) return false;
        // The notice would cover the panel's title.
        return HolidayQuestNotice.Instance is not { IsShowingAtTop: true };
    }

    // ---- events ----

    protected override void OnStart()
    {
        if (!AreActivitiesEnabled) return;
        EventDispatcher.AddEventListener(GlobalEvents.ClaimCoinDialogClose, ShowMapslideRewardPanel);
        EventDispatcher.AddEventListener(GlobalEvents.WeekendRankStateChanged, OnTournamentChanged);
        NotifyActivitiesChanged();
        // Showing a pop-up also requests the server's time, but a player who comes to the map with a guide doesn't see any.
        RequestServerTime();
        StartCoroutine(WatchActivities());
    }

    protected override void OnFocus(bool focused)
    {
        if (focused && Activities.ActivitysNum > 0) RequestServerTime(reportsFailure: true);
    }
}
