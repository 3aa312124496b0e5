using Newtonsoft.Json;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>Requests the current tournament from the server, and passes it on to the tournament's manager.</summary>
public static class RemoteConfigUtil
{
    /// <summary>The status code of a successful response.</summary>
    private const int Success = 200;

    public static void RequestAllActivityState()
    {
        var game = Data;
        AppFacade.Instance.GetDownloadManager.PostForm(Const.ActivityConfigUrl,
        [
            ("Level", game.LevelData.CurrentAbsUnlockLevel.ToString()),
            ("TotalLevel", game.LevelData.ClassicTotalLevelCount.ToString()),
            ("AppVer", PlatformUtil.GetVersionName()),
            ("AppId", Settings.PackageId),
            ("Country", PlatformUtil.GetNativeCountry()),
            ("IsWeekendRankStart", game.WeekendRankData.IsDuringRank.Value ? "1" : "0"),
        ], OnTournamentReceived, OnTournamentRequestFailed);
    }

    public static void OnTournamentReceived(string text, IReadOnlyDictionary<string, string> responseHeaders)
    {
        // "The configuration of the activities has been received"
        KeelLog.Log.Info("RequestAllActivityState获取活动配置成功：" + text);
        try
        {
            if (JsonConvert.DeserializeObject<ActivityResponse>(text) is { code: Success } response)
            {
                AppFacade.Instance.GetWeekendRankManager.OnActivityConfigLoaded(response.WeekendRank);
                EventDispatcher.TriggerEvent(GlobalEvents.RemoteActivityConfigLoaded);
            }
            else OnTournamentRequestFailed(text);
        }
        catch (JsonException error) { KeelLog.Log.Exception(error); }
    }

    private static void OnTournamentRequestFailed(string error)
    {
        // "The request for the configuration of the activities has failed"
        KeelLog.Log.Info("RequestAllActivityState获取活动配置失败：" + error);
    }
}
