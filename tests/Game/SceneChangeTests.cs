/*
 * Requests scenes from the scene load manager and checks in which order they load and what the
 * curtain does meanwhile. The constructor starts a game in a level, then hooks up one list that
 * takes the names of loaded scenes, "open" from the curtain and "changed" from the end of the
 * change. A test sends requests, lets game time pass with PlayFor and compares that list. Behind a
 * curtain "changed" comes well after "open", so tests that stop after about three seconds expect a
 * list without it.
 */
namespace Quillet.Tests;

/// <summary>Changes between scenes, which are hidden by a curtain.</summary>
public class SceneChangeTests : GameTest
{
    /// <summary>Loaded scenes, and events of the scene change, in order.</summary>
    private readonly List<string> events = [];

    private static SceneLoadManager Scenes => AppFacade.Instance.GetSceneLoadManager;
    private static HalloweenMapLoading Curtain => StaticUI.Instance.halloweenMapLoading;
    private static Node Cover => Curtain.Node.Find(nameof(SceneCurtain))!;

    public SceneChangeTests()
    {
        StartGame();
        PlayFor(3);
        // A small canvas takes the place of the real map. Registering a name again replaces its
        // scene, which the test of failing scenes relies on.
        Stage.Scenes.Register(SceneNames.Map, static () => new Canvas { Children = [new SceneOverlay()] });
        Stage.Scenes.Loaded += (name, _) => events.Add(name);
        EventDispatcher.AddEventListener(GlobalEvents.SceneChangeLoadAniOver, () => events.Add("open"));
        EventDispatcher.AddEventListener(GlobalEvents.SceneChanged, () => events.Add("changed"));
    }

    [Fact]
    public void RepeatedRequestLoadsTheSceneOnce()
    {
        // The second request comes 0.6 seconds after the first, while that change is still under
        // way. It must neither load the map again nor start the change anew.
        for (var i = 0; i < 2; i++)
        {
            Scenes.LoadSceneAsync(SceneNames.Map);
            PlayFor(0.6f);
        }
        PlayFor(5.5f);
        Assert.Equal([SceneNames.Map, "open", "changed"], events);
        Assert.Equal("normal_map", Scenes.GetActiveSceneName());

        // Loading the same scene again means the next level: there is no curtain, and the event is raised sooner.
        Scenes.LoadSceneAsync(SceneNames.Map);
        Assert.False(Curtain.Inloading);
        PlayFor(1.2f);
        Assert.Equal([SceneNames.Map, "changed"], events[3..]);
    }

    [Fact]
    public void CurtainBlocksAllInputUntilItIsOpen()
    {
        var gear = GetScreenPosition(Stage.World.FindDeep("SettingsButton")!);
        Scenes.LoadSceneAsync(SceneNames.Map);
        // Gives up after four seconds of game time. A round lasts two frames, one with Escape down
        // and one with it up, so that the next round presses the key anew.
        for (var left = 4f; left > 0 && !events.Contains("open"); left -= 2 * FrameTime)
        {
            Stage.Input.Move(gear);
            Stage.Input.KeyDown(Key.Escape);
            PlayFrame();
            Assert.True(events.Contains("open") || Stage.Input.HoveredNode == Cover);
            Assert.False(StaticUI.Instance.IsSettingShowing() || CurrentDialog is not null);
            Stage.Input.KeyUp(Key.Escape);
            PlayFrame();
        }
        Assert.False(Cover.Active);
    }

    [Fact]
    public void LaterRequestReplacesTheSceneThatIsAboutToLoad()
    {
        Scenes.LoadSceneAsync(SceneNames.Login);
        PlayFor(0.5f);
        // Half a second in, the title has not been loaded yet, so the map can still take its
        // place.
        Scenes.LoadSceneAsync(SceneNames.Map);
        PlayFor(3);
        Assert.Equal([SceneNames.Map, "open"], events);
    }

    /// <summary>
    /// A dialog or coroutine of the old scene can request another scene while the game returns to the title after hours. Such requests are ignored.
    /// </summary>
    [Fact]
    public void ReturnToTheTitleCannotBeReplacedByAnotherScene()
    {
        // The level is already the active scene, so this loads it again without a curtain, and
        // "changed" is raised early. The comparison below leaves that event out.
        Scenes.LoadSceneAsync(SceneNames.Play);
        Scenes.ReturnToTitle();
        PlayFor(0.5f);
        Scenes.LoadSceneAsync(SceneNames.Map);
        PlayFor(3);
        Assert.Equal([SceneNames.Play, SceneNames.Login, "open"], events.Except(["changed"]));
        Scenes.LoadSceneAsync(SceneNames.Map);
        PlayFor(3);
        Assert.Equal(SceneNames.Map, Stage.Scenes.Active);
    }

    /// <summary>A level raises this event when it has started. If the player is already leaving, it must not open the curtain of the next scene.</summary>
    [Fact]
    public void CurtainStaysClosedUntilTheRequestedSceneIsReady()
    {
        Scenes.LoadSceneAsync(SceneNames.Map);
        PlayFor(0.5f);
        // The map is not loaded yet. Had this event opened the curtain, the list would start with
        // "open".
        EventDispatcher.TriggerEvent(GlobalEvents.HalloweenMapLoadingFinished);
        Assert.True(Curtain.Inloading);
        PlayFor(3);
        Assert.Equal([SceneNames.Map, "open"], events);
    }

    [Fact]
    public void DialogThatFailsToCloseDoesNotStopTheSceneChange()
    {
        Dialogs.Open(new FailingDialog());
        // With two dialogs, the failure of one must not keep the other from being closed, so two
        // errors are expected.
        Dialogs.Open(new FailingDialog());
        Scenes.LoadSceneAsync(SceneNames.Map);
        PlayFor(3);
        Assert.Equal([SceneNames.Map, "open"], events);
        Assert.Equal(2, Errors.Count);
        Errors.Clear();
        Assert.True(Dialogs.Open(new WaitDialog()).IsShowing());
    }

    [Fact]
    public void SceneThatFailsToLoadKeepsTheOldOneAndCanBeRequestedAgain()
    {
        Stage.Scenes.Register(SceneNames.Map, static () => throw new InvalidOperationException("on purpose"));
        foreach (var name in new[] { SceneNames.Map, "no such scene" })
        {
            Scenes.LoadSceneAsync(name);
            PlayFor(3);
            // No scene name is recorded, yet the curtain opens again. The words are still there,
            // so the level was not torn down for a scene that could not be created.
            Assert.Equal(["open"], events);
            Assert.NotEmpty(LevelMaster.Instance.gamePtr.wordList);
            Assert.Equal(SceneNames.Play, Stage.Scenes.Active);
            events.Clear();
        }
        Assert.Equal(2, Errors.Count);
        Errors.Clear();

        Stage.Scenes.Register(SceneNames.Map, static () => new Node());
        Scenes.LoadSceneAsync(SceneNames.Map);
        PlayFor(3);
        Assert.Equal([SceneNames.Map, "open"], events);
    }

    private sealed class FailingDialog : Dialog
    {
        protected override Node CreateView() => new Card("Broken");
        protected override void OnClosed() => throw new InvalidOperationException("on purpose");
    }
}
