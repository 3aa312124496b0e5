using System.Globalization;
using Quillet.Game.Postcards;
using Quillet.Game.SideGames;
using Quillet.Service;

namespace Quillet.Desktop.Robots;

/// <summary>
/// Plays like somebody who returns every day for a month: wins some levels, plays one of the other games, collects rewards, exchanges gifts
/// with friends, and spends coins only on hints and on continuing lost games. For each day, it prints what the player has earned and spent.
/// </summary>
internal partial class MonthRobot(string days) : SocialRobot
{
    /// <summary>After so many real seconds without any change, the robot is stuck.</summary>
    private const float MaxStandstill = 90;

    /// <summary>A dialog that opens more seconds after the last input has opened by itself.</summary>
    private const float InputWindow = 1;

    /// <summary>One swipe in so many is a bonus word, or no word at all.</summary>
    private const int BonusWordRate = 12, WrongWordRate = 7;

    /// <summary>One of <see cref="OtherGames"/> if the argument names it. Then the robot only plays that, for tests that kill the game meanwhile.</summary>
    private readonly string onlyRoom = OtherGames.Contains(days) ? days : "";

    private readonly int dayCount = GetDayCount(days);
    protected DayStatistics day = new();

    /// <summary>Whether the robot has waited for the dialogs that open on the map, and collected the gifts of friends.</summary>
    private bool hasSeenPopups, hasMetFriends;

    /// <summary>What <see cref="FailIfStuck"/> has seen last, and since when that is unchanged.</summary>
    private string lastState = "";

    private double lastChange;
    private double lastInputTime;

    public override bool PlaysNextDay => day.Number < dayCount;
    protected override bool SkipsDrawing => true;
    protected virtual int LevelsPerDay => onlyRoom == "" || onlyRoom == Tournament && TournamentData.IsDuringRank.Value ? 10 : 0;

    /// <summary>The pause after each move, in seconds.</summary>
    protected virtual float MoveDelay => 0.15f;

    private static MapSidebar? Sidebar => Stage.World.FindDeep<MapSidebar>();
    private static WeekendRankData TournamentData => Player.WeekendRankData;
    protected static EventQuestManager Quests => AppFacade.Instance.GetEventQuestManager;

    /// <summary>Whether the player uses a hint for one long word in five, as in every second month. Otherwise it is one in ten.</summary>
    private bool UsesMoreHints => (day.Number - 1) / 30 % 2 == 1;

    private bool HasWonEnough => day.WonLevels >= LevelsPerDay;

    private static int GetDayCount(string days)
    {
        if (int.TryParse(days, CultureInfo.InvariantCulture, out var number)) return number;
        return OtherGames.Contains(days) ? int.MaxValue : 30;
    }

    protected override IEnumerator<Wait> Play()
    {
        Stage.Persistent.StartCoroutine(CountDialogs());
        // The statistics have to start with the player's data, because the game then credits what was left open,
        // such as the prize of a wheel that was still turning when the game was killed.
        var hasStarted = false;
        EventDispatcher.AddEventListener(GlobalEvents.DataManagerInitFinish, () =>
        {
            day = DayStatistics.ResumeOrStart();
            hasStarted = true;
        });
        yield return Wait.For(Expect("the game", () => hasStarted));
        yield return Wait.For(PlayUntilClosed());
    }

    /// <summary>Plays until the game closes: one day, unless a derived robot overrides it.</summary>
    protected virtual IEnumerator<Wait> PlayUntilClosed()
    {
        playedToday.Clear();
        yield return Wait.For(PlayDay());
        day.MarkOver();
    }

