/*
 * Puts four canvases, their controller, the shared elements and a scene controller into one scene
 * and checks what a switch leaves visible and usable. The constructor loads that scene, and as
 * xUnit creates a new instance of the class for each test, each begins by loading it anew. The
 * tests act through the controller, global events or the Escape key and then play simulated time,
 * because a fade or a movement needs some of it to end.
 */
namespace Quillet.Tests;

/// <summary>A single scene that switches between four canvases: home, game, daily puzzle and map.</summary>
public class CanvasSwitchTests : GameTest
{
    private readonly MyCanvas[] canvases;
    private readonly MyCanvasController controller;
    private readonly TogetherCanvasController sharedCanvas;
    private readonly GlobalGameValue game = new();

    public CanvasSwitchTests()
    {
        StartGame();
        // The position in this array ties a canvas to its type: the first test reads index 0 as
        // Home and index 2 as Daily.
        canvases = [new(), new(), new(), new()];
        controller = new() { baseCanvas = canvases };
        sharedCanvas = new() { rubyBalanceTrans = new(), scoreTrans = new(), ButtonSetting = new() };
        var scene = new Canvas
        {
            Components = [controller, sharedCanvas, game, new FirstSceneController()],
            Children =
            [
                .. canvases.Select(static canvas => new Node { Components = [canvas] }),
                sharedCanvas.rubyBalanceTrans, sharedCanvas.scoreTrans, sharedCanvas.ButtonSetting, new SceneOverlay(),
            ],
        };
        Stage.Scenes.Register("Single", () => scene);
        Stage.Scenes.Load("Single");
        PlayUntilScene("Single");
    }

    /// <summary>
    /// The frame between down and up lets the scene see the key as pressed. The 0.4 seconds
    /// afterwards are the span in which the first test expects a transition to be over.
    /// </summary>
    private static void PressBackKey()
    {
        Stage.Input.KeyDown(Key.Escape);
        PlayFrame();
        Stage.Input.KeyUp(Key.Escape);
        PlayFor(0.4f);
    }

    [Fact]
    public void OneCanvasIsShownAndAcceptsInputAfterItsTransition()
    {
        controller.ShowCanvas(MyCanvasType.Home, atOnce: true);
        controller.ShowCanvas(MyCanvasType.Daily, atOnce: false);
        var home = canvases[0];
        var daily = canvases[2];
        // IsShown and the scale of the settings button change at once, before any frame is played;
        // only the alpha takes time.
        Assert.False(home.IsShown);
        Assert.True(daily.IsShown);
        Assert.Equal(Vec2.Zero, sharedCanvas.ButtonSetting.Scale);

        // After 0.1 seconds the fade is still under way, so neither canvas may take input and the
        // alpha of Home lies strictly between 0 and 1.
        PlayFor(0.1f);
        Assert.False(home.Node.Interactable || daily.Node.Interactable);
        Assert.InRange(home.Node.Alpha, 0.01f, 0.99f);
        // Switching back during the transition leaves no canvas half visible.
        controller.ShowCanvas(MyCanvasType.Home, atOnce: false);
        PlayFor(0.4f);
        Assert.Equal(1f, home.Node.Alpha);
        Assert.True(home.Node.Interactable);
        Assert.Equal(0f, daily.Node.Alpha);
        Assert.False(daily.Node.Interactable);
        Assert.Equal(Vec2.One, sharedCanvas.ButtonSetting.Scale);
    }

    [Fact]
    public void CoinBalanceIsShownWhileTheMapIsVisible()
    {
        // An alpha of 0 means that the map is hidden, which moves the balance to X = 220. Even
        // 0.01 counts as visible and brings it back to 0, each time within a tolerance of 1.
        EventDispatcher.TriggerEvent(GlobalEvents.MapAlphaChange, 0f);
        PlayFor(0.4f);
        Assert.Equal(220, sharedCanvas.rubyBalanceTrans.X, 1f);
        EventDispatcher.TriggerEvent(GlobalEvents.MapAlphaChange, 0.01f);
        PlayFor(0.6f);
        Assert.Equal(0, sharedCanvas.rubyBalanceTrans.X, 1f);
        EventDispatcher.TriggerEvent(GlobalEvents.RubyBalanceSet, false, true);
        // No frame is played after the event, so with these arguments the balance has to jump
        // instead of sliding.
        Assert.Equal(220, sharedCanvas.rubyBalanceTrans.X, 1f);
    }

