using Quillet.Service;

namespace Quillet.Game;

/// <summary>Asks the service for the activities and the holiday of these days.</summary>
public static class ActivityConfigLoader
{
    private static readonly PerStage<DateTime> answered = new();

    private const int AnswerTime = 3, Late = 3;

    /// <param name="kinds">Those that the map can show.</param>
    /// <param name="then">Called when an answer is there, or none will be.</param>
    public static void Load(IReadOnlyCollection<ActivityEnum> kinds, Action? then = null) =>
        Game.ServiceClient.Send<DataResponse<ActivityData>>(new Request($"{Const.ActivityConfigUrl}?kinds={string.Join(',', kinds)}") { TimeOut = AnswerTime }, reply =>
        {
            Take(reply.data);
            then?.Invoke();
        }, error =>
        {
            KeelLog.Log.Info($"No activities: {error}");
            then?.Invoke();
        });

    /// <summary>Once on each day, so that a game that stays open finds the new week.</summary>
    public static void LoadOncePerDay(Action then)
    {
        AppFacade.Instance.GetEventQuestManager.HolidayQuestController?.LoadOncePerDay();
        if (answered.Value == ServerToday) then();
        else Load([.. MapActivityCanvas.Panels.Keys], then);
    }

    /// <summary>It begins a little late, since the service's own clock can be behind.</summary>
    public static DateTime ServerToday => Stage.Clock.ServerNow.UtcDateTime.AddSeconds(-Late).Date;

    private static void Take(ActivityData? offered)
    {
        if (offered?.activitys?.Values.All(IsWhole) != true) return;
        answered.Value = ServerToday;
        Data.ProcessData.ActivityData = offered;
        Data.CurrentActivityData.ChangeActivityData(offered);
    }

    private static bool IsWhole(ActivityItemData? activity) => activity is { Start: not null, End: not null, Tags: not null, HasValidSteps: true };
}
