namespace Quillet.Game;

/// <summary>
/// Lies over what has just come and takes its clicks for a moment: the second one of a double click was meant for what was there
/// before.
/// </summary>
public sealed class DoubleClickGuard : Node
{
    public const float Duration = Input.DoubleClickTime;

    private double until;

    private DoubleClickGuard() : base(nameof(DoubleClickGuard)) => (Anchor, Touchable) = (Anchor.Fill, true);

    public static void Protect(Node newcomer)
    {
        var shield = newcomer.Children.OfType<DoubleClickGuard>().FirstOrDefault() ?? newcomer.Add(new DoubleClickGuard());
        shield.ToFront();
        shield.until = Stage.Clock.RealTime + Duration;
    }

    protected override bool ContainsPoint(Vec2 local, Vec2 size) => Stage.Clock.RealTime < until && base.ContainsPoint(local, size);
}
