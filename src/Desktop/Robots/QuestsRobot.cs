/*
 * Plays word levels in a loop and checks the daily quests after each win, then goes to the map to
 * claim a reward and look at the events. Play runs these stages in a fixed order, because each
 * starts on the screen where the previous one ended. Progress is read from the game's quest
 * manager, and the robot keeps no state of its own between stages.
 */
namespace Quillet.Desktop.Robots;

/// <summary>Wins levels until a daily quest is finished, and collects its reward.</summary>
internal sealed class QuestsRobot : LevelRobot
{
    /// <summary>
    /// Bounds the loop in FinishQuest, so the win screenshots run from win-1 to win-12 at most.
    /// </summary>
    private const int MaxLevels = 12;

    private static EventQuestManager Quests => AppFacade.Instance.GetEventQuestManager;

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(EnterNewestLevel());
        Print(DescribeQuests());
        yield return Wait.For(FinishQuest());
        yield return Wait.For(ClaimReward());
        yield return Wait.For(ViewEvents());
    }

    private IEnumerator<Wait> FinishQuest()
    {
        for (var i = 1; i <= MaxLevels; i++)
        {
            yield return Wait.For(PrepareToSwipe());
            yield return Wait.For(Solve());
            yield return Wait.For(Expect("the win", static () => CanTapNext));
            yield return Wait.For(TakeScreenshot($"win-{i}"));
            Print(DescribeQuests());
            // Leaves before FinishLevel, so the robot goes to the map straight from this win
            // instead of continuing to another level.
            if (Quests.HasDailyFinished()) break;
            yield return Wait.For(FinishLevel(isLast: false));
        }
    }

    private IEnumerator<Wait> ClaimReward()
    {
        yield return Wait.For(GoToMap("doors"));
        yield return Wait.For(OpenPanel("Quests"));
        // Read before the tap, so that the difference printed below is what the claim added: 100
        // before and 150 after gives 50.
        var coins = CoinBalance;
        yield return Wait.For(Tap(Stage.World.FindDeep<QuestRow>()!.Button));
        Print($"claimed: {DescribeQuests()}, {CoinBalance - coins} coins");
        yield return Wait.For(Film("reward", frames: 3, pause: 0.5f));
        yield return Wait.For(Tap(FindNodeToTap()!));
        yield return Wait.For(Film("coins", frames: 5, pause: 0.3f));
        yield return Wait.For(TakeScreenshot("next", delay: 1));
        yield return Wait.For(Press(Key.Escape));
    }

    /// <summary>Makes a higher level the newest one, and opens the list of events.</summary>
    private IEnumerator<Wait> ViewEvents()
    {
        // The level must change first, so that the refresh and the event after it see the new
        // level.
        SetNewestLevel(DailyPuzzle.UnlockLevel);
        Quests.RefreshItem();
        EventDispatcher.TriggerEvent(GlobalEvents.ReflashTips);
        yield return Wait.Seconds(1);
        yield return Wait.For(OpenPanel("Events"));
    }

    /// <summary>Swipes all words of the level.</summary>
    private IEnumerator<Wait> Solve()
    {
        // Iterates over a copy, because the game runs between swipes and a change to the list
        // would break the enumeration.
        foreach (var word in CurrentGame!.wordList.ToArray()) yield return Wait.For(SwipeWord(word));
    }

    private IEnumerator<Wait> GoToMap(string screenshotName)
    {
        yield return Wait.For(LoadMap());
        yield return Wait.For(ClosePopups());
        yield return Wait.For(TakeScreenshot(screenshotName));
    }

    /// <summary>
    /// The button's name also serves as the screenshot's name.
    /// </summary>
    private IEnumerator<Wait> OpenPanel(string buttonName)
    {
        yield return Wait.For(Tap(Stage.World.FindDeep(buttonName)!));
        yield return Wait.For(TakeScreenshot(buttonName, delay: 1));
    }

    /// <summary>
    /// Two quests could give "A 1/3, B 0/5", where each pair is finished and total subtasks.
    /// </summary>
    private static string DescribeQuests() => string.Join(", ",
        Quests.GetCurrentDailyQuest().Select(static quest => $"{quest.DES} {quest.CurrentSubTaskFinishCount}/{quest.totalSubTaskCount}"));
}
