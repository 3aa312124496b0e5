namespace Quillet.Game;

/// <summary>Keeps a tutorial's card beside the node that it explains. An arrow at the card's edge points at the node.</summary>
public sealed class GuidePointer(GuideBoard card) : Component
{
    private const float ArrowHeight = 24;

    /// <summary>Minimum distance between the card and the edge of the window.</summary>
    private const float WindowMargin = 18;

    private Node? target;
    private float gap;
    private bool? below;

    /// <summary>The surroundings for which the card was last placed.</summary>
    private Surroundings lastSurroundings;

    public Panel Arrow { get; } = new("Tip")
    {
        Picture = "ui/tooltip-tip", Size = (46, ArrowHeight + 2), Color = Theme.Cream, IgnoresLayout = true, Active = false,
    };

    /// <summary>Places the card above or below a node, and lets it point at the node. The card follows when the node moves.</summary>
    /// <param name="gap">The distance between the arrow and the node.</param>
    /// <param name="below">Whether to place the card below the node. If this isn't given, or if there is too little room, the card goes to the side
    /// with more room.</param>
    public void PointAt(Node target, float gap, bool? below)
    {
        this.target = target;
        this.gap = gap;
        this.below = below;
        PlaceCard(target);
        lastSurroundings = GetSurroundings(target);
    }

    protected override void OnLateUpdate()
    {
        if (target is not { ActiveInHierarchy: true } || GetSurroundings(target) == lastSurroundings) return;
        lastSurroundings = GetSurroundings(target);
        PlaceCard(target);
    }

    // Ignores the node's scale, so that the card doesn't move when a button shrinks under the pointer.
    private Surroundings GetSurroundings(Node node) =>
        new(card.Parent!.Rect, card.Parent.ToLocal(node.ToWorld(node.Rect.Center)), node.RealSize);

    private void PlaceCard(Node node)
    {
        var window = card.Parent!.Rect;
        var nodeMin = card.Parent.ToLocal(node.ToWorld(node.Rect.Min));
        var nodeMax = card.Parent.ToLocal(node.ToWorld(node.Rect.Max));
        var nodeCenterX = ((nodeMin + nodeMax) / 2).X;
        card.Arrange();

        var neededHeight = gap + ArrowHeight + card.RealSize.Y - GuideBoard.Shadow * 2 + WindowMargin;
        var isAbove = IsPlacedAbove(neededHeight, heightAbove: window.Max.Y - nodeMax.Y, heightBelow: nodeMin.Y - window.Min.Y);
        var distance = gap + ArrowHeight + card.RealSize.Y / 2 - GuideBoard.Shadow;
        var y = isAbove ? nodeMax.Y + distance : nodeMin.Y - distance;
        var position = MoveInside(window, (nodeCenterX, y));
        card.LocalPosition = position;
        PlaceArrow(isAbove, nodeCenterX - position.X);
    }

    /// <summary>Returns whether the card is placed above the node at which it points.</summary>
    private bool IsPlacedAbove(float neededHeight, float heightAbove, float heightBelow)
    {
        if (below == true && heightBelow >= neededHeight) return false;
        if (below == false && heightAbove >= neededHeight) return true;
        return heightAbove > heightBelow;
    }

    /// <summary>Returns the nearest position at which the whole card is inside the window.</summary>
    private Vec2 MoveInside(Rect window, Vec2 position)
    {
        // The greatest distance between the centres of the card and the window.
        var maxOffsetX = Math.Max(window.Width / 2 - card.Width / 2 + GuideBoard.Shadow - WindowMargin, 0);
        var maxOffsetY = Math.Max(window.Height / 2 - card.RealSize.Y / 2 + GuideBoard.Shadow - WindowMargin, 0);
        var x = Math.Clamp(position.X, window.Center.X - maxOffsetX, window.Center.X + maxOffsetX);
        return (x, Math.Clamp(position.Y, window.Center.Y - maxOffsetY, window.Center.Y + maxOffsetY));
    }

    /// <summary>Places the arrow at the edge of the card, towards the node at which the card points.</summary>
    /// <param name="nodeX">The node's horizontal position, relative to the card's centre.</param>
    private void PlaceArrow(bool isCardAbove, float nodeX)
    {
        Arrow.Active = true;
        Arrow.Rotation = isCardAbove ? 0 : 180;
        // Keeps the arrow away from the card's corners.
        var maxOffset = card.Width / 2 - GuideBoard.Shadow - 60;
        var edgeDistance = card.RealSize.Y / 2 - GuideBoard.Shadow + ArrowHeight / 2 - 1;
        Arrow.Position = (Math.Clamp(nodeX, -maxOffset, maxOffset), isCardAbove ? -edgeDistance : edgeDistance);
    }

    /// <summary>What the card's place depends on. The card is placed again when any of this changes.</summary>
    private readonly record struct Surroundings(Rect Window, Vec2 TargetCenter, Vec2 TargetSize);
}
