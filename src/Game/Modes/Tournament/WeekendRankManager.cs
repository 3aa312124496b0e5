using Newtonsoft.Json.Linq;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// Controls the weekly tournament. The service decides when a tournament begins and ends, and ranks the players. <see cref="WeekendRankData"/> stores what
/// the game knows about it.
/// </summary>
public sealed partial class WeekendRankManager : Component
{
    /// <summary>The id of the tournament that the service has named last.</summary>
    private int configuredRankId;

    /// <summary>Whether a tester simulates a tournament of one hour, whatever the service says.</summary>
    public bool isGmOpen { get; set; }

    public static string DeviceId => DataSyncManager.DeviceId;

    private static WeekendRankData State => Data.WeekendRankData;

    protected override void OnCreate()
    {
        EventDispatcher.AddEventListener(GlobalEvents.SceneChanged, OnSceneChanged);
        EventDispatcher.AddEventListener(GlobalEvents.FaceBookUserInfoLoaded, OnFaceBookUserInfoLoaded);
        TournamentProfile.ChooseIfMissing();
        if (!State.IsDuringRank.Value) return;
        // The tournament's button on the map shows the player's rank.
        UpdateOwnRank();
        StartCoroutine(RunClock());
    }

    public void OnStartApp()
    {
        RequestConfig();
        RequestRanking();
    }

    private void OnFaceBookUserInfoLoaded()
    {
        RequestRanking();
        TournamentProfile.UseAccount();
    }

    public void logInfo(string text) => KeelLog.Log.Info("##WeekRank## " + text);

    public void ReportWeekRankEnd(JObject? record) { }
    public void ReportWeekRankGiftClaimed() { }

    // ---- the service's configuration ----

    /// <summary>Requests the tournament's state from the service.</summary>
    public void RequestConfig()
    {
        // "Requesting the tournament's configuration"
        logInfo("请求锦标赛配置");
        RemoteConfigUtil.RequestAllActivityState();
    }

    public void OnActivityConfigLoaded(WeekendRank? config)
    {
        if (isGmOpen) config = CreateTestConfig();
        if (config is not { RankId: > 0 })
        {
            // The service has no tournament for this player. If one was announced before, it is cancelled.
            State.BeginTime.Value = DateTime.MinValue;
            return;
        }
        // "Received the tournament's configuration"
        logInfo("锦标赛配置获取成功");
        UpdateTimes(config);
        State.NextRankType.Value = config.NextType;
        ApplyConfig(config);
        if (State.RankId.Value == config.RankId)
        {
            State.RankType.Value = config.RankType;
            State.IsDuringRank.Value = config.IsStart;
        }
        AppFacade.Instance.GetLocalNotificationManager.SendWeekendRankNotification();
    }

    private static WeekendRank CreateTestConfig() => new()
    {
        IsStart = true, RankId = Stage.Random.Between(1, 300), RankType = WeekendRankData.SuperType,
        EndDateTime = new DateTimeOffset(Stage.Clock.UtcNow.AddHours(1).UtcDateTime).ToUnixTimeMilliseconds(),
        CountDown = 3600, NextType = WeekendRankData.SuperType, NextTime = 388299,
    };

    /// <summary>Stores when the current tournament ends or the next one begins, by the computer's clock.</summary>
    private void UpdateTimes(WeekendRank config)
    {
        if (config.IsStart)
        {
            // "Tournament open, ID, end time", and then the end time by the local clock
            logInfo($"锦标赛开启，ID={config.RankId} 结束时间{XUtils.TimeStampToDateTime(config.EndDateTime)}");
            State.BeginTime.Value = DateTime.MinValue;
            State.EndTime.Value = GetTimeIn(config.CountDown);
            logInfo($"锦标赛开启，ID={config.RankId} local结束时间{State.EndTime.Value}");
        }
        else
        {
            // "Tournament not open"
            logInfo($"锦标赛未开启，ID={config.RankId}");
            // Players who have won all levels can't earn stars, so no tournament is announced to them.
            State.BeginTime.Value = Data.LevelData.HasPassAllLevel() ? DateTime.MinValue : GetTimeIn(config.NextTime);
        }
    }

    /// <summary>Returns the local time in this many seconds from now.</summary>
    private static DateTime GetTimeIn(long seconds) => XUtils.GetTimeAgo(TimeSpan.FromSeconds(-seconds));

