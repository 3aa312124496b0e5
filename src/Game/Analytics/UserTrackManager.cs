using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>
/// Reports milestones that a table names: a level won, hints or coins used, ads of some worth watched. What was counted towards
/// them is stored.
/// </summary>
public sealed class UserTrackManager : Component
{
    private enum CommonOutputEventType { AD_ECPM = 1, FirstFinishLevel = 3, UsePropCount = 4 }

    private const string InstallTime = "UTPrefKey_Install_App_Local_Tick", UserTag = "UTPreKey_UserTag";
    private const string UsedProps = "UTPreKey_UseProps", WatchedAds = "UTPreKey_AdEcpm";
    private const int ImpossibleEcpm = 1000;

    private readonly List<UserTrackConfig_Data> rows = [];
    private long installTick;

    private static long Now => Stage.Clock.Now.Ticks / TimeSpan.TicksPerSecond;

    public void StartTrack()
    {
        installTick = UPlayerPrefs.GetLong(InstallTime, 0);
        if (installTick == 0) UPlayerPrefs.SetLong(InstallTime, installTick = Now);
        var level = Data.LevelData;
        if (level.IsFirstUnlockedLevel() && !UPlayerPrefs.HasKey(UserTag))
            UPlayerPrefs.SetInt(UserTag, XUtils.TryParseInt(PlatformUtil.GetVersionName().Replace(".", "")));
        var tag = UPlayerPrefs.GetInt(UserTag);
        RegistEvents();
        var all = ReportDataManager.Load<UserTrackConfig>(Const.LocalUserTrackConfig)?.dataList ?? [];
        rows.AddRange(all.Where(row => row.AndUserTag <= tag && row.Mask != 0));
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

    private IEnumerable<UserTrackConfig_Data> Of(CommonOutputEventType type) => rows.Where(row => row.EventType == (int)type);

    private bool InTime(UserTrackConfig_Data row) => Now - installTick < row.Hours * 3600L;

    private void OnFinishedLevel(LevelData.GameMode mode, int level)
    {
        if (mode != LevelData.GameMode.Classic) return;
        foreach (var row in Of(CommonOutputEventType.FirstFinishLevel).Where(row => row.TargetValue == level && InTime(row))) Send(row);
    }

    private void OnUseGold(int coins) => OnUseProp(new(PropId.Coin, 0, coins));

    private void OnUseProp(UsePropInfo used)
    {
        var counts = UPlayerPrefs.GetObject<UsePropEvent>(UsedProps, new());
        var before = counts.Of(used.propId);
        counts.Add(used);
        counts.occurTime = Now;
        UPlayerPrefs.SetObject(UsedProps, counts);
        var now = counts.Of(used.propId);
        foreach (var row in Of(CommonOutputEventType.UsePropCount))
        {
            if (row.Property == $"{(int)used.propId}" && before < row.TargetValue && row.TargetValue <= now && InTime(row)) Send(row);
        }
    }

    /// <summary>Whenever the ads seen are worth as much as a row asks for, it is reported, and the sum begins anew.</summary>
    private void OnWatchAdEcpm(int adType, float ecpm)
    {
        if (ecpm >= ImpossibleEcpm) return;
        var sums = UPlayerPrefs.GetObject<AdEcpmEvent>(WatchedAds, new());
        foreach (var target in Of(CommonOutputEventType.AD_ECPM).Where(static row => row.TargetValue > 0).GroupBy(static row => row.TargetValue))
        {
            if (sums.ecpmProgresses.Find(sum => sum.target == target.Key) is not { } sum) sums.ecpmProgresses.Add(sum = new() { target = target.Key });
            sum.cur += ecpm;
            var worth = KeyValuePair.Create("value", JsonConvert.ToString((double)(target.Key / 1000f)));
            for (; sum.cur >= sum.target; sum.cur -= sum.target)
                foreach (var row in target) Send(row, worth, KeyValuePair.Create("currency", "USD"));
        }
        sums.occurTime = Now;
        UPlayerPrefs.SetObject(WatchedAds, sums);
    }

    private static void Send(UserTrackConfig_Data row, params KeyValuePair<string, string>[] about) =>
        GameAnalytics.LogEventWithPlatform(row.EventName, about, row.Mask);

    // ---- what is stored ----

    private sealed class UsePropEvent
    {
        public int type = 8;
        public long occurTime;
        public int paidPropCoinTotal, usePaidPropTimes, useFreePropTimes, useHint1Times, useHint2Times, useHint3Times;

        public int Of(PropId kind) => kind switch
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
