using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>Asks the service for the activities of these days.</summary>
public static class ActivityOffer
{
    /// <param name="kinds">Those that the map can show.</param>
    public static void Ask(IReadOnlyCollection<ActivityEnum> kinds)
    {
        if (kinds.Count == 0) return;
        AppFacade.Instance.GetDownloadManager.GetString($"{Const.ActivityConfigUrl}?kinds={string.Join(',', kinds)}",
            static (text, _) => Take(text), static error => KeelLog.Log.Info($"No activities: {error}"));
    }

    private static void Take(string text)
    {
        try
        {
            if (JsonConvert.DeserializeAnonymousType(text, new { data = default(ActivityData) })?.data is not { } offered) return;
            var data = Data;
            data.ProcessData.ActivityData = offered;
            data.CurrentActivityData.ChangeActivityData(offered);
        }
        catch (JsonException error) { KeelLog.Log.Exception(error); }
    }
}
