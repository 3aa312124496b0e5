using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// Leads through the weekly tournament. The service says when one runs and how it ends, and ranks the players; what the game knows
/// of it stands in <see cref="WeekendRankData"/>.
/// </summary>
public sealed partial class WeekendRankManager : Component
{
    /// <summary>In letters.</summary>
    public const int UserNameMaxLen = 10;

    private const int Large = 1, Avatars = 50;

    /// <summary>The player in the list that was made last.</summary>
    private RankPlayer? curPlayer;
    private List<RankPlayer> localRank = [];
    /// <summary>The tournament that the service named last.</summary>
    private int announced;

    /// <summary>For testers: a tournament of an hour runs, whatever the service says.</summary>
    public bool isGmOpen { get; set; }

    public static string DeviceId => DataSyncManager.DeviceId;

    private static WeekendRankData localData => Data.WeekendRankData;

    /// <summary>Whether the player has taken part in a tournament and still has to see how it ended, or to get what it brings.</summary>
    private bool Owes => localData.RoomId.Value != 0
        && (localData.IsDuringRank.Value || !localData.IsDone.Value
            || (!localData.IsRewardClaimed.Value && GetFinalRankList() is not null && GetRewardCoin() > 0));

    public void OnStartApp()
    {
        RequestConfig();
        AskOthers();
    }

    /// <summary>Asks whether a tournament runs.</summary>
    public void RequestConfig()
    {
        logInfo("请求锦标赛配置");
        RemoteConfigUtil.RequestAllActivityState();
    }

    public void OnActivityConfigLoaded(WeekendRank? config)
    {
        if (isGmOpen) config = TestConfig();
        if (config is not { RankId: > 0 })
        {
            // None is for this player. One that was announced isn't waited for.
            localData.BeginTime.Value = DateTime.MinValue;
            return;
        }
        logInfo("锦标赛配置获取成功");
        if (config.IsStart)
        {
            logInfo($"锦标赛开启，ID={config.RankId} 结束时间{XUtils.TimeStampToDateTime(config.EndDateTime)}");
            localData.BeginTime.Value = DateTime.MinValue;
            localData.EndTime.Value = XUtils.GetTimeAgo(TimeSpan.FromSeconds(-config.CountDown));
            logInfo($"锦标赛开启，ID={config.RankId} local结束时间{localData.EndTime.Value}");
        }
        else
        {
            logInfo($"锦标赛未开启，ID={config.RankId}");
            // None is announced to who has won all levels.
            localData.BeginTime.Value = Data.LevelData.HasPassAllLevel() ? DateTime.MinValue : XUtils.GetTimeAgo(TimeSpan.FromSeconds(-config.NextTime));
        }
        localData.NextRankType.Value = config.NextType;
        FollowConfig(config);
        if (localData.RankId.Value == config.RankId) (localData.RankType.Value, localData.IsDuringRank.Value) = (config.RankType, config.IsStart);
        AppFacade.Instance.GetLocalNotificationManager.SendWeekendRankNotification();
    }

    public void StartNewRank()
    {
        logInfo($"新锦标赛开启 id={localData.RankId.Value} RankType {localData.RankType.Value}");
        localData.IsDuringRank.Value = true;
        (localData.IsDone.Value, localData.IsRewardClaimed.Value) = (false, false);
        localData.ShowNewRankGuide.Value = true;
        Forget();
        Changed();
        StartCoroutine(UpdateClockTime());
        AskOthers();
    }

    /// <summary>Its reward stays as it is: a tournament can end twice, and pays once.</summary>
    public void OnCurRankEnd()
    {
        logInfo($"当前锦标赛结束 id={localData.RankId.Value}");
        (localData.IsDuringRank.Value, localData.IsDone.Value) = (false, false);
        Changed();
        if (localData.FinalRankList.Value is null) RefreshRankList(null, null);
    }

    public void ResetRankData()
    {
        logInfo("重置锦标赛数据");
        PutAside();
        localData.IsDuringRank.Value = false;
        (localData.IsDone.Value, localData.IsRewardClaimed.Value) = (true, true);
        Forget();
        Changed();
    }

    public void ReportWeekRankEnd(Newtonsoft.Json.Linq.JObject? record) { }
    public void ReportWeekRankGiftClaimed() { }

    public void logInfo(string text) => KeelLog.Log.Info("##WeekRank## " + text);
    public void logError(string text) => KeelLog.Log.Error("##WeekRank## " + text);

