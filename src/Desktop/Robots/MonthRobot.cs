using System.Globalization;
using Quillet.Game.Postcards;
using Quillet.Game.SideGames;
using Quillet.Service;

namespace Quillet.Desktop.Robots;

/// <summary>
/// Somebody who comes back every day for a month: plays another game and wins some levels, takes what is given, meets friends, and
/// buys nothing but a hint or a second chance now and then. For each day it tells what the purse and the game have done.
/// </summary>
internal partial class MonthRobot(string days) : SocialRobot
{
    private const float LongestPause = 90, Surprise = 1;
    /// <summary>One word in so many is another one that the wheel has, or is none.</summary>
    private const int Other = 12, Wrong = 7;

    /// <summary>In place of a number of days: somebody who comes for nothing but this room, for whoever kills the game meanwhile.</summary>
    private readonly string only = Rooms.Contains(days) ? days : "";
    private readonly int last = int.TryParse(days, CultureInfo.InvariantCulture, out var number) ? number : Rooms.Contains(days) ? int.MaxValue : 30;
    protected DayStatistics day = new();
    private bool looked, met;
    private double movedAt;
    private string moved = "";
    private double touchedAt;

    public override bool PlaysNextDay => day.Number < last;
    protected override bool SkipsDrawing => true;
    protected virtual int LevelsADay => only == "" || only == Tournament && Race.IsDuringRank.Value ? 10 : 0;
    /// <summary>Seconds before each move.</summary>
    protected virtual float MoveDelay => 0.15f;

    private static MapSidebar? Sidebar => Stage.World.FindDeep<MapSidebar>();
    private static WeekendRankData Race => Player.WeekendRankData;
    protected static EventQuestManager Quests => AppFacade.Instance.GetEventQuestManager;
    /// <summary>One word in ten doesn't come to mind, unless it is short. In every second month help is taken twice as often, whatever it costs.</summary>
    private bool Careless => (day.Number - 1) / 30 % 2 == 1;
    private bool PlayedEnough => day.Won >= LevelsADay;

    protected override IEnumerator<Wait> Play()
    {
        Stage.Persistent.StartCoroutine(Watch());
        // In time to hear what the start still pays: a wheel that was killed as it turned.
        var begun = false;
        EventDispatcher.AddEventListener(GlobalEvents.DataManagerInitFinish, () => (day, begun) = (DayStatistics.ResumeOrStart(), true));
        yield return Wait.For(Expect("the game", () => begun));
        yield return Wait.For(PlayUntilClosed());
    }

    /// <summary>Until the game is closed.</summary>
    protected virtual IEnumerator<Wait> PlayUntilClosed()
    {
        playedToday.Clear();
        yield return Wait.For(PlayDay());
        day.MarkOver();
    }

    /// <summary>Until there is nothing more to do today.</summary>
    protected IEnumerator<Wait> PlayDay()
    {
        (looked, met, visited, moved, movedAt) = (false, false, false, "", 0);
        CheckPurse();
        // A door can be hidden for a moment.
        for (var looks = 0; looks < 4;)
        {
            if (PlayedEnough && IsDone())
            {
                looks++;
                yield return Wait.Seconds(0.4f);
                continue;
            }
            looks = 0;
            if (TimeoutClock - movedAt > LongestPause * 0.9f && moved != "") yield return Wait.For(TakeScreenshot("stuck"));
            FailIfStuck();
            yield return Wait.For(MakeMove());
            yield return Wait.Seconds(MoveDelay);
        }
        yield return Wait.For(TakeScreenshot($"day-{day.Number}"));
        CheckPurse();
        if (day.Earned.TryGetValue("tournament", out var coins))
            Print($"      day {day.Number}: {coins} coins for {Race.Star.Value} stars in a {(Race.RankType.Value == 1 ? "large" : "weekly")} tournament");
        yield return Wait.For(PrintDay(day));
    }

