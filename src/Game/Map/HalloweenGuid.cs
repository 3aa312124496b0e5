namespace Quillet.Game;

/// <summary>
/// Points at a door of the map that has just opened: all else is dark, and a hand taps on it. A touch on the door opens it, one
/// anywhere else ends the guide.
/// </summary>
public sealed class HalloweenGuid : Component
{
    private const float Arrival = 1.2f;

    private readonly Spotlight mask = new();
    private readonly GuideHand hand = new();
    private readonly Button item;
    private readonly string text;
    private readonly bool onPanel;

    private HalloweenGuid(Button item, string text, bool onPanel) => (this.item, this.text, this.onPanel) = (item, text, onPanel);

    /// <param name="text">What is behind the door.</param>
    /// <param name="onPanel">The door is on a panel that has just opened.</param>
    public static void StartHalloweenGuid(Button item, string text, bool onPanel = false)
    {
        Node canvas = item;
        while (canvas is not Canvas && canvas.Parent is { } above) canvas = above;
        canvas.Add(new Node(nameof(HalloweenGuid)) { Anchor = Anchor.Fill, Components = [new HalloweenGuid(item, text, onPanel)] });
    }

    protected override void OnStart()
    {
        StaticUI.Instance.isUserGuideShowing = true;
        After(Arrival, Show);
    }

    protected override void OnStep()
    {
        if (mask.On && Stage.Input.Down && !Stage.Input.Reaches(item)) End();
    }

    protected override void OnDestroy()
    {
        item.Click -= End;
        StaticUI.Instance.OrNull()?.isUserGuideShowing = false;
    }

    private void Show()
    {
        // Whoever has opened a panel meanwhile knows their way.
        if (!item.Alive || StaticUI.Instance.isMapSidebarShowing != onPanel)
        {
            End();
            return;
        }
        item.Click += End;
        Node.Add(mask);
        mask.Show(new Hole(item, item.Width > item.Height * 2 ? "ui/pill" : "ui/letter-back", 16, Open: true));
        var board = Node.Add(new GuideBoard(text, confirms: false) { TouchThrough = true });
        board.PointAt(item, 24, below: true);
        board.Get<Clips>()!.Play("show");
        Node.Add(hand);
        hand.TapOn(item);
    }

    private void End() => Node.Destroy();
}
