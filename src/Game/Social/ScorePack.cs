namespace Quillet.Game;

/// <summary>The star to which points fly. It beats when some arrive.</summary>
public sealed partial class ScorePack : Component
{
    private const float Swollen = 1.2f, SwellTime = 0.2f, ShrinkTime = 0.3f;

    private Tween? beat;

    public void PackScale() => Beat();

    private Tween Beat()
    {
        beat?.Kill();
        return beat = new Sequence(Node).Append(Node.ScaleTo(Swollen, SwellTime)).Append(Node.ScaleTo(1, ShrinkTime));
    }
}