    /// <summary>Plays until there is nothing more to do today.</summary>
    protected IEnumerator<Wait> PlayDay()
    {
        hasSeenPopups = hasMetFriends = hasVisitedMap = false;
        lastState = "";
        lastChange = 0;
        CheckPurse();
        // A button can be hidden for a moment, so the day only ends when nothing was left to do several times in a row.
        var idleChecks = 0;
        while (idleChecks < 4)
        {
            if (HasWonEnough && HasFinishedDay())
            {
                idleChecks++;
                yield return Wait.Seconds(0.4f);
                continue;
            }
            idleChecks = 0;
            if (TimeoutClock - lastChange > MaxStandstill * 0.9f && lastState != "") yield return Wait.For(TakeScreenshot("stuck"));
            FailIfStuck();
            yield return Wait.For(MakeMove());
            yield return Wait.Seconds(MoveDelay);
        }
        yield return Wait.For(TakeScreenshot($"day-{day.Number}"));
        CheckPurse();
        if (day.EarnedCoins.TryGetValue("tournament", out var coins))
        {
            var kind = TournamentData.RankType.Value == 1 ? "large" : "weekly";
            Print($"      day {day.Number}: {coins} coins for {TournamentData.Star.Value} stars in a {kind} tournament");
        }
        yield return Wait.For(PrintDay(day));
    }

    /// <summary>Prints the statistics at the end of a day.</summary>
    protected virtual IEnumerator<Wait> PrintDay(DayStatistics day)
    {
        if (day.Number == 1) Print(DayStatistics.GetTableHeader("day"));
        Print($"{day}");
        if (Stage.Clock.UtcNow.DayOfWeek == DayOfWeek.Monday && day.Number > 1) yield return Wait.For(PrintWeek());
        foreach (var (id, activity) in Player.CurrentActivityData.ActivityData.Activities)
        {
            if (!activity.SelfProgress.showIcon) continue;
            var steps = string.Join(", ", activity.gearItems.Select(gear => DescribeStep(gear, activity.SelfProgress)));
            Print($"      {id}: {steps}, worth {activity.gearItems.Sum(GetWorth)} in all");
        }
        if (Quests.HolidayQuestController is { SecondsLeft: > 0 } holiday)
            Print($"      {holiday.Name}: {string.Join(", ", holiday.AvailableTasks.Select(static task => $"{task.Description} {task.DoneAmount}"))}");
    }

    /// <summary>Prints the player's result in last week's ranking.</summary>
    private IEnumerator<Wait> PrintWeek()
    {
        ScoreRankDataList? ranking = null;
        while (ranking is null)
        {
            var hasAnswered = false;
            Player.RankData.RequestRanking(response =>
            {
                ranking = response;
                hasAnswered = true;
            });
            yield return Wait.For(Expect("an answer", () => hasAnswered));
        }
        var points = ranking.lastWeekgloInfoList!.Find(static row => Player.RankData.IsSelf(row!))?.score;
        Print($"      the week ended at place {ranking.lastWeekRanking} with {points} points, and brought {RankData.GetReward(ranking.lastWeekRanking)}");
    }

    private static string DescribeStep(ActivityItemGearData gear, ActivitysProgress progress) =>
        progress.GearDictionary.GetValueOrDefault(gear.gearType) is { IsClaimed: false } step ? $"{step.Progress}/{gear.TargetCount}" : "paid";

    /// <summary>Returns what a reward is worth in coins. Hints count with their price.</summary>
    private static int GetWorth(ActivityItemGearData step) => step.Gift.RewardCounts.Sum(static reward =>
        reward.Count * reward.Id switch { 0 => 1, 1 => Const.SPECIFIC_HINT_COST, 3 => Const.MULTI_HINT_COST, 6 => Const.HINT_COST, _ => 0 });

    /// <summary>Makes the robot wait on the map again for dialogs that open by themselves.</summary>
    protected void ExpectPopupsAgain() => hasSeenPopups = false;

    private void CheckPurse()
    {
        if (day.FindError() is { } error) Fail($"day {day.Number}: {error}");
    }

    /// <summary>Whether the robot is on the map and has nothing more to do there.</summary>
    private bool HasFinishedDay() => Stage.Scenes.Active == SceneNames.Map && FindNextNode() is null && hasSeenPopups && hasMetFriends;

