/*
 * Animates the decoration in front of a landscape's picture from a JSON description. Register adds
 * a factory for each effect name, and CreateEffect asks for the same bundle path and name, so both
 * must build the path with Bundle. The constructor creates the nodes and fills the list of movers
 * as it goes; OnCreate attaches them. From then on, OnUpdate fits the node to its parent and
 * computes each mover's place from its home and the shared animation time, so no error builds up
 * from frame to frame. Glitter and the falling particles aren't movers.
 */
using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>
/// What lives before the picture of a landscape: sun and clouds, water that glitters, mills that turn, snow that falls. It keeps to
/// the picture, however that is cut by the window.
/// </summary>
public sealed class Landscape : Component
{
    /// <summary>
    /// The coordinate space of the JSON data. Everything is placed in these units, and Fit scales
    /// the whole node.
    /// </summary>
    private static readonly Vec2 PictureSize = (900, 1500);

    /// <summary>
    /// Kept apart because a change of landscape moves the sun but fades the rest.
    /// </summary>
    private readonly Node sun, rest;
    private readonly List<Mover> movers = [];

    private Landscape(LandscapeData data)
    {
        // The sun isn't a mover, so OnUpdate never sets its position and can't disturb the tween
        // in FadeInFrom.
        sun = Sun(data.sun);
        // Clouds and Thing also add to the movers. The collection expression runs both here, so
        // the list is complete when the constructor ends. Later children are drawn in front.
        rest = new Node("Life")
        {
            Children = [
                new Glitter(data.stars, "bgeffect/star", 9), .. Clouds(data),
                .. data.things.Select(Thing), new Glitter(data.glints, "bgeffect/glint", 1),
            ],
        };
        if (Falling(data) is { } falling) rest.Add(falling);
    }

    /// <summary>Makes them known under the names that the table gives them.</summary>
    public static void Register(LocalBackgroundEffectList? effects)
    {
        // Several pictures may share an effect, but each name is registered once. Without a list,
        // nothing is registered.
        foreach (var name in effects?.ListEffect.Select(static effect => effect.EffectName).Distinct() ?? [])
            Stage.Bundles.Register(Bundle(name), name, () => Make(name));
    }

    /// <summary>The picture of a landscape, with what lives before it.</summary>
    public static Panel CreatePanel(string name)
    {
        var land = new LandscapePicture("Land") { Picture = $"{Const.BackgroundFolder}/{name}" };
        if (CreateEffect(name) is { } life) land.Add(life);
        return land;
    }

    /// <summary>Creates the effect in front of a landscape's picture; null if it has none.</summary>
    public static Node? CreateEffect(string name) => Data.ListBackgroundEffectData?.GetEffectNameByLevelId(name) is { Length: > 0 } effect
        ? AppFacade.Instance.GetResourceManager.LoadLocalAsset<Node>(Bundle(effect), effect) : null;

    /// <summary>Fades in while the previous landscape fades out. Only one sun is shown at a time: it moves from its old place to the new one.</summary>
    public void FadeInFrom(Landscape before, float seconds)
    {
        before.sun.Active = false;
        // The target must be read before the next line overwrites it with the old sun's place.
        var place = sun.Position;
        sun.Position = before.sun.Position;
        sun.MoveTo(place, seconds).Ease(Ease.QuadInOut);
        rest.Alpha = 0;
        rest.FadeTo(1, seconds);
    }

    /// <summary>
    /// Fit reads the parent's size, so the node must already have a parent when this runs.
    /// </summary>
    protected override void OnCreate()
    {
        Node.Add(sun);
        Node.Add(rest);
        // It may be seen before its first step.
        OnUpdate();
    }

    protected override void OnUpdate()
    {
        Fit();
        var time = Stage.Scenes.AnimationTime;
        // The first child is the halo, so the order of children in Sun matters. The halo swells
        // and shrinks by 4% about every 9 seconds, while the disc keeps its size.
        sun.Children[0].Scale = Vec2.One * (1 + 0.04f * MathF.Sin(time * 0.7f));
        foreach (var mover in movers) mover.Move(mover.Node, mover.Home, time);
    }

