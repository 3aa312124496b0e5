namespace Quillet.Game;

/// <summary>Shows a new player, once, that the road goes on in the next sub-world. A touch on its first level starts that, any other ends the guide.</summary>
public sealed class SubGuideScript : Component
{
    private const float Side = 128;

    /// <param name="level">Where the level is on the screen.</param>
    public static Node Create(Func<Vec2> level)
    {
        var script = new SubGuideScript();
        var (hand, board) = (new GuideHand(), new GuideBoard("A new place!\nIts first level is waiting.", confirms: false) { TouchThrough = true });
        var target = new Button { Name = "Level", Size = (Side, Side), Click = script.Play };
        var dark = new Mask
        {
            Hole = true, Target = target, Picture = "ui/dot", Margin = 10, Anchor = Anchor.Fill,
            Children = [new Panel { Anchor = Anchor.Fill, Color = Theme.Dimmer }],
        };
        target.AddComponent(new LateUpdateCallback(Follow));
        script.Point = () =>
        {
            Follow();
            board.PointAt(target, 24);
            board.Get<Animator>()!.Play("show");
            hand.TapOn(target);
        };
        return new Button { Name = "SubGuide", Anchor = Anchor.Fill, Click = script.End, Children = [dark, target, board, hand], Components = [script] };

        void Follow() => target.WorldPosition = Stage.UiCamera.FromScreen(level());
    }

    private Action Point { get; set; } = null!;

    // Other greetings wait for it.
    protected override void OnCreate()
    {
        Data.GuideData.NewSubWorld.Value = Data.ProcessData.Show13UserGuid = StaticUI.Instance.isUserGuideShowing = true;
        AppFacade.Instance.GetKeyEventManager.AddBackPressListener(KeyEventManager.Priority.high, OnBack);
    }

    protected override void OnStart() => Point();

    protected override void OnDestroy()
    {
        Data.ProcessData.Show13UserGuid = false;
        StaticUI.Instance.OrNull()?.isUserGuideShowing = false;
        AppFacade.Instance.GetKeyEventManager.OrNull()?.RemoveBackPressListener(KeyEventManager.Priority.high, OnBack);
    }

    private bool OnBack()
    {
        End();
        return true;
    }

    private void Play()
    {
        CUtils.OpenLevel(0, 1, 0);
        ReportDataManager.Load_level13();
        End();
    }

    private void End() => Node.Destroy();
}