    protected override void OnCreate()
    {
        EventDispatcher.AddEventListener(GlobalEvents.SceneChanged, OnSceneChanged);
        EventDispatcher.AddEventListener(GlobalEvents.FaceBookUserInfoLoaded, OnFaceBookUserInfoLoaded);
        Init();
    }

    private void Init()
    {
        if (string.IsNullOrEmpty(localData.UserName.Value)) localData.UserName.Value = RandomUserName();
        if (localData.HeadIndex.Value < 0) localData.HeadIndex.Value = RandomHeadIndex();
        if (!localData.IsDuringRank.Value) return;
        // The way in shows the player's rank from the first moment on.
        GetLocalRankList();
        StartCoroutine(UpdateClockTime());
    }

    /// <summary>
    /// Another tournament than the known one starts, or leaves nothing of that; the known one ends, or goes on after it had ended.
    /// What a tournament owes comes before the next one.
    /// </summary>
    private void FollowConfig(WeekendRank config)
    {
        announced = config.RankId;
        // A standing that has lost its number is that of the present one. If it isn't, the service will say so.
        if (localData is { RankId.Value: 0, RoomId.Value: not 0 }) localData.RankId.Value = config.RankId;
        if (localData.PreviousStanding.Value is { } aside && aside.RankId == config.RankId) TakeUp(aside);
        if (localData.RankId.Value != config.RankId)
        {
            if (Owes) Settle();
            // Who has won all levels could win no stars in it.
            else if (config.IsStart && !Data.LevelData.HasPassAllLevel())
            {
                (localData.RankType.Value, localData.RankId.Value) = (config.RankType, config.RankId);
                StartNewRank();
            }
            else Reset($"ConfigNotMatch {config.RankId} RankType {config.RankType}");
        }
        else if (localData.IsDuringRank.Value && !config.IsStart)
        {
            if (localData.RoomId.Value != 0) End("RequestConfig");
            else Reset("NotUploadBeforeFinish");
        }
        else if (!localData.IsDuringRank.Value && config.IsStart)
        {
            localData.IsDuringRank.Value = true;
            localData.FinalRankList.Value = null;
            Changed();
            StartCoroutine(UpdateClockTime());
        }
    }

    private void Settle()
    {
        if (localData.IsDuringRank.Value) End("NextRank");
        else if (localData.FinalRankList.Value is null) RefreshRankList(null, null);
    }

    /// <summary>The service speaks of another tournament: it may be right, or the clock may be wrong for a while.</summary>
    private void PutAside()
    {
        if (announced == localData.RankId.Value || (localData.RoomId.Value == 0 && localData.Star.Value == 0)) return;
        localData.PreviousStanding.Value = new(localData.RankId.Value, localData.RankType.Value, localData.RoomId.Value, localData.RoomerIndex.Value,
            localData.Star.Value, localData.IsRewardClaimed.Value);
    }

    /// <summary>The clock is right again. Whether this one still runs, the service has just said.</summary>
    private void TakeUp(Standing aside)
    {
        localData.PreviousStanding.Value = null;
        PutAside();
        Forget();
        (localData.RankId.Value, localData.RankType.Value, localData.RoomId.Value) = (aside.RankId, aside.RankType, aside.RoomId);
        (localData.RoomerIndex.Value, localData.Star.Value, localData.IsRewardClaimed.Value) = (aside.RoomerIndex, aside.Star, aside.IsRewardClaimed);
        (localData.IsDuringRank.Value, localData.IsDone.Value) = (true, false);
        Changed();
        StartCoroutine(UpdateClockTime());
        AskOthers();
    }

    private void End(string why)
    {
        OnCurRankEnd();
        ReportDataManager.WeekRankEnd(why);
    }

    private void Reset(string why)
    {
        ResetRankData();
        ReportDataManager.WeekRankReset(why);
    }

    private void Forget()
    {
        (localData.RoomId.Value, localData.RoomerIndex.Value, localData.Star.Value) = (0, "", 0);
        (localData.RankList.Value, localData.FinalRankList.Value) = ([], null);
        localData.UploadDataSuccess.Value = false;
        (curPlayer, localRank) = (null, []);
    }

    private static void Changed()
    {
        Data.LevelData.LevelProgressStar.Value = 0;
        EventDispatcher.TriggerEvent(GlobalEvents.WeekendRankStateChanged);
    }

    private static WeekendRank TestConfig() => new()
    {
        IsStart = true, RankId = Stage.Random.Between(1, 300), RankType = Large,
        EndDateTime = new DateTimeOffset(Stage.Clock.UtcNow.AddHours(1).UtcDateTime).ToUnixTimeMilliseconds(),
        CountDown = 3600, NextType = Large, NextTime = 388299,
    };
}
