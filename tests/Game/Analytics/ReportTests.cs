/*
 * Plays through starts, levels, purchases and ads, and then reads the file of reports to see what
 * the game has recorded. Each report is a JSON object with its name under "event", "row" or "app
 * event" and its parameters under "with"; the small helpers at the top filter by these. The file
 * outlives a restart within a test, so tests that need only the later reports remember the count
 * before. Rows go to the local service and arrive later and in any order, so tests call GoOnline
 * first and wait with PlayUntil.
 */
using System.Reflection;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillet.Game.Postcards;
using Quillet.Game.SideGames;
using Quillet.Service;

namespace Quillet.Tests;

/// <summary>Analytics: the events and table rows that the game writes to the file of reports, and sends to the service.</summary>
public class ReportTests : GameTest
{
    /// <summary>
    /// Reads and parses the whole file at each use, so a result is a snapshot and must be fetched
    /// again after more has been played.
    /// </summary>
    private static List<JObject> Reports => [.. ReportFile.ReadLines().Select(JObject.Parse)];

    /// <summary>Names of all reports of a kind: "event", "row" or "app event".</summary>
    private static List<string> GetNames(string kind) => [.. Reports.Where(report => report[kind] is not null).Select(report => $"{report[kind]}")];

    /// <summary>
    /// The report is searched as text without spaces or line breaks, so the content must be given
    /// in the same compact form.
    /// </summary>
    private static bool HasRow(string table, string content) =>
        Reports.Exists(report => $"{report["row"]}" == table && report.ToString(Formatting.None).Contains(content));

    /// <summary>All app events except the one that every start reports.</summary>
    private static List<string> AppEvents => GetNames("app event").FindAll(static name => name != "fb_mobile_activate_app");

    /// <summary>Returns the parameters of the last report with that name, without the device's id.</summary>
    private static string GetParameters(string name) =>
        Reports.Last(report => $"{report["event"]}{report["row"]}" == name)["with"]!.ToString(Formatting.None).Replace(PlatformUtil.GetIDFA(), "device");

    private static void WinLevel()
    {
        // ConvertAll copies the answers into a new list, so the loop doesn't depend on what the
        // game does with its word list while words are found.
        foreach (var word in LevelMaster.Instance.gamePtr.wordList.ConvertAll(static word => word.Answer))
        {
            Swipe(word);
            PlayFor(2);
        }
        // Leaves time for the dialogs after the level, which send reports of their own.
        PlayFor(5);
    }

    [Fact]
    public void NewPlayersEventsAreReportedInOrderAndFirstStepsOnce()
    {
        StartGame();
        // Time for the start and the first level to load, as WinLevel needs the words of a running
        // level.
        PlayFor(3);
        WinLevel();
        Stage.World.FindDeep<NewWinDialog>()!.NextClick();
        PlayFor(5);
        WinLevel();
        // The first level reports each spelled word and its own popup. The second one only has the
        // events that recur with levels.
        Assert.Equal(
        [
            "Home_loaded_start", "user_active", "Max_Pay", "Firstopen", "player_not_shoped", "Home_loaded_end", "Loadlevel1", "unityinitadlib",
            "loading_level", "Level1_spell1", "Level1_spell2", "levelwin_popup", "Level1pass_popup", "ad_subworld_popup",
            "loading_level", "levelwin_popup", "ad_subworld_popup",
        ], GetNames("event").Where(IsAboutThePlayer));
        Assert.Equal("fb_mobile_complete_registration", Assert.Single(AppEvents));
        Assert.Equal("""{"abslevel":"3","leveltype":"normal","adclass":"campaign"}""", GetParameters("levelwin_popup"));

        var before = Reports.Count;
        Restart();
        StartGame();
        PlayFor(3);
        // Rows and app events have no "event", so their name is empty here and they are left out.
        var events = Reports.Skip(before).Select(static report => $"{report["event"]}")
            .Where(static name => name != "" && !name.Contains("logintimes") && !name.StartsWith("local_notice") && IsAboutThePlayer(name));
        // Events of the first start, such as Firstopen and Loadlevel1, must not come again.
        Assert.Equal(["user_active", "Max_Pay", "player_not_shoped", "unityinitadlib", "loading_level"], events);

        // Leaves out reports about requests for the configuration and the save, as their order varies.
        static bool IsAboutThePlayer(string name) =>
            !name.Contains("business") && !name.StartsWith("datasync_") && !name.StartsWith("PostBI") && !name.StartsWith("PlayerTagChange_")
            && name is not ("PlayerLoadMainURLFailed" or "action_change_position");
    }

