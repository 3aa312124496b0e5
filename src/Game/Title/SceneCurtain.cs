using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>Banks of cloud in three colours that roll in from both sides and meet, with the game's name before them.</summary>
public sealed class SceneCurtain : Node
{
    private const float EdgeWidth = 300, Overlap = 120;
    private static readonly Color[] Tints = ["#e98fa6", "#ffc3b3", "#fff3e9"];

    private readonly Node[] banks = new Node[2 * 3];
    private readonly Node name;

    public SceneCurtain()
    {
        (Anchor, Touchable, Active) = (Fill, true, false);
        for (var i = 0; i < banks.Length; i++) banks[i] = Add(Bank(Tints[i / 2], right: i % 2 == 1));
        Petals = Add(new Particles("Petals")
        {
            Anchor = new((0, 0), (0, 1)), Size = (10, 0), Picture = "ui/petal", Tints = ["#ff9cc0", "#ffd1e0", "#ff7d9c"], Rate = 36,
            Speed = (700, 1300), Direction = (-24, 24), Spin = (-300, 300), Tumble = (0.5f, 1.6f), PieceSize = (22, 44), Lifetime = (0.8f, 1.4f),
            ColorsOverLifetime = [Color.White, Color.White, Color.Clear], Active = false,
        });
        name = Add(new Panel("Name") { Picture = "title/wordmark", Size = Wordmark.Extent });
    }

    public Particles Petals { get; }

    /// <summary>0 when nothing of it is seen, 1 when it covers all.</summary>
    public float CloseProgress
    {
        get;
        set
        {
            field = value;
            var reach = RealSize.X / 2 + EdgeWidth + Overlap;
            for (var i = 0; i < banks.Length; i++)
            {
                var way = Ease.CubicInOut(Math.Clamp(value * 1.4f - i / 2 * 0.2f, 0, 1)) * reach;
                banks[i].X = i % 2 == 0 ? way : -way;
            }
            var shown = Math.Clamp(value * 3.2f - 2, 0, 1);
            name.Scale = Vec2.One * (0.72f * Ease.BackOut(shown));
            name.Alpha = shown;
        }
    }

    /// <summary>Waits beside the screen, of which it covers half.</summary>
    private static Node Bank(Color tint, bool right) => new("Bank")
    {
        Anchor = right ? new((1, 0), (1.5f, 1)) : new((-0.5f, 0), (0, 1)), Scale = (right ? -1 : 1, 1),
        Children = [
            new Panel { Anchor = Fill, Size = (Overlap + 2, 0), Pivot = (1, 0.5f), X = 2 - EdgeWidth, Color = tint },
            new Panel { Anchor = new((1, 0), (1, 1)), Size = (EdgeWidth, 0), Pivot = (1, 0.5f), Picture = "title/bank", Color = tint },
        ],
    };
}
