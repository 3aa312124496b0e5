namespace Quillet.Game;

/// <summary>The card with the text of a lesson. It can point at a node, and has a button if the player must confirm the text.</summary>
public sealed class GuideBoard : Column
{
    // Names of the card's animations.
    public const string ShowClip = "show", CloseClip = "close";

    /// <summary>Width of the shadow in the card's picture. It is part of the card's size.</summary>
    private const float Shadow = 20;

    private const float TipHeight = 24;

    /// <summary>Minimum distance between the card and the edge of the window.</summary>
    private const float WindowMargin = 18;

    /// <summary>The arrow between the card and the node at which it points.</summary>
    private readonly Panel tip = new("Tip")
    {
        Picture = "ui/tooltip-tip", Size = (46, TipHeight + 2), Color = Theme.Cream, IgnoresLayout = true, Active = false,
    };

    /// <summary>Moves the card if the node at which it points has moved.</summary>
    private Action? followTarget;

    /// <param name="hasButton">Whether the card has a button that closes the lesson.</param>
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
        if (hasButton) Add(new Button(Theme.Green, "Got it", Theme.Heading) { Name = "GotIt", Size = (270, 100), Components = [new GotItButton()] });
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

    /// <summary>Places the card above or below a node, inside the window, and lets it point at the node. The card follows when the node moves.</summary>
    /// <param name="gap">The distance between the arrow and the node.</param>
    /// <param name="below">
    /// Whether the card should be below the node. If it isn't given, or if there is too little room, the card goes to the side with more room.
    /// </param>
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

        // Doesn't include the node's scale, so the card stays where it is when a button shrinks under the pointer.
        (Rect, Vec2, Vec2) GetLayout() => (Parent!.Rect, Parent.ToLocal(target.ToWorld(target.Rect.Center)), target.RealSize);
    }

    private void PlaceBeside(Node target, float gap, bool? below)
    {
        var window = Parent!.Rect;
        var targetMin = Parent.ToLocal(target.ToWorld(target.Rect.Min));
        var targetMax = Parent.ToLocal(target.ToWorld(target.Rect.Max));
        var targetCenter = (targetMin + targetMax) / 2;
        Arrange();

        var neededHeight = gap + TipHeight + RealSize.Y - Shadow * 2 + WindowMargin;
        var heightAbove = window.Max.Y - targetMax.Y;
        var heightBelow = targetMin.Y - window.Min.Y;
        var isAbove = heightAbove > heightBelow;
        if (below == true && heightBelow >= neededHeight) isAbove = false;
        else if (below == false && heightAbove >= neededHeight) isAbove = true;
        var direction = isAbove ? 1 : -1;

        // How far the card's centre may be from the window's.
        var maxOffsetX = Math.Max(window.Width / 2 - Width / 2 + Shadow - WindowMargin, 0);
        var maxOffsetY = Math.Max(window.Height / 2 - RealSize.Y / 2 + Shadow - WindowMargin, 0);
        var x = Math.Clamp(targetCenter.X, window.Center.X - maxOffsetX, window.Center.X + maxOffsetX);
        var y = (isAbove ? targetMax.Y : targetMin.Y) + direction * (gap + TipHeight + RealSize.Y / 2 - Shadow);
        LocalPosition = (x, Math.Clamp(y, window.Center.Y - maxOffsetY, window.Center.Y + maxOffsetY));

        tip.Active = true;
        tip.Rotation = isAbove ? 0 : 180;
        // Keeps the arrow away from the card's corners.
        var maxTipOffset = Width / 2 - Shadow - 60;
        var tipX = Math.Clamp(targetCenter.X - x, -maxTipOffset, maxTipOffset);
        tip.Position = (tipX, -direction * (RealSize.Y / 2 - Shadow + TipHeight / 2 - 1));
    }
}