    [Fact]
    public void LevelDuringWhichSummerTimeBeginsIsNotReportedAsAnHourLonger()
    {
        StartGame();
        GoOnline();
        Stage.Clock.TimeZone = TimeZoneInfo.FindSystemTimeZoneById("Europe/Berlin");
        // The clocks in Berlin go forward at 1:00 UTC, ten seconds from here. The level spans that
        // moment, so a duration taken from local times would be 3600 seconds too long.
        Stage.Clock.SetNow(new(2026, 3, 29, 0, 59, 50, TimeSpan.Zero));
        SetNewestLevel(5);
        OpenNewestLevel();
        PlayFor(20);
        WinLevel();
        PlayUntil(static () => GetNames("row").Contains("LevelPass"));
        // The lower limit shows that the 20 seconds before the first word count. The upper one
        // leaves room for the words but not for an hour.
        Assert.InRange((int)JObject.Parse(GetParameters("LevelPass"))["playTimes"]!, 15, 120);
    }

    [Fact]
    public void EveryReportMethodRunsWithoutAnError()
    {
        StartGame();
        foreach (var report in typeof(ReportDataManager).GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.DeclaredOnly))
        {
            // Special names are those of property accessors, which are no reports. An exception in
            // a report method reaches the test through Invoke and fails it.
            if (!report.IsSpecialName)
                report.Invoke(null, [.. report.GetParameters().Select(static parameter => CreateValue(parameter.ParameterType))]);
        }
        // The id was given as "x" but must be masked in the file.
        Assert.Equal("""{"id":"***"}""", GetParameters("playerJoinActivity"));

