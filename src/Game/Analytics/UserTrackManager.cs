using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>
/// Reports when the player reaches a milestone: a number of won levels, of used hints or coins, or an income from ads. The table
/// <see cref="UserTrackConfig"/> contains the milestones.
/// </summary>
public sealed class UserTrackManager : Component
{
    /// <summary>The kinds of milestones. <see cref="UserTrackConfig_Data.EventType"/> contains these numbers.</summary>
    private enum TrackedEvent { AdIncome = 1, LevelWon = 3, PropsUsed = 4 }

    private const string InstallTimeKey = "UTPrefKey_Install_App_Local_Tick";

    /// <summary>
    /// The key of the version with which the player first started the game. It is stored as a number without dots, and is 0 if it is unknown.
    /// </summary>
    private const string StartVersionKey = "UTPreKey_UserTag";

    private const string UsedPropsKey = "UTPreKey_UseProps", AdIncomeKey = "UTPreKey_AdEcpm";

    /// <summary>An ad that reports this income or more is ignored, because such a value must be wrong.</summary>
    private const int InvalidEcpm = 1000;

    private readonly List<UserTrackConfig_Data> rows = [];

    /// <summary>When the game was installed, in seconds since the year 1.</summary>
    private long installSeconds;

    private static long NowSeconds => Stage.Clock.Now.Ticks / TimeSpan.TicksPerSecond;

    public void StartTrack()
    {
        installSeconds = GetInstallSeconds();
        var startVersion = GetStartVersion();
        RegisterEvents();
        var allRows = ReportDataManager.Load<UserTrackConfig>(Const.LocalUserTrackConfig)?.dataList ?? [];
        rows.AddRange(allRows.Where(row => row.AndUserTag <= startVersion && row.ServiceMask != 0));
    }

    protected override void OnDestroy()
    {
        if (Data.OrNull() is { } data) data.CurrencyData.OnDeBalanced -= OnUseCoins;
    }

    /// <summary>Returns the stored time of the installation. If there is none, stores the current time.</summary>
    private static long GetInstallSeconds()
    {
        var stored = UPlayerPrefs.GetLong(InstallTimeKey, 0);
        if (stored != 0) return stored;
        var now = NowSeconds;
        UPlayerPrefs.SetLong(InstallTimeKey, now);
        return now;
    }

    /// <summary>Returns the version with which the player first started the game. For new players, stores the current version.</summary>
    private static int GetStartVersion()
    {
        if (Data.LevelData.IsFirstUnlockedLevel() && !UPlayerPrefs.HasKey(StartVersionKey))
            UPlayerPrefs.SetInt(StartVersionKey, XUtils.TryParseInt(PlatformUtil.GetVersionName().Replace(".", "")));
        return UPlayerPrefs.GetInt(StartVersionKey);
    }

    private void RegisterEvents()
    {
        // The dispatcher drops these listeners when this component is destroyed.
        EventDispatcher.AddEventListener<int, float>(GlobalEvents.GEWatched_Ad, OnAdWatched);
        EventDispatcher.AddEventListener<LevelData.GameMode, int>(GlobalEvents.GECompleteNewLevel, OnLevelWon);
        EventDispatcher.AddEventListener<UsePropInfo>(GlobalEvents.GEUseProp, OnUseProp);
        Data.CurrencyData.OnDeBalanced += OnUseCoins;
    }

    private IEnumerable<UserTrackConfig_Data> GetRows(TrackedEvent type) => rows.Where(row => row.EventType == (int)type);

    private bool IsInTime(UserTrackConfig_Data row) => NowSeconds - installSeconds < row.MaxHours * TimeSpan.SecondsPerHour;

    private void OnLevelWon(LevelData.GameMode mode, int level)
    {
        if (mode != LevelData.GameMode.Classic) return;
        foreach (var row in GetRows(TrackedEvent.LevelWon).Where(row => row.TargetValue == level && IsInTime(row))) Send(row);
    }

    private void OnUseCoins(int coins) => OnUseProp(new(PropId.Coin, 0, coins));

    private void OnUseProp(UsePropInfo used)
    {
        var usedProps = UPlayerPrefs.GetObject<UsedProps>(UsedPropsKey, new());
        var before = usedProps.GetCount(used.propId);
        usedProps.Add(used);
        usedProps.occurTime = NowSeconds;
        UPlayerPrefs.SetObject(UsedPropsKey, usedProps);
        var now = usedProps.GetCount(used.propId);
        foreach (var row in GetRows(TrackedEvent.PropsUsed))
        {
            var isReached = before < row.TargetValue && row.TargetValue <= now;
            if (isReached && row.Property == $"{(int)used.propId}" && IsInTime(row)) Send(row);
        }
    }

    /// <summary>
    /// Adds the income from an ad to the progress towards each milestone, and reports the milestones that were reached. The progress towards a
    /// reached milestone then starts again, so the same milestone can be reported several times.
    /// </summary>
    private void OnAdWatched(int adType, float ecpm)
    {
        if (ecpm >= InvalidEcpm) return;
        var income = UPlayerPrefs.GetObject<AdIncome>(AdIncomeKey, new());
        var rowsByTarget = GetRows(TrackedEvent.AdIncome).Where(static row => row.TargetValue > 0).GroupBy(static row => row.TargetValue);
        foreach (var group in rowsByTarget)
        {
            var progress = income.GetProgress(group.Key);
            progress.cur += ecpm;
            while (progress.cur >= progress.target)
            {
                foreach (var row in group) SendAdIncome(row);
                progress.cur -= progress.target;
            }
        }
        income.occurTime = NowSeconds;
        UPlayerPrefs.SetObject(AdIncomeKey, income);
    }

    /// <summary>
    /// Reports that the player has reached an income from ads. The targets in the table are given per thousand impressions, like the incomes of ads. The
    /// actual income is therefore a thousandth of the target.
    /// </summary>
    private static void SendAdIncome(UserTrackConfig_Data row)
    {
        var dollars = row.TargetValue / 1000f;
        Send(row, KeyValuePair.Create("value", JsonConvert.ToString((double)dollars)), KeyValuePair.Create("currency", "USD"));
    }

    private static void Send(UserTrackConfig_Data row, params KeyValuePair<string, string>[] values) =>
        GameAnalytics.LogEventWithPlatform(row.EventName, values, row.ServiceMask);
}
