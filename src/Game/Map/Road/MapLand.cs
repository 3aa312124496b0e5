using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>
/// The land that the map's road leads through, with its horizon. It changes with the sub-world in the middle of the screen; one
/// that is still closed lies in the shade.
/// </summary>
public sealed class MapLand : Component
{
    /// <summary>Only the camera behind the road sees it.</summary>
    public const int Layer = 2;

    private const float FadeTime = 0.8f;
    /// <summary>In wider windows one sees more than a land's own picture.</summary>
    private const float WideFrom = 0.6f;
    private const string Sides = "-sides";
    /// <summary>The share of that picture's height above its soft lower edge.</summary>
    private const float SolidSides = 390 / 430f;
    /// <summary>In which something fades out.</summary>
    private const int Steps = 16;
    private static readonly Color Shade = "#b4c1dc";

    private static readonly PerStage<Dictionary<string, LandscapeData.SunOrMoon>> suns = new(static () =>
        JsonConvert.DeserializeObject<Dictionary<string, LandscapeData.SunOrMoon>>(Stage.Bundles.Load("map/suns")?.ReadText("suns") ?? "{}") ?? []);

    private readonly Land one = new(), two = new();
    private string? shown;

    private Land Front => (Land)Node.Children[^1];

    public static Node Create()
    {
        var land = new MapLand();
        return new Node("Land") { Anchor = Anchor.Fill, Layer = Layer, Children = [land.two, land.one], Components = [land] };
    }

    /// <summary>The same land's far parts, to lie over the road where it fades out.</summary>
    public Node CreateHorizon() => new Far(this) { Anchor = Anchor.Fill };

    /// <summary>Makes a place ready that will be in the middle of the screen soon.</summary>
    public static void ReadAhead(string place)
    {
        Stage.Pictures.ReadAhead(File(place));
        if (Stage.Screen.Size.X / Stage.Screen.Size.Y > WideFrom) Stage.Pictures.ReadAhead(File(place) + Sides);
    }

    protected override void OnCreate() => EventDispatcher.AddEventListener<string>(GlobalEvents.BackgroundChanged, Show);

    private static string File(string place) => $"map/land_{place}";

    /// <param name="name">World and place, such as "2_1", with "_b" behind it for a closed one.</param>
    private void Show(string name)
    {
        if (name == shown) return;
        var (before, next) = (Front, Front == one ? two : one);
        var closed = name.EndsWith(Const.BackGroundBlurWorldSuffix, StringComparison.Ordinal);
        next.KillTweens();
        var open = closed ? name[..^Const.BackGroundBlurWorldSuffix.Length] : name;
        (next.Picture, next.Beside, next.Color, next.Alpha, next.Sun) =
            (File(open), File(open) + Sides, closed ? Shade : Color.White, shown is null ? 1 : 0, suns.Value.GetValueOrDefault(open));
        next.ToFront();
        before.KillTweens();
        before.Alpha = 1;
        next.FadeTo(1, FadeTime).Then(() => before.Picture = null);
        shown = name;
    }

    /// <summary>
    /// A picture as high as the screen. Where the window is wider, the ground goes on as its mirror image, and another picture,
    /// "-sides", shows what lies on the horizon there.
    /// </summary>
    private sealed class Land : Panel
    {
        public Land() => Anchor = Anchor.Fill;

        /// <summary>The horizon right of the picture, and behind it that at its left.</summary>
        public Picture? Beside { get; set; }
        /// <summary>Over the middle picture only: there is one sky.</summary>
        public LandscapeData.SunOrMoon? Sun { get; set; }

        protected override void Draw(Painter to, Vec2 size)
        {
            // Its far parts lie over the road and cover their like here. It begins a little above them, so that no line is left.
            if (Picture is not null) Strip(to, size, 0.98f - MapPerspective.Horizon, 1, Color, Alpha);
        }

