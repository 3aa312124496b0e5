/*
 * Tests the small records kept about a player: daily stars, login days, gifts, the device id and
 * progress points. The tests call the static helpers CUtils and PlayerInfoUtils or the current
 * Player, then check either the returned values or the raw entries of Stage.Store. The keys and
 * texts are part of what is checked, as saved data is found by them. The expected dates rest on
 * the stage's clock, which stands at 4 March 2026.
 */
namespace Quillet.Tests;

/// <summary>Smaller facts about the player that are stored under fixed keys.</summary>
public class PlayerFactsTests : DataTest
{
    /// <summary>
    /// Month and day are joined without padding, so 1 November would read 2018111, just as 11
    /// January does. The day therefore gets a leading zero in November and December (20181101,
    /// 20191209). October needs none, as no day of January is written 05.
    /// </summary>
    [Theory]
    [InlineData("Day", 2018, 11, 1, "Day20181101")]
    [InlineData("Day", 2018, 1, 11, "Day2018111")]
    [InlineData("Day", 2018, 10, 5, "Day2018105")]
    [InlineData("Day", 2018, 12, 10, "Day20181210")]
    [InlineData("Played", 2019, 12, 9, "Played20191209")]
    public void EachDayHasItsOwnKey(string prefix, int year, int month, int day, string key) =>
        Assert.Equal(key, CUtils.GetDailyChallengeKey(prefix, year, month, day));

    /// <summary>The keys must not change, as the data of existing players is stored under them.</summary>
    [Fact]
    public void FactsAreStoredUnderTheirKnownKeys()
    {
        // The repeated calls matter. The second ad group is ignored, so 1 stays. Two passes of
        // level day 3 count up to 2. Completing tutorial 2 sets the character at index 2 of the
        // tag, counted from zero.
        CUtils.SetUserID("me");
        CUtils.SetActiveTime("noon");
        CUtils.RecordFirstLoginDay();
        CUtils.RecordSalePurchase();
        CUtils.RecordShopPurchase();
        CUtils.AssignAdGroup(1);
        CUtils.AssignAdGroup(3);
        CUtils.PlayerFirstPlayDaily();
        CUtils.SetDailyStars(2026, 3, 4, 5);
        Assert.True(CUtils.TryRecordFirstStart());

        PlayerInfoUtils.Setad_video_completed();
        PlayerInfoUtils.Set1stWeekPassLevel(3);
        PlayerInfoUtils.Set1stWeekPassLevel(3);
        PlayerInfoUtils.SetPassLevelDay();
        PlayerInfoUtils.usehint_All = 7;
        PlayerInfoUtils.RetryTimes = 4;
        Prefs.SetInvitationCompleted(6);
        Prefs.SetTutorialCompleted(2);
        // Ordinal order puts capitals before small letters and doesn't depend on the language, so
        // the list is stable. An additional or renamed key fails the test, too.
        Assert.Equal("""
            FirstPlayInstall: not
            KZRActiveTime: noon
            KZRDay202634: 5
            KZRDialyChallengeStars: 5
            KZRInviteComplete_6: 1
            KZRPassGuideTag: 00100000
            KZRPlayed202634: 1
            KZRPlayerADGroup: 1
            KZRPlayer_firstCome_dailyed: 1
            KZRPlayer_first_on_daily: Wednesday, 04 March 2026
            KZRPlayerinfo_shoped_any_item: 1
            KZRUserFirstLoginDay: 03/04/2026
            KZRUserID: me
            KZRfirst_buy_onsale: 0
            KZRinfo_player_ad_completed_times: 1
            KZRpasslevel_day3: 2
            KZRpasslevel_day_average: 1
            KZRretry_timers_aug: 4
            KZRusehint_All: 7
            """, string.Join('\n', Stage.Store.Keys.Order(StringComparer.Ordinal).Select(Describe)));

        // The integer is passed as the default of the text, so numbers and texts can be listed in
        // the same way.
        static string Describe(string key) => $"{key}: {Stage.Store.GetText(key, $"{Stage.Store.GetInt(key)}")}";
    }

