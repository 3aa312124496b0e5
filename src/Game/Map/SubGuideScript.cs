namespace Quillet.Game;

/// <summary>Shows a new player, once, that the road goes on in the next sub-world. A touch anywhere starts its first level.</summary>
public sealed class SubGuideScript : Component
{
    private static DataManager Data => AppFacade.Instance.GetDataManager;

    /// <param name="level">Where the level is on the screen.</param>
    public static Node Make(Vec2 level)
    {
        var script = new SubGuideScript();
        var hand = new GuideHand();
        var cover = new Button
        {
            Name = "SubGuide", Anchor = Anchor.Fill, Color = Theme.Dimmer.Fade(0.5f), Click = script.OnClick, Children = [hand], Components = [script],
        };
        script.Point = () =>
        {
            var target = cover.Add(new Node("Level") { WorldPosition = Stage.UiCamera.FromScreen(level) });
            hand.TapOn(target);
        };
        return cover;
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
