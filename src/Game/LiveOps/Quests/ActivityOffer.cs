using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>Asks the service for the activities and the holiday of these days.</summary>
public static class ActivityOffer
{
    private static readonly PerStage<DateTime> answered = new();

    private static DataManager Data => AppFacade.Instance.GetDataManager;

    /// <param name="kinds">Those that the map can show.</param>
    public static void Ask(IReadOnlyCollection<ActivityEnum> kinds)
    {
        if (kinds.Count == 0) return;
        AppFacade.Instance.GetDownloadManager.GetString($"{Const.ActivityConfigUrl}?kinds={string.Join(',', kinds)}",
            static (text, _) => Take(text), static error => KeelLog.Log.Info($"No activities: {error}"));
    }

    /// <summary>Once on each day, so that a game that stays open finds the new week.</summary>
    public static void AskAgain()
    {
        if (answered.Value == Today) return;
        Ask([.. MapActivityCanvas.Panels.Keys]);
        AppFacade.Instance.GetEventQuestManager.HolidayQuestController?.LoadConfig();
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
