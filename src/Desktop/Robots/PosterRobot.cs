using Quillet.Game.SideGames;

namespace Quillet.Desktop.Robots;

/// <summary>
/// Takes the screenshots for the picture at the top of the README. Started by "tools/make poster", which combines them into one picture.
/// </summary>
internal sealed class PosterRobot : LevelRobot
{
    private const int Level = 128;
    private const int FoundWordCount = 4;
    private const int Coins = 1250;
    private const int HintCount = 3;
    private static readonly string[] OtherLevels = ["b4-3", "tiles-12", "3d-6", "blocks-8"];

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(EnterNewestLevel());
        SkipMapTutorials();
        Player.SkillData.UnlockMultiHint();
        Player.CurrencyData.SetBalance(Coins);
        foreach (var kind in Enum.GetValues<PropType>()) Player.SkillData[kind].Count = HintCount;
        yield return Wait.For(OpenLevelAndClosePopups(Level));
        // Mark the level as already shown on the map, so that the map doesn't animate the way there.
        Player.LevelData.UnlockedMapLevel = Level;
        foreach (var word in CurrentGame!.GetUnFinishWord().Take(FoundWordCount).ToArray()) yield return Wait.For(SwipeWord(word));
        // Wait until the praise for the last word has disappeared.
        yield return Wait.Seconds(3);
        var next = CurrentGame.GetUnFinishWord().MaxBy(static word => word.Answer.Length)!;
        yield return Wait.For(Swipe(GetSwipePath(CurrentGame.Wheel, next.Answer), screenshotName: "word"));

        yield return Wait.For(GoToMap());
        yield return Wait.For(ClosePopups());
        yield return Wait.For(TakeScreenshot("map"));

        foreach (var level in OtherLevels)
        {
            yield return Wait.For(GoToMap());
            TestLevel.Open(level);
            yield return Wait.Seconds(6);
            DialogController.Instance?.CloseCurrentDialog();
            PageManager.Instance?.Guide?.Destroy();
            yield return Wait.For(TakeScreenshot(level, delay: 2));
        }
    }

    private IEnumerator<Wait> GoToMap()
    {
        SceneLoader.LoadScene(SceneNames.Map);
        yield return Wait.For(Expect("the map", static () =>
            Stage.Scenes.Active == SceneNames.Map && MapWorld.Main?.currentLevel is not null && !IsCurtainClosed));
        yield return Wait.Seconds(3);
    }
}
