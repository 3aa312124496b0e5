using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>Covers the screen with clouds while the scene changes. They roll in from both sides and meet behind the game's name.</summary>
public sealed class SceneCurtain : Node
{
    /// <summary>The width of the uneven edge at which the clouds of one side end.</summary>
    private const float EdgeWidth = 300;

    /// <summary>How far the clouds from the left and from the right overlap when the curtain is closed.</summary>
    private const float Overlap = 120;

    /// <summary>
    /// The clouds have three colours, which start one after the other. This is the delay between them, as a share of the whole movement.
    /// </summary>
    private const float ColorDelay = 0.2f;

    /// <summary>
    /// How much faster the clouds of one colour move than the whole curtain. This makes up for the delay, so that even the last colour arrives in
    /// time.
    /// </summary>
    private const float ColorSpeed = 1.4f;

    private static readonly Color[] Tints = ["#e98fa6", "#ffc3b3", "#fff3e9"];

    /// <summary>The clouds of each colour, which come from the left and from the right.</summary>
    private readonly (Node Left, Node Right)[] banks = new (Node, Node)[Tints.Length];

    private readonly Node wordmark;

    public SceneCurtain()
    {
        Anchor = Fill;
        Touchable = true;
        Active = false;
        for (var i = 0; i < banks.Length; i++)
        {
            var left = Add(CreateBank(Tints[i], isRight: false));
            var right = Add(CreateBank(Tints[i], isRight: true));
            banks[i] = (left, right);
        }
        Petals = Add(new Particles("Petals")
        {
            Anchor = new((0, 0), (0, 1)), Size = (10, 0), Picture = "ui/petal", Tints = ["#ff9cc0", "#ffd1e0", "#ff7d9c"], Rate = 36,
            Speed = (700, 1300), Direction = (-24, 24), Spin = (-300, 300), Tumble = (0.5f, 1.6f), ParticleSize = (22, 44), Lifetime = (0.8f, 1.4f),
            ColorsOverLifetime = [Color.White, Color.White, Color.Clear], Active = false,
        });
        wordmark = Add(new Panel("Name") { Picture = "title/wordmark", Size = Wordmark.Extent });
    }

    public Particles Petals { get; }

    /// <summary>How far the curtain is closed: 0 is open and invisible, and 1 covers the whole screen.</summary>
    public float CloseProgress
    {
        get;
        set
        {
            field = value;
            MoveBanks(value);
            ShowWordmark(value);
        }
    }

    private void MoveBanks(float closeProgress)
    {
        var moveDistance = RealSize.X / 2 + EdgeWidth + Overlap;
        for (var i = 0; i < banks.Length; i++)
        {
            var bankProgress = Math.Clamp(closeProgress * ColorSpeed - i * ColorDelay, 0, 1);
            var offset = Ease.CubicInOut(bankProgress) * moveDistance;
            banks[i].Left.X = offset;
            banks[i].Right.X = -offset;
        }
    }

    /// <summary>Lets the game's name appear when the curtain is more than half closed.</summary>
    private void ShowWordmark(float closeProgress)
    {
        // 0 until the curtain is closed by 62 percent, 1 from 94 percent on.
        var wordmarkProgress = Math.Clamp(closeProgress * 3.2f - 2, 0, 1);
        wordmark.Scale = Vec2.One * (0.72f * Ease.BackOut(wordmarkProgress));
        wordmark.Alpha = wordmarkProgress;
    }

    /// <summary>Creates the clouds of one colour that come from one side. They cover half of the screen, but are outside it at first.</summary>
    private static Node CreateBank(Color tint, bool isRight) => new("Bank")
    {
        Anchor = isRight ? new((1, 0), (1.5f, 1)) : new((-0.5f, 0), (0, 1)), Scale = (isRight ? -1 : 1, 1),
        Children = [
            new Panel { Anchor = Fill, Size = (Overlap + 2, 0), Pivot = (1, 0.5f), X = 2 - EdgeWidth, Color = tint },
            new Panel { Anchor = new((1, 0), (1, 1)), Size = (EdgeWidth, 0), Pivot = (1, 0.5f), Picture = "title/bank", Color = tint },
        ],
    };
}
