namespace Quillet.Tests;

/// <summary>The way from scene to scene behind the curtain.</summary>
public class SceneChangeTests : GameTest
{
    private readonly List<string> told = [];

    private static SceneLoadManager Scenes => AppFacade.Instance.GetSceneLoadManager;
    private static HalloweenMapLoading Curtain => StaticUI.Instance.halloweenMapLoading;
    private static Node Cover => Curtain.Node.Find(nameof(SceneCurtain))!;

    public SceneChangeTests()
    {
        StartGame();
        PlayFor(3);
        Stage.Scenes.Register(SceneNames.Map, static () => new Canvas { Children = [new SceneOverlay()] });
        Stage.Scenes.Loaded += (name, _) => told.Add(name);
        EventDispatcher.AddEventListener(GlobalEvents.SceneChangeLoadAniOver, () => told.Add("open"));
        EventDispatcher.AddEventListener(GlobalEvents.SceneChanged, () => told.Add("changed"));
    }

    [Fact]
    public void ASceneIsLoadedOnceHoweverOftenItIsAskedFor()
    {
        for (var i = 0; i < 2; i++)
        {
            Scenes.LoadSceneAsync(SceneNames.Map);
            PlayFor(0.6f);
        }
        PlayFor(5.5f);
        Assert.Equal([SceneNames.Map, "open", "changed"], told);
        Assert.Equal("normal_map", Scenes.GetActiveSceneName());

        // The same again is the next level: no curtain, and the word comes sooner.
        Scenes.LoadSceneAsync(SceneNames.Map);
        Assert.False(Curtain.Inloading);
        PlayFor(1.2f);
        Assert.Equal([SceneNames.Map, "changed"], told[3..]);
    }

    [Fact]
    public void TheCurtainTakesAllInputFromItsFirstFrameUntilItIsOpen()
    {
        var gear = GetScreenPosition(Stage.World.FindDeep("SettingsButton")!);
        Scenes.LoadSceneAsync(SceneNames.Map);
        for (var left = 4f; left > 0 && !told.Contains("open"); left -= 2 * FrameTime)
        {
            Stage.Input.Move(gear);
            Stage.Input.KeyDown(Key.Escape);
            PlayFrame();
            Assert.True(told.Contains("open") || Stage.Input.HoveredNode == Cover);
            Assert.False(StaticUI.Instance.IsSettingShowing() || DialogController.instance?.current is not null);
            Stage.Input.KeyUp(Key.Escape);
            PlayFrame();
        }
        Assert.False(Cover.Active);
    }

    [Fact]
    public void WhoChoosesAnotherSceneInTimeGetsThatOne()
    {
        Scenes.LoadSceneAsync(SceneNames.Login);
        PlayFor(0.5f);
        Scenes.LoadSceneAsync(SceneNames.Map);
        PlayFor(3);
        Assert.Equal([SceneNames.Map, "open"], told);
    }

    /// <summary>The level is just being loaded anew, and a card or a routine of it ends behind the curtain.</summary>
    [Fact]
    public void AfterHoursNothingLeadsAwayFromTheTitle()
    {
        Scenes.LoadSceneAsync(SceneNames.Play);
        Scenes.ReturnToTitle();
        PlayFor(0.5f);
        Scenes.LoadSceneAsync(SceneNames.Map);
        PlayFor(3);
        Assert.Equal([SceneNames.Play, SceneNames.Login, "open"], told.Except(["changed"]));
        Scenes.LoadSceneAsync(SceneNames.Map);
        PlayFor(3);
        Assert.Equal(SceneNames.Map, Stage.Scenes.Active);
    }

    /// <summary>A level that comes to rest raises the curtain that covered its start, but not the one that covers its end.</summary>
    [Fact]
    public void TheCurtainStaysUntilItsOwnSceneStands()
    {
        Scenes.LoadSceneAsync(SceneNames.Map);
        PlayFor(0.5f);
        EventDispatcher.TriggerEvent(GlobalEvents.HalloweenMapLoadingFinished);
        Assert.True(Curtain.Inloading);
        PlayFor(3);
        Assert.Equal([SceneNames.Map, "open"], told);
    }

    [Fact]
    public void ADialogWhoseEndFailsHoldsNoSceneBack()
    {
        DialogController.instance!.Open(new Broken());
        DialogController.instance.Open(new Broken());
        Scenes.LoadSceneAsync(SceneNames.Map);
        PlayFor(3);
        Assert.Equal([SceneNames.Map, "open"], told);
        Assert.Equal(2, Errors.Count);
        Errors.Clear();
        Assert.True(DialogController.instance.Open(new WaitDialog()).IsShowing());
    }

    [Fact]
    public void ASceneThatFailsLeavesTheOldOneAndCanBeAskedForAgain()
    {
        Stage.Scenes.Register(SceneNames.Map, static () => throw new InvalidOperationException("on purpose"));
        foreach (var name in new[] { SceneNames.Map, "no such scene" })
        {
            Scenes.LoadSceneAsync(name);
            PlayFor(3);
            Assert.Equal(["open"], told);
            Assert.NotEmpty(LevelMaster.instance.gamePtr.wordList);
            Assert.Equal(SceneNames.Play, Stage.Scenes.Active);
            told.Clear();
        }
        Assert.Equal(2, Errors.Count);
        Errors.Clear();
        Stage.Scenes.Register(SceneNames.Map, static () => new Node());
        Scenes.LoadSceneAsync(SceneNames.Map);
        PlayFor(3);
        Assert.Equal([SceneNames.Map, "open"], told);
    }

    private sealed class Broken : Dialog
    {
        protected override Node CreateView() => new Card("Broken");
        protected override void OnClosed() => throw new InvalidOperationException("on purpose");
    }
}
