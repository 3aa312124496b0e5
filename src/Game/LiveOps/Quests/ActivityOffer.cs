using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>Asks the service for the activities and the holiday of these days.</summary>
public static class ActivityOffer
{
    private static readonly PerStage<DateTime> answered = new();

    private const float AnswerTime = 3;

    /// <param name="kinds">Those that the map can show.</param>
    /// <param name="then">Called when an answer is there, or none will be.</param>
    public static void Ask(IReadOnlyCollection<ActivityEnum> kinds, Action? then = null) =>
        AppFacade.Instance.GetDownloadManager.GetStringWithTimeOut($"{Const.ActivityConfigUrl}?kinds={string.Join(',', kinds)}", (text, _) =>
        {
            Take(text);
            then?.Invoke();
        }, error =>
        {
            KeelLog.Log.Info($"No activities: {error}");
            then?.Invoke();
        }, AnswerTime);

    /// <summary>Once on each day, so that a game that stays open finds the new week.</summary>
    public static void AskAgain(Action then)
    {
        if (answered.Value == Today)
        {
            then();
            return;
        }
        AppFacade.Instance.GetEventQuestManager.HolidayQuestController?.LoadConfig();
        Ask([.. MapActivityCanvas.Panels.Keys], then);
    }

    private static DateTime Today => Data.CurrentActivityData.ServerTime.UtcDateTime.Date;

    private static void Take(string text)
    {
        try
        {
            if (JsonConvert.DeserializeAnonymousType(text, new { data = default(ActivityData) })?.data is not { activitys: { } activities } offered
                || !activities.Values.All(IsWhole)) return;
            answered.Value = Today;
            Data.ProcessData.ActivityData = offered;
            Data.CurrentActivityData.ChangeActivityData(offered);
        }
        catch (JsonException error) { KeelLog.Log.Info($"No activities: {error.Message}"); }
    }

    private static bool IsWhole(ActivityItemData? activity) =>
        activity is { Start: not null, End: not null, Tags: not null, gearItems: [_, ..] gears, SelfProgress: not null } && gears.DistinctBy(static gear => gear.gearType).Count() == gears.Count;
}