    private static string Bundle(string name) => $"{Const.BackgroundEffectFolder}/{name}";

    private static Node Make(string name)
    {
        var data = JsonConvert.DeserializeObject<LandscapeData>(Stage.Bundles.Load(Bundle(name))!.ReadText(name)!)!;
        return new Node("Landscape") { TouchThrough = true, Components = [new Landscape(data)] };
    }

    private void Fit()
    {
        var room = Node.Parent!.RealSize;
        // The larger ratio makes the picture's area cover the parent, with the excess cut off. A
        // parent of 1080 x 1920 gives 1.2 and 1.28; at 1.28 the area is 1152 x 1920.
        Node.Scale = Vec2.One * Math.Max(room.X / PictureSize.X, room.Y / PictureSize.Y);
    }

    /// <summary>
    /// Converts from the picture's upper left corner with y down to its centre with y up: (0, 0)
    /// becomes (-450, 750).
    /// </summary>
    private static Vec2 Place(float x, float y) => (x - PictureSize.X / 2, PictureSize.Y / 2 - y);

    // ---- the sky ----

    private static Node Sun(LandscapeData.SunOrMoon sky) => new("Sun")
    {
        Position = Place(sky.x, sky.y),
        Children = [
            new Panel("Halo") { Picture = "bgeffect/halo", Color = ((Color)sky.halo).Fade(sky.moon ? 0.5f : 0.85f), Size = Vec2.One * (sky.size * 2) },
            new Panel("Disc") { Picture = sky.moon ? "bgeffect/moon" : "bgeffect/sun", Color = sky.colour, Size = Vec2.One * (sky.r * 132 / 64) },
        ],
    };

    /// <summary>They drift, the near ones faster, and come back on the other side.</summary>
    private IEnumerable<Node> Clouds(LandscapeData data)
    {
        foreach (var cloud in data.clouds)
        {
            var size = cloud[3];
            var panel = new Panel("Cloud")
            {
                Picture = $"bgeffect/cloud-{cloud[0]}", Color = ((Color)data.cloud).Fade(cloud[4]), Size = (size * 2.4f, size * 1.2f),
            };
            // The picture's width plus the cloud's own, so that a cloud jumps back only when it is
            // wholly outside. With size 140 it is 336 wide, the way is 1236, and it jumps at 618 =
            // 450 + 168.
            var way = PictureSize.X + panel.Width;
            var speed = 3 + size / 14;
            Add(panel, Place(cloud[1], cloud[2]), (node, home, time) => node.Position = (Wrap(home.X + speed * time, way), home.Y));
            yield return panel;
        }
    }

    /// <summary>
    /// Brings x into the range from -way / 2 up to, but not including, way / 2. With a way of 1236,
    /// 700 becomes -536.
    /// </summary>
    private static float Wrap(float x, float way) => x - MathF.Floor((x + way / 2) / way) * way;

    // ---- what stands, swims and flies ----

    private Node Thing(LandscapeData.MovingObject thing)
    {
        var panel = new Panel(thing.motion) { Picture = $"{Const.BackgroundEffectFolder}/{thing.picture}", Size = (thing.w, thing.h) };
        // Used as an angle in radians, so that objects at different x don't rock or float in step.
        var phase = thing.x;
        // An unknown motion leaves the object at its home. The way of "fly" is 300 longer than the
        // picture is wide, which hides the jump of objects up to 300 wide.
        Add(panel, Place(thing.x, thing.y), thing.motion switch
        {
            "turn" => static (node, _, time) => node.Rotation = -22 * time % 360,
            "turnSlowly" => static (node, _, time) => node.Rotation = -5 * time % 360,
            "rock" => (node, home, time) =>
                (node.Position, node.Rotation) = (home + (0, 2 * MathF.Sin(time * 1.3f + phase)), 2.5f * MathF.Sin(time * 0.9f + phase)),
            "float" => (node, home, time) => node.Position = home + (26 * MathF.Sin(time * 0.11f + phase), 14 * MathF.Sin(time * 0.4f + phase)),
            "fly" => static (node, home, time) => node.Position = (Wrap(home.X + 16 * time, PictureSize.X + 300), home.Y + 12 * MathF.Sin(time * 0.5f)),
            _ => static (node, home, _) => node.Position = home,
        });
        return panel;
    }

