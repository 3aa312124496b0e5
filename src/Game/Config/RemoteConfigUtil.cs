using Newtonsoft.Json;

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
            ("AppId", Settings.Get("PackageId")),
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

    public static void OnRequestActivityError(string error) => KeelLog.Log.Warning("RequestAllActivityState获取活动配置失败：" + error);
}

public class BaseResponse
{
    public int code;
    public string message = "";
}

public sealed class ActivityResponse : BaseResponse
{
    public WeekendRank? WeekendRank;
}

/// <summary>The tournament as the server knows it.</summary>
public sealed class WeekendRank
{
    public bool IsStart;
    public int RankId;
    public int RankType;
    /// <summary>A stamp in seconds or in milliseconds.</summary>
    public long EndDateTime;
    /// <summary>Seconds to its end.</summary>
    public int CountDown;
    public int NextType;
    /// <summary>Seconds to the next start.</summary>
    public long NextTime;
}
