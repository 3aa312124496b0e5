using Quillet.Game.SideGames;

namespace Quillet.Desktop.Robots;

// Opens the maps, including on days with special events.
internal sealed partial class CrawlRobot
{
    /// <summary>How many frames the robot waits for the service. Each of them takes at least a millisecond.</summary>
    private const int MaxServiceFrames = 20_000;

    /// <summary>Taps a button on the map.</summary>
    private IEnumerator<Wait> OpenFromMap(string buttonName)
    {
        yield return Wait.For(GoToMap());
        yield return Wait.For(TapByName(buttonName, pause: 3));
    }

    /// <summary>Opens the map with as many buttons as possible: a full coin jar, a gift, a reward for wins and a sale.</summary>
    private IEnumerator<Wait> FillMap()
    {
        Player.PiggyBankData.CurrencyBalance = Player.PiggyBankData.Capacity;
        CPlayerPrefs.DeleteKey(PrefKeys.DailyRewardTime);
        for (var win = 0; win < 5; win++) DailyBox.CountWin();
        Player.ShopData.LimitSaleIsActive = true;
        Player.ShopData.LimitSaleActiveTime = Stage.Clock.Now;
        yield return Wait.For(GoToMap());
    }

    /// <summary>Shows the tutorial that a new player sees first on the map.</summary>
    private IEnumerator<Wait> ShowFirstMapTutorial()
    {
        yield return Wait.For(GoToMap());
        Stage.World.FindDeep<MapSidebar>()!.Node.Parent!.Add(SubGuideScript.Create(static () => Stage.Screen.Size / 2));
    }

    /// <summary>Signs in, makes friends, and fills the inbox with their gifts and with rewards from the ranking.</summary>
    private IEnumerator<Wait> FillInbox()
    {
        yield return Wait.For(GoToMap());
        if (Social.Friends.Count == 0) yield return Wait.For(MakeFriends());
        foreach (var friend in Social.listFriend.Keys.Take(3))
            AppFacade.Instance.GetFireBaseManager.SendNormalGift_OtherToMe(friend);
        Social.giftList.AddRange([new Service.Gift { id = "rank1", RankRewardGifts = "0:200" }, new Service.Gift { id = "rank2", RankRewardGifts = "1:2" }]);
        Social.SaveGiftList();
        yield return Wait.For(WaitForService("the gifts", static () => Social.FriendGifts.Unclaimed.Count > 0));
        yield return Wait.For(GoToMap());
    }

    /// <summary>Opens the ranking of all players, with enough points for a place in the middle.</summary>
    private IEnumerator<Wait> OpenRanking()
    {
        const int points = 330;
        Player.ScoreData.All_PlayerScore = Math.Max(Player.ScoreData.All_PlayerScore, points);
        yield return Wait.For(OpenFromMap("Ranking"));
    }

    private static IEnumerator<Wait> OpenCalendar()
    {
        FillCalendar();
        Player.ProcessData.IntoMapShowDailyPanel = true;
        yield return Wait.For(LoadScene(SceneNames.Map));
    }

    private IEnumerator<Wait> GoToMapOn(DayOfWeek day)
    {
        while (Stage.Clock.UtcNow.DayOfWeek != day) Stage.Clock.SetNow(Stage.Clock.UtcNow.AddDays(1));
        yield return Wait.For(GoToMap());
    }

    private IEnumerator<Wait> GoToMapOn(int month, int day)
    {
        yield return Wait.For(LoadEventsOf(month, day));
        yield return Wait.For(GoToMap());
    }

    private IEnumerator<Wait> GoToHalloweenMap()
    {
        yield return Wait.For(LoadEventsOf(month: 10, day: 24));
        // Otherwise, the help would cover the map.
        UPlayerPrefs.SetBool(PrefKeys.HalloweenMapGuide, true);
        yield return Wait.For(LoadScene(SceneNames.HolidayMap));
    }

    /// <summary>Sets the clock to the next occurrence of a date, and waits until the service has sent the events of that day.</summary>
    private IEnumerator<Wait> LoadEventsOf(int month, int day)
    {
        SkipToDate(month, day);
        Player.BigActivitysdata.RefreshStates();
        yield return Wait.For(WaitForService("the events of the day", static () => Player.BigActivitysdata.Day == Stage.Clock.UtcNow.Date));
    }

    private IEnumerator<Wait> GoToPostcards()
    {
        if (!Player.GoldpigData.IsStart)
        {
            yield return Wait.For(GoToMap());
            var nextMonth = Stage.Clock.UtcNow.Month % 12 + 1;
            SkipToDate(nextMonth, day: 6);
            Player.GoldpigData.LoadWebConfig();
            yield return Wait.For(WaitForService("the postcard event", static () => Player.GoldpigData.IsStart));
        }
        yield return Wait.For(LoadScene(SceneNames.GoldPigMap));
    }

    /// <summary>Makes a puzzle game the one of the week, and opens its levels, which are on islands.</summary>
    private IEnumerator<Wait> GoToIslands(SideGame game)
    {
        AppFacade.Instance.ActivityManager.OpenTestWeek(game.PlayMode);
        yield return Wait.For(OpenFromMap("Journey"));
    }

    private IEnumerator<Wait> GoToGiftOnIslands()
    {
        PuzzleGames.CanGuideActivityOpen = false;
        PuzzleGames.CanGuideQuickEnterLevel = false;
        AppFacade.Instance.ActivityManager.OpenTestWeek(SideGame.Shipped[0].PlayMode);
        PuzzleGames.MaxReachLevel = 12;
        PuzzleGames.CurLevel = 12;
        yield return Wait.For(OpenFromMap("Journey"));
        if (PuzzleGames.CheckPointGifts() is [var next, ..]) Stage.World.FindDeep<JourneyMap>()?.ScrollTo(next, 0.1f);
    }

    /// <summary>Sets the clock to the next midnight in the player's time zone.</summary>
    private static void SkipToMidnight() => Stage.Clock.SetNow(Stage.Clock.UtcNow.AddDays(1) - Stage.Clock.Now.TimeOfDay);

    /// <summary>Sets the clock to the next occurrence of a date. Does nothing if that date is today.</summary>
    private static void SkipToDate(int month, int day)
    {
        var now = Stage.Clock.UtcNow;
        var next = new DateTimeOffset(now.Year, month, day, 12, 0, 0, TimeSpan.Zero);
        if (now.Date != next.Date) Stage.Clock.SetNow(next < now ? next.AddYears(1) : next);
    }

    /// <summary>Waits in real time, because the service and background threads don't speed up with the game.</summary>
    private IEnumerator<Wait> WaitForService(string what, Func<bool> condition)
    {
        for (var frame = 0; !condition(); frame++)
        {
            if (frame == MaxServiceFrames) HandleTimeout($"{what} did not come");
            Thread.Sleep(1);
            yield return Wait.Frame;
        }
    }

    private static IEnumerator<Wait> LoadScene(string scene)
    {
        SceneLoader.LoadSceneAsync(scene);
        yield return Wait.Seconds(3);
    }
}
