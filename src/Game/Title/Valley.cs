using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>
/// The landscape behind the loading screen and the title: a valley at sunrise in which something always moves. It is as wide
/// as most windows; wider ones see it larger.
/// </summary>
public static class Valley
{
    // Around the middle of the usual window, as it was painted.
    private static readonly Vec2 Painted = (2400, 1640);
    private static readonly Vec2 Sun = At(360, 566), Chimney = At(127, 676), Hub = At(626, 660);
    /// <summary>The land hides all that lies lower than <see cref="SkyEnd"/>.</summary>
    private const float SkyTop = -300, SkyEnd = 660, Horizon = 460, Bottom = 1460, PartWidth = 800;

    public static Node Create() => new("Valley")
    {
        Anchor = Fill,
        Children = [
            new Node("Painting")
            {
                Children = [
                    Sky(),
                    .. Clouds(),
                    .. Gulls(),
                    .. Land(),
                    new Glints { Position = At(360, 862) },
                    .. Smoke(),
                    new Panel("Sails")
                    {
                        Picture = "title/sails", Size = (108, 108), Position = Hub,
                        Components = [new TimeAnimation(static (sails, time) => sails.Rotation = time * -14)],
                    },
                    Boat(),
                    Balloon(),
                ],
                Components = [new TimeAnimation(static (painting, _) => Cover(painting))],
            },
            Grass(BottomLeft, 1),
            Grass(BottomRight, -1),
            .. Petals(),
            new TitleButterfly("#ffb640", At(634, 1112), 0.85f),
            new TitleButterfly("#ff7d78", At(112, 1152), 0.7f),
        ],
    };

    private static Vec2 At(float x, float y) => (x - 360, 640 - y);

    private static void Cover(Node painting)
    {
        var room = painting.Parent!.RealSize / Painted;
        var scale = Math.Max(1, Math.Max(room.X, room.Y));
        painting.Scale = (scale, scale);
    }

    private static VerticalGradient Sky() => new(
        (0, "#4a74d4"), (Down(0), "#4a74d4"), (Down(218), "#9b8fdc"), (Down(397), "#f3a9b4"),
        (Down(525), "#ffc39a"), (Down(640), "#ffe0a6"), (1, "#ffe0a6"))
    {
        Name = "Sky", Clip = true, Size = (4000, SkyEnd - SkyTop), Position = At(360, (SkyTop + SkyEnd) / 2), Children = [Light()],
    };

    private static float Down(float y) => (y - SkyTop) / (SkyEnd - SkyTop);

    private static Node Light() => new("Light")
    {
        Position = Sun - At(360, (SkyTop + SkyEnd) / 2),
        Children = [
            new Panel { Picture = "ui/glow", Size = (860, 860), Color = "#ffe9a8" },
            new Panel { Picture = "ui/rays", Size = (1300, 1300), Alpha = 0.15f, Components = [new TimeAnimation(static (rays, time) => rays.Rotation = time * 1.5f)] },
            new Panel { Picture = "title/sun", Size = (300, 300) },
        ],
    };

    private static IEnumerable<Node> Land()
    {
        var x = -PartWidth - PartWidth / 2;
        foreach (var part in new[] { "left", "middle", "right" })
        {
            yield return new Panel(part)
            {
                Picture = $"title/land-{part}", Pivot = (0, 0), Size = (part == "right" ? PartWidth : PartWidth + 1, Bottom - Horizon),
                Position = (x, 640 - Bottom),
            };
            x += PartWidth;
        }
    }

    /// <summary>They come in again on the left when they have left on the right.</summary>
    private static IEnumerable<Node> Clouds()
    {
        (int Kind, float X, float Y, float Speed, float Alpha)[] all =
        [
            (1, 214, 106, 5, 0.55f), (3, 548, 84, 3.5f, 0.5f), (2, 52, 470, 7, 0.8f), (1, 676, 440, 6, 0.8f),
            (2, 1150, 180, 5, 0.6f), (3, 1380, 420, 7, 0.8f), (1, -420, 150, 4, 0.6f), (2, -640, 430, 6, 0.7f),
        ];
        foreach (var (kind, x, y, speed, alpha) in all)
        {
            var start = At(x, y);
            yield return new Panel("Cloud")
            {
                Picture = $"title/cloud-{kind}", Size = kind == 3 ? (132, 66) : (180, 90), Alpha = alpha,
                Components = [new TimeAnimation(Drift)],
            };

            void Drift(Node cloud, float time) => cloud.Position = (Wrapped(start.X + speed * time, 1300), start.Y);
        }
    }

