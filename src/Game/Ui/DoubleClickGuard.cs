namespace Quillet.Game;

/// <summary>
/// Blocks clicks on a node for a moment after it has appeared. Otherwise, a double click could hit a button that only appeared after the first click.
/// </summary>
public sealed class DoubleClickGuard : Node
{
    public const float Duration = Input.MaxDoubleClickPause;

    /// <summary>The <see cref="Clock.RealTime"/> from which clicks are allowed again.</summary>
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

    protected override bool ContainsPoint(Vec2 point, Vec2 size) =>
        Stage.Clock.RealTime < endTime && base.ContainsPoint(point, size);
}