    [Fact]
    public void BackKeyLeadsToThePreviousCanvas()
    {
        // Starts with another value, so that the check after the loop proves that the way back to
        // Home has written "should_show".
        UPlayerPrefs.SetString(PrefKeys.DailyReward_ShowState, "cannot_show");
        controller.ShowCanvas(MyCanvasType.Game, atOnce: true);
        game.isDailyLevel = true;
        Dialogs.ShowDialog(DialogType.QuitDialog);
        PlayFor(1);
        // The open dialog uses up this press, which is why the canvas is still Game afterwards.
        PressBackKey();
        Assert.Null(CurrentDialog);
        Assert.Equal(MyCanvasType.Game, controller.GetCurrentCanvasType());

        // With isDailyLevel set, the way back from Game begins with Daily. Each press goes one
        // step further.
        MyCanvasType[] canvasesBefore = [MyCanvasType.Daily, MyCanvasType.MapWorld, MyCanvasType.Home];
        foreach (var previous in canvasesBefore)
        {
            PressBackKey();
            Assert.Equal(previous, controller.GetCurrentCanvasType());
        }
        Assert.Equal("should_show", UPlayerPrefs.GetString(PrefKeys.DailyReward_ShowState));

        // The key first closes an open panel, and calls its handler once, even if it was added twice.
        var sceneController = FirstSceneController.Instance!;
        var closed = 0;
        void Close() => closed++;
        sceneController.BackKeyPressed += Close;
        sceneController.BackKeyPressed += Close;
        PressBackKey();
        Assert.Equal(1, closed);
        Assert.False(Stage.IsQuitting);

        // One removal undoes both additions. The next press then finds no panel to close and, as
        // Home has no previous canvas, quits.
        sceneController.BackKeyPressed -= Close;
        PressBackKey();
        Assert.True(Stage.IsQuitting);
    }

    [Fact]
    public void SideElementsMoveWithTheirPanel()
    {
        var coin = new BaseElementUI { MoveDuration = 0.1f };
        var second = new BaseElementUI { MoveDuration = 0.1f };
        var scene = Stage.World.Children[0];
        scene.Add(new Node { Components = [coin] });
        scene.Add(new Node { Components = [second] });
        var manager = scene.AddComponent(new BaseUIManager
        {
            Elements =
            [
                new(UiElementEnum.Coin, coin, new ElementAnim { Panel = PanelType.Pig }),
                new(UiElementEnum.Coin, second, new ElementAnim { Panel = PanelType.Pig }),
            ],
        });
        PlayFor(0.1f);
        // Neither element belongs to the Rank panel, so this event must not move them. The next
        // one, for Pig, moves only the first of the two entries registered for Coin: one ends at
        // 220, the other stays at 0.
        EventDispatcher.TriggerEvent(GlobalEvents.MapPanelAnim, PanelType.Rank, false);
        EventDispatcher.TriggerEvent(GlobalEvents.MapPanelAnim, PanelType.Pig, false);
        PlayFor(0.2f);
        Assert.Equal(220f, coin.Node.X);
        Assert.Equal(0f, second.Node.X);

        manager.Destroy();
        PlayFrame();
        // With the manager destroyed, nobody may react to the event any more, so the coin stays
        // where it was.
        EventDispatcher.TriggerEvent(GlobalEvents.MapPanelAnim, PanelType.Pig, true);
        PlayFor(0.2f);
        Assert.Equal(220, coin.Node.X);
    }
}
