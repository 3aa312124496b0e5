namespace Quillet.Engine;

/// <summary>
/// A press of the pointer's button. It begins with <see cref="Start"/> and <see cref="NotifyNode"/>. If the pointer moves far enough, it becomes a drag.
/// It ends with <see cref="End"/>, as a click or a drag, or with <see cref="Cancel"/>.
/// </summary>
internal sealed class PointerPress(Input input)
{
    /// <summary>A press that moves further than this becomes a drag. In canvas units.</summary>
    private const float DragThreshold = 12;

    /// <summary>The position on the screen at which the press began.</summary>
    private Vec2 start;

    /// <summary>The point at which the node was pressed, relative to the node's pivot. It stays the same if the node moves.</summary>
    private Vec2 startOnNode;

    /// <summary>Whether <see cref="Node"/> has received OnPress, and must still receive OnRelease or OnCancel.</summary>
    private bool expectsRelease;

    private IDragTarget? dragTarget;

    public static float DragThresholdInPixels => PixelsPerUnit * DragThreshold;

    /// <summary>The node on which the press began; null for none.</summary>
    public Node? Node { get; set; }

    public bool IsDragging => dragTarget is not null;

    private static float PixelsPerUnit => Stage.Screen.Size.Y / Stage.UiCamera.RealViewHeight / Canvas.WordGameUnitsPerWorldUnit;

    /// <summary>Remembers where the button was pressed. <see cref="NotifyNode"/> follows if the press isn't ignored.</summary>
    public void Start(Vec2 position) => start = position;

    /// <summary>Notifies the pressed node, or starts to drag what reacts at once.</summary>
    public void NotifyNode()
    {
        if (Node is null) return;
        startOnNode = Picking.ScreenToLocal(Node, input.PointerPosition);
        if (FindTargetDraggedByPress() is { } target)
        {
            StartDrag(target, start);
            return;
        }
        expectsRelease = InputTargets.IsInteractable(Node);
        if (expectsRelease) InputTargets.NotifyAll(Node, input.PointerPosition, static (target, position) => target.OnPress(position));
    }

    /// <summary>Whether the pointer has moved so far that the press becomes a drag.</summary>
    public bool IsFarFromStart(Vec2 position) => Vec2.Distance(position, start) > DragThresholdInPixels;

    /// <summary>Starts dragging the pressed node, or the nearest parent that can be dragged in this direction.</summary>
    public void TryStartDrag(Vec2 position)
    {
        var movement = position - start;
        for (var node = Node; node is not null; node = node.Parent)
        {
            var target = InputTargets.Find<IDragTarget>(node);
            if (target is null || !InputTargets.IsInteractable(node) || !target.WantsDrag(movement)) continue;
            // The drag starts where the pointer crossed the threshold. If it started at the press, the target would jump by that distance.
            var thresholdShare = DragThresholdInPixels / Vec2.Distance(position, start);
            StartDrag(target, start + movement * thresholdShare);
            Drag(target, position);
            return;
        }
    }

    public void Drag(Vec2 position)
    {
        if (dragTarget is not null) Drag(dragTarget, position);
    }

    /// <summary>Ends the press when the button is released.</summary>
    public void End()
    {
        var node = Node;
        var drag = dragTarget;
        var hasReceivedPress = expectsRelease;
        // These values are reset before the callbacks are called, because the callbacks may read them.
        Reset();
        var position = input.PointerPosition;
        if (drag is not null) InputTargets.Notify(drag, position, static (target, position) => target.OnDragEnd(position));
        else if (hasReceivedPress)
        {
            var isInside = InputTargets.IsSameOrBelow(Picking.FindFrontMost(position), node);
            InputTargets.NotifyAll(
                node, (position, isInside), static (target, release) => target.OnRelease(release.position, release.isInside));
        }
    }

    public void Cancel()
    {
        var drag = dragTarget;
        CancelClick();
        Reset();
        if (drag is not null) InputTargets.Notify(drag, input.PointerPosition, static (target, _) => target.OnDragCancel());
    }

    /// <summary>Cancels the press if the pointer is locked, or if the node was destroyed, deactivated or disabled.</summary>
    public void CancelIfBlocked()
    {
        // During a drag, only the drag target matters. The pressed node may be a list entry that scrolls out of view.
        var target = dragTarget as EngineObject ?? Node;
        if (input.IsLocked || target is { ActiveInHierarchy: false }) Cancel();
        else if (!IsDragging && expectsRelease && !InputTargets.IsInteractable(Node)) CancelClick();
    }

    /// <summary>Cancels the press if something has appeared in front of the pressed or dragged node.</summary>
    public void CancelIfCovered()
    {
        var node = dragTarget is null ? Node : InputTargets.GetNode(dragTarget);
        if (node is not { ActiveInHierarchy: true }) return;
        var position = dragTarget is null ? Picking.LocalToScreen(node, startOnNode) : start;
        if (Picking.FindFrontMost(position) is not { } front) return;
        var belongsToNode = InputTargets.IsSameOrBelow(front, node) || InputTargets.IsSameOrBelow(node, front);
        if (!belongsToNode) Cancel();
    }

    private static void Drag(IDragTarget target, Vec2 position) =>
        InputTargets.Notify(target, position, static (target, position) => target.OnDrag(position));

    private void StartDrag(IDragTarget target, Vec2 position)
    {
        if (InputTargets.GetNode(target) != Node) CancelClick();
        dragTarget = target;
        InputTargets.Notify(target, position, static (target, position) => target.OnDragStart(position));
    }

    /// <summary>
    /// Returns the pressed node, or its nearest parent, if a press on it starts a drag at once. A list that is still rolling does this.
    /// </summary>
    private IDragTarget? FindTargetDraggedByPress()
    {
        for (var node = Node; node is not null; node = node.Parent)
            if (InputTargets.Find<IDragTarget>(node) is { StartsDragOnPress: true } target && InputTargets.IsInteractable(node)) return target;
        return null;
    }

    /// <summary>Notifies the pressed node that the press won't become a click.</summary>
    private void CancelClick()
    {
        if (!expectsRelease) return;
        expectsRelease = false;
        InputTargets.NotifyAll(Node, input.PointerPosition, static (target, _) => target.OnCancel());
    }

    private void Reset()
    {
        Node = null;
        dragTarget = null;
        expectsRelease = false;
    }
}
