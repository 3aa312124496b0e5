using Quillet.Game.SideGames;

namespace Quillet.Desktop.Robots;

/// <summary>Takes the screenshots for the picture at the top of the README. "tools/make poster" starts this robot and joins them.</summary>
internal sealed class PosterRobot : LevelRobot
{
    private const int Level = 128, FoundWords = 4, Coins = 1250, Hints = 3;
    private static readonly string[] otherLevels = ["b4-3", "tiles-12", "3d-6", "blocks-8"];

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(EnterNewestLevel());
        SkipMapGuides();
        Player.SkillData.UnlockMultiHint();
        Player.CurrencyData.SetBalance(Coins);
        foreach (var kind in Enum.GetValues<PropType>()) Player.SkillData[kind].Count = Hints;
        yield return Wait.For(OpenLevel(Level));
        // The map has already shown this level, so it doesn't animate the way there.
        Player.LevelData.UnlockedMapLevel = Level;
        foreach (var word in Master!.gamePtr.GetUnFinishWord().Take(FoundWords).ToArray()) yield return Wait.For(SwipeWord(word));
        // Waits until the praise for the last word has faded.
        yield return Wait.Seconds(3);
        var next = Master.gamePtr.GetUnFinishWord().MaxBy(static word => word.Answer.Length)!;
        yield return Wait.For(Swipe(GetSwipePath(Master.gamePtr.Wheel, next.Answer), filmed: "word"));

        yield return Wait.For(GoToTheMap());
        yield return Wait.For(ClosePopups());
        yield return Wait.For(TakeScreenshot("map"));

        foreach (var level in otherLevels)
        {
            yield return Wait.For(GoToTheMap());
            TestLevel.Open(level);
            yield return Wait.Seconds(6);
            DialogController.Instance?.CloseCurrentDialog();
            PageManager.Instance?.Guide?.Destroy();
            yield return Wait.Seconds(2);
            yield return Wait.For(TakeScreenshot(level));
        }
    }

    private IEnumerator<Wait> GoToTheMap()
    {
        AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Map);
        yield return Wait.For(Expect("the map", static () =>
            Stage.Scenes.Active == SceneNames.Map && MapWorld.Main?.currentLevel is not null && !StaticUI.Instance.halloweenMapLoading.Inloading));
        yield return Wait.Seconds(3);
    }
}