    [Fact]
    public void StarsAreStoredByDayAndInTotal()
    {
        CUtils.SetDailyStars(2026, 3, 4, 3);
        CUtils.SetDailyStars(2026, 3, 5, 2);
        Assert.Equal(3, CUtils.GetDailyStars(2026, 3, 4));
        Assert.Equal(2, CUtils.GetDailyStars(2026, 3, 5));
        Assert.Equal(5, CUtils.DailyChallengeStarts);
        // The result is true for the day with stored stars and false for the day without.
        Assert.True(CUtils.GetTodayisnotPlayed(2026, 3, 4));
        Assert.False(CUtils.GetTodayisnotPlayed(2026, 3, 6));

        // Both spellings of the two days hold a value here. 5 November is read from the key
        // without the zero (3), 5 December from the one with it (2).
        foreach (var (key, stars) in new[] { ("Day2018115", 3), ("Day20181105", 2), ("Day2018125", 3), ("Day20181205", 2) })
            CPlayerPrefs.SetInt(key, stars);
        Assert.Equal(3, CUtils.GetDailyStars(2018, 11, 5));
        Assert.Equal(2, CUtils.GetDailyStars(2018, 12, 5));
    }

    [Fact]
    public void ProgressPointIsReportedOnce()
    {
        // Without marking, the call only asks, so the next one still succeeds. The mark outlasts a
        // restart.
        Assert.True(CUtils.CanReportCurrentPoint("Firstopen", marksAsReported: false));
        Assert.True(CUtils.CanReportCurrentPoint("Firstopen", marksAsReported: true));
        Assert.False(CUtils.CanReportCurrentPoint("Firstopen", marksAsReported: true));
        RestartWithManagers();
        Assert.False(CUtils.CanReportCurrentPoint("Firstopen", marksAsReported: true));
    }

    [Fact]
    public void DeviceWithoutAnIdGetsAPermanentOne()
    {
        // A usable id is returned without being stored. The id created for the zeros is stored,
        // and from then on it wins even over a usable one.
        Assert.Equal("a1b2c3d4", CUtils.GetDeviceId("a1b2c3d4"));
        var created = CUtils.GetDeviceId("00000000-0000-0000");
        Assert.Equal(36, created.Length);
        Assert.Equal(created, CUtils.GetDeviceId("a1b2c3d4"));
    }

    [Fact]
    public void GiftsToFriendsAreStored()
    {
        Assert.Equal("03/04/2026 12:00:00!", CUtils.GetGiftedFriends());
        // Reading builds the opening date but doesn't store it. The key is first written when a
        // friend is added.
        Assert.False(CPlayerPrefs.HasKey("PlayerSendGift"));
        CUtils.AddGiftedFriend("42");
        CUtils.AddGiftedFriend("7");
        Assert.Equal("03/04/2026 12:00:00!,42,7", CUtils.GetGiftedFriends());
    }

    [Fact]
    public void EachDayWithAStartCountsOnce()
    {
        Assert.Equal(1, Player.Localinfo.GetTotalLoginDays());
        RestartWithManagers();
        Assert.Equal(1, Player.Localinfo.GetTotalLoginDays());
        Stage.Clock.SetNow(Stage.Clock.UtcNow.AddDays(1));
        // A new LocalInfo on the next day adds that day, while the restart on the same day added
        // none. Days are stored as midnight, which makes two starts on one day equal.
        Assert.Equal(2, new LocalInfo().GetTotalLoginDays());
        Assert.Equal("""["03/04/2026 00:00:00","03/05/2026 00:00:00"]""", UPlayerPrefs.GetString("CPlayerLoginDay"));
    }

    /// <summary>
    /// 1 March 2026 is a Sunday and 2 March a Monday, so the week runs from the 2nd to the 8th. A
    /// start that lies after the end, as in the last row, also counts as the same week.
    /// </summary>
    [Theory]
    [InlineData("2026-03-02 00:00", "2026-03-04 10:00", true)]
    [InlineData("2026-03-01 00:00", "2026-03-04 10:00", false)]
    [InlineData("2026-03-02 00:00", "2026-03-08 23:00", true)]
    [InlineData("2026-03-09 00:00", "2026-03-04 10:00", true)]
    public void WeeksBeginOnMonday(string start, string end, bool isSameWeek) =>
        Assert.Equal(isSameWeek, Player.Localinfo.IsInSameWeek(CUtils.ConvertTime(start, default), CUtils.ConvertTime(end, default)));
}