        /// <param name="from">A share of the height, from above.</param>
        /// <param name="dense">How much it hides of what lies behind it.</param>
        public void Strip(Painter to, Vec2 size, float from, float till, Color color, float dense)
        {
            var (picture, rect) = (Picture!, new Rect(-Pivot * size, size));
            var scale = Math.Max(size.Y / picture.Size.Y, 1e-3f);
            var (own, wide) = (picture.Size.X, picture.Size.X * scale);
            for (var i = -(int)MathF.Ceiling(Math.Max(size.X / 2 / wide - 0.5f, 0)); i * wide - wide / 2 < size.X / 2; i++)
            {
                if (i == 0 || Beside is not { } over || Math.Abs(i) * own > over.Size.X)
                {
                    Ground(i, from, till, 1);
                    continue;
                }
                // Under the other picture nothing may lie: it would shine through while a land fades in. Where that one fades out, this one takes over.
                var (soft, end) = (over.Size.Y * SolidSides / picture.Size.Y, over.Size.Y / picture.Size.Y);
                for (var step = 0; step < Steps; step++)
                {
                    var above = 1 - (step + 0.5f) / Steps;
                    Ground(i, float.Lerp(soft, end, step / (float)Steps), float.Lerp(soft, end, (step + 1f) / Steps), (1 - above) / (1 - dense * above));
                }
                Ground(i, end, 1, 1);
            }
            if (size.X > wide && Beside is { } sides && Math.Min(picture.Size.Y * till, sides.Size.Y) - picture.Size.Y * from is > 0 and var high)
                for (var side = -1; side <= 1; side += 2)
                {
                    var left = rect.Center.X + (side * (own + sides.Size.X) - sides.Size.X) / 2 * scale;
                    var foot = rect.Max.Y - (picture.Size.Y * from + high) * scale;
                    to.Part(sides, new(0, picture.Size.Y * from, sides.Size.X, high), new(left, foot, sides.Size.X * scale, high * scale), color);
                }
            if (from > 0 || Sun is not { } sun) return;
            var middle = new Vec2(rect.Center.X + (sun.x - picture.Size.X / 2) * scale, rect.Max.Y - sun.y * scale);
            Shine(to, "bgeffect/halo", middle, sun.size * 2 * scale, ((Color)sun.halo).Fade(sun.moon ? 0.5f : 0.85f) * color);
            Shine(to, sun.moon ? "bgeffect/moon" : "bgeffect/sun", middle, sun.r * 132 / 64 * scale, (Color)sun.colour * color);

            void Ground(int place, float top, float bottom, float share)
            {
                (top, bottom) = (Math.Max(top, from), Math.Min(bottom, till));
                if (top >= bottom) return;
                var mirrored = place % 2 != 0;
                to.Part(picture, new(mirrored ? own : 0, picture.Size.Y * top, mirrored ? -own : own, picture.Size.Y * (bottom - top)),
                    new(rect.Center.X + (place - 0.5f) * wide, rect.Max.Y - size.Y * bottom, wide, size.Y * (bottom - top)), color.Fade(share));
            }
        }
    }

    private static void Shine(Painter to, Picture picture, Vec2 middle, float size, Color color) =>
        to.Picture(picture, new(middle - Vec2.One * (size / 2), Vec2.One * size), color);

    private sealed class Far(MapLand land) : Node
    {
        protected override void Draw(Painter to, Vec2 size)
        {
            for (var index = 0; index < land.Node.Children.Count; index++)
            {
                var each = (Land)land.Node.Children[index];
                if (each.Picture is null) continue;
                var (horizon, clear) = (1 - MapPerspective.Horizon, 1 - MapPerspective.HazeEnd);
                each.Strip(to, size, 0, horizon, each.Color.Fade(each.Alpha), each.Alpha);
                for (var i = 0; i < Steps; i++)
                {
                    var dense = each.Alpha * (1 - (i + 0.5f) / Steps);
                    var (from, till) = (float.Lerp(horizon, clear, i / (float)Steps), float.Lerp(horizon, clear, (i + 1f) / Steps));
                    each.Strip(to, size, from, till, each.Color.Fade(dense), dense);
                }
            }
        }
    }
}
