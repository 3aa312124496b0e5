namespace Quillet.Game;

/// <summary>Keeps the activities on the map up to date. They depend on the server's time.</summary>
internal static class ActivityUpdate
{
    /// <summary>Requests the server's time and updates the activities.</summary>
    /// <param name="owner">A component of the map. If it no longer exists when a response arrives, the response is ignored.</param>
    /// <param name="onDone">Called when the activities are up to date, even if the request has failed.</param>
    /// <param name="reportsFailure">Whether a message tells the player that the request has failed.</param>
    public static void Request(Component owner, Action? onDone = null, bool reportsFailure = false)
    {
        XUtils.RequestServerTime(_ => OnResponse(isSuccess: true), _ => OnResponse(isSuccess: false));

        void OnResponse(bool isSuccess)
        {
            if (!owner.Exists()) return;
            SetServerTimeReachable(isSuccess);
            if (isSuccess)
            {
                Data.CurrentActivityData.ServerTimeSynchroed = true;
                Data.BigActivitysdata.OnServerTimeReceived();
            }
            else if (reportsFailure) MapSidebar.ShowOfflineMessage();
            ActivityConfigLoader.LoadOncePerDay(OnActivitiesLoaded);
        }

        void OnActivitiesLoaded()
        {
            if (!owner.Exists()) return;
            NotifyChanged();
            onDone?.Invoke();
        }
    }

    /// <summary>Raises the event on which all buttons and list rows for activities update themselves.</summary>
    public static void NotifyChanged() => EventDispatcher.TriggerEvent(GlobalEvents.MapSliderButtonFlushedButtons);

    private static void SetServerTimeReachable(bool isReachable)
    {
        SceneComponents.Find<MapSidebar>()?.ServerTimeReachable(isReachable);
        Data.ProcessData.TimeServerReachAble = isReachable;
        if (!isReachable) ReportDataManager.PlayerTimeUnReach();
    }
}
