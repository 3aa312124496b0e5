using Quillet.Game.SideGames;

namespace Quillet.Desktop.Robots;

// The rooms, and how a player comes to each.
internal sealed partial class CrawlRobot
{
    private const int Level = 100;
    /// <summary>However fast the game runs, the service takes its own time.</summary>
    private const float Patience = 1000;

    /// <param name="Meanwhile">What happens in the moment of each press: the last word, midnight, a page that leaves.</param>
    private sealed record Room(string Name, Func<CrawlRobot, IEnumerator<Wait>> Enter, Action? Meanwhile = null)
    {
        /// <summary>Whether tests go there too.</summary>
        public bool IsShort { get; init; }
    }

    /// <summary>One goes when an answer has come, the other ends the game.</summary>
    private static readonly DialogType[] Others = [DialogType.WaitDialog, DialogType.QuitDialog];
    /// <summary>Those tell of the level below them.</summary>
    private static readonly DialogType[] OverALevel = [DialogType.ExtraWord, DialogType.AnswerDialog, DialogType.DictionaryDialog, DialogType.DictionaryListDialog];

    private static AdditionalGameManager Hub => AppFacade.Instance.AdditionalGameManager;

    private static readonly Room[] All =
    [
        new("road", static robot => robot.Open(Level)) { IsShort = true },
        new("map", static robot => robot.ToMap()) { IsShort = true },
        new("won", static robot => robot.WinRoad()),
        new("title", static _ => To(SceneNames.Login)),
        new("daily", static robot => robot.Through("Daily")),
        new("gardens", static _ => To(SceneNames.ButterflyMap)),
        Played("garden", "b2-4"),
        new("lost-garden", static robot => robot.LoseGarden()),
        new("nights", static robot => robot.GoToNights()),
        Played("night", "h2-4"),
        new("journey", static robot => robot.GoToPostcards()),
        Played("postcard", "p1-4"),
        new("tournament", static robot => robot.GoToTournament()),
        .. SideGame.Shipped.Select(static game => new Room($"{game.Name}-islands", robot => robot.GoToIslands(game))),
        .. SideGame.Shipped.Select(static game => Played(game.Name, $"{game.Name}-12")),
        new("endless", static robot => robot.PlayEndless()),
        .. Enum.GetValues<SlotFullPageMode>().Select(static mode => new Room($"question-{mode}", robot => robot.Ask(mode))),
        .. DialogTemplates.All.Keys.Except(Others).Order().Select(static kind => new Room($"{kind}", robot => robot.Show(kind))),

        new("last-word", static robot => robot.Open(Level), static () => LastWord()),
        new("leaving-road", static robot => robot.Open(Level), static () => AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Map)),
        new("leaving-map", static robot => robot.ToMap(), static () => AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Play)),
        new("midnight", static robot => robot.ToMap(), static () => Stage.Clock.SetNow(Stage.Clock.UtcNow.Date.AddDays(1))),
        new("midnight-daily", static robot => robot.Through("Daily"), static () => Stage.Clock.SetNow(Stage.Clock.UtcNow.Date.AddDays(1))),
    ];

    private static Room Played(string name, string level) => new(name, _ => OpenLevel(level));

    private static IEnumerator<Wait> OpenLevel(string level)
    {
        TestLevel.Open(level);
        yield return Wait.Seconds(3);
    }

    private static IEnumerator<Wait> To(string scene)
    {
        AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(scene);
        yield return Wait.Seconds(3);
    }

    private IEnumerator<Wait> Through(string door)
    {
        yield return Wait.For(ToMap());
        yield return Wait.For(TapOn(door));
        yield return Wait.Seconds(3);
    }

    private IEnumerator<Wait> WinRoad()
    {
        yield return Wait.For(Open(Level));
        yield return Wait.For(Win());
    }

    private static void LastWord()
    {
        var game = Master!.gamePtr;
        while (game.FindAnUnSolvedAnswer() is not "" and var word && !game.IsGameFinish()) game.AnswerCheckQueue(word);
    }

    /// <summary>No moves are left, and the player looks at the board.</summary>
    private IEnumerator<Wait> LoseGarden()
    {
        yield return Wait.For(OpenLevel("b3-1"));
        yield return Wait.For(Expect("the garden", static () => Master?.gamePtr is ButterFlyGame { IsBusy: false } && Ready()));
        var game = (ButterFlyGame)Master!.gamePtr;
        while (game.moves > 1) game.OnRightAnswer();
        game.AnswerCheckQueue(game.GetUnFinishWord().MinBy(static word => word.cellList.Count(static cell => cell.butterFly is not null))!.answer);
        yield return Wait.For(Expect("the question", static () => Current is ButterFlyFailDialog { isAnimPlaying: false }));
        yield return Wait.Seconds(1);
        yield return Wait.For(TapOn("Minimum"));
    }

    /// <summary>The next time that it is this day.</summary>
    private static void WaitFor(int month, int day)
    {
        var now = Stage.Clock.UtcNow;
        var next = new DateTimeOffset(now.Year, month, day, 12, 0, 0, TimeSpan.Zero);
        if (now.Date != next.Date) Stage.Clock.SetNow(next < now ? next.AddYears(1) : next);
    }

    private IEnumerator<Wait> GoToNights()
    {
        WaitFor(10, 24);
        Player.BigActivitysdata.RefreshStates();
        yield return Wait.For(Expect("the night", static () => Player.BigActivitysdata.Day == Stage.Clock.UtcNow.Date, Patience));
        yield return Wait.For(To(SceneNames.HolidayMap));
    }

    private IEnumerator<Wait> GoToPostcards()
    {
        if (!Player.GoldpigData.IsStart)
        {
            yield return Wait.For(ToMap());
            WaitFor(Stage.Clock.UtcNow.Month % 12 + 1, 6);
            Player.GoldpigData.LoadWebConfig();
            yield return Wait.For(Expect("the journey", static () => Player.GoldpigData.IsStart, Patience));
        }
        yield return Wait.For(To(SceneNames.TravelMap));
    }

    private IEnumerator<Wait> GoToTournament()
    {
        while (Stage.Clock.UtcNow.DayOfWeek != DayOfWeek.Thursday) Stage.Clock.SetNow(Stage.Clock.UtcNow.AddDays(1));
        yield return Wait.For(ToMap());
        yield return Wait.For(Expect("a tournament", static () => Player.WeekendRankData.IsDuringRank.Value, Patience));
        yield return Wait.For(TapOn("Tournament"));
        yield return Wait.Seconds(1);
        yield return Wait.For(TapOn("Play"));
        yield return Wait.For(Expect("a level of it", static () => Stage.Scenes.Active == SceneNames.Tournament && Appeared()));
    }

    private IEnumerator<Wait> GoToIslands(SideGame game)
    {
        AppFacade.Instance.ActivityManager.OpenWeekOf(game.PlayMode);
        yield return Wait.For(Through("Journey"));
    }

    private IEnumerator<Wait> PlayEndless()
    {
        var blocks = SideGame.Shipped.First(static game => game.Name == "blocks");
        yield return Wait.For(GoToIslands(blocks));
        Hub.Play(blocks, new LevelRun(null));
        yield return Wait.Seconds(2);
    }

    private IEnumerator<Wait> Ask(SlotFullPageMode mode)
    {
        yield return Wait.For(OpenLevel("tiles-12"));
        PageManager.Instance!.OpenUI("UITileSlotFull", new UITileSlotFullParam(Hub.Playing!, mode, 3, 0, 60));
    }

    private IEnumerator<Wait> Show(DialogType kind)
    {
        if (OverALevel.Contains(kind)) yield return Wait.For(Open(Level));
        else if (Here() != SceneNames.Map) yield return Wait.For(ToMap());
        DialogController.instance!.ShowDialog(kind, DialogShow.STACK, DialogsRobot.Sample);
        yield return Wait.Seconds(1);
    }
}
