using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>
/// The animated landscape behind the loading screen and the title: a valley at sunrise. It was painted for a screen of 720 × 1280 units, and
/// continues far beyond its edges.
/// </summary>
public static class Valley
{
    /// <summary>The largest area in which no edge of the painting is visible. Larger windows show the painting enlarged.</summary>
    private static readonly Vec2 PaintedSize = (2400, 1640);

    private static readonly Vec2 Sun = FromPainting(360, 566);
    private static readonly Vec2 Chimney = FromPainting(127, 676);
    private static readonly Vec2 WindmillHub = FromPainting(626, 660);

    // Vertical positions in the painting, counted downwards from the top of the 720 × 1280 screen. The sky ends at SkyBottom, because the land covers
    // everything below.
    private const float SkyTop = -300;
    private const float SkyBottom = 660;
    private const float LandTop = 460;
    private const float LandBottom = 1460;

    /// <summary>The land consists of three pictures of this width, side by side.</summary>
    private const float LandPartWidth = 800;

    public static Node Create() => new("Valley")
    {
        Anchor = Fill,
        Children = [
            new Node("Painting")
            {
                Children = [
                    CreateSky(),
                    .. CreateClouds(),
                    .. CreateGulls(),
                    .. CreateLand(),
                    new Glints { Position = FromPainting(360, 862) },
                    .. CreateSmoke(),
                    new Panel("Sails")
                    {
                        Picture = "title/sails", Size = (108, 108), Position = WindmillHub,
                        Components = [new TimeAnimation(static (sails, time) => sails.Rotation = time * -14)],
                    },
                    CreateBoat(),
                    CreateBalloon(),
                ],
                Components = [new TimeAnimation(static (painting, _) => ScaleToWindow(painting))],
            },
            CreateGrass(BottomLeft, 1),
            CreateGrass(BottomRight, -1),
            .. CreatePetals(),
            new TitleButterfly("#ffb640", FromPainting(634, 1112), 0.85f),
            new TitleButterfly("#ff7d78", FromPainting(112, 1152), 0.7f),
        ],
    };

    /// <summary>Converts a point of the 720 × 1280 screen, with y pointing down, to a position relative to the middle, with y pointing up.</summary>
    private static Vec2 FromPainting(float x, float y) => (x - 360, 640 - y);

    private static void ScaleToWindow(Node painting)
    {
        var requiredScale = painting.Parent!.RealSize / PaintedSize;
        var scale = Math.Max(1, Math.Max(requiredScale.X, requiredScale.Y));
        painting.Scale = (scale, scale);
    }

    private static VerticalGradient CreateSky() => new(
        (0, "#4a74d4"), (ToSkyShare(0), "#4a74d4"), (ToSkyShare(218), "#9b8fdc"), (ToSkyShare(397), "#f3a9b4"),
        (ToSkyShare(525), "#ffc39a"), (ToSkyShare(640), "#ffe0a6"), (1, "#ffe0a6"))
    {
        Name = "Sky", ClipsChildren = true, Size = (4000, SkyBottom - SkyTop), Position = FromPainting(360, (SkyTop + SkyBottom) / 2), Children = [CreateSun()],
    };

    /// <summary>Converts a height in the painting to a position in the gradient of the sky, from 0 at its top to 1 at its bottom.</summary>
    private static float ToSkyShare(float y) => (y - SkyTop) / (SkyBottom - SkyTop);

    private static Node CreateSun() => new("Light")
    {
        Position = Sun - FromPainting(360, (SkyTop + SkyBottom) / 2),
        Children = [
            new Panel { Picture = "ui/glow", Size = (860, 860), Color = "#ffe9a8" },
            new Panel
            {
                Picture = "ui/rays", Size = (1300, 1300), Alpha = 0.15f,
                Components = [new TimeAnimation(static (rays, time) => rays.Rotation = time * 1.5f)],
            },
            new Panel { Picture = "title/sun", Size = (300, 300) },
        ],
    };

    private static IEnumerable<Node> CreateLand()
    {
        var x = -LandPartWidth - LandPartWidth / 2;
        foreach (var part in new[] { "left", "middle", "right" })
        {
            // The parts overlap by one unit, so that no gap is visible between them.
            var width = part == "right" ? LandPartWidth : LandPartWidth + 1;
            yield return new Panel(part)
            {
                Picture = $"title/land-{part}", Pivot = (0, 0), Size = (width, LandBottom - LandTop), Position = (x, 640 - LandBottom),
            };
            x += LandPartWidth;
        }
    }

    /// <summary>Creates the clouds, which drift to the right. A cloud that has left the picture comes in again on the left.</summary>
    private static IEnumerable<Node> CreateClouds()
    {
        (int Picture, float X, float Y, float Speed, float Alpha)[] clouds =
        [
            (1, 214, 106, 5, 0.55f), (3, 548, 84, 3.5f, 0.5f), (2, 52, 470, 7, 0.8f), (1, 676, 440, 6, 0.8f),
            (2, 1150, 180, 5, 0.6f), (3, 1380, 420, 7, 0.8f), (1, -420, 150, 4, 0.6f), (2, -640, 430, 6, 0.7f),
        ];
        foreach (var (picture, x, y, speed, alpha) in clouds)
        {
            var start = FromPainting(x, y);
            yield return new Panel("Cloud")
            {
                Picture = $"title/cloud-{picture}", Size = picture == 3 ? (132, 66) : (180, 90), Alpha = alpha,
                Components = [new TimeAnimation(Drift)],
            };

            void Drift(Node cloud, float time) => cloud.Position = (WrapAround(start.X + speed * time, 1300), start.Y);
        }
    }