    /// <summary>A small flock that beats its wings in turn and glides between.</summary>
    private static IEnumerable<Node> Gulls()
    {
        foreach (var (x, y, size, phase) in new[] { (196f, 486f, 0.72f, 0f), (226, 470, 0.6f, 1.3f), (170, 466, 0.54f, 2.1f) })
        {
            var start = At(x, y);
            yield return new Panel("Gull") { Picture = "title/gull", Size = (36, 18), Components = [new TimeAnimation(Fly)] };

            void Fly(Node gull, float time)
            {
                var beat = Math.Max(0, MathF.Sin(time * 0.7f + phase)) * MathF.Sin(time * 9 + phase);
                gull.Position = (Wrapped(start.X + time * 11, 700), start.Y + MathF.Sin(time * 0.6f + phase) * 8);
                gull.Scale = new Vec2(1, 0.85f + 0.45f * beat) * size;
            }
        }
    }

    private static IEnumerable<Node> Smoke()
    {
        const int puffs = 7;
        for (var i = 0; i < puffs; i++)
        {
            var phase = i / (float)puffs;
            yield return new Panel("Smoke") { Picture = "ui/dot", Size = (28, 28), Color = "#fff4ec", Components = [new TimeAnimation(Rise)] };

            void Rise(Node puff, float time)
            {
                var age = Fraction(time / 7 + phase);
                puff.Position = Chimney + (age * age * 46, age * 84);
                puff.Scale = Vec2.One * (0.3f + 0.9f * age);
                puff.Alpha = 0.7f * Math.Min(1, age * 8) * (1 - age);
            }
        }
    }

    private static Panel Boat() => new("Boat")
    {
        Picture = "title/sailboat", Size = (50, 66), Pivot = (0.5f, 0.15f),
        Components = [new TimeAnimation(static (boat, time) =>
        {
            boat.Position = At(430, 856) + (70 * MathF.Cos(time * 0.06f), MathF.Sin(time * 1.1f) * 1.5f);
            boat.Rotation = MathF.Sin(time * 0.9f) * 2.5f;
        })],
    };

    private static Panel Balloon() => new("Balloon")
    {
        Picture = "title/balloon", Size = (68, 92),
        Components = [new TimeAnimation(static (balloon, time) =>
        {
            balloon.Position = At(566, 486) + (46 * MathF.Sin(time * 0.05f), 16 * MathF.Sin(time * 0.31f));
            balloon.Rotation = MathF.Sin(time * 0.4f) * 2;
        })],
    };

    private static Panel Grass(Anchor corner, int side) => new("Grass")
    {
        Picture = "title/grass", Anchor = corner, Pivot = (0, 0), Size = (330, 190), Position = (-12 * side, -8),
        Components = [new TimeAnimation((grass, time) => grass.Scale = (side, 1 + 0.02f * MathF.Sin(time * 1.3f + side)))],
    };

    /// <summary>Blossoms that the wind carries through the picture, turning over.</summary>
    private static IEnumerable<Node> Petals()
    {
        const int count = 12;
        for (var i = 0; i < count; i++)
        {
            var (phase, size, row) = (i * 0.618f, 0.35f + 0.3f * Fraction(i * 0.37f), Fraction(i * 0.23f));
            yield return new Panel("Petal") { Picture = "ui/petal", Size = (32, 32), Color = "#ffb9d2", Components = [new TimeAnimation(Blow)] };

            void Blow(Node petal, float time)
            {
                var way = Fraction(time / 19 + phase);
                var turn = time * (1.1f + row) + phase * 6;
                petal.Position = (-640 + 1280 * way + 30 * MathF.Sin(turn), -20 - 320 * row - 260 * way + 18 * MathF.Cos(turn * 0.7f));
                petal.Rotation = turn * 40;
                petal.Scale = new Vec2(1, MathF.Cos(turn * 1.7f)) * size;
                petal.Alpha = 0.95f * Math.Min(1, Math.Min(way, 1 - way) * 12);
            }
        }
    }

    private static float Fraction(float value) => value - MathF.Floor(value);

    /// <summary>Within so far from the middle on either side.</summary>
    private static float Wrapped(float x, float reach) => Fraction((x + reach) / (2 * reach)) * 2 * reach - reach;
}
