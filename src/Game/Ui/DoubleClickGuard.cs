namespace Quillet.Game;

/// <summary>
/// Blocks clicks on a node for a moment after it has appeared. Otherwise, the second click of a double click could hit a button that wasn't there
/// when the player clicked.
/// </summary>
public sealed class DoubleClickGuard : Node
{
    public const float Duration = Input.MaxDoubleClickPause;

    /// <summary>When clicks are allowed again, in <see cref="Clock.RealTime"/>.</summary>
    private double endTime;

    private DoubleClickGuard() : base(nameof(DoubleClickGuard))
    {
        Anchor = Anchor.Fill;
        Touchable = true;
    }

    /// <summary>Blocks clicks on a node for <see cref="Duration"/>, beginning now.</summary>
    public static void Protect(Node node)
    {
        var guard = node.Children.OfType<DoubleClickGuard>().FirstOrDefault() ?? node.Add(new DoubleClickGuard());
        guard.MoveToFront();
        guard.endTime = Stage.Clock.RealTime + Duration;
    }

    protected override bool ContainsPoint(Vec2 point, Vec2 size) => Stage.Clock.RealTime < endTime && base.ContainsPoint(point, size);
}