    private void Add(Node node, Vec2 home, Action<Node, Vec2, float> move)
    {
        node.Position = home;
        movers.Add(new(node, home, move));
    }

    // ---- what comes down ----

    /// <summary>Pieces appear anywhere, so that it has always been snowing.</summary>
    private static Particles? Falling(LandscapeData data)
    {
        // An empty list counts as none, so there is always at least one tint. Only leaves and
        // petals use it.
        Color[] tints = data.leaves is { Length: > 0 } leaves ? Array.ConvertAll(leaves, static leaf => (Color)leaf) : [Color.White];
        return data.falls switch
        {
            "snow" => new("Snow")
            {
                Picture = "bgeffect/sun", Size = PictureSize, Rate = 16, Lifetime = (5, 9), Speed = (40, 90), Direction = (250, 285),
                PieceSize = (4, 11), ColorsOverLifetime = Passing,
            },
            "leaves" => Leaves(tints, 1.4f, (18, 30)),
            "petals" => Leaves(tints, 2, (10, 18)),
            "fireflies" => new("Fireflies")
            {
                Picture = "bgeffect/halo", Size = (PictureSize.X, 460), Y = -500, Rate = 6, Lifetime = (2, 5), Speed = (4, 22),
                PieceSize = (26, 64), Tints = ["#fff2a0"], ColorsOverLifetime = Passing,
            },
            _ => null,
        };
    }

    /// <summary>
    /// Pieces start and end transparent, so they don't pop in or out.
    /// </summary>
    private static Color[] Passing => [Color.Clear, Color.White, Color.White, Color.Clear];

    private static Particles Leaves(Color[] tints, float rate, RandomRange size) => new("Leaves")
    {
        Picture = "bgeffect/leaf", Size = PictureSize, Rate = rate, Lifetime = (6, 10), Speed = (35, 70), Direction = (235, 280),
        StartRotation = (0, 360), Spin = (-50, 50), Tumble = (0.1f, 0.4f), PieceSize = size, Tints = tints, ColorsOverLifetime = Passing,
    };

    private sealed record Mover(Node Node, Vec2 Home, Action<Node, Vec2, float> Move);

    /// <summary>Small lights that come and go, each in its own time.</summary>
    private sealed class Glitter(float[][] spots, Picture picture, float scale) : Node("Glitter")
    {
        protected override void Draw(Painter to, Vec2 size)
        {
            var time = Stage.Scenes.AnimationTime;
            // Width 1 and the height in proportion, so a spot's size in the data sets its width.
            var shape = picture.Size / picture.Size.X;
            for (var i = 0; i < spots.Length; i++)
            {
                // The index gives each spot its own phase and one of seven speeds, from 0.8 to
                // 1.58.
                var light = MathF.Sin(time * (0.8f + i % 7 * 0.13f) + i * 2.4f);
                // The negative half of the wave is darkness, so each spot is out about half the
                // time.
                if (light <= 0) continue;
                var extent = shape * (spots[i][2] * scale);
                // Squaring keeps the light faint for longer around its peak: 0.5 gives an opacity
                // of 0.225, and 1 gives 0.9.
                to.Picture(picture, new(Place(spots[i][0], spots[i][1]) - extent / 2, extent), Color.White.Fade(light * light * 0.9f));
            }
        }
    }
}
