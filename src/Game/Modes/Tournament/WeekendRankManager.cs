using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// Controls the weekly tournament. The service decides when one runs and how it ends, and ranks the players. The local state is in
/// <see cref="WeekendRankData"/>.
/// </summary>
public sealed partial class WeekendRankManager : Component
{
    /// <summary>The maximum length of a player's name, in characters.</summary>
    public const int UserNameMaxLen = 10;

    private const int SuperRankType = 1, AvatarCount = 50;

    /// <summary>The player's row in <see cref="localRank"/>.</summary>
    private RankPlayer? curPlayer;
    /// <summary>The ranking that was shown last, with the player's latest stars.</summary>
    private List<RankPlayer> localRank = [];
    /// <summary>The id of the tournament in the service's last configuration.</summary>
    private int configuredRankId;

    /// <summary>Lets testers simulate a running tournament of one hour, whatever the service says.</summary>
    public bool isGmOpen { get; set; }

    public static string DeviceId => DataSyncManager.DeviceId;

    private static WeekendRankData localData => Data.WeekendRankData;

    /// <summary>
    /// Whether the player has taken part in the known tournament and it isn't settled yet: it still runs, or its result hasn't been seen, or the reward
    /// hasn't been claimed.
    /// </summary>
    private bool IsUnsettled => localData.RoomId.Value != 0
        && (localData.IsDuringRank.Value || !localData.IsDone.Value
            || (!localData.IsRewardClaimed.Value && GetFinalRankList() is not null && GetRewardCoin() > 0));

    public void OnStartApp()
    {
        RequestConfig();
        RequestRanking();
    }

    /// <summary>Requests the state of the tournament, together with that of all other events.</summary>
    public void RequestConfig()
    {
        // "Requesting the tournament's configuration"
        logInfo("请求锦标赛配置");
        RemoteConfigUtil.RequestAllActivityState();
    }

    public void OnActivityConfigLoaded(WeekendRank? config)
    {
        if (isGmOpen) config = TestConfig();
        if (config is not { RankId: > 0 })
        {
            // There is no tournament for this player. The countdown to one that was announced before ends.
            localData.BeginTime.Value = DateTime.MinValue;
            return;
        }
        // "Received the tournament's configuration"
        logInfo("锦标赛配置获取成功");
        if (config.IsStart)
        {
            // "Tournament open, ID, end time", and then the end time by the local clock
            logInfo($"锦标赛开启，ID={config.RankId} 结束时间{XUtils.TimeStampToDateTime(config.EndDateTime)}");
            localData.BeginTime.Value = DateTime.MinValue;
            localData.EndTime.Value = XUtils.GetTimeAgo(TimeSpan.FromSeconds(-config.CountDown));
            logInfo($"锦标赛开启，ID={config.RankId} local结束时间{localData.EndTime.Value}");
        }
        else
        {
            // "Tournament not open"
            logInfo($"锦标赛未开启，ID={config.RankId}");
            // Players who have won all levels can't earn stars, so no tournament is announced to them.
            localData.BeginTime.Value = Data.LevelData.HasPassAllLevel() ? DateTime.MinValue : XUtils.GetTimeAgo(TimeSpan.FromSeconds(-config.NextTime));
        }
        localData.NextRankType.Value = config.NextType;
        ApplyConfig(config);
        if (localData.RankId.Value == config.RankId)
        {
            localData.RankType.Value = config.RankType;
            localData.IsDuringRank.Value = config.IsStart;
        }
        AppFacade.Instance.GetLocalNotificationManager.SendWeekendRankNotification();
    }

    public void StartNewRank()
    {
        // "New tournament started"
        logInfo($"新锦标赛开启 id={localData.RankId.Value} RankType {localData.RankType.Value}");
        localData.IsDuringRank.Value = true;
        localData.IsDone.Value = false;
        localData.IsRewardClaimed.Value = false;
        localData.ShowNewRankGuide.Value = true;
        ClearStanding();
        OnStateChanged();
        StartCoroutine(UpdateClockTime());
        RequestRanking();
    }

    /// <summary>
    /// Ends the present tournament. <see cref="WeekendRankData.IsRewardClaimed"/> isn't changed: a tournament that was resumed ends twice, but pays
    /// only once.
    /// </summary>
    public void OnCurRankEnd()
    {
        // "Present tournament ended"
        logInfo($"当前锦标赛结束 id={localData.RankId.Value}");
        localData.IsDuringRank.Value = false;
        localData.IsDone.Value = false;
        OnStateChanged();
        if (localData.FinalRankList.Value is null) RefreshRankList(null, null);
    }