    /// <summary>
    /// Starts, ends, resumes or resets a tournament, depending on the service's configuration. A new tournament only starts when the player has finished the
    /// previous one.
    /// </summary>
    private void ApplyConfig(WeekendRank config)
    {
        configuredRankId = config.RankId;
        // The player's room is known, but not the tournament to which it belongs. The game assumes the current tournament. If that is wrong, the service
        // rejects it later.
        if (State is { RankId.Value: 0, RoomId.Value: not 0 }) State.RankId.Value = config.RankId;
        if (State.PreviousStanding.Value is { } standing && standing.RankId == config.RankId) ResumeTournament(standing);
        if (State.RankId.Value != config.RankId) ReplaceTournament(config);
        else if (State.IsDuringRank.Value && !config.IsStart)
        {
            if (State.RoomId.Value != 0) EndTournament("RequestConfig");
            else DropTournament("NotUploadBeforeFinish");
        }
        else if (!State.IsDuringRank.Value && config.IsStart)
        {
            State.IsDuringRank.Value = true;
            State.FinalRankList.Value = null;
            // DropTournament marks the reward as claimed. But a player without a room hasn't received any reward yet.
            if (State.RoomId.Value == 0) State.IsRewardClaimed.Value = false;
            OnStateChanged();
            StartCoroutine(RunClock());
        }
    }

    /// <summary>Starts the tournament that the service has named, if the player has finished the previous one and can take part.</summary>
    private void ReplaceTournament(WeekendRank config)
    {
        if (IsUnsettled)
        {
            Settle();
            return;
        }
        var canEarnStars = !Data.LevelData.HasPassAllLevel();
        if (config.IsStart && canEarnStars)
        {
            State.RankType.Value = config.RankType;
            State.RankId.Value = config.RankId;
            StartTournament();
        }
        else DropTournament($"ConfigNotMatch {config.RankId} RankType {config.RankType}");
    }

    /// <summary>
    /// Whether the player takes part in a tournament that isn't finished yet: it is still running, or the player still has to see the result or claim the
    /// reward.
    /// </summary>
    private bool IsUnsettled => State.RoomId.Value != 0
        && (State.IsDuringRank.Value || !State.IsDone.Value
            || (!State.IsRewardClaimed.Value && GetFinalRankList() is not null && GetRewardCoin() > 0));

    /// <summary>Ends the tournament if it is still running. If it has already ended, requests its result.</summary>
    private void Settle()
    {
        if (State.IsDuringRank.Value) EndTournament("NextRank");
        else if (State.FinalRankList.Value is null) RefreshRankList();
    }

    // ---- starting and ending a tournament ----

    private void StartTournament()
    {
        // "New tournament started"
        logInfo($"新锦标赛开启 id={State.RankId.Value} RankType {State.RankType.Value}");
        State.IsDuringRank.Value = true;
        State.IsDone.Value = false;
        State.IsRewardClaimed.Value = false;
        State.ShowNewRankGuide.Value = true;
        ResetStanding();
        OnStateChanged();
        StartCoroutine(RunClock());
        RequestRanking();
    }

    /// <summary>
    /// Ends the current tournament. If a tournament is resumed after its end, it ends a second time. <see cref="WeekendRankData.IsRewardClaimed"/> isn't
    /// changed here, so that the player gets the reward only once.
    /// </summary>
    private void EndTournament(string reason)
    {
        // "Present tournament ended"
        logInfo($"当前锦标赛结束 id={State.RankId.Value}");
        State.IsDuringRank.Value = false;
        State.IsDone.Value = false;
        OnStateChanged();
        if (State.FinalRankList.Value is null) RefreshRankList();
        ReportDataManager.WeekRankEnd(reason);
    }

    /// <summary>Removes the current tournament without a result or a reward.</summary>
    private void DropTournament(string reason)
    {
        // "Resetting the tournament's data"
        logInfo("重置锦标赛数据");
        SaveReplacedStanding();
        State.IsDuringRank.Value = false;
        State.IsDone.Value = true;
        State.IsRewardClaimed.Value = true;
        ResetStanding();
        OnStateChanged();
        ReportDataManager.WeekRankReset(reason);
    }

    /// <summary>
    /// Continues an earlier tournament because the service has named it again. If it is already over, <see cref="ApplyConfig"/> ends it next.
    /// </summary>
    private void ResumeTournament(Standing standing)
    {
        State.PreviousStanding.Value = null;
        SaveReplacedStanding();
        ResetStanding();
        State.RestoreStanding(standing);
        State.IsDuringRank.Value = true;
        State.IsDone.Value = false;
        OnStateChanged();
        StartCoroutine(RunClock());
        RequestRanking();
    }

    /// <summary>
    /// Stores the player's stars and room when the service names another tournament. This may be an error, for example because of a wrong clock. If the service
    /// then names the old tournament again, the player can continue it.
    /// </summary>
    private void SaveReplacedStanding()
    {
        if (configuredRankId != State.RankId.Value) State.SaveStanding();
    }

    private void ResetStanding()
    {
        State.ClearStanding();
        ranking.Clear();
    }

    /// <summary>Called when a tournament has started, ended or changed. Resets the stars of the current level and notifies other code.</summary>
    private static void OnStateChanged()
    {
        Data.LevelData.LevelProgressStar.Value = 0;
        EventDispatcher.TriggerEvent(GlobalEvents.WeekendRankStateChanged);
    }
}