    /// <summary>Ends the script if nothing has changed for too long.</summary>
    protected void FailIfStuck()
    {
        var current = DialogController.Instance?.Current;
        var state = $"{Stage.Scenes.Active} {day.WonLevels} {day.OtherLevelCount} {current?.Node.Path} "
            + $"{Master?.gamePtr.FoundWordsCount()} {PageManager.Instance?.GetCurrentUIName()} {Hub.CurrentRun?.IsPlaying}";
        if (state != lastState)
        {
            lastState = state;
            lastChange = TimeoutClock;
        }
        else if (TimeoutClock - lastChange > MaxStandstill)
        {
            var front = MapWorld.Main?.currentLevel is { } place ? Picking.FindFrontMost(GetScreenPosition(place.Node))?.Path : null;
            Fail($"day {day.Number}: nothing moves at {state}, "
                + $"panel {Stage.World.FindDeep<MapActivityCanvas>()?.isShowing}, tab {Sidebar?.OpenTab}, front {front}");
        }
    }

    /// <summary>Counts the dialogs that open, and those among them that weren't opened by the player's input.</summary>
    private IEnumerator<Wait> CountDialogs()
    {
        for (Dialog? open = null; ; open = DialogController.Instance?.Current)
        {
            yield return Wait.Frame;
            if (Stage.Input.WasAnythingPressed) lastInputTime = Stage.Clock.RealTime;
            if (DialogController.Instance?.Current is not { } current || current == open) continue;
            var isExpected = current is ButterFlyWinDialog or ButterFlyGameStartDialog or ButterFlyFailDialog;
            day.CountDialog(GetName(current), !isExpected && Stage.Clock.RealTime - lastInputTime > InputWindow);
        }
    }

    private static bool HasQuestReward => Quests.HasDailyFinished() || Quests.HasQuestFinished() || Quests.HolidayQuestController?.HasTaskItemWaitClaim > 0;

    private static bool HasEventReward => EventPanel.VisibleQuests.Any(static quest => quest.EventQuestItemFinished());

    private static string GetName(Dialog dialog) => dialog.GetType().Name.Replace("Dialog", "");

    // ---- choosing the next move ----

    /// <summary>Makes one move, which depends on what is shown: an ad, a dialog, a guide or a scene.</summary>
    protected IEnumerator<Wait> MakeMove()
    {
        if (StaticUI.Instance.halloweenMapLoading.Inloading) yield break;
        if (TestAdLibrary.IsShowing && Stage.Persistent.FindDeep("Close") is { } ad) yield return Wait.For(Tap(ad));
        else if (StaticUI.Instance.IsSettingShowing())
        {
            // The settings open by mistake when Escape was meant for a dialog that has just closed by itself.
            if (!StaticUI.Instance.IsSettingAnimPlaying()) yield return Wait.For(Press(Key.Escape));
        }
        else if (DialogController.Instance?.Current is { } dialog)
        {
            if (!dialog.isAnimPlaying && dialog.IsShowing()) yield return Wait.For(AnswerDialog(dialog));
        }
        else if ((Stage.World.FindDeep("SubGuide") ?? Stage.World.FindDeep(nameof(HalloweenGuid))) is { } guide) yield return Wait.For(Tap(guide));
        else if (Stage.Scenes.Active == SceneNames.Login) yield return Wait.For(Tap(Stage.World.FindDeep("Play")!));
        else if (Stage.Scenes.Active == SceneNames.Map) yield return Wait.For(MoveOnMap());
        else if (Stage.Scenes.Active is SceneNames.ButterflyMap or SceneNames.HolidayMap) yield return Wait.For(MoveOnButterflyMap());
        else if (Stage.Scenes.Active == SceneNames.Tile) yield return Wait.For(MoveInPuzzleGame());
        else if (Stage.Scenes.Active == SceneNames.GoldPigMap) yield return Wait.For(MoveOnPostcardMap());
        else if (Master is not null) yield return Wait.For(MoveInLevel());
    }

