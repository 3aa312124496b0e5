namespace Quillet.Game;

/// <summary>What cells wear and what happens on them, each made to fill a cell or to stand at its middle.</summary>
public static class CellEffects
{
    /// <summary>The side of the cell that effects around its middle are drawn for; others scale them.</summary>
    public const float CellSide = 80;

    /// <summary>The tile behind a found letter. Tinted, it keeps its shine.</summary>
    public static Node CreateTile() => new Panel("CellAnswerImage")
    {
        Picture = "ui/cell-body",
        Children = [new Panel { Picture = "ui/cell-gloss", Anchor = Anchor.Fill }],
    };

    public static Node CreateCoin(string name) => new Panel(name) { Picture = "ui/icon-coin" };

    /// <summary>A light that runs over the word that is left.</summary>
    public static Node CreateLastWordHighlight()
    {
        var light = new Panel("LastWordImage")
        {
            Anchor = Anchor.Fill, Alpha = 0,
            Picture = "ui/cell-frame", Color = Theme.Gold,
        };
        light.Add<Animator>().Add("ShowSlider", () => new Sequence(light)
            .Append(light.FadeTo(1, 0.2f))
            .Append(light.FadeTo(0, 0.9f).Ease(Ease.QuadIn)));
        return light;
    }

    /// <summary>Around a cell that can be picked.</summary>
    public static Node CreateSelectionFrame(string name) => new Panel(name) { Picture = "ui/cell-frame", Color = Theme.Gold, Size = (CellSide, CellSide) };

    public static Node CreatePuff() => Burst("HintDownEffect", [Color.White, "#fff3b0"], 14);

    public static Node CreateSplash() => Burst("MultiHintDownEffect", ["#fff3b0", "#ffd76b", "#8fe36b"], 22);

    public static Node CreateTrail() => Tail("HintFlyTrailEffect", [Color.White, "#fff3b0"]);

    public static Node CreateSparklingTrail() => Tail("MultiHintEffect", ["#fff3b0", "#ffd76b", "#8fe36b"]);

    private static Particles Burst(string name, Color[] tints, int count)
    {
        var burst = new Particles(name)
        {
            Picture = "ui/spark", Tints = tints, Lifetime = (0.3f, 0.5f), Speed = (80, 220), Drag = 3, PieceSize = (12, 26), SizesOverLifetime = [1, 0.3f],
        };
        burst.AddComponent(new Starter(() => burst.Burst(count)));
        return burst;
    }

    private static Particles Tail(string name, Color[] tints) => new(name)
    {
        Picture = "ui/spark", Tints = tints, InWorld = true, Rate = 60, Lifetime = (0.2f, 0.45f), Speed = (5, 40), PieceSize = (14, 30), SizesOverLifetime = [1, 0],
    };

    /// <summary>Does something each time its node appears.</summary>
    private sealed class Starter(Action start) : Component
    {
        protected override void OnEnable() => start();
    }
}
