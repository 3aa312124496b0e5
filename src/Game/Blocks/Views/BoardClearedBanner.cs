namespace Quillet.Game.Blocks;

/// <summary>A banner that appears when the whole board has been cleared.</summary>
public sealed class BoardClearedBanner : Node
{
    /// <summary>How long the banner is visible, in seconds. Includes fading in and out.</summary>
    public const float Duration = 1.8f;

    private readonly Particles sparks = new("Sparks")
    {
        Picture = "ui/spark", Size = (700, 60), Lifetime = (0.5f, 1.1f), Speed = (120, 560), ParticleSize = (30, 84), Drag = 2, Spin = (-200, 200),
        Tints = ["#ffffff", "#fff0a8", "#ffd4ec"], SizesOverLifetime = [0.4f, 1, 0],
    };

    public BoardClearedBanner()
    {
        Name = "EmptyAll";
        Size = (940, 260);
        Alpha = 0;
        Add(sparks);
        Add(new ScaledWidgets(new Ribbon("All clear!", Theme.Gold) { Size = (560, 130) }));
    }

    public void Play()
    {
        Scale = (0.3f, 0.3f);
        sparks.Burst(30);
        new Sequence(this)
            .Insert(0, this.FadeTo(1, 0.12f))
            .Insert(0, this.ScaleTo(1, 0.35f).Ease(Ease.BackOut))
            .Insert(Duration - 0.25f, this.FadeTo(0, 0.25f))
            .Then(Destroy);
    }
}
