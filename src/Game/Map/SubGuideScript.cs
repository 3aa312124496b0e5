namespace Quillet.Game;

/// <summary>Shows a new player, once, that the road goes on in the next sub-world. A touch anywhere starts its first level.</summary>
public sealed class SubGuideScript : Component
{
    /// <param name="level">Where the level is on the screen.</param>
    public static Node Make(Vec2 level)
    {
        var script = new SubGuideScript();
        var (target, hand, board) = (new Node("Level") { Size = (112, 112) }, new GuideHand(), new GuideBoard("A new place!\nIts first level is waiting.", confirms: false) { TouchThrough = true });
        var dark = new Mask
        {
            Hole = true, Over = target, Picture = "ui/letter-back", Margin = 16, Anchor = Anchor.Fill, Children = [new Panel { Anchor = Anchor.Fill, Color = Theme.Dimmer }],
        };
        script.Point = () =>
        {
            target.WorldPosition = Stage.UiCamera.FromScreen(level);
            board.PointAt(target, 24);
            board.Get<Clips>()!.Play("show");
            hand.TapOn(target);
        };
        return new Button { Name = "SubGuide", Anchor = Anchor.Fill, Click = script.OnClick, Children = [target, dark, board, hand], Components = [script] };
    }

    private Action Point { get; set; } = null!;

    // Other greetings wait for it.
    protected override void OnStart()
    {
        Data.ProcessData.Show13UserGuid = StaticUI.Instance.isUserGuideShowing = true;
        Point();
    }

    protected override void OnDestroy()
    {
        Data.ProcessData.Show13UserGuid = false;
        StaticUI.Instance.OrNull()?.isUserGuideShowing = false;
    }

    private void OnClick()
    {
        CUtils.Play(0, 1, 0);
        ReportDataManager.Load_level13();
        Node.Destroy();
    }
}