    /// <summary>At the end of a day.</summary>
    protected virtual IEnumerator<Wait> PrintDay(DayStatistics day)
    {
        if (day.Number == 1) Print(DayStatistics.GetTableHeader("day"));
        Print($"{day}");
        if (Stage.Clock.UtcNow.DayOfWeek == DayOfWeek.Monday && day.Number > 1) yield return Wait.For(TellOfWeek());
        foreach (var (id, activity) in Player.CurrentActivityData.ActivityData.activitys)
        {
            if (!activity.SelfProgress.showIcon) continue;
            var steps = string.Join(", ", activity.gearItems.Select(gear => Standing(gear, activity.SelfProgress)));
            Print($"      {id}: {steps}, worth {activity.gearItems.Sum(Worth)} in all");
        }
        if (Quests.HolidayQuestController is { SecondsLeft: > 0 } holiday)
            Print($"      {holiday.Name}: {string.Join(", ", holiday.AvailableTasks.Select(static task => $"{task.Description} {task.DoneAmount}"))}");
    }

    /// <summary>What the ranking says of the week that has ended.</summary>
    private IEnumerator<Wait> TellOfWeek()
    {
        ScoreRankDataList? ranking = null;
        while (ranking is null)
        {
            var answered = false;
            Player.RankData.RequestRanking(answer => (ranking, answered) = (answer, true));
            yield return Wait.For(Expect("an answer", () => answered));
        }
        var points = ranking.lastWeekgloInfoList!.Find(static row => Player.RankData.IsSelf(row!))?.score;
        Print($"      the week ended at place {ranking.lastWeekRanking} with {points} points, and brought {RankData.GetReward(ranking.lastWeekRanking)}");
    }

    private static string Standing(ActivityItemGearData gear, ActivitysProgress progress) =>
        progress.GearDictionary.GetValueOrDefault(gear.gearType) is { rewarded: false } step ? $"{step.progress}/{gear.gear}" : "paid";

    /// <summary>In coins, hints at their price.</summary>
    private static int Worth(ActivityItemGearData step) => step.Gift.RewardCounts.Sum(static reward =>
        reward.Count * reward.Id switch { 0 => 1, 1 => Const.SPECIFIC_HINT_COST, 3 => Const.MULTI_HINT_COST, 6 => Const.HINT_COST, _ => 0 });

    /// <summary>Waits once more for what the map has to say.</summary>
    protected void ExpectPopupsAgain() => looked = false;

    private void CheckPurse()
    {
        if (day.FindError() is { } fault) Fail($"day {day.Number}: {fault}");
    }

    /// <summary>Whether the way of this day has come to its end, on the map.</summary>
    private bool IsDone() => Stage.Scenes.Active == SceneNames.Map && NextDoor() is null && looked && met;

    /// <summary>Gives up where nothing moves any more.</summary>
    protected void FailIfStuck()
    {
        var current = DialogController.instance?.current;
        var state = $"{Stage.Scenes.Active} {day.Won} {day.Others} {current?.Node.Path} "
            + $"{Master?.gamePtr.FoundWordsCount()} {PageManager.Instance?.GetCurrentUIName()} {Hub.CurrentRun?.IsPlaying}";
        if (state != moved) (moved, movedAt) = (state, TimeoutClock);
        else if (TimeoutClock - movedAt > LongestPause)
        {
            var front = MapWorld.main?.currentLevel is { } place ? Picking.FrontMost(GetScreenPosition(place.Node))?.Path : null;
            Fail($"day {day.Number}: nothing moves at {state}, "
                + $"panel {Stage.World.FindDeep<MapActivityCanvas>()?.isShowing}, tab {Sidebar?.OpenTab}, front {front}");
        }
    }

    /// <summary>Counts what comes into view, apart from what a touch has asked for.</summary>
    private IEnumerator<Wait> Watch()
    {
        for (Dialog? open = null; ; open = DialogController.instance?.current)
        {
            yield return Wait.Frame;
            if (Stage.Input.WasAnythingPressed) touchedAt = Stage.Clock.RealTime;
            if (DialogController.instance?.current is not { } current || current == open) continue;
            var isExpected = current is ButterFlyWinDialog or ButterFlyGameStartDialog or ButterFlyFailDialog;
            day.CountDialog(Name(current), !isExpected && Stage.Clock.RealTime - touchedAt > Surprise);
        }
    }

    private static bool RewardWaits => Quests.HasDailyFinished() || Quests.HasQuestFinished() || Quests.HolidayQuestController?.HasTaskItemWaitClaim > 0;

    private static bool EventWaits => EventPanel.VisibleQuests.Any(static quest => quest.EventQuestItemFinished());

    private static string Name(Dialog dialog) => dialog.GetType().Name.Replace("Dialog", "");

    // ---- what to do now ----

