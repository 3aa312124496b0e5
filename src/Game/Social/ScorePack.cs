namespace Quillet.Game;

/// <summary>The star to which earned points fly. It grows for a moment when points arrive.</summary>
public sealed partial class ScorePack : Component
{
    private const float PulseScale = 1.2f, GrowDuration = 0.2f, ShrinkDuration = 0.3f;

    private Tween? pulse;

    public void PackScale() => Pulse();

    private Tween Pulse()
    {
        pulse?.Kill();
        pulse = new Sequence(Node).Append(Node.ScaleTo(PulseScale, GrowDuration)).Append(Node.ScaleTo(1, ShrinkDuration));
        return pulse;
    }
}
