using Newtonsoft.Json;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>Asks the server whether a tournament runs, and tells the tournament's manager.</summary>
public static class RemoteConfigUtil
{
    private const int Success = 200;

    public static void RequestAllActivityState()
    {
        var data = Data;
        AppFacade.Instance.GetDownloadManager.PostForm(Const.ActivityConfigUrl,
        [
            ("Level", data.LevelData.CurrentAbsUnlockLevel.ToString()),
            ("TotalLevel", data.LevelData.ClassicTotalLevelCount.ToString()),
            ("AppVer", PlatformUtil.GetVersionName()),
            ("AppId", Settings.PackageId),
            ("Country", PlatformUtil.GetNativeCountry()),
            ("IsWeekendRankStart", data.WeekendRankData.IsDuringRank.Value ? "1" : "0"),
        ], OnRequestActivityCallBack, OnRequestActivityError);
    }

    public static void OnRequestActivityCallBack(string text, IReadOnlyDictionary<string, string> responseHeaders)
    {
        KeelLog.Log.Info("RequestAllActivityState获取活动配置成功：" + text);
        try
        {
            if (JsonConvert.DeserializeObject<ActivityResponse>(text) is { code: Success } response)
            {
                AppFacade.Instance.GetWeekendRankManager.OnActivityConfigLoaded(response.WeekendRank);
                EventDispatcher.TriggerEvent(GlobalEvents.RemoteActivityConfigLoaded);
            }
            else OnRequestActivityError(text);
        }
        catch (JsonException error) { KeelLog.Log.Exception(error); }
    }

    public static void OnRequestActivityError(string error) => KeelLog.Log.Info("RequestAllActivityState获取活动配置失败：" + error);
}