    protected IEnumerator<Wait> MakeMove()
    {
        if (StaticUI.Instance.halloweenMapLoading.Inloading) yield break;
        if (TestAdLibrary.IsShowing && Stage.Persistent.FindDeep("Close") is { } ad) yield return Wait.For(Tap(ad));
        else if (StaticUI.Instance.IsSettingShowing())
        {
            // A key that was meant for a dialog comes here when that has just gone by itself.
            if (!StaticUI.Instance.IsSettingAnimPlaying()) yield return Wait.For(Press(Key.Escape));
        }
        else if (DialogController.instance?.current is { } dialog)
        {
            if (!dialog.isAnimPlaying && dialog.IsShowing()) yield return Wait.For(Answer(dialog));
        }
        else if ((Stage.World.FindDeep("SubGuide") ?? Stage.World.FindDeep(nameof(HalloweenGuid))) is { } guide) yield return Wait.For(Tap(guide));
        else if (Stage.Scenes.Active == SceneNames.Login) yield return Wait.For(Tap(Stage.World.FindDeep("Play")!));
        else if (Stage.Scenes.Active == SceneNames.Map) yield return Wait.For(OnTheMap());
        else if (Stage.Scenes.Active is SceneNames.ButterflyMap or SceneNames.HolidayMap) yield return Wait.For(AmongButterflies());
        else if (Stage.Scenes.Active == SceneNames.Tile) yield return Wait.For(OnTheJourney());
        else if (Stage.Scenes.Active == SceneNames.GoldPigMap) yield return Wait.For(AmongPostcards());
        else if (Master is not null) yield return Wait.For(InALevel());
    }

    /// <summary>Takes what is given, and pays for nothing.</summary>
    private IEnumerator<Wait> Answer(Dialog dialog)
    {
        var buttons = GetActiveNodes<Button>(dialog.Node).Where(static button => button is { ActiveInHierarchy: true, Interactable: true }).ToList();
        if (dialog is ButterFlyWinDialog) day.CountOtherLevel();
        // Another day.
        var answer = (dialog is ButterFlyGameStartDialog && PlayedOther ? buttons.Find(static button => button.Name == "Close") : null)
            ?? buttons.Find(static button => button.Name is "Yes" && button.FindDeep("Price") is null
                && DialogController.instance!.current is ButterflyGiveUpDialog)
            // A happy player.
            ?? buttons.Find(static button => button is Toggle { Name: "Star5", IsOn: false })
            // The jar, when it is free.
            ?? buttons.Find(static button => button.Name == "Open")
            // Neither a purchase, nor another name, nor pages of help.
            ?? (dialog is TournamentDialog or WeekRankChangeNameDialog or MailGiftDialog or WebDialog
                || buttons.Exists(static button => button is PriceButton or { Name: "Buy" })
                ? buttons.Find(static button => button.Name == "Close")
                : null)
            ?? buttons.LastOrDefault(static button => button is not PriceButton && button.Name is not ("Video" or "Close" or "Buy"))
            ?? buttons.Find(static button => button.Name == "Close");
        if (answer is not null) yield return Wait.For(Tap(answer));
        else
        {
            // Some go by themselves, and then the key would open the settings.
            yield return Wait.Seconds(4);
            if (DialogController.instance?.current == dialog) yield return Wait.For(Press(Key.Escape));
        }
        yield return Wait.Seconds(0.6f);
    }

    private IEnumerator<Wait> OnTheMap()
    {
        if (Stage.World.FindDeep<MapActivityCanvas>() is { isShowing: true })
        {
            // One that pays closes by itself.
            yield return Wait.Seconds(2);
            if (Stage.World.FindDeep<MapActivityCanvas>() is { isShowing: true } canvas && canvas.Node.FindDeep("Close") is { } close)
                yield return Wait.For(Tap(close));
        }
        else if (Sidebar is { OpenTab: >= 0 })
        {
            yield return Wait.Seconds(0.8f);
            if (Stage.World.FindDeep("Today") is { ActiveInHierarchy: true } today && day.Other == Puzzle && !PlayedOther) yield return Wait.For(Tap(today));
            else if (((Travels ? Stage.World.FindDeep("PostcardsRow")?.Get<GoldPigEventItem>()?.OpenButton : null)
                ?? GetActiveNodes<QuestRow>(Stage.World).FirstOrDefault(static row => row.Button.Picture == Theme.Green.Small)?.Button) is { } door)
            {
                // It can stand below others.
                Sidebar.Node.FindDeep<Scroller>()?.ScrollTo(door);
                yield return Wait.Frame;
                yield return Wait.For(Tap(door));
            }
            else yield return Wait.For(Press(Key.Escape));
            yield return Wait.Seconds(1);
        }
        else if (!looked)
        {
            // Time for whatever greets the player.
            yield return Wait.Seconds(4);
            looked = true;
        }
        // Behind the end of the road there are the old levels.
        else if (NextDoor() is { } world && world.FindDeep<MapWorld>() is not null)
            TestLevel.Open($"{Stage.Random.Between(1, Player.LevelData.ClassicTotalLevelCount)}");
        else if (NextDoor() is { } door) yield return Wait.For(Tap(door));
        else if (!met)
        {
            met = true;
            yield return Wait.For(MeetFriends());
        }
        yield return Wait.Seconds(0.5f);
    }

