namespace Quillet.Desktop.Robots;

/// <summary>Wins levels until a daily quest is finished, and claims its reward.</summary>
internal sealed class QuestsRobot : LevelRobot
{
    private const int MaxLevels = 12;

    private static EventQuestManager Quests => AppFacade.Instance.GetEventQuestManager;

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(EnterNewestLevel());
        Print(DescribeQuests());
        for (var i = 1; i <= MaxLevels; i++)
        {
            yield return Wait.For(PrepareToSwipe());
            yield return Wait.For(Solve());
            yield return Wait.For(Expect("the win", static () => CanTapNext));
            yield return Wait.For(TakeScreenshot($"win-{i}"));
            Print(DescribeQuests());
            if (Quests.HasDailyFinished()) break;
            yield return Wait.For(FinishLevel(last: false));
        }
        yield return Wait.For(GoToMap("doors"));
        yield return Wait.For(Open("Quests"));
        var coins = Player.CurrencyData.CurrentBalance;
        yield return Wait.For(Tap(Stage.World.FindDeep<QuestRow>()!.Button));
        Print($"claimed: {DescribeQuests()}, {Player.CurrencyData.CurrentBalance - coins} coins");
        for (var moment = 0; moment < 3; moment++)
        {
            yield return Wait.Seconds(0.5f);
            yield return Wait.For(TakeScreenshot("reward"));
        }
        yield return Wait.For(Tap(FindNodeToTap()!));
        for (var moment = 0; moment < 5; moment++)
        {
            yield return Wait.Seconds(0.3f);
            yield return Wait.For(TakeScreenshot("coins"));
        }
        yield return Wait.Seconds(1);
        yield return Wait.For(TakeScreenshot("next"));
        yield return Wait.For(Press(Key.Escape));

        var levels = Player.LevelData;
        (levels.UnlockedWorld, levels.UnlockedSubWorld, levels.UnlockedLevel) = LevelData.FromAbsoluteLevel(DailyPuzzle.UnlockLevel);
        Quests.RefreshItem();
        EventDispatcher.TriggerEvent(GlobalEvents.ReflashTips);
        yield return Wait.Seconds(1);
        yield return Wait.For(Open("Events"));
    }

    private IEnumerator<Wait> Solve()
    {
        var game = Master!.gamePtr;
        foreach (var word in game.wordList.ToArray())
        {
            while (!word.hasFind)
            {
                yield return Wait.For(PrepareToSwipe());
                if (!word.hasFind) yield return Wait.For(Swipe(GetSwipePath(game.Wheel, word.Answer)));
            }
        }
    }

    private IEnumerator<Wait> GoToMap(string name)
    {
        AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Map);
        yield return Wait.For(Expect("the map", static () => MapWorld.Main?.currentLevel is not null));
        yield return Wait.For(ClosePopups());
        yield return Wait.For(TakeScreenshot(name));
    }

    private IEnumerator<Wait> Open(string buttonName)
    {
        yield return Wait.For(Tap(Stage.World.FindDeep(buttonName)!));
        yield return Wait.Seconds(1);
        yield return Wait.For(TakeScreenshot(buttonName));
    }

    private static string DescribeQuests() => string.Join(", ",
        Quests.GetCurrentDailyQuest().Select(static quest => $"{quest.DES} {quest.CurrentSubTaskFinishCount}/{quest.totalSubTaskCount}"));
}
