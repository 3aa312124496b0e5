using Quillet.Game.Bowl;

namespace Quillet.Game.SideGames;

/// <summary>The sky behind the puzzle games. Its colours change while the player scrolls up the map.</summary>
public sealed class JourneySky : Node
{
    /// <summary>The minimum width of the area in which clouds drift. A cloud that leaves it comes back on the other side.</summary>
    private const float MinCloudPath = 2600;

    /// <summary>How far clouds can leave the screen on the left and on the right.</summary>
    private const float CloudSideMargin = 200;

    /// <summary>How far clouds move down while the player scrolls up by ten levels, as a share of the screen's height.</summary>
    private const float CloudParallax = 0.35f;

    /// <summary>How far clouds can leave the screen at the top and the bottom, as a share of its height.</summary>
    private const float CloudMargin = 0.1f;

    /// <summary>The colours of the sky from top to bottom. There is one row for every ten levels of the map. After the last row, they repeat.</summary>
    private static readonly Color[][] SkyPalettes =
    [
        ["#4f7fe8", "#8fb0fa", "#cdc8fb", "#fad3e6", "#ffe4d0"],
        ["#3f8df0", "#7cbafb", "#b3dafb", "#dcecf6", "#fdf0dc"],
        ["#5f86e0", "#a3b4ee", "#e3cade", "#fbd0b6", "#ffe0ae"],
        ["#5a82dc", "#92b2ee", "#bfd2f8", "#dfe2fc", "#f4ecfb"],
        ["#5f5fd0", "#9283e4", "#c7a0e8", "#f0b8d6", "#ffd6c0"],
        ["#2f6fd0", "#5fa0e6", "#9fcfe8", "#f6cfc0", "#ffdca0"],
    ];

    /// <summary>The colours of the sky in the bowl game, which are greener.</summary>
    private static readonly Color[][] SeaPalettes =
    [
        ["#2c8fc4", "#5fbfd2", "#a3e0d8", "#dcf1d2", "#fff0c8"],
        ["#3a7fd0", "#6fb2e0", "#a8dcdc", "#d8efdc", "#fbe8cc"],
        ["#3f86b8", "#7ac4bc", "#bfe3b8", "#f2ecb8", "#ffddb0"],
        ["#3f98c8", "#86cce0", "#bfe8e8", "#e2f3ec", "#f8f4e4"],
        ["#4a6fc4", "#7aa8dc", "#b0d4e0", "#ecdcdc", "#ffd9c4"],
        ["#1f7fae", "#4fb0bc", "#98d8c0", "#f0e4ae", "#ffd49a"],
    ];

    /// <summary>The clouds in the sky. Y is a share of the screen's height, and the speed is in units per second.</summary>
    private static readonly (Picture Picture, float X, float Y, float Size, float Speed)[] Clouds =
    [
        ("bgeffect/cloud-0", 900, 0.3f, 130, 9),
        ("bgeffect/cloud-1", 380, 0.47f, 96, 6),
        ("bgeffect/cloud-2", 1500, 0.12f, 110, 7),
        ("bgeffect/cloud-3", 1900, 0.55f, 150, 11),
        ("bgeffect/cloud-4", 2300, 0.24f, 90, 5),
        ("bgeffect/cloud-1", 60, 0.68f, 140, 10),
    ];

    private readonly Color[][] palettes;

    /// <summary>The current colours of the sky. Each number says how far down the colour is, from 0 at the top to 1 at the bottom.</summary>
    private readonly (float Down, Color Color)[] gradient = [(0, default), (0.22f, default), (0.48f, default), (0.74f, default), (1, default)];

    public JourneySky(bool isSea = false)
    {
        Anchor = Anchor.Fill;
        palettes = isSea ? SeaPalettes : SkyPalettes;
    }

    /// <summary>How high up the map the player has scrolled. 1 stands for ten levels.</summary>
    public float Altitude { get; set; }

    /// <summary>Creates the sky for the current puzzle game.</summary>
    public static JourneySky CreateForCurrentGame() => new(isSea: SideGame.Current is BowlGame);

    protected override void Draw(Painter painter, Vec2 size)
    {
        for (var i = 0; i < gradient.Length; i++) gradient[i].Color = GetColor(i);
        var rect = new Rect(-Pivot * size, size);
        painter.DrawGradient(rect, gradient);
        DrawClouds(painter, size, (rect.X, rect.Max.Y));
    }

    /// <summary>Draws the clouds. Large ones look closer, because they move more while the player scrolls.</summary>
    private void DrawClouds(Painter painter, Vec2 size, Vec2 topLeft)
    {
        var pathWidth = Math.Max(MinCloudPath, size.X + 2 * CloudSideMargin);
        const float pathHeight = 1 + 2 * CloudMargin;
        foreach (var (picture, startX, startY, cloudSize, speed) in Clouds)
        {
            // A cloud that leaves the screen on one side comes back on the other side.
            var x = (startX + speed * Stage.Scenes.AnimationTime) % pathWidth - CloudSideMargin;
            var nearness = 0.5f + cloudSize / 150;
            var y = (startY + Altitude * CloudParallax * nearness) % pathHeight - CloudMargin;
            var center = new Vec2(topLeft.X + x, topLeft.Y - y * size.Y);
            var pictureSize = new Vec2(cloudSize * 2.4f, cloudSize * 1.2f);
            painter.DrawPicture(picture, new(center - pictureSize / 2, pictureSize), Color.White.Fade(0.75f));
        }
    }

    /// <summary>
    /// Returns a colour of the sky at the current height on the map. Each part of the map with ten levels has its own colours. This mixes those of
    /// the two nearest parts.
    /// </summary>
    private Color GetColor(int gradientStop)
    {
        var section = (int)Altitude;
        var palette = palettes[section % palettes.Length];
        var nextPalette = palettes[(section + 1) % palettes.Length];
        return Color.Lerp(palette[gradientStop], nextPalette[gradientStop], Altitude - section);
    }
}
