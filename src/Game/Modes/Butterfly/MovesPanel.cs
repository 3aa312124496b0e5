using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>The panel above the board. It shows the remaining moves, and how many butterflies the player has caught and needs.</summary>
public sealed class MovesPanel : Panel
{
    private const float PanelHeight = 76;

    private readonly Label moves = CreateLabel(40);
    private readonly Label movesUnit = CreateLabel(24);
    private readonly Label caught = CreateLabel(40);
    private readonly Label target = CreateLabel(28);
    private readonly Panel icon = new("Icon") { Picture = "ui/icon-butterfly", Size = (70, 70) };
    private readonly Particles sparks = new("Sparks")
    {
        Picture = "ui/spark", Tints = ["#fff3b0", Color.White], Lifetime = (0.4f, 0.8f), Speed = (260, 560), Drag = 3,
        ParticleSize = (22, 48), SizesOverLifetime = [1, 0],
    };
    private Tween? countTween;

    public MovesPanel()
    {
        // The tutorials look for the panel by this name.
        Name = "MovesWithCollect";
        Picture = "ui/box-28";
        Color = "#1c4266d9";
        Size = (420, PanelHeight);
        Add(CreateCounter(side: -1, moves, movesUnit));
        Add(CreateCounter(side: 1, caught, target));
        FlightTarget = Add(new Panel("CollectNum")
        {
            Picture = "ui/node-ring", Size = (112, 112),
            Children = [new Panel { Picture = "ui/node-body", Color = "#8ba0ef", Size = (82, 82) }, sparks, icon],
        });
    }

    public Node MovesLabel => moves;

    /// <summary>The node to which caught butterflies fly.</summary>
    public Node FlightTarget { get; }

    public void ShowMoves(int count)
    {
        countTween?.Kill();
        moves.SetNumber(count);
        movesUnit.Text = count == 1 ? "move" : "moves";
        moves.Color = count < 2 ? "#ffd76b" : Color.White;
        moves.PunchScale((0.3f, 0.3f), 0.4f, 2);
    }

    /// <summary>Animates the number of moves after the player has bought more.</summary>
    public void CountUp(int count)
    {
        ShowMoves(count);
        countTween = moves.TweenValue(0, count, 0.6f, value => moves.SetNumber((int)MathF.Round(value))).Ease(Ease.Linear);
        this.PunchScale((0.15f, 0.15f), 0.7f, 2);
    }

    public void ShowCaught(int count, int targetCount)
    {
        caught.SetNumber(count);
        target.Text = $"/{targetCount}";
        if (count == 0) return;
        caught.PunchScale((0.35f, 0.35f), 0.35f, 2);
        icon.PunchScale((0.25f, 0.25f), 0.3f, 2);
        sparks.Burst(18);
    }

    /// <param name="side">-1 for the left half of the panel, 1 for the right half.</param>
    private static Node CreateCounter(int side, Label large, Label small) =>
        new Row { Anchor = Center, Size = (150, PanelHeight), X = side * 122, Spacing = 6, Children = [large, small] };

    private static Label CreateLabel(float size) => new() { TextSize = size };
}
