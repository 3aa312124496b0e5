/*
 * Plays the game from Boot.Start through the scenes and checks what the player sees on the way.
 * The tests advance time themselves with PlayFrame and PlayFor, so nothing moves between those
 * calls. Restart followed by Boot.Start begins a new run on the progress of the one before, which
 * is how the tests tell a first start from a later one.
 */
namespace Quillet.Tests;

/// <summary>The loading screen and the privacy page, up to the title.</summary>
public class LoadingTests : GameTest
{
    private static Main Screen => Stage.World.FindDeep<Main>()!;

    [Fact]
    public void PrivacyPageStaysOpenUntilAcceptedAndIsShownOnce()
    {
        Boot.Start();
        PlayFor(3);
        AppFacade.Instance.GetKeyEventManager.NotifyBackPressed();
        PlayFor(3);
        // Neither six seconds nor the back key in between may dismiss the page or leave the scene.
        Assert.Equal(SceneNames.Init, Stage.Scenes.Active);

        var page = Assert.IsType<PrivacyPolicyDialog>(CurrentDialog);
        page.OnClickContinue();
        PlayFor(0.2f);
        Assert.Equal(SceneNames.Play, Stage.Scenes.Active);
        Assert.False(Player.ProcessData.FirstLoadLoginScene);

        Restart();
        Boot.Start();
        // Looks after each frame, so that a page that flashes up only briefly is noticed too.
        for (var left = 3f; left > 0 && Stage.Scenes.Active != SceneNames.Play; left -= FrameTime)
        {
            PlayFrame();
            Assert.Null(CurrentDialog);
        }
        Assert.Equal(SceneNames.Play, Stage.Scenes.Active);
    }

    [Fact]
    public void SlowStartCountsFromOneToNinetyNinePercent()
    {
        StartGame();
        var screen = new Main(null) { progressText = new(), loadingText = new(), LoadingBar = new() };
        Stage.World.Add(new Node { Components = [screen] });
        var shownTexts = new List<string>();
        for (var left = 31f; left > 0; left -= FrameTime)
        {
            PlayFrame();
            // Adds a text only when it differs from the last one, so a percentage that stays for
            // many frames counts once and a step backwards would show up.
            if (shownTexts.LastOrDefault() != screen.progressText.Text) shownTexts.Add(screen.progressText.Text);
        }
        // The sequence is 1% to 97% and then 99%, without 98%.
        Assert.Equal(Enumerable.Range(1, 97).Append(99).Select(static percent => $"{percent}%"), shownTexts);
    }

    [Fact]
    public void PlayerWithAWonLevelStartsAtTheTitleAndPlayOpensTheMap()
    {
        StartGame();
        Player.LevelData.UnlockedLevel = 1;
        Restart();
        Boot.Start();
        var shownTexts = new HashSet<string>();
        for (var left = 5f; left > 0 && Stage.Scenes.Active != SceneNames.Login; left -= FrameTime)
        {
            PlayFrame();
            if (Stage.Scenes.Active == SceneNames.Init) shownTexts.Add(Screen.progressText.Text);
        }
        Assert.Equal(SceneNames.Login, Stage.Scenes.Active);
        // The first values are estimates. They must not suggest that loading is nearly complete.
        Assert.Equal(["1%", "50%", "72%", "100%"], shownTexts.Where(static text => text != ""));

        PlayFor(0.5f);
        Assert.False(Player.ProcessData.FirstLoadLoginScene);
        var playButton = Stage.World.FindDeep("Play")!;
        Tap(playButton);
        Tap(playButton);
        PlayFor(3);
        Assert.Equal(SceneNames.Map, Stage.Scenes.Active);
    }
}
