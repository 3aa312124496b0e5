using Quillet.Service;

namespace Quillet.Game;

/// <summary>Downloads the activities that the map shows. Activities are goals with a time limit, and the service sends new ones.</summary>
public static class ActivityConfigLoader
{
    private const int TimeoutSeconds = 3;

    /// <summary>
    /// The game begins a new day this number of seconds after midnight. Otherwise the service could still send yesterday's activities, because its clock can
    /// be a little slow.
    /// </summary>
    private const int DayStartDelay = 3;

    /// <summary>The day on which the activities were last received.</summary>
    private static readonly PerStage<DateTime> LoadedDayPerStage = new();

    /// <summary>The current date in UTC, by the server's clock. It changes <see cref="DayStartDelay"/> seconds after midnight.</summary>
    public static DateTime ServerToday => Stage.Clock.ServerNow.UtcDateTime.AddSeconds(-DayStartDelay).Date;

    /// <param name="kinds">The kinds of activities that the map can show.</param>
    /// <param name="onCompleted">Called when the service has responded or the request has failed.</param>
    public static void Load(IReadOnlyCollection<ActivityEnum> kinds, Action? onCompleted = null)
    {
        var request = new Request($"{Const.ActivityConfigUrl}?kinds={string.Join(',', kinds)}") { TimeoutSeconds = TimeoutSeconds };
        Game.ServiceClient.Send<DataResponse<ActivityData>>(request, response =>
        {
            Apply(response.data);
            onCompleted?.Invoke();
        }, error =>
        {
            KeelLog.Log.Info($"Loading the map activities failed: {error}");
            onCompleted?.Invoke();
        });
    }

    /// <summary>Loads new activities and holiday tasks once a day. Players who leave the game open for days get them as well.</summary>
    public static void LoadOncePerDay(Action onCompleted)
    {
        AppFacade.Instance.GetEventQuestManager.HolidayQuestController?.LoadOncePerDay();
        if (LoadedDayPerStage.Value == ServerToday) onCompleted();
        else Load([.. MapActivityCanvas.DefaultPanelFactories.Keys], onCompleted);
    }

    /// <summary>Uses the activities that the service has sent, unless one of them is invalid.</summary>
    private static void Apply(ActivityData? received)
    {
        if (received?.Activities?.Values.All(IsValid) != true) return;
        LoadedDayPerStage.Value = ServerToday;
        Data.ProcessData.ActivityData = received;
        Data.CurrentActivityData.ChangeActivityData(received);
    }

    private static bool IsValid(ActivityItemData? activity) =>
        activity is { Start: not null, End: not null, Tags: not null, HasValidSteps: true };
}
