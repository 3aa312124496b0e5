namespace Quillet.Game;

/// <summary>The card with the text of a tutorial. It can point at a node, and can have a button to confirm the text.</summary>
public sealed class GuideBoard : Column
{
    // Names of the card's animations.
    public const string ShowClip = "show";
    public const string CloseClip = "close";

    /// <summary>The width of the shadow in the card's picture. The card's size includes the shadow.</summary>
    private const float Shadow = 20;

    private const float TipHeight = 24;

    /// <summary>Minimum distance between the card and the edge of the window.</summary>
    private const float WindowMargin = 18;

    /// <summary>The arrow between the card and the node at which it points.</summary>
    private readonly Panel tip = new("Tip")
    {
        Picture = "ui/tooltip-tip", Size = (46, TipHeight + 2), Color = Theme.Cream, IgnoresLayout = true, Active = false,
    };

    /// <summary>Moves the card together with the node at which it points.</summary>
    private Action? followTarget;

    /// <summary>Creates the card with its text.</summary>
    /// <param name="hasButton">Whether the card has a button that closes the tutorial.</param>
    /// <param name="rows">Additional content below the text.</param>
    public GuideBoard(string text, bool hasButton = true, params ReadOnlySpan<Node> rows)
    {
        Name = "Board";
        Picture = "ui/card-plain";
        Width = 620;
        FitHeight = true;
        Spacing = 20;
        Touchable = true;
        Padding = (Shadow + 24, Shadow + 26);
        TextLabel = Add(new Paragraph(text) { Name = "Text_Des", Width = 520 });
        foreach (var row in rows) Add(row);
        if (hasButton)
            Add(new Button(Theme.Green, "Got it", Theme.Heading) { Name = "GotIt", Size = (270, 100), Components = [new GotItButton()] });
        Add(tip);
        Add<Animator>().Add(ShowClip, Appear).Add(CloseClip, () => new Sequence(this).Insert(0, this.FadeTo(0, 0.15f)));
        AddComponent(new LateUpdateCallback(() => followTarget?.Invoke()));
    }

    public Label TextLabel { get; }

    private Sequence Appear() => new Sequence(this)
        .Insert(0, () =>
        {
            Scale = (0.8f, 0.8f);
            Alpha = 0;
        })
        .Insert(0, this.FadeTo(1, 0.15f))
        .Insert(0, this.ScaleTo(1, 0.3f).Ease(Ease.BackOut));

    /// <summary>Places the card above or below a node, and lets it point at the node. The card follows when the node moves.</summary>
    /// <param name="gap">The distance between the arrow and the node.</param>
    /// <param name="below">Whether to place the card below the node. If this isn't given, or if there is too little room, the card goes to the side
    /// with more room.</param>
    public void PointAt(Node target, float gap = 14, bool? below = null)
    {
        PlaceBeside(target, gap, below);
        var previousLayout = GetLayout();
        followTarget = () =>
        {
            if (!target.ActiveInHierarchy || GetLayout() == previousLayout) return;
            previousLayout = GetLayout();
            PlaceBeside(target, gap, below);
        };

        // Ignore the node's scale, so that the card doesn't move when a button shrinks under the pointer.
        (Rect, Vec2, Vec2) GetLayout() => (Parent!.Rect, Parent.ToLocal(target.ToWorld(target.Rect.Center)), target.RealSize);
    }

    private void PlaceBeside(Node target, float gap, bool? below)
    {
        var window = Parent!.Rect;
        var targetMin = Parent.ToLocal(target.ToWorld(target.Rect.Min));
        var targetMax = Parent.ToLocal(target.ToWorld(target.Rect.Max));
        var targetCenterX = ((targetMin + targetMax) / 2).X;
        Arrange();

        var neededHeight = gap + TipHeight + RealSize.Y - Shadow * 2 + WindowMargin;
        var isAbove = IsPlacedAbove(below, neededHeight, heightAbove: window.Max.Y - targetMax.Y, heightBelow: targetMin.Y - window.Min.Y);
        var distance = gap + TipHeight + RealSize.Y / 2 - Shadow;
        var y = isAbove ? targetMax.Y + distance : targetMin.Y - distance;
        var position = MoveInside(window, (targetCenterX, y));
        LocalPosition = position;
        PlaceTip(isAbove, targetCenterX - position.X);
    }

    /// <summary>Returns whether the card is placed above the node at which it points.</summary>
    private static bool IsPlacedAbove(bool? below, float neededHeight, float heightAbove, float heightBelow)
    {
        if (below == true && heightBelow >= neededHeight) return false;
        if (below == false && heightAbove >= neededHeight) return true;
        return heightAbove > heightBelow;
    }

    /// <summary>Returns the nearest position at which the whole card is inside the window.</summary>
    private Vec2 MoveInside(Rect window, Vec2 position)
    {
        // The greatest distance between the centres of the card and the window.
        var maxOffsetX = Math.Max(window.Width / 2 - Width / 2 + Shadow - WindowMargin, 0);
        var maxOffsetY = Math.Max(window.Height / 2 - RealSize.Y / 2 + Shadow - WindowMargin, 0);
        var x = Math.Clamp(position.X, window.Center.X - maxOffsetX, window.Center.X + maxOffsetX);
        return (x, Math.Clamp(position.Y, window.Center.Y - maxOffsetY, window.Center.Y + maxOffsetY));
    }

    /// <summary>Places the arrow at the edge of the card, towards the node at which the card points.</summary>
    /// <param name="targetX">The node's horizontal position, relative to the card's centre.</param>
    private void PlaceTip(bool isCardAbove, float targetX)
    {
        tip.Active = true;
        tip.Rotation = isCardAbove ? 0 : 180;
        // Keeps the arrow away from the card's corners.
        var maxTipOffset = Width / 2 - Shadow - 60;
        var edgeDistance = RealSize.Y / 2 - Shadow + TipHeight / 2 - 1;
        tip.Position = (Math.Clamp(targetX, -maxTipOffset, maxTipOffset), isCardAbove ? -edgeDistance : edgeDistance);
    }
}