    /// <summary>Taps a button of the dialog: collects gifts, but buys nothing.</summary>
    private IEnumerator<Wait> AnswerDialog(Dialog dialog)
    {
        var buttons = GetActiveNodes<Button>(dialog.Node).Where(static button => button is { ActiveInHierarchy: true, Interactable: true }).ToList();
        if (dialog is ButterFlyWinDialog) day.CountOtherLevel();
        var answer = ChooseAnswer(dialog, buttons);
        if (answer is not null) yield return Wait.For(Tap(answer));
        else
        {
            // Some dialogs close by themselves. Escape would then open the settings, so wait before.
            yield return Wait.Seconds(4);
            if (DialogController.Instance?.Current == dialog) yield return Wait.For(Press(Key.Escape));
        }
        yield return Wait.Seconds(0.6f);
    }

    /// <summary>Returns the button to tap, or null if there is none.</summary>
    private Button? ChooseAnswer(Dialog dialog, List<Button> buttons)
    {
        // The robot has played enough of this game today.
        if (dialog is ButterFlyGameStartDialog && HasPlayedOther && FindButton("Close") is { } leave) return leave;
        // Gives up a lost level, unless the button sells something.
        if (DialogController.Instance!.Current is ButterflyGiveUpDialog
            && buttons.Find(static button => button.Name is "Yes" && button.FindDeep("Price") is null) is { } giveUp)
        {
            return giveUp;
        }
        // Rates the game with five stars.
        if (buttons.Find(static button => button is Toggle { Name: "Star5", IsOn: false }) is { } star) return star;
        // Opens the coin jar when that is free.
        if (FindButton("Open") is { } open) return open;
        // Closes dialogs that sell something, change the player's name, ask for an address, or show pages of help.
        var isDeclined = dialog is TournamentDialog or WeekRankChangeNameDialog or MailGiftDialog or WebDialog
            || buttons.Exists(static button => button is PriceButton or { Name: "Buy" });
        if (isDeclined && FindButton("Close") is { } decline) return decline;
        return buttons.FindLast(static button => button is not PriceButton && button.Name is not ("Video" or "Close" or "Buy")) ?? FindButton("Close");

        Button? FindButton(string name) => buttons.Find(button => button.Name == name);
    }

    private IEnumerator<Wait> MoveOnMap()
    {
        if (Stage.World.FindDeep<MapActivityCanvas>() is { isShowing: true })
        {
            // The panel closes by itself when it pays a reward.
            yield return Wait.Seconds(2);
            if (Stage.World.FindDeep<MapActivityCanvas>() is { isShowing: true } canvas && canvas.Node.FindDeep("Close") is { } close)
                yield return Wait.For(Tap(close));
        }
        else if (Sidebar is { OpenTab: >= 0 })
        {
            yield return Wait.Seconds(0.8f);
            if (Stage.World.FindDeep("Today") is { ActiveInHierarchy: true } today && day.OtherGame == Puzzle && !HasPlayedOther) yield return Wait.For(Tap(today));
            else if (((IsTravelling ? Stage.World.FindDeep("PostcardsRow")?.Get<GoldPigEventItem>()?.OpenButton : null)
                ?? GetActiveNodes<QuestRow>(Stage.World).FirstOrDefault(static row => row.Button.Picture == Theme.Green.Small)?.Button) is { } door)
            {
                // The button may be outside the visible part of the list.
                Sidebar.Node.FindDeep<Scroller>()?.ScrollTo(door);
                yield return Wait.Frame;
                yield return Wait.For(Tap(door));
            }
            else yield return Wait.For(Press(Key.Escape));
            yield return Wait.Seconds(1);
        }
        else if (!hasSeenPopups)
        {
            // Dialogs may open by themselves on arrival.
            yield return Wait.Seconds(4);
            hasSeenPopups = true;
        }
        // When all levels are won, an old one is played again.
        else if (FindNextNode() is { } world && world.FindDeep<MapWorld>() is not null)
            TestLevel.Open($"{Stage.Random.Between(1, Player.LevelData.ClassicTotalLevelCount)}");
        else if (FindNextNode() is { } door) yield return Wait.For(Tap(door));
        else if (!hasMetFriends)
        {
            hasMetFriends = true;
            yield return Wait.For(MeetFriends());
        }
        yield return Wait.Seconds(0.5f);
    }

