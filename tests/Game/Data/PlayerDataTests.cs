/*
 * Checks the rules behind the player's stored values: their keys and formats, limits on lives,
 * values that are decided or imported once, and the counting of days. Most tests set properties,
 * restart the game with its managers, and read the values again, so that they come from the store
 * and not from memory. Lives, their start times and the Halloween lives affect each other, so the
 * order of assignments is part of what is tested.
 */
namespace Quillet.Tests;

/// <summary>The player's general data: stored values, lives and days of play.</summary>
public class PlayerDataTests : DataTest
{
    /// <summary>
    /// Fetched anew at each use, so after a restart it belongs to the new data manager.
    /// </summary>
    private static PlayerData Data => Player.PlayerData;

    /// <summary>Per line a property, its value for a new player, and the key under which it is stored.</summary>
    private const string StoredProperties = """
        CompleteLevelPerDay|0|KZRplayer_complete_level_per_day
        LoginDays|-1|KZRplayer_login_days
        LoginConsecutiveDays|1|player_login_consecutive_days
        MaxLoginConsecutiveDays|1|player_max_login_consecutive_days
        OpenShopTimes|0|KZRinfo_playerOpenShopTimes
        ExtraProgress|0|KZRextra_progress
        LackCoinsClose|0|KZRLackCoinsClose
        InterAdShowTimes|0|ad_inter_display_count
        VideoTotalShowTimes|0|reward_video_total_showtimes
        VideoShowTimes|0|KZRshop_video_showtimes
        VideoShowFailTimes|0|reward_video_show_fail_count
        ButterflyVideoShowTimes|0|Butterfly_RewardVideo_ShowTimes
        HalloweenLifeVideoShowTimes|0|HalloweenLife_RewardVideo_ShowTimes
        PlaerOpenGameTimes|0|KZRPlayerOpenGameTimes
        Player_Language|0|KZRPlayer_Languages_info_word
        LifeCount|3|LifeCount
        HalloweenLifeCount|3|HalloweenLifeCount
        IsBuy|False|KZRbuy_item
        IsRemoveAd|False|KZRremove_ads
        RateGame|False|KZRrate_game
        Downloadbackground|False|KZRdownloadbackground
        FbLogined|False|KZRPlayerFaceBookLogined
        FbLoginGiftClaimed|False|KZRGetFacebookLoginGift
        MapDailyGuidIsShowed|False|KZRPlayerMapDailyGuidIsShowed
        IsSubscription|False|KZRPlayer_Subscription
        IapNetUrl||KZRIapNetUrl
        PlayerPreserve||KZRPlayerPreserve
        PlayerWordGroup|Default|KZRPlayerWordGroup
        NearLoginTime|01/01/1970 00:00:00|KZRInfo_playernearloginPayTime
        InstallAppTime|03/04/2026 12:00:00|KZRFirstInstallDay
        ResetVideoTime|01/01/1970 00:00:00|KZRResetRewardVideoTime
        DailySignClaimCount|0|KZRPlayerDailySignClaimCount
        LastDailySignClaimDate|01/01/1970 00:00:00|KZRPlayerLastDailySignClaimDate
        WrongWordVideoCloseTimesOneDay|0|WrongWord_RewardVideoDlg_CloseTimes
        WrongWordVideoTVTipShow|False|WrongWordVideoTVTipShow
        AdUserGroup||m_AdUserGroup
        IsButterflyStart|False|ButterflyStart
        IsButterflyHasNewUnlock|False|ButterflyHasNewUnlock
        ButterflyPlayersceneToMap|False|ButterflyPlayersceneToMap
        ReportedBaseData|False|BQReportedBaseData
        ReportedInitialValue|False|BQReportedInitialValue
        ReportedTagChangeValue|False|BQReportedTagChangeValue
        FaqReportFbbaseDataFBId||BQFBBaseDataFbId
        EconomicConfigData||EconomicConfigData
        IsUserSyncCloudData|False|IsUserSyncCloudData
        IsUserSyncDataDone|False|IsUserSyncDataDone
        Unlocked_ExtraWord|False|Unlock_ExtraWord
        RecoveryLifeStartTime|03/04/2026 12:00:00|LatestLifeTime
        RecoveryHalloweenLifeStartTime|03/04/2026 12:00:00|HalloweenLatestLifeTime
        InfinityLifeStartTime|12/31/9999 23:59:59|InfinityLifeStartTime
        """;

