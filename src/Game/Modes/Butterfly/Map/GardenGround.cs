using System.Runtime.InteropServices;

namespace Quillet.Game;

/// <summary>
/// Draws the ground of a garden: the path, the house, plants and butterflies. Flowers grow along the part of the path that the player has passed. Each won
/// level adds a butterfly.
/// </summary>
public sealed class GardenGround : Node
{
    private const int FlowerKindCount = 10, KindsPerGarden = 5;

    /// <summary>The path is drawn in pieces with this many points. Pieces that are farther away are narrower and have another colour.</summary>
    private const int PieceLength = 8;

    /// <summary>
    /// Flowers grow beside the path as the player progresses. A flower has its full size when the player is this many points of the path past it.
    /// </summary>
    private const float GrowthLength = 14;

    private const float GlowSize = 260;

    // Widths of the path at scale 1: the part that the player hasn't reached yet, the passed part, and the passed part with its darker edge.
    private const float UnpassedWidth = 50, PassedWidth = 48, EdgeWidth = 58;

    /// <summary>The meadow's colour changes with the distance. The change begins at the height FarMeadowY and ends MeadowDepth below.</summary>
    private const float FarMeadowY = 200, MeadowDepth = 828;

    private static readonly Color PathColor = "#fdebc4", PathEdgeColor = "#e2bb78", GlowColor = "#e4f79a";
    private static readonly Color FarMeadowColor = "#c4ea9f", NearMeadowColor = "#3fa05c";

    /// <summary>The part of the path that the player hasn't reached yet is a mixture of this colour and the meadow's colour.</summary>
    private static readonly Color UnpassedColor = "#fdf6da";

    /// <summary>Trees, bushes and a fountain at the sides of the garden. The farthest ones come first.</summary>
    private static readonly SceneryItem[] Scenery =
    [
        new("things/1_tall1", (-268, 120), 88), new("things/1_tall3", (-320, 100), 108), new("things/6_tall1", (304, 92), 100),
        new("things/6_tall1", (334, 80), 112), new("things/1_tall2", (-336, -60), 126), new("things/1_tall3", (344, -84), 140),
        new("things/1_low1", (308, -112), 46), new("gardens/fountain", (196, -142), 104), new("things/1_tall1", (-362, -340), 176),
        new("things/1_low1", (-304, -360), 56), new("things/1_tall3", (356, -586), 208), new("things/1_low1", (276, -596), 64),
    ];

    /// <summary>The positions and colours of the butterflies, in the order in which they appear.</summary>
    private static readonly (Vec2 Position, Color Color)[] ButterflySpots =
    [
        ((-154, -364), "#ffffff"), ((90, -344), "#ffd257"), ((316, -228), "#8fc3ff"), ((32, -130), "#ff9ec2"), ((-290, -262), "#c9a4ff"),
        ((-110, -110), "#ffffff"), ((-20, 44), "#ffd257"), ((290, -6), "#ff9ec2"), ((100, 92), "#8fc3ff"),
    ];

    private readonly GardenPath path;
    private readonly List<FlowerBed> flowerBeds;
    private readonly Picture[] flowers;
    private readonly Node[] butterflies;

    /// <summary>How far the player has come, as an index of the path's points.</summary>
    private float progress;

    /// <param name="garden">The garden's index. It decides which flowers grow there. Every second garden is mirrored.</param>
    public GardenGround(int garden, GardenPath path)
    {
        this.path = path;
        flowerBeds = FlowerBed.PlaceAlong(path);
        Scale = (GetScaleX(garden), 1);
        flowers = [.. Enumerable.Range(garden * 3, KindsPerGarden).Select(static kind => (Picture)$"gardens/flower{kind % FlowerKindCount + 1}")];
        Add(new CustomDrawing(DrawPath));
        Add(new Panel("Light") { Picture = "ui/glow", Color = "#fff8d0", Size = (620, 560), Position = (24, 260) });
        Add(new Panel("House") { Picture = "gardens/house", Size = (403, 297), Position = (24, 299) });
        Add(new CustomDrawing(DrawPlants));
        butterflies = [.. ButterflySpots.Select((spot, i) => Add(CreateButterfly(spot.Position, spot.Color, i)))];
    }

    /// <summary>Returns 1 for a normal garden, or -1 for a mirrored one.</summary>
    public static int GetScaleX(int garden) => garden % 2 == 0 ? 1 : -1;

    /// <summary>Shows that the player has come up to this point of the path, without an animation.</summary>
    public void SetProgress(int point) => progress = point;

    /// <summary>Shows this many butterflies and hides the others.</summary>
    public void ShowButterflies(int count)
    {
        for (var i = 0; i < butterflies.Length; i++) butterflies[i].Active = i < count;
    }

