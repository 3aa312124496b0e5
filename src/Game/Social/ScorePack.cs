namespace Quillet.Game;

/// <summary>Where points fly to.</summary>
public sealed class ScorePack : Component
{
    private const float Swollen = 1.2f, Time = 0.2f;

    public void PackScale() => Node.ScaleTo(Swollen, Time).Then(() => Node.ScaleTo(1, Time));
}