    /// <summary>The keys must not change, as the data of existing players is stored under them.</summary>
    [Fact]
    public void PropertiesAreStoredUnderTheirKnownKeys()
    {
        // An empty middle column gives an empty string, which is the initial value of texts such
        // as IapNetUrl.
        var rows = StoredProperties.Split('\n').Select(static row => row.Split('|')).ToArray();
        foreach (var (property, initialValue, key) in rows.Select(static row => (typeof(PlayerData).GetProperty(row[0])!, row[1], row[2])))
        {
            // The property's name is part of both tuples so that a failure shows which row is
            // wrong.
            Assert.Equal((property.Name, initialValue), (property.Name, $"{property.GetValue(Data)}"));
            var (value, stored) = GetSample(property.PropertyType);
            property.SetValue(Data, value);
            // The sample tells how to read the store: numbers and booleans are integers there,
            // with true as 1, while texts and dates are strings.
            Assert.Equal((key, stored), (key, stored is int ? Stage.Store.GetInt(key) : Stage.Store.GetText(key)));
        }
        RestartWithManagers();
        // All values are compared only after the restart, which also shows that no property has
        // overwritten another one's key and that no initial value has replaced a stored one.
        foreach (var property in rows.Select(static row => typeof(PlayerData).GetProperty(row[0])!))
            Assert.Equal((property.Name, GetSample(property.PropertyType).Value), (property.Name, property.GetValue(Data)));
    }

    [Theory]
    [InlineData(null, 30)]
    [InlineData("45.5", 45)]
    [InlineData("?", 30)]
    [InlineData("1E+300", 30)]
    public void InfiniteLivesLastWholeMinutes(string? stored, int minutes)
    {
        // The text holds minutes. 45.5 is cut to 45, while a missing text, one that isn't a
        // number, and one too large for a time span give the default of 30.
        if (stored is not null) UPlayerPrefs.SetString("InfinityLifeDuration", stored);
        Assert.Equal(minutes, Data.InfinityLifeDuration.TotalMinutes);
        Errors.Clear();
        Data.InfinityLifeDuration = TimeSpan.FromSeconds(90);
        // The fraction is kept in the store: 90 seconds are written as 1.5 minutes, although
        // reading gives whole minutes.
        Assert.Equal("1.5", UPlayerPrefs.GetString("InfinityLifeDuration"));
    }

    /// <summary>999 stands for infinite lives. Only setting 3 lives ends them.</summary>
    [Theory]
    [InlineData("2 5", 3)]
    [InlineData("2 -4", 0)]
    [InlineData("2 999", 999)]
    [InlineData("999 2", 999)]
    [InlineData("999 0", 999)]
    [InlineData("999 3", 3)]
    [InlineData("999 3 1", 1)]
    public void LivesAreLimitedAndInfiniteLivesEndOnlyWithThree(string settings, int expected)
    {
        // The numbers are assigned one after the other. 5 is limited to 3 and -4 to 0. After 999,
        // both 2 and 0 are ignored, but 3 ends the infinite lives, so that a following 1 counts
        // again.
        foreach (var lives in settings.Split(' ')) Data.LifeCount = int.Parse(lives);
        RestartWithManagers();
        Assert.Equal(expected, Data.LifeCount);
        // Without infinite lives the start time is at the end of the year 9999. A start less than
        // a year ahead therefore means that they are running.
        Assert.Equal(expected == 999, Data.InfinityLifeStartTime < Stage.Clock.Now.AddYears(1));
    }

    [Fact]
    public void InfiniteLivesBlockChangesOfHalloweenLives()
    {
        var changes = 0;
        EventDispatcher.AddEventListener(GlobalEvents.HalloweenLifeCountChange, () => changes++);
        Data.HalloweenLifeCount = 1;
        Data.LifeCount = 999;
        // Ignored while lives are infinite: neither the value changes nor is the event raised.
        // Setting 3 below is accepted even then, as with normal lives, and raises the second
        // event.
        Data.HalloweenLifeCount = 2;
        Assert.Equal(1, Data.HalloweenLifeCount);
        Assert.Equal(1, changes);
        Data.HalloweenLifeCount = 3;
        Assert.Equal(3, Data.HalloweenLifeCount);
        Assert.Equal(2, changes);
    }

    [Fact]
    public void RecoveryStartTimeIsNotSetBack()
    {
        var now = Stage.Clock.Now;
        Data.RecoveryLifeStartTime = now;
        // An earlier time is ignored when assigned. Only ReduceRecoveryLifeTime moves the start
        // back, here by 20 minutes, for example from 12:00 to 11:40.
        Data.RecoveryLifeStartTime = now.AddHours(-1);
        Assert.Equal(now, Data.RecoveryLifeStartTime);
        Data.ReduceRecoveryLifeTime(20);
        RestartWithManagers();
        Assert.Equal(now.AddMinutes(-20), Data.RecoveryLifeStartTime);
    }

    [Fact]
    public void LoginDaysOfAnOlderVersionAreImportedOnce()
    {
        // The value under the old key counts as long as the new property hasn't been set. After
        // the restart a repeated import would give 6 again instead of 1.
        UPlayerPrefs.SetInt("QuilletPlayerContinueLoginDays", 6);
        Assert.Equal(6, Data.LoginConsecutiveDays);
        Data.LoginConsecutiveDays = 1;
        RestartWithManagers();
        Assert.Equal(1, Data.LoginConsecutiveDays);
    }

