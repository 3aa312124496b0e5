using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>The moves that are left and the butterflies that were caught, above the board.</summary>
public sealed class MovesPanel : Panel
{
    private const float Tall = 76;

    private readonly Label moves = Number(40), word = Number(24), caught = Number(40), target = Number(28);
    private readonly Panel icon = new("Icon") { Picture = "ui/icon-butterfly", Size = (70, 70) };
    private readonly Particles sparks = new("Sparks")
    {
        Picture = "ui/spark", Tints = ["#fff3b0", Color.White], Lifetime = (0.4f, 0.8f), Speed = (260, 560), Drag = 3, PieceSize = (22, 48), SizesOverLifetime = [1, 0],
    };
    private Tween? counting;

    public MovesPanel()
    {
        // By this name lessons find it.
        (Name, Picture, Color, Size) = ("MovesWithCollect", "ui/box-28", "#1c4266d9", (420, Tall));
        Add(Half(-1, moves, word));
        Add(Half(1, caught, target));
        FlightTarget = Add(new Panel("CollectNum")
        {
            Picture = "ui/node-ring", Size = (112, 112),
            Children = [new Panel { Picture = "ui/node-body", Color = "#8ba0ef", Size = (82, 82) }, sparks, icon],
        });
    }

    public Node Moves => moves;
    /// <summary>Where caught butterflies fly to.</summary>
    public Node FlightTarget { get; }

    public void ShowMoves(int count)
    {
        counting?.Kill();
        moves.SetNumber(count);
        word.Text = count == 1 ? "move" : "moves";
        moves.Color = count < 2 ? "#ffd76b" : Color.White;
        moves.PunchScale((0.3f, 0.3f), 0.4f, 2);
    }

    /// <summary>Moves that were bought come one by one.</summary>
    public void CountUp(int count)
    {
        ShowMoves(count);
        counting = moves.TweenValue(0, count, 0.6f, value => moves.SetNumber((int)MathF.Round(value))).Ease(Ease.Linear);
        this.PunchScale((0.15f, 0.15f), 0.7f, 2);
    }

    public void ShowCaught(int count, int of)
    {
        caught.SetNumber(count);
        target.Text = $"/{of}";
        if (count == 0) return;
        caught.PunchScale((0.35f, 0.35f), 0.35f, 2);
        icon.PunchScale((0.25f, 0.25f), 0.3f, 2);
        sparks.Burst(18);
    }

    private static Node Half(int side, Label large, Label small) =>
        new Row { Anchor = Center, Size = (150, Tall), X = side * 122, Spacing = 6, Children = [large, small] };

    private static Label Number(float size) => new() { TextSize = size };
}
