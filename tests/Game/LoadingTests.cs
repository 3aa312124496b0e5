namespace Quillet.Tests;

/// <summary>From the first picture to the title.</summary>
public class LoadingTests : GameTest
{
    private static DataManager Player => AppFacade.Instance.GetDataManager;
    private static Main Screen => Stage.World.FindDeep<Main>()!;

    [Fact]
    public void ThePrivacyPageStaysUntilItIsAcceptedOnce()
    {
        Boot.Start();
        PlayFor(3);
        AppFacade.Instance.GetKeyEventManager.onBackPressed();
        PlayFor(3);
        Assert.Equal(SceneNames.Init, Stage.Scenes.Active);
        var page = Assert.IsType<PrivacyPolicyDialog>(DialogController.instance!.current);
        page.OnClickContinue();
        PlayFor(0.2f);
        Assert.Equal((SceneNames.Play, false), (Stage.Scenes.Active, Player.ProcessData.FirstLoadLoginScene));

        Restart();
        Boot.Start();
        for (var left = 3f; left > 0 && Stage.Scenes.Active != SceneNames.Play; left -= FrameTime)
        {
            PlayFrame();
            Assert.Null(DialogController.instance?.current);
        }
        Assert.Equal(SceneNames.Play, Stage.Scenes.Active);
    }

    [Fact]
    public void AStartThatTakesLongCountsFromOneToNinetyNine()
    {
        StartGame();
        var screen = new Main(null) { progressText = new(), loadingText = new(), loading = new() };
        Stage.World.Add(new Node { Components = [screen] });
        var seen = new List<string>();
        for (var left = 31f; left > 0; left -= FrameTime)
        {
            PlayFrame();
            if (seen.LastOrDefault() != screen.progressText.Text) seen.Add(screen.progressText.Text);
        }
        Assert.Equal(Enumerable.Range(1, 97).Append(99).Select(static percent => $"{percent}%"), seen);
    }

    [Fact]
    public void WhoHasWonALevelComesToTheTitleAndByPlayToTheMap()
    {
        StartGame();
        Player.LevelData.UnlockedLevel = 1;
        Restart();
        Boot.Start();
        var seen = new HashSet<string>();
        for (var left = 5f; left > 0 && Stage.Scenes.Active != SceneNames.Login; left -= FrameTime)
        {
            PlayFrame();
            if (Stage.Scenes.Active == SceneNames.Init) seen.Add(Screen.progressText.Text);
        }
        Assert.Equal(SceneNames.Login, Stage.Scenes.Active);
        // It shows a guess first, and never that it is nearly done when it isn't.
        Assert.Equal(["1%", "50%", "72%", "100%"], seen.Where(static text => text != ""));

        PlayFor(0.5f);
        Assert.False(Player.ProcessData.FirstLoadLoginScene);
        var play = Stage.World.FindDeep("Play")!;
        Tap(play);
        Tap(play);
        PlayFor(3);
        Assert.Equal(SceneNames.Map, Stage.Scenes.Active);
    }
}
