namespace Quillet.Tests;

/// <summary>A scene with home, game, daily puzzle and map as canvases.</summary>
public class CanvasSwitchTests : GameTest
{
    private readonly MyCanvas[] canvases;
    private readonly MyCanvasController controller;
    private readonly TogetherCanvasController together;
    private readonly GlobalGameValue game = new();

    public CanvasSwitchTests()
    {
        StartGame();
        canvases = [new(), new(), new(), new()];
        controller = new() { baseCanvas = canvases };
        together = new() { rubyBalanceTrans = new(), scoreTrans = new(), ButtonSetting = new() };
        var scene = new Canvas
        {
            Components = [controller, together, game, new FirstSceneController()],
            Children =
            [
                .. canvases.Select(static canvas => new Node { Components = [canvas] }),
                together.rubyBalanceTrans, together.scoreTrans, together.ButtonSetting, new SceneOverlay(),
            ],
        };
        Stage.Scenes.Register("Single", () => scene);
        Stage.Scenes.Load("Single");
        PlayUntil(static () => Stage.Scenes.Active == "Single");
    }

    private static void PressBack()
    {
        Stage.Input.KeyDown(Key.Escape);
        PlayFrame();
        Stage.Input.KeyUp(Key.Escape);
        PlayFor(0.4f);
    }

    [Fact]
    public void OneIsShownAtATimeAndTakesTouchesOnceItIsThere()
    {
        controller.ShowCanvas(MyCanvasType.Home, atOnce: true);
        controller.ShowCanvas(MyCanvasType.Daily, atOnce: false);
        var (home, daily) = (canvases[0], canvases[2]);
        Assert.Equal((false, true, Vec2.Zero), (home.isShowing, daily.isShowing, together.ButtonSetting.Scale));
        PlayFor(0.1f);
        Assert.False(home.Node.Interactable || daily.Node.Interactable);
        Assert.InRange(home.Node.Alpha, 0.01f, 0.99f);
        // Turned back on the way, neither is left in between.
        controller.ShowCanvas(MyCanvasType.Home, atOnce: false);
        PlayFor(0.4f);
        Assert.Equal((1f, true, 0f, false), (home.Node.Alpha, home.Node.Interactable, daily.Node.Alpha, daily.Node.Interactable));
        Assert.Equal(Vec2.One, together.ButtonSetting.Scale);
    }

    [Fact]
    public void ThePurseIsThereWhileTheMapIsSeen()
    {
        EventDispatcher.TriggerEvent(GlobalEvents.MapAlphaChange, 0f);
        PlayFor(0.4f);
        Assert.Equal(220, together.rubyBalanceTrans.X, 1f);
        EventDispatcher.TriggerEvent(GlobalEvents.MapAlphaChange, 0.01f);
        PlayFor(0.6f);
        Assert.Equal(0, together.rubyBalanceTrans.X, 1f);
        EventDispatcher.TriggerEvent(GlobalEvents.RubyBalanceSet, false, true);
        Assert.Equal(220, together.rubyBalanceTrans.X, 1f);
    }

    [Fact]
    public void TheBackKeyLeadsToTheCanvasBefore()
    {
        UPlayerPrefs.SetString(PrefKeys.DailyReward_ShowState, "cannot_show");
        controller.ShowCanvas(MyCanvasType.Game, atOnce: true);
        game.isDailyLevel = true;
        MyCanvasType[] way = [MyCanvasType.Daily, MyCanvasType.MapWorld, MyCanvasType.Home];
        foreach (var next in way)
        {
            PressBack();
            Assert.Equal(next, controller.GetCurrentCanvasType());
        }
        Assert.Equal("should_show", UPlayerPrefs.GetString(PrefKeys.DailyReward_ShowState));

        // A panel comes first, however often it has asked.
        var (first, closed) = (FirstSceneController.instance!, 0);
        void Close() => closed++;
        first.HidePanelAction += Close;
        first.HidePanelAction += Close;
        PressBack();
        Assert.Equal((1, false), (closed, Stage.IsQuitting));
        first.HidePanelAction -= Close;
        PressBack();
        Assert.True(Stage.IsQuitting);
    }

    [Fact]
    public void PartsAtTheSidesComeAndGoWithTheirPanel()
    {
        var (coin, second) = (new BaseElementUI { movedruTime = 0.1f }, new BaseElementUI { movedruTime = 0.1f });
        var scene = Stage.World.Children[0];
        scene.Add(new Node { Components = [coin] });
        scene.Add(new Node { Components = [second] });
        var manager = scene.AddComponent(new BaseUIManager
        {
            Uis =
            [
                new(UiElementEnum.Coin, coin, new ElementAnim { type = PanelType.Pig }),
                new(UiElementEnum.Coin, second, new ElementAnim { type = PanelType.Pig }),
            ],
        });
        PlayFor(0.1f);
        EventDispatcher.TriggerEvent(GlobalEvents.MapPanelAnim, PanelType.Rank, false);
        EventDispatcher.TriggerEvent(GlobalEvents.MapPanelAnim, PanelType.Pig, false);
        PlayFor(0.2f);
        Assert.Equal((220f, 0f), (coin.Node.X, second.Node.X));
        manager.Destroy();
        PlayFrame();
        EventDispatcher.TriggerEvent(GlobalEvents.MapPanelAnim, PanelType.Pig, true);
        PlayFor(0.2f);
        Assert.Equal(220, coin.Node.X);
    }
}
