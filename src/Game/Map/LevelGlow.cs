namespace Quillet.Game;

/// <summary>Shines behind the one level that is to be played, with a ring that spreads.</summary>
public sealed class LevelGlow : Node
{
    private const float Spread = 1.42f, Seconds = 1.5f;

    /// <param name="side">How large the level is.</param>
    public LevelGlow(float side) : base("Glow")
    {
        var ring = new Panel { Picture = "ui/ring", Size = (side, side), Alpha = 0 };
        new Sequence(ring)
            .Insert(0, () => (ring.Scale, ring.Alpha) = (Vec2.One, 0.75f))
            .Insert(0, ring.ScaleTo(Spread, Seconds).Ease(Ease.QuadOut)).Insert(0, ring.FadeTo(0, Seconds).Ease(Ease.QuadIn)).Loop();
        Add(new Panel { Picture = "ui/glow", Size = Vec2.One * (side * 2.4f), Color = "#fff6cf" });
        Add(ring);
    }
}