    /// <summary>Creates a small flock of gulls. Each gull beats its wings for a while and then glides.</summary>
    private static IEnumerable<Node> CreateGulls()
    {
        foreach (var (x, y, size, phase) in new[] { (196f, 486f, 0.72f, 0f), (226, 470, 0.6f, 1.3f), (170, 466, 0.54f, 2.1f) })
        {
            var start = FromPainting(x, y);
            yield return new Panel("Gull") { Picture = "title/gull", Size = (36, 18), Components = [new TimeAnimation(Fly)] };

            void Fly(Node gull, float time)
            {
                var wingBeat = Math.Max(0, MathF.Sin(time * 0.7f + phase)) * MathF.Sin(time * 9 + phase);
                gull.Position = (WrapAround(start.X + time * 11, 700), start.Y + MathF.Sin(time * 0.6f + phase) * 8);
                gull.Scale = new Vec2(1, 0.85f + 0.45f * wingBeat) * size;
            }
        }
    }

    private static IEnumerable<Node> CreateSmoke()
    {
        const int PuffCount = 7;
        for (var i = 0; i < PuffCount; i++)
        {
            var phase = i / (float)PuffCount;
            yield return new Panel("Smoke") { Picture = "ui/dot", Size = (28, 28), Color = "#fff4ec", Components = [new TimeAnimation(Rise)] };

            void Rise(Node puff, float time)
            {
                // The age of a puff of smoke: 0 at the chimney, 1 when it has faded out and starts again.
                var age = Fraction(time / 7 + phase);
                puff.Position = Chimney + (age * age * 46, age * 84);
                puff.Scale = Vec2.One * (0.3f + 0.9f * age);
                puff.Alpha = 0.7f * Math.Min(1, age * 8) * (1 - age);
            }
        }
    }

    private static Panel CreateBoat() => new("Boat")
    {
        Picture = "title/sailboat", Size = (50, 66), Pivot = (0.5f, 0.15f),
        Components = [new TimeAnimation(static (boat, time) =>
        {
            boat.Position = FromPainting(430, 856) + (70 * MathF.Cos(time * 0.06f), MathF.Sin(time * 1.1f) * 1.5f);
            boat.Rotation = MathF.Sin(time * 0.9f) * 2.5f;
        })],
    };

    private static Panel CreateBalloon() => new("Balloon")
    {
        Picture = "title/balloon", Size = (68, 92),
        Components = [new TimeAnimation(static (balloon, time) =>
        {
            balloon.Position = FromPainting(566, 486) + (46 * MathF.Sin(time * 0.05f), 16 * MathF.Sin(time * 0.31f));
            balloon.Rotation = MathF.Sin(time * 0.4f) * 2;
        })],
    };

    /// <param name="direction">1 for the left corner, -1 for the right one, where the picture is mirrored.</param>
    private static Panel CreateGrass(Anchor corner, int direction) => new("Grass")
    {
        Picture = "title/grass", Anchor = corner, Pivot = (0, 0), Size = (330, 190), Position = (-12 * direction, -8),
        Components = [new TimeAnimation((grass, time) => grass.Scale = (direction, 1 + 0.02f * MathF.Sin(time * 1.3f + direction)))],
    };

    /// <summary>Creates the petals that the wind blows across the screen.</summary>
    private static IEnumerable<Node> CreatePetals()
    {
        const int PetalCount = 12;
        for (var i = 0; i < PetalCount; i++)
        {
            // Spreads the petals evenly without a visible pattern.
            var phase = i * 0.618f;
            var size = 0.35f + 0.3f * Fraction(i * 0.37f);
            var row = Fraction(i * 0.23f);
            yield return new Panel("Petal") { Picture = "ui/petal", Size = (32, 32), Color = "#ffb9d2", Components = [new TimeAnimation(Blow)] };

            void Blow(Node petal, float time)
            {
                // 0 at the left edge of the screen, 1 at the right edge.
                var progress = Fraction(time / 19 + phase);
                var turn = time * (1.1f + row) + phase * 6;
                petal.Position = (-640 + 1280 * progress + 30 * MathF.Sin(turn), -20 - 320 * row - 260 * progress + 18 * MathF.Cos(turn * 0.7f));
                petal.Rotation = turn * 40;
                petal.Scale = new Vec2(1, MathF.Cos(turn * 1.7f)) * size;
                petal.Alpha = 0.95f * Math.Min(1, Math.Min(progress, 1 - progress) * 12);
            }
        }
    }

    private static float Fraction(float value) => value - MathF.Floor(value);

    /// <summary>Keeps a position between -reach and reach. A value beyond one end continues at the other end.</summary>
    private static float WrapAround(float x, float reach) => Fraction((x + reach) / (2 * reach)) * 2 * reach - reach;
}