    /// <summary>Returns what to tap next on the map: rewards first, then the other game of the day, then the next level. Null ends the day.</summary>
    private Node? FindNextNode()
    {
        if (HasQuestReward && FindActive("Quests") is { } quests) return quests;
        if (HasEventReward && FindActive("Events") is { } events) return events;
        if (FindOtherGame() is { } otherGame) return otherGame;
        if (HasWonEnough) return null;
        return Player.LevelData.HasPassAllLevel() ? MapWorld.Main?.Node : MapWorld.Main?.currentLevel?.Node;
    }

    private IEnumerator<Wait> MoveInLevel()
    {
        var game = Master!.gamePtr;
        if (CanTapNext)
        {
            yield return Wait.For(Expect("the win", static () => !CanTapNext || NextButton!.Scale.X > 0.9f));
            yield return Wait.Seconds(1);
            if (DialogController.Instance?.Current is not null || !CanTapNext) yield break;
            var isPostcardLevel = Stage.Scenes.Active == SceneNames.GoldPig;
            if (isPostcardLevel) day.CountOtherLevel();
            else if (!NewWinDialog.isLastLevel) day.CountReplay();
            // The map of the postcards opens the boxes that were won.
            if (isPostcardLevel && !IsTravelling) yield return Wait.For(Tap(Stage.World.FindDeep<NewWinDialog>()!.Node.FindDeep("Close")!));
            // The day is over, and ends on the map.
            else if (HasWonEnough) AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Map);
            else yield return Wait.For(Tap(NextButton!));
            yield return Wait.For(Expect("the way on", static () => !CanTapNext));
        }
        else if (game.IsGameFinish()) yield return Wait.For(TapIfVisible("Next"));
        else if (FindNodeToTap() is { } lesson) yield return Wait.For(Tap(lesson));
        else if (CanSwipe()) yield return Wait.For(FindWord(game));
    }

    private IEnumerator<Wait> FindWord(BaseGame game)
    {
        // The word that a lesson asks for comes first, then the one with the most butterflies.
        var guidedWord = game.Wheel.GetFixedAnswer();
        var word = game.GetUnFinishWord().MaxBy(word => (word.Answer == guidedWord ? 100 : 0) + word.cellList.Count(static cell => cell.butterFly is not null));
        if (word is null) yield break;
        var hint = game._skillManager.normalHint;
        if (guidedWord == "" && word.Answer.Length > 3 && OneIn(UsesMoreHints ? 5 : 10) && hint.Node.ActiveInHierarchy)
        {
            if (hint.Stock.Count > 0 || Player.CurrencyData.CurrentBalance >= hint.Stock.Price) yield return Wait.For(Tap(hint.hintButton));
            else if (HasQuestReward || HasEventReward)
            {
                // Collects rewards on the map first. The level keeps the words that were found.
                AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Map);
                yield return Wait.For(Expect("the map", static () => Stage.Scenes.Active == SceneNames.Map));
                hasSeenPopups = false;
            }
            else day.CountMissingHint();
            yield return Wait.Seconds(1);
            yield break;
        }
        var swipedWord = word.Answer;
        if (guidedWord == "" && game is not ButterFlyGame)
        {
            if (OneIn(WrongWordRate)) swipedWord = swipedWord[..^1];
            else if (OneIn(BonusWordRate) && GetBonusWords(4).ToArray() is { Length: > 0 } others) swipedWord = Stage.Random.Pick(others);
        }
        yield return Wait.For(Swipe(GetSwipePath(game.Wheel, swipedWord), framesBetween: 7));
        yield return Wait.Seconds(1.5f);
    }

    private static bool OneIn(int count) => Stage.Random.Between(0, count) == 0;

    private IEnumerator<Wait> TapIfVisible(string name)
    {
        if (Stage.World.FindDeep(name) is { ActiveInHierarchy: true, RealAlpha: > 0.9f } node) yield return Wait.For(Tap(node));
    }
}