    /// <summary>Rewards first, then the other game of the day, and the road. None when the day is over.</summary>
    private Node? NextDoor()
    {
        if (RewardWaits && Alive("Quests") is { } quests) return quests;
        if (EventWaits && Alive("Events") is { } events) return events;
        return OtherDoor() ?? (PlayedEnough ? null : Player.LevelData.HasPassAllLevel() ? MapWorld.main?.Node : MapWorld.main?.currentLevel?.Node);
    }

    private IEnumerator<Wait> InALevel()
    {
        var game = Master!.gamePtr;
        if (CanTapNext)
        {
            yield return Wait.For(Expect("the win", static () => !CanTapNext || NextButton!.Scale.X > 0.9f));
            yield return Wait.Seconds(1);
            if (DialogController.instance?.current is not null || !CanTapNext) yield break;
            var travelled = Stage.Scenes.Active == SceneNames.GoldPig;
            if (travelled) day.CountOtherLevel();
            else if (!NewWinDialog.isLastLevel) day.CountReplay();
            // Its map opens the boxes.
            if (travelled && !Travels) yield return Wait.For(Tap(Stage.World.FindDeep<NewWinDialog>()!.Node.FindDeep("Close")!));
            // The day is over: home by way of the map.
            else if (PlayedEnough) AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Map);
            else yield return Wait.For(Tap(NextButton!));
            yield return Wait.For(Expect("the way on", static () => !CanTapNext));
        }
        else if (game.IsGameFinish()) yield return Wait.For(TapIfThere("Next"));
        else if (FindNodeToTap() is { } lesson) yield return Wait.For(Tap(lesson));
        else if (CanSwipe()) yield return Wait.For(FindWord(game));
    }

    private IEnumerator<Wait> FindWord(BaseGame game)
    {
        var asked = game._pan.GetFixedAnswer();
        var word = game.GetUnFinishWord().MaxBy(word => (word.answer == asked ? 100 : 0) + word.cellList.Count(static cell => cell.butterFly is not null));
        if (word is null) yield break;
        var hint = game._skillManager.normalHint;
        if (asked == "" && word.answer.Length > 3 && OneIn(Careless ? 5 : 10) && hint.Node.ActiveInHierarchy)
        {
            if (hint.Stock.Count > 0 || Player.CurrencyData.CurrentBalance >= hint.Stock.Price) yield return Wait.For(Tap(hint.hintButton));
            else if (RewardWaits || EventWaits)
            {
                // The level keeps its words meanwhile.
                AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Map);
                yield return Wait.For(Expect("the map", static () => Stage.Scenes.Active == SceneNames.Map));
                looked = false;
            }
            else day.CountMissingHint();
            yield return Wait.Seconds(1);
            yield break;
        }
        var tried = word.answer;
        if (asked == "" && game is not ButterFlyGame)
        {
            if (OneIn(Wrong)) tried = tried[..^1];
            else if (OneIn(Other) && GetBonusWords(4).ToArray() is { Length: > 0 } others) tried = Stage.Random.Pick(others);
        }
        yield return Wait.For(Swipe(GetSwipePath(game._pan, tried), framesBetween: 7));
        yield return Wait.Seconds(1.5f);
    }

    private static bool OneIn(int count) => Stage.Random.Between(0, count) == 0;

    private IEnumerator<Wait> TapIfThere(string name)
    {
        if (Stage.World.FindDeep(name) is { ActiveInHierarchy: true, RealAlpha: > 0.9f } node) yield return Wait.For(Tap(node));
    }
}
