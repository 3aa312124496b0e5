namespace Quillet.Game;

/// <summary>Creates the tiles, coins, highlights and particle effects of the board's cells.</summary>
public static class CellEffects
{
    /// <summary>The cell size for which the effects are designed. They are scaled for cells of another size.</summary>
    public const float CellSide = 80;

    /// <summary>The name of the animation of <see cref="CreateLastWordHighlight"/>.</summary>
    public const string HighlightClip = "ShowSlider";

    private static readonly Color[] PlainTints = [Color.White, "#fff3b0"];
    private static readonly Color[] SparklingTints = ["#fff3b0", "#ffd76b", "#8fe36b"];

    /// <summary>Creates the tile behind a found letter. The gloss is a separate child, so that it stays white when the tile is tinted.</summary>
    public static Node CreateTile() => new Panel("CellAnswerImage")
    {
        Picture = "ui/cell-body",
        Children = [new Panel { Picture = "ui/cell-gloss", Anchor = Anchor.Fill }],
    };

    public static Node CreateCoin(string name) => new Panel(name) { Picture = "ui/icon-coin" };

    /// <summary>Creates the frame that highlights a cell of the last missing word.</summary>
    public static Node CreateLastWordHighlight()
    {
        var highlight = new Panel("LastWordImage")
        {
            Picture = "ui/cell-frame", Color = Theme.Gold, Anchor = Anchor.Fill, Alpha = 0,
        };
        highlight.Add<Animator>().Add(HighlightClip, () => new Sequence(highlight)
            .Append(highlight.FadeTo(1, 0.2f))
            .Append(highlight.FadeTo(0, 0.9f).Ease(Ease.QuadIn)));
        return highlight;
    }

    /// <summary>Creates the frame around a cell that the player can choose for a hint.</summary>
    public static Node CreateSelectionFrame(string name) => new Panel(name)
    {
        Picture = "ui/cell-frame", Color = Theme.Gold, Size = (CellSide, CellSide),
    };

    public static Node CreatePuff() => CreateBurst("HintDownEffect", PlainTints, particleCount: 14);
    public static Node CreateSplash() => CreateBurst("MultiHintDownEffect", SparklingTints, particleCount: 22);
    public static Node CreateTrail() => CreateTrail("HintFlyTrailEffect", PlainTints);
    public static Node CreateSparklingTrail() => CreateTrail("MultiHintEffect", SparklingTints);

    /// <summary>Creates particles that burst out whenever their node is activated.</summary>
    private static Particles CreateBurst(string name, Color[] tints, int particleCount)
    {
        var burst = new Particles(name)
        {
            Picture = "ui/spark", Tints = tints, Lifetime = (0.3f, 0.5f), Speed = (80, 220), Drag = 3,
            ParticleSize = (12, 26), SizesOverLifetime = [1, 0.3f],
        };
        burst.AddComponent(new EnableCallback(() => burst.Burst(particleCount)));
        return burst;
    }

    private static Particles CreateTrail(string name, Color[] tints) => new(name)
    {
        Picture = "ui/spark", Tints = tints, UsesWorldSpace = true, Rate = 60, Lifetime = (0.2f, 0.45f), Speed = (5, 40),
        ParticleSize = (14, 30), SizesOverLifetime = [1, 0],
    };

    /// <summary>Runs an action whenever its node is activated. For an effect, this happens each time it is taken from the object pool.</summary>
    private sealed class EnableCallback(Action callback) : Component
    {
        protected override void OnEnable() => callback();
    }
}
