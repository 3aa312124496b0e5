namespace Quillet.Game;

/// <summary>The glow behind the current level's button. A ring spreads from it repeatedly.</summary>
public sealed class LevelGlow : Node
{
    private const float RingScale = 1.42f, RingDuration = 1.5f;

    /// <summary>Creates the glow for the button of a level.</summary>
    /// <param name="levelSize">The width and height of the button.</param>
    public LevelGlow(float levelSize) : base("Glow")
    {
        var ring = new Panel { Picture = "ui/ring", Size = (levelSize, levelSize), Alpha = 0 };
        new Sequence(ring)
            .Insert(0, ResetRing)
            .Insert(0, ring.ScaleTo(RingScale, RingDuration).Ease(Ease.QuadOut))
            .Insert(0, ring.FadeTo(0, RingDuration).Ease(Ease.QuadIn))
            .Loop();
        Add(new Panel { Picture = "ui/glow", Size = Vec2.One * (levelSize * 2.4f), Color = "#fff6cf" });
        Add(ring);

        void ResetRing()
        {
            ring.Scale = Vec2.One;
            ring.Alpha = 0.75f;
        }
    }
}