    [Theory]
    [InlineData(3, 1f, false)]
    [InlineData(-1, 1f, true)]
    [InlineData(-1, 0f, false)]
    public void WhetherToReportIsDecidedOnce(int loginDays, float probability, bool expected)
    {
        // -1 is the value of a new player. With 3 login days nothing is reported, even at a
        // probability of 1. Probabilities of 0 and 1 keep chance out of the test.
        Data.LoginDays = loginDays;
        Player.SourceData = new IronSourceData { ReportProbability = probability };
        Assert.Equal(expected, Data.NeedReport);
        RestartWithManagers();
        // The probability is reversed, so for a new player a second decision would give the
        // opposite result.
        Player.SourceData = new IronSourceData { ReportProbability = 1 - probability };
        Assert.Equal(expected, Data.NeedReport);
    }

    [Fact]
    public void PricesAreStoredOnceTheyAreKnown()
    {
        // This early read must not fix the empty text as the result. Once the prices are ready,
        // the property returns them, and the same text is in the store.
        Assert.Equal("", Data.EconomicConfigData);
        Player.BusinessData.EconomicIsAready = true;
        Data.IsSubscription = true;
        // The prices are JSON inside a JSON string, hence the escaped quotes. The whole text is
        // compared, so the order of the fields and the form of 1.0 count too.
        const string expected = """
            {"tid":"","gid":"-1","data":"{\"NormalHint\":50,\"SpecificHint\":100,\"MultiHint\":560,\"RewardVideoRatio\":1.0,\"ProductHintIndex\":0,\"ButterflyMoveCoin\":280,\"HalloweenMoveCoin\":280}","code":200}
            """;
        Assert.Equal(expected, Data.EconomicConfigData);
        Assert.Equal(expected, UPlayerPrefs.GetString("EconomicConfigData"));
    }

    [Fact]
    public void WordListsAreStoredExactly()
    {
        // The empty word must survive, and so must the order. Null removes the key, and reading
        // then gives null, not an empty list.
        Data.SetExtraWords("words", ["tea", "", "eat"]);
        Assert.Equal(["tea", "", "eat"], Data.GetExtraWords("words"));
        Data.SetExtraWords("words", null);
        Assert.Null(Data.GetExtraWords("words"));
        Assert.False(CPlayerPrefs.HasKey("words"));
    }

    /// <param name="fullDays">Started periods of 24 hours since the installation.</param>
    /// <param name="calendarDays">Calendar days since the installation, including the first.</param>
    [Theory]
    [InlineData("2026-01-31 23:00", "2026-02-01 01:00", 1, 2)]
    [InlineData("2026-01-31 23:00", "2026-02-02 23:30", 3, 3)]
    [InlineData("2025-12-30 08:00", "2026-01-02 07:00", 3, 4)]
    public void DaysOfPlayAreCountedAcrossMonths(string installed, string now, int fullDays, int calendarDays)
    {
        // No installation is stored yet, which gives 0 and not a first day.
        Assert.Equal(0, CUtils.GetDays());
        Data.InstallAppTime = CUtils.ConvertTime(installed, default);
        Stage.Clock.SetNow(new DateTimeOffset(CUtils.ConvertTime(now, default), TimeSpan.Zero));
        // Two hours across midnight are one started period but two calendar days. In the second
        // row 48.5 hours have started a third period. In the last, 71 hours are three periods,
        // while 30 December to 2 January are four days.
        Assert.Equal(fullDays, CUtils.GetDays());
        Assert.Equal(calendarDays, PlayerInfoUtils.GetDayOfPlay());
    }

    [Fact]
    public void FirstStartStoresTheInstallation()
    {
        CUtils.SetPlayerOnToday();
        Assert.Equal("new", Data.AdUserGroup);
        // The first period counts as soon as it starts, so the day of installation is 1.
        Assert.Equal(1, CUtils.GetDays());
        Data.AdUserGroup = "known";
        RestartWithManagers();
        // A later start must leave the stored group alone; otherwise it would be "new" again.
        CUtils.SetPlayerOnToday();
        Assert.Equal("known", Data.AdUserGroup);
    }

    /// <summary>Returns a value of a type, and how it is stored.</summary>
    private static (object Value, object Stored) GetSample(Type type)
    {
        // 2 differs from every initial number in the table and lies within the 0 to 3 allowed for
        // lives, so it is stored unchanged.
        if (type == typeof(int)) return (2, 2);
        if (type == typeof(bool)) return (true, 1);
        if (type == typeof(string)) return ("some text", "some text");
        // The date is later than the initial recovery times, as an earlier one would be ignored.
        // Month and day differ, so swapping them would be noticed, and there are no fractions of a
        // second, which the stored text would lose.
        return (new DateTime(2026, 11, 5, 18, 7, 9), "11/05/2026 18:07:09");
    }
}
