namespace Quillet.Engine;

/// <summary>
/// Recognises the second click of a double click whose first click closed, covered or disabled what was clicked. Such a click must be ignored, because
/// it would hit what is now in the same place. Widgets that react to double clicks, such as <see cref="TextField"/>, recognise them themselves.
/// </summary>
internal sealed class DoubleClickFilter
{
    /// <summary>The node that was clicked last; null if the last click hit no node.</summary>
    private Node? clickedNode;

    private Vec2 clickPosition;
    private double clickTime;

    /// <summary>Whether the last click closed, covered or disabled the node that was clicked.</summary>
    private bool hasRemovedTarget;

    public void RegisterClick(Node? node, Vec2 position, bool hasRemovedTarget)
    {
        clickedNode = node;
        clickPosition = position;
        clickTime = Stage.Clock.RealTime;
        this.hasRemovedTarget = hasRemovedTarget;
    }

    public bool ShouldIgnore(Vec2 pressPosition)
    {
        var isTargetGone = hasRemovedTarget || clickedNode is { ActiveInHierarchy: false };
        return isTargetGone
            && Stage.Clock.RealTime - clickTime < Input.MaxDoubleClickPause
            && Vec2.Distance(pressPosition, clickPosition) < PointerPress.DragThresholdInPixels;
    }
}