    /// <summary>Animates the player's progress up to a point of the path. The flowers beside the path open.</summary>
    public void AnimateProgress(int point, float seconds) => this.TweenValue(progress, point, seconds, value => progress = value).Ease(Ease.SineInOut);

    private void DrawPath(Painter painter)
    {
        var points = CollectionsMarshal.AsSpan(path.Points);
        var passedCount = Math.Min((int)progress + 1, points.Length);
        var firstUnpassedPiece = passedCount / PieceLength * PieceLength;
        for (var i = firstUnpassedPiece; i < points.Length - 1; i += PieceLength)
        {
            var meadowColor = Color.Lerp(FarMeadowColor, NearMeadowColor, (FarMeadowY - points[i].Y) / MeadowDepth);
            DrawPiece(i, points.Length, UnpassedWidth, Color.Lerp(meadowColor, UnpassedColor, 0.5f), points);
        }
        if (passedCount < 2) return;
        // The ground is brighter beside the part of the path that the player has passed.
        for (var i = 0; i < passedCount; i += 2 * PieceLength)
            painter.DrawPicture("ui/glow", new(points[i] - (GlowSize / 2, GlowSize / 2), (GlowSize, GlowSize)), GlowColor.Fade(0.3f));
        for (var i = 0; i < passedCount - 1; i += PieceLength) DrawPiece(i, passedCount, EdgeWidth, PathEdgeColor, points);
        for (var i = 0; i < passedCount - 1; i += PieceLength) DrawPiece(i, passedCount, PassedWidth, PathColor, points);

        void DrawPiece(int start, int pathEnd, float width, Color color, ReadOnlySpan<Vec2> points)
        {
            var end = Math.Min(start + PieceLength + 1, pathEnd);
            painter.DrawStroke(points[start..end], width * GardenPath.GetScale(points[start].Y), color);
        }
    }

    /// <summary>Draws flowers, trees and bushes together. The farthest come first, so that nearer ones cover them.</summary>
    private void DrawPlants(Painter painter)
    {
        var nextItem = 0;
        for (var i = 0; i < flowerBeds.Count; i++)
        {
            var (position, pathPoint) = flowerBeds[i];
            // First draws the trees and bushes that are farther away than these flowers.
            while (nextItem < Scenery.Length && Scenery[nextItem].Foot.Y > position.Y)
            {
                Scenery[nextItem].Draw(painter);
                nextItem++;
            }
            var scale = GardenPath.GetScale(position.Y);
            var growth = Math.Clamp((progress - pathPoint) / GrowthLength, 0, 1);
            if (growth <= 0) DrawStanding(painter, "gardens/sprout", position, new Vec2(52, 32) * scale, 4 * scale);
            else DrawStanding(painter, flowers[i % flowers.Length], position, new Vec2(72, 60) * (scale * Ease.BackOut(growth)), 10 * scale);
        }
        for (; nextItem < Scenery.Length; nextItem++) Scenery[nextItem].Draw(painter);
    }

    /// <summary>Draws a picture that stands on the ground.</summary>
    /// <param name="foot">The point where the picture touches the ground.</param>
    /// <param name="footHeight">The distance from the picture's lower edge to this point.</param>
    private static void DrawStanding(Painter painter, Picture picture, Vec2 foot, Vec2 size, float footHeight) =>
        painter.DrawPicture(picture, new(foot - (size.X / 2, footHeight), size), Color.White);

    /// <param name="index">The butterfly's index. Each butterfly has a different rotation, and beats its wings at a different time.</param>
    private static Node CreateButterfly(Vec2 position, Color color, int index)
    {
        var left = CreateWing(color, 1);
        var right = CreateWing(color, -1);
        var rotation = index % 3 * 20 - 22;
        var beatSpeed = 2.2f + index % 4 * 0.3f;
        var beatStart = index * 2;
        return new Node("Visitor")
        {
            Position = position, Rotation = rotation, Children = [left, right], Components = [new TimeAnimation((_, time) => BeatWings(time))],
        };

        void BeatWings(float time)
        {
            var openness = 0.78f + 0.22f * MathF.Sin(time * beatSpeed + beatStart);
            left.Scale = (openness, 1);
            right.Scale = (-openness, 1);
        }
    }

    private static Panel CreateWing(Color color, int side) =>
        new() { Picture = "gardens/wing", Color = color, Size = (26, 48), Pivot = (1, 0.5f), Scale = (side, 1) };

    private sealed class CustomDrawing(Action<Painter> draw) : Node("Drawn")
    {
        protected override void Draw(Painter painter, Vec2 size) => draw(painter);
    }

    private sealed record SceneryItem(Picture Picture, Vec2 Foot, float Height)
    {
        public void Draw(Painter painter) =>
            DrawStanding(painter, Picture, Foot, new Vec2(Picture.Size.X / Picture.Size.Y, 1) * Height, Height * 0.06f);
    }
}
