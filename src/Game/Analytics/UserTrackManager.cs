using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>
/// Reports the milestones of the table <see cref="UserTrackConfig"/>: levels won, hints or coins used, and income from ads. The player's
/// progress towards them is stored.
/// </summary>
public sealed class UserTrackManager : Component
{
    private enum CommonOutputEventType { AD_ECPM = 1, FirstFinishLevel = 3, UsePropCount = 4 }

    private const string InstallTimeKey = "UTPrefKey_Install_App_Local_Tick";
    /// <summary>The version with which the player has started, as a number without dots. It is 0 for players who started before it was stored.</summary>
    private const string UserTagKey = "UTPreKey_UserTag";
    private const string UsedPropsKey = "UTPreKey_UseProps", AdIncomeKey = "UTPreKey_AdEcpm";
    /// <summary>Reported incomes from this value on are considered wrong, and ignored.</summary>
    private const int InvalidEcpm = 1000;

    private readonly List<UserTrackConfig_Data> rows = [];
    /// <summary>When the game was installed, in seconds.</summary>
    private long installTick;

    private static long NowSeconds => Stage.Clock.Now.Ticks / TimeSpan.TicksPerSecond;

    public void StartTrack()
    {
        installTick = UPlayerPrefs.GetLong(InstallTimeKey, 0);
        if (installTick == 0)
        {
            installTick = NowSeconds;
            UPlayerPrefs.SetLong(InstallTimeKey, installTick);
        }
        if (Data.LevelData.IsFirstUnlockedLevel() && !UPlayerPrefs.HasKey(UserTagKey))
            UPlayerPrefs.SetInt(UserTagKey, XUtils.TryParseInt(PlatformUtil.GetVersionName().Replace(".", "")));
        var userTag = UPlayerPrefs.GetInt(UserTagKey);
        RegistEvents();
        var allRows = ReportDataManager.Load<UserTrackConfig>(Const.LocalUserTrackConfig)?.dataList ?? [];
        rows.AddRange(allRows.Where(row => row.AndUserTag <= userTag && row.ServiceMask != 0));
    }

    protected override void OnDestroy() => UnRegistEvents();

    private void RegistEvents()
    {
        EventDispatcher.AddEventListener<int, float>(GlobalEvents.GEWatched_Ad, OnWatchAdEcpm);
        EventDispatcher.AddEventListener<LevelData.GameMode, int>(GlobalEvents.GECompleteNewLevel, OnFinishedLevel);
        EventDispatcher.AddEventListener<UsePropInfo>(GlobalEvents.GEUseProp, OnUseProp);
        Data.CurrencyData.OnDeBalanced += OnUseGold;
    }

    private void UnRegistEvents()
    {
        if (Data.OrNull() is { } data) data.CurrencyData.OnDeBalanced -= OnUseGold;
    }

    private IEnumerable<UserTrackConfig_Data> GetRows(CommonOutputEventType type) => rows.Where(row => row.EventType == (int)type);

    private bool IsInTime(UserTrackConfig_Data row) => NowSeconds - installTick < row.MaxHours * 3600L;

    private void OnFinishedLevel(LevelData.GameMode mode, int level)
    {
        if (mode != LevelData.GameMode.Classic) return;
        foreach (var row in GetRows(CommonOutputEventType.FirstFinishLevel).Where(row => row.TargetValue == level && IsInTime(row))) Send(row);
    }

    private void OnUseGold(int coins) => OnUseProp(new(PropId.Coin, 0, coins));

    private void OnUseProp(UsePropInfo used)
    {
        var counts = UPlayerPrefs.GetObject<UsePropEvent>(UsedPropsKey, new());
        var before = counts.GetCount(used.propId);
        counts.Add(used);
        counts.occurTime = NowSeconds;
        UPlayerPrefs.SetObject(UsedPropsKey, counts);
        var now = counts.GetCount(used.propId);
        foreach (var row in GetRows(CommonOutputEventType.UsePropCount))
        {
            if (row.Property == $"{(int)used.propId}" && before < row.TargetValue && row.TargetValue <= now && IsInTime(row)) Send(row);
        }
    }

    /// <summary>
    /// Adds the income from an ad, and reports each row whose target the sum has reached. The target is then subtracted from the sum, so a row is
    /// reported again and again.
    /// </summary>
    private void OnWatchAdEcpm(int adType, float ecpm)
    {
        if (ecpm >= InvalidEcpm) return;
        var income = UPlayerPrefs.GetObject<AdEcpmEvent>(AdIncomeKey, new());
        foreach (var group in GetRows(CommonOutputEventType.AD_ECPM).Where(static row => row.TargetValue > 0).GroupBy(static row => row.TargetValue))
        {
            var progress = income.ecpmProgresses.Find(progress => progress.target == group.Key);
            if (progress is null)
            {
                progress = new() { target = group.Key };
                income.ecpmProgresses.Add(progress);
            }
            progress.cur += ecpm;
            var value = KeyValuePair.Create("value", JsonConvert.ToString((double)(group.Key / 1000f)));
            while (progress.cur >= progress.target)
            {
                foreach (var row in group) Send(row, value, KeyValuePair.Create("currency", "USD"));
                progress.cur -= progress.target;
            }
        }
        income.occurTime = NowSeconds;
        UPlayerPrefs.SetObject(AdIncomeKey, income);
    }

    private static void Send(UserTrackConfig_Data row, params KeyValuePair<string, string>[] values) =>
        GameAnalytics.LogEventWithPlatform(row.EventName, values, row.ServiceMask);

    // The names of the following types' fields are stored.

    private sealed class UsePropEvent
    {
        public int type = 8;
        public long occurTime;
        public int paidPropCoinTotal, usePaidPropTimes, useFreePropTimes, useHint1Times, useHint2Times, useHint3Times;

        public int GetCount(PropId kind) => kind switch
        {
            PropId.Coin => paidPropCoinTotal,
            PropId.Hint1 => useHint1Times,
            PropId.Hint2 => useHint2Times,
            PropId.Hint3 => useHint3Times,
            _ => 0,
        };

        public void Add(UsePropInfo used)
        {
            if (used.propId == PropId.Coin) paidPropCoinTotal += used.count;
            else if (used.spendCoin < 1) useFreePropTimes++;
            else usePaidPropTimes++;
            if (used.propId == PropId.Hint1) useHint1Times++;
            else if (used.propId == PropId.Hint2) useHint2Times++;
            else if (used.propId == PropId.Hint3) useHint3Times++;
        }
    }

    private sealed class AdEcpmEvent
    {
        public int type = 11;
        public long occurTime;
        public List<EcpmProgress> ecpmProgresses = [];
    }

    private sealed class EcpmProgress
    {
        public float target, cur;
    }
}