    /// <summary>Drops the known tournament, without a result or a reward.</summary>
    public void ResetRankData()
    {
        // "Resetting the tournament's data"
        logInfo("重置锦标赛数据");
        SaveStanding();
        localData.IsDuringRank.Value = false;
        localData.IsDone.Value = true;
        localData.IsRewardClaimed.Value = true;
        ClearStanding();
        OnStateChanged();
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
        // Calculates the rank for the tournament's button on the map.
        GetLocalRankList();
        StartCoroutine(UpdateClockTime());
    }

    /// <summary>
    /// Starts, ends, resumes or resets a tournament, as the service's configuration requires. A new tournament only starts when the previous one is
    /// settled.
    /// </summary>
    private void ApplyConfig(WeekendRank config)
    {
        configuredRankId = config.RankId;
        // The stored standing has lost the id of its tournament. It is taken for the present one; if that is wrong, the service rejects it later.
        if (localData is { RankId.Value: 0, RoomId.Value: not 0 }) localData.RankId.Value = config.RankId;
        if (localData.PreviousStanding.Value is { } standing && standing.RankId == config.RankId) RestoreStanding(standing);
        if (localData.RankId.Value != config.RankId)
        {
            if (IsUnsettled) Settle();
            // Players who have won all levels can't earn stars.
            else if (config.IsStart && !Data.LevelData.HasPassAllLevel())
            {
                localData.RankType.Value = config.RankType;
                localData.RankId.Value = config.RankId;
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
            OnStateChanged();
            StartCoroutine(UpdateClockTime());
        }
    }

    /// <summary>Ends the known tournament, or requests its result.</summary>
    private void Settle()
    {
        if (localData.IsDuringRank.Value) End("NextRank");
        else if (localData.FinalRankList.Value is null) RefreshRankList(null, null);
    }

    /// <summary>
    /// Keeps the player's standing when the service names another tournament. If it only did so because a clock was wrong, it will name the known one
    /// again.
    /// </summary>
    private void SaveStanding()
    {
        var hasStanding = localData.RoomId.Value != 0 || localData.Star.Value != 0;
        if (configuredRankId == localData.RankId.Value || !hasStanding) return;
        localData.PreviousStanding.Value = new(localData.RankId.Value, localData.RankType.Value, localData.RoomId.Value, localData.RoomerIndex.Value,
            localData.Star.Value, localData.IsRewardClaimed.Value);
    }

    /// <summary>
    /// Resumes an earlier tournament that the service names again. It is treated as running; <see cref="ApplyConfig"/> then ends it if it is over.
    /// </summary>
    private void RestoreStanding(Standing standing)
    {
        localData.PreviousStanding.Value = null;
        SaveStanding();
        ClearStanding();
        localData.RankId.Value = standing.RankId;
        localData.RankType.Value = standing.RankType;
        localData.RoomId.Value = standing.RoomId;
        localData.RoomerIndex.Value = standing.RoomerIndex;
        localData.Star.Value = standing.Star;
        localData.IsRewardClaimed.Value = standing.IsRewardClaimed;
        localData.IsDuringRank.Value = true;
        localData.IsDone.Value = false;
        OnStateChanged();
        StartCoroutine(UpdateClockTime());
        RequestRanking();
    }

    private void End(string reason)
    {
        OnCurRankEnd();
        ReportDataManager.WeekRankEnd(reason);
    }

    private void Reset(string reason)
    {
        ResetRankData();
        ReportDataManager.WeekRankReset(reason);
    }

    private void ClearStanding()
    {
        localData.RoomId.Value = 0;
        localData.RoomerIndex.Value = "";
        localData.Star.Value = 0;
        localData.RankList.Value = [];
        localData.FinalRankList.Value = null;
        localData.UploadDataSuccess.Value = false;
        curPlayer = null;
        localRank = [];
    }

    /// <summary>Resets the stars of the level in play, and notifies listeners, when a tournament has started, ended or changed.</summary>
    private static void OnStateChanged()
    {
        Data.LevelData.LevelProgressStar.Value = 0;
        EventDispatcher.TriggerEvent(GlobalEvents.WeekendRankStateChanged);
    }

    private static WeekendRank TestConfig() => new()
    {
        IsStart = true, RankId = Stage.Random.Between(1, 300), RankType = SuperRankType,
        EndDateTime = new DateTimeOffset(Stage.Clock.UtcNow.AddHours(1).UtcDateTime).ToUnixTimeMilliseconds(),
        CountDown = 3600, NextType = SuperRankType, NextTime = 388299,
    };
}