        static object? CreateValue(Type type)
        {
            if (type == typeof(string)) return "x";
            // Interfaces get an empty dictionary, and value types their default, such as 0 or
            // false. A parameter of a class type needs a constructor without parameters, or this
            // throws.
            return type.IsInterface ? new Dictionary<string, string>() : Activator.CreateInstance(type);
        }
    }

    [Fact]
    public void RowsAreSentInTheFormatOfTheirTables()
    {
        StartGame();
        GoOnline();
        // The level is counted from 0 here and from 1 in the rows, so 4 is reported as 5.
        Player.LevelData.CurrentLevel = 4;
        Player.PlayerData.WordWrongTimes = 2;
        BQAnalyReport.Output(0, 0, 1, 2, 3, 40, "daily_sign", "", "", "", 0);
        BQAnalyReport.HintConsumeNew(30, 50, "hint1", -1, 100);
        BQAnalyReport.CoinConsumeNew(50, "hint1");
        BQAnalyReport.LevelPass(1, 65, 2, 0, 9, 0, -1, -1);
        string[] tables = ["getreward_new", "HintConsumeNew", "CoinConsumeNew", "LevelPass"];
        // Waits until none of the four tables is missing, whatever the order in which the rows
        // arrive.
        PlayUntil(() => !tables.Except(GetNames("row")).Any());
        // The order of the columns and the quotes are part of the format: the coins left are a
        // number in HintConsumeNew but text in CoinConsumeNew and LevelPass. The 50 coins spent
        // appear in HintConsumeNew only.
        Assert.Equal(
        [
            """
            {"userid":"device","version":"1.0.0","levelNum":5,"sceneName":"normal","userType":"campaign","getBuyLife":0,"getRebirth":0,"getHint1":1,"getHint2":2,"getHint3":3,"getCoin":40,"source":"daily_sign","buyItem":"","money":"","payType":""}
            """,
            """
            {"userid":"device","version":"1.0.0","levelNum":5,"sceneName":"normal","userType":"campaign","wordVersion":"","leftCoin":200,"lefthint1":0,"lefthint2":0,"lefthint3":0,"endurance":2,"CheckoutSchedule":30,"spendCoin":50,"hintType":"hint1","butterflySchedule":-1,"DiscountNum":100}
            """,
            """
            {"userid":"device","version":"1.0.0","levelNum":"5","sceneName":"normal","userType":"campaign","coinItem":"hint1","leftCoin":"200"}
            """,
            """
            {"userid":"device","sceneName":"normal","levelNum":5,"version":"1.0.0","userType":"campaign","wordVersion":"","leftCoin":"200","lefthint1":0,"lefthint2":0,"lefthint3":0,"CustomsState":1,"playTimes":65,"bonusWord":2,"Conjunction":9,"leftMove":-1,"leftbutterfly":-1,"leftExpectPig":-1,"leftpig":-1}
            """,
        ], tables.Select(GetParameters));
    }

    [Fact]
    public void TestGroupsAreReportedOnlyAfterAChange()
    {
        StartGame();
        GoOnline();
        // Without this key the test groups count as not yet reported, so the first of the two
        // posts must send them and the second must not.
        UPlayerPrefs.DeleteKey("NeedReportTagChange");
        for (var start = 0; start < 2; start++) BQAnalyReport.PostUserActiveNEW();
        // Waits for both user rows and for the success of the tag report. A shorter wait could
        // miss a second UserTagChange row.
        PlayUntil(static () => GetNames("row").Count(static table => table == "UserActiveNEW") == 2
            && GetNames("event").Contains("PlayerTagChange_successful"));
        Assert.Single(GetNames("row"), "UserTagChange");
        Assert.Equal(
            """
            {"userid":"device","version":"1.0.0","userType":"campaign","shopAB":"A","butterflyAB":"A","Dynamic":"none","itemAB":"none","pushAB":"B"}
            """, GetParameters("UserTagChange"));

        BQAnalyReport.UpLoadTableShow(2);
        PlayUntil(static () => GetNames("row").Contains("TransferShow"));
        Assert.Contains("\"code\":\"***\"", GetParameters("TransferShow"));
    }

    [Theory]
    [InlineData("500", 1)]
    [InlineData("absent", 1)]
    // A request times out only after half a minute.
    [InlineData("silent", 0)]
    public void FailedReportIsLoggedOnce(string fault, int expected)
    {
        StartGame();
        Stage.Web.IsOffline = fault == "absent";
        // The offline case gets a fault as well, but there the request fails for lack of a
        // connection.
        LocalService.Faults[""] = fault == "500" ? Fault.Status(500) : Fault.NoResponse;
        var lines = new List<string>();
        Log.Written += OnLog;
        BQAnalyReport.CoinConsumeNew(50, "hint1");
        // The silent case has no line to wait for. The five seconds below are shorter than its
        // timeout, so it must log nothing in them, and in the other cases they would reveal a
        // second line.
        if (expected > 0) PlayUntil(() => lines.Count > 0);
        PlayFor(5);
        Log.Written -= OnLog;
        Assert.Equal(expected, lines.Count);

        void OnLog(LogLevel level, string text, Exception? error)
        {
            if (text.Contains("CoinConsumeNew")) lines.Add(text);
        }
    }

    [Fact]
    public void LogOfReportsHidesPersonalData()
    {
        StartGame();
        // Set before the reports are made, since this test needs them written to the log.
        ConsoleManager.Instance!.AppIsRelease = false;
        var log = "";
        Log.Written += OnLog;
        BQAnalyReport.BannerAD(new());
        BQAnalyReport.PostUserBaseData(new());
        TarnAnalyticsN.SendAdimpression("", "");
        PlayFor(1);
        Log.Written -= OnLog;
        // Shows that the three reports did reach the log. Otherwise the next check would also pass
        // for an empty log.
        Assert.All(["BannerAD", "BaseData", "TarnAnalytics"], name => Assert.Contains(name, log));
        Assert.DoesNotContain(PlatformUtil.GetDeviceId(), log);

        void OnLog(LogLevel level, string text, Exception? error) => log += text;
    }

    [Fact]
    public void NewPlayersMilestonesAreReportedWhenReached()
    {
        StartGame();
        // One frame of 300 seconds stands for five minutes of play, which is below the first
        // milestone of 6.
        PlayFrame(5 * 60);
        Stage.SetPaused(true);
        Assert.DoesNotContain(AppEvents, static name => name.Contains("playtime"));

        // The hour passes while the game is paused and must not count. With the ten minutes after
        // it, the player has played for 15, enough for the milestones 6, 13 and 12.
        PlayFrame(60 * 60);
        Stage.SetPaused(false);
        PlayFrame(10 * 60);
        Stage.SetPaused(true);
        Assert.Equal(["24h_playtime6", "24h_playtime13", "72h_playtime12"], AppEvents);

        // A single use of hints passes several limits at once. Each of them must be reported, from
        // the lowest to the highest and first those of 24 hours.
        Player.PropStatisticsData.AddConsume(PropStatisticsData.ConsumeLocation.hint1, 12, 0, 0, 0, 0, 0);
        Assert.Equal(
        [
            "24h_coinconsume200", "24h_coinconsume330", "24h_coinconsume500",
            "72h_coinconsume100", "72h_coinconsume200", "72h_coinconsume300", "72h_coinconsume450",
        ], AppEvents.Skip(3));
        // The highest milestone is also recorded twice as an ordinary event, the second time with
        // the prefix F_.
        Assert.Equal(["72h_coinconsume450", "F_72h_coinconsume450"], GetNames("event").TakeLast(2));
    }

    [Fact]
    public void AdRevenueIsReportedAtEachThresholdAndResets()
    {
        StartGame();
        ReportDataManager.AD_INCOME(60);
        ReportDataManager.AD_INCOME(120);
        // The lower threshold comes twice: 60 reaches only that one, and 120 reaches both. A
        // threshold that was reported once can therefore be reported again.
        Assert.Equal(["AD_INCOME_005", "AD_INCOME_005", "AD_INCOME_01"], GetNames("event").TakeLast(3));
        ReportDataManager.AdLTV_24h(0.6f);
        // The same 0.6 passes different thresholds for the two kinds of report: _05 as an app
        // event and _07 as an event with the prefix F_.
        Assert.Equal(["AdLTV_24h_05", "fb_mobile_purchase"], AppEvents);
        Assert.Equal("F_AdLTV_24h_07", GetNames("event")[^1]);
    }

    [Fact]
    public void MilestonesOfTheTableAreReportedOnceAndInTime()
    {
        // Saved counts that can't be read must cause a single error and must not stop the counting
        // of coins below.
        UPlayerPrefs.SetString("UTPreKey_UseProps", "no counts");
        StartGame();
        Player.CurrencyData.CreditBalance(1000);
        // One coin less than the milestone of 500, so nothing may be reported yet. The next 2 make
        // it 501.
        Assert.True(Player.CurrencyData.DebitBalance(499));
        Assert.Single(Errors);
        Errors.Clear();

        Assert.DoesNotContain("coins_spent_500", GetNames("event"));
        Assert.True(Player.CurrencyData.DebitBalance(2));
        // The milestone was passed before, so these 600 must not report it again. In all 1101
        // coins are spent, more than the 1000 credited; the rest comes from the coins a new player
        // has.
        Assert.True(Player.CurrencyData.DebitBalance(600));
        Assert.Single(GetNames("event"), "coins_spent_500");

        EventDispatcher.TriggerEvent(GlobalEvents.GECompleteNewLevel, LevelData.GameMode.Classic, 12);
        Assert.Contains("level_12_in_1d", GetNames("event"));
        // Four days later the limit of three days is over, so reaching level 30 no longer counts.
        Stage.Clock.SetNow(Stage.Clock.UtcNow.AddDays(4));
        EventDispatcher.TriggerEvent(GlobalEvents.GECompleteNewLevel, LevelData.GameMode.Classic, 30);
        Assert.DoesNotContain("level_30_in_3d", GetNames("event"));
    }

    /// <summary>Halloween levels use the board of the gardens, but must not send the gardens' reports.</summary>
    [Fact]
    public void HalloweenLevelsSendTheirOwnReports()
    {
        StartGame();
        var before = Reports.Count;
        TestLevel.Open("h1-1");
        // The scene can be active before its level is built, so this also waits for the words.
        PlayUntil(static () => Stage.Scenes.Active == SceneNames.Holiday && LevelMaster.Instance.gamePtr is ButterFlyGame { wordList.Count: > 0 });
        ReportDataManager.PlaySceneHintButtonClick(HintPayType.FREE, 30, 2);
        Assert.Equal(
            """{"abslevel":"1","holidays_turn":"1","leveltype":"holidays","multiple":"test_price1","cost_type":"free","percent":"30","wrongtimes":"2"}""",
            GetParameters("game_btn_hint_all"));
        ((ButterFlyGame)LevelMaster.Instance.gamePtr).GameComplete();
        Lives.Current.ReportOfferClosed();
        // The text ends within the time of day, because the exact minute and second depend on how
        // long the test has played.
        Assert.StartsWith("""{"holidays_level":"1","holidays_turn":"0","data":"03/04/2026 12:0""", GetParameters("ad_holidays_close"));
        Assert.DoesNotContain(Reports.Skip(before), static report => $"{report["event"]}".StartsWith("butterFly", StringComparison.Ordinal));
    }

    [Fact]
    public void RowsContainPostcardsAdsAndTheLogin()
    {
        StartGame();
        GoOnline();
        AppFacade.Instance.GetFaceBookManager.OnLoginClick(new("Ann", "avatar_5"));
        PlayUntil(static () => GetNames("row").Contains("FbBaseData"));
        // The second click gives no account and must not send another FbBaseData row, while the
        // user row sent after it still has fbLand 1.
        AppFacade.Instance.GetFaceBookManager.OnLoginClick();
        BQAnalyReport.PostUserActiveNEW();
        AppFacade.Instance.GetAdManager.ShowTileGameRewardVideo(CommonMethod.GetEventNameByPropId(TileGamePropId.TILE_MAGNETITE_ID));
        // Rows are sent independently, so they can arrive in any order.
        PlayUntil(static () => HasRow("getreward_new", "Tile_ad") && HasRow("UserActiveNEW", "\"fbLand\":1"));
        Assert.Single(GetNames("row"), "FbBaseData");
        // The name and id are masked. Missing values are sent as null, except the age range, which
        // is the text "null".
        Assert.Equal(
            """{"userid":"device","id":"***","name":"***","email":null,"gender":null,"birthday":null,"install_type":null,"link":null,"age_range":"null"}""",
            GetParameters("FbBaseData"));

        // Done before the scene loads, so that the guides count as shown when the level begins.
        Player.GoldpigData.MarkGuidesShown();
        LoadScene(SceneNames.GoldPig);
        PlayUntil(static () => LevelMaster.Instance?.gamePtr is GoldPigGame { wordList.Count: > 0 });
        // Set only once the level has its words, so that starting the level can't change the two
        // counts before they are reported.
        Player.GoldpigData.CurCount = 7;
        Player.GoldpigData.LevelRemainExt = 2;
        BQAnalyReport.LevelPass(0, 1, 0, 0, 1, 0, -1, -1);
        PlayUntil(static () => GetNames("row").Contains("LevelPass"));
        // In this mode the last two columns hold the real counts, 2 and 7. In a normal level both
        // are -1.
        Assert.EndsWith("\"leftExpectPig\":2,\"leftpig\":7}", GetParameters("LevelPass"));

        var box = Player.GoldpigData.Config.GetLevel(6)!;
        Player.GoldpigData.OpenBox(box);
        PlayUntil(static () => HasRow("getreward_new", "vezeridoraze_box"));
        // The column getBuyLife holds the number of pigs in the gift. The last getreward_new row
        // is the one of the box, since the row of the ad arrived before.
        Assert.Contains($"\"getBuyLife\":{box.Gift!.Pigs},", GetParameters("getreward_new"));
    }
}
