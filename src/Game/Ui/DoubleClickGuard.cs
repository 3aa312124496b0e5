namespace Quillet.Game;

/// <summary>
/// Covers a node that has just appeared and ignores clicks on it for a moment. The second click of a double click was meant for what was there
/// before.
/// </summary>
public sealed class DoubleClickGuard : Node
{
    public const float Duration = Input.MaxDoubleClickPause;

    /// <summary>In <see cref="Clock.RealTime"/>.</summary>
    private double endTime;

    private DoubleClickGuard() : base(nameof(DoubleClickGuard))
    {
        Anchor = Anchor.Fill;
        Touchable = true;
    }

    /// <summary>Protects a node from now on. A guard that it already has is used again.</summary>
    public static void Protect(Node node)
    {
        var guard = node.Children.OfType<DoubleClickGuard>().FirstOrDefault() ?? node.Add(new DoubleClickGuard());
        guard.MoveToFront();
        guard.endTime = Stage.Clock.RealTime + Duration;
    }

    protected override bool ContainsPoint(Vec2 local, Vec2 size) => Stage.Clock.RealTime < endTime && base.ContainsPoint(local, size);
}
