namespace Quillet.Desktop.Robots;

/// <summary>Wins levels until a daily quest is done, and takes its reward.</summary>
internal sealed class QuestsRobot : LevelRobot
{
    private const int MostLevels = 12;

    private static EventQuestManager Quests => AppFacade.Instance.GetEventQuestManager;

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(EnterLevel());
        Print(List());
        for (var i = 1; i <= MostLevels; i++)
        {
            yield return Wait.For(PrepareToSwipe());
            yield return Wait.For(Solve());
            yield return Wait.For(Expect("the win", static () => CanTapNext));
            yield return Wait.For(TakeScreenshot($"win-{i}"));
            Print(List());
            if (Quests.HasDailyFinished()) break;
            yield return Wait.For(FinishLevel(last: false));
        }
        yield return Wait.For(GoToMap("doors"));
        yield return Wait.For(Open("Quests"));
        var (coins, claim) = (Player.CurrencyData.CurrentBalance, Stage.World.FindDeep<QuestRow>()!.Button);
        yield return Wait.For(Tap(claim));
        Print($"claimed: {List()}, {Player.CurrencyData.CurrentBalance - coins} coins");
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

        (Player.LevelData.UnlockedWorld, Player.LevelData.UnlockedSubWorld, Player.LevelData.UnlockedLevel) = LevelData.FromAbsoluteLevel(DailyPuzzle.UnlockLevel);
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
                if (!word.hasFind) yield return Wait.For(Swipe(GetSwipePath(game._pan, word.answer)));
            }
        }
    }

    private IEnumerator<Wait> GoToMap(string name)
    {
        AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Map);
        yield return Wait.For(Expect("the map", static () => MapWorld.main?.currentLevel is not null));
        yield return Wait.For(ClosePopups());
        yield return Wait.For(TakeScreenshot(name));
    }

    private IEnumerator<Wait> Open(string door)
    {
        yield return Wait.For(Tap(Stage.World.FindDeep(door)!));
        yield return Wait.Seconds(1);
        yield return Wait.For(TakeScreenshot(door));
    }

    private static string List() => string.Join(", ",
        Quests.GetCurrentDailyQuest().Select(static quest => $"{quest.DES} {quest.CurrentSubTaskFinishCount}/{quest.totalSubTaskCount}"));
}
