namespace Quillet.Game;

/// <summary>
/// Lies over what has just come and takes its clicks for a moment: the second one of a double click was meant for what was there
/// before.
/// </summary>
public sealed class Shield : Node
{
    public const float Seconds = Input.DoubleClickTime;

    private double until;

    private Shield() : base(nameof(Shield)) => (Anchor, Touchable) = (Anchor.Fill, true);

    public static void Over(Node newcomer)
    {
        var shield = newcomer.Children.OfType<Shield>().FirstOrDefault() ?? newcomer.Add(new Shield());
        shield.ToFront();
        shield.until = Stage.Clock.RealTime + Seconds;
    }

    protected override bool ContainsPoint(Vec2 local, Vec2 size) => Stage.Clock.RealTime < until && base.ContainsPoint(local, size);
}
