namespace Quillet.Game.SideGames;

/// <summary>
/// The sky behind the puzzle games: early morning above the clouds. On the journey it changes with the height, so softly that no
/// seam is ever seen.
/// </summary>
public sealed class JourneySky : Node
{
    private const float CloudWay = 2600, Nearness = 0.35f;

    private static readonly Color[][] day =
    [
        ["#4f7fe8", "#8fb0fa", "#cdc8fb", "#fad3e6", "#ffe4d0"],
        ["#3f8df0", "#7cbafb", "#b3dafb", "#dcecf6", "#fdf0dc"],
        ["#5f86e0", "#a3b4ee", "#e3cade", "#fbd0b6", "#ffe0ae"],
        ["#5a82dc", "#92b2ee", "#bfd2f8", "#dfe2fc", "#f4ecfb"],
        ["#5f5fd0", "#9283e4", "#c7a0e8", "#f0b8d6", "#ffd6c0"],
        ["#2f6fd0", "#5fa0e6", "#9fcfe8", "#f6cfc0", "#ffdca0"],
    ];

    /// <summary>Above the heap in its bowl it is green as the sea.</summary>
    private static readonly Color[][] sea =
    [
        ["#2c8fc4", "#5fbfd2", "#a3e0d8", "#dcf1d2", "#fff0c8"],
        ["#3a7fd0", "#6fb2e0", "#a8dcdc", "#d8efdc", "#fbe8cc"],
        ["#3f86b8", "#7ac4bc", "#bfe3b8", "#f2ecb8", "#ffddb0"],
        ["#3f98c8", "#86cce0", "#bfe8e8", "#e2f3ec", "#f8f4e4"],
        ["#4a6fc4", "#7aa8dc", "#b0d4e0", "#ecdcdc", "#ffd9c4"],
        ["#1f7fae", "#4fb0bc", "#98d8c0", "#f0e4ae", "#ffd49a"],
    ];

    /// <summary>Shape, place across and down, size, and how fast it drifts.</summary>
    private static readonly (int Shape, float X, float Y, float Size, float Speed)[] clouds =
        [(0, 900, 0.3f, 130, 9), (1, 380, 0.47f, 96, 6), (2, 1500, 0.12f, 110, 7), (3, 1900, 0.55f, 150, 11), (4, 2300, 0.24f, 90, 5), (1, 60, 0.68f, 140, 10)];

    private readonly Color[][] palettes;
    private readonly (float Down, Color Color)[] now = [(0, default), (0.22f, default), (0.48f, default), (0.74f, default), (1, default)];

    public JourneySky(bool isSea = false)
    {
        Anchor = Anchor.Fill;
        palettes = isSea ? sea : day;
    }

    /// <summary>That of the game that is played.</summary>
    public static JourneySky CreateForCurrentGame() => new(SideGame.Current is { StartPage: "UITileGameStart_3D" });

    /// <summary>How high one has come, in sections of the map.</summary>
    public float Altitude { get; set; }

    protected override void Draw(Painter to, Vec2 size)
    {
        for (var i = 0; i < now.Length; i++) now[i].Color = At(i);
        var rect = new Rect(-Pivot * size, size);
        to.Gradient(rect, now);
        DrawClouds(to, size, (rect.X, rect.Max.Y));
    }

    /// <summary>The lower ones are near, and pass faster.</summary>
    private void DrawClouds(Painter to, Vec2 size, Vec2 corner)
    {
        var way = Math.Max(CloudWay, size.X + 400);
        foreach (var (shape, x, y, cloud, speed) in clouds)
        {
            var across = (x + speed * Stage.Scenes.AnimationTime) % way - 200;
            var down = (y + Altitude * Nearness * (0.5f + cloud / 150)) % 1.2f - 0.1f;
            to.Picture(shapes[shape],
                new(corner.X + across - cloud * 1.2f, corner.Y - down * size.Y - cloud * 0.6f, cloud * 2.4f, cloud * 1.2f), Color.White.Fade(0.75f));
        }
    }

    private static readonly string[] shapes = ["bgeffect/cloud-0", "bgeffect/cloud-1", "bgeffect/cloud-2", "bgeffect/cloud-3", "bgeffect/cloud-4"];

    private Color At(int stop)
    {
        var (section, share) = ((int)Altitude, Altitude - (int)Altitude);
        return Color.Lerp(palettes[section % palettes.Length][stop], palettes[(section + 1) % palettes.Length][stop], share);
    }
}
