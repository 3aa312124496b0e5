using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>
/// The moving parts of a landscape behind a level or a dialog, such as clouds, mills and falling snow. They are drawn in front of its picture and stay
/// aligned with it. The landscape of the main map is a <see cref="MapLand"/>.
/// </summary>
public sealed class Landscape : Component
{
    /// <summary>The size of the pictures of landscapes, in pixels.</summary>
    public static readonly Vec2 PictureSize = (900, 1500);

    /// <summary>The sun or moon with its halo.</summary>
    private readonly Node sun;

    private readonly Node halo;

    /// <summary>The parent of all moving parts except the sun.</summary>
    private readonly Node otherParts;

    private readonly List<MovingPart> movingParts = [];

    private Landscape(LandscapeData data)
    {
        halo = CreateHalo(data.Sun);
        sun = new Node("Sun") { Position = FromPicture(data.Sun.X, data.Sun.Y), Children = [halo, CreateDisc(data.Sun)] };
        otherParts = new Node("Life")
        {
            Children = [
                new Glitter(data.Stars, "bgeffect/star", 9), .. CreateClouds(data),
                .. data.MovingObjects.Select(CreateObject), new Glitter(data.Glints, "bgeffect/glint", 1),
            ],
        };
        if (Weather.CreateParticles(data) is { } particles) otherParts.Add(particles);
    }

    /// <summary>Makes the effects in the table loadable like assets. Each effect is created by a function when it is loaded.</summary>
    public static void Register(LocalBackgroundEffectList? effects)
    {
        foreach (var name in effects?.ListEffect.Select(static effect => effect.EffectName).Distinct() ?? [])
            Stage.Bundles.Register(GetBundlePath(name), name, () => CreateNode(name));
    }

    /// <summary>Creates a panel with the picture of a landscape and its effect, if it has one.</summary>
    public static Panel CreatePanel(string name)
    {
        var panel = new LandscapePicture("Land") { Picture = $"{Const.BackgroundFolder}/{name}" };
        if (CreateEffect(name) is { } effect) panel.Add(effect);
        return panel;
    }

    /// <summary>Creates the moving parts of a landscape; null if it has none.</summary>
    public static Node? CreateEffect(string name)
    {
        var effect = Data.ListBackgroundEffectData?.GetEffectNameByLevelId(name);
        if (string.IsNullOrEmpty(effect)) return null;
        return AppFacade.Instance.GetResourceManager.LoadLocalAsset<Node>(GetBundlePath(effect), effect);
    }

    /// <summary>
    /// Fades in while the previous landscape fades out. The sun moves from its old place to the new one, so that only one sun is visible.
    /// </summary>
    public void FadeInFrom(Landscape previous, float duration)
    {
        previous.sun.Active = false;
        var target = sun.Position;
        sun.Position = previous.sun.Position;
        sun.MoveTo(target, duration).Ease(Ease.QuadInOut);
        otherParts.Alpha = 0;
        otherParts.FadeTo(1, duration);
    }

    protected override void OnCreate()
    {
        Node.Add(sun);
        Node.Add(otherParts);
        // Update now, because the landscape may be drawn before its first frame.
        OnUpdate();
    }

    protected override void OnUpdate()
    {
        FitToPicture();
        var time = Stage.Scenes.AnimationTime;
        halo.Scale = Vec2.One * (1 + 0.04f * MathF.Sin(time * 0.7f));
        foreach (var part in movingParts) part.Move(part.Node, part.Home, time);
    }

    private static string GetBundlePath(string name) => $"{Const.BackgroundEffectFolder}/{name}";

    private static Node CreateNode(string name)
    {
        var data = JsonConvert.DeserializeObject<LandscapeData>(Stage.Bundles.Load(GetBundlePath(name))!.ReadText(name)!)!;
        return new Node("Landscape") { IgnoresPointer = true, Components = [new Landscape(data)] };
    }

    /// <summary>Scales the moving parts like the picture, which covers its whole parent.</summary>
    private void FitToPicture()
    {
        var area = Node.Parent!.RealSize;
        Node.Scale = Vec2.One * Math.Max(area.X / PictureSize.X, area.Y / PictureSize.Y);
    }

    /// <summary>Converts a position that is measured from the picture's upper left corner to one that is relative to its middle.</summary>
    public static Vec2 FromPicture(float x, float y) => (x - PictureSize.X / 2, PictureSize.Y / 2 - y);

    // ---- the sky ----

    private static Panel CreateHalo(LandscapeData.SunOrMoon data) => new("Halo")
    {
        Picture = "bgeffect/halo", Color = data.HaloTint, Size = Vec2.One * (data.HaloRadius * 2),
    };

    private static Panel CreateDisc(LandscapeData.SunOrMoon data) => new("Disc")
    {
        Picture = data.DiscPicture, Color = data.Color, Size = Vec2.One * data.DiscPictureSize,
    };

    /// <summary>Creates clouds that drift to the right and reappear on the left. Large clouds are faster.</summary>
    private IEnumerable<Node> CreateClouds(LandscapeData data)
    {
        foreach (var cloud in data.Clouds)
        {
            var (shape, x, y, size, opacity) = (cloud[0], cloud[1], cloud[2], cloud[3], cloud[4]);
            var panel = new Panel("Cloud")
            {
                Picture = $"bgeffect/cloud-{shape}", Color = ((Color)data.CloudColor).Fade(opacity), Size = (size * 2.4f, size * 1.2f),
            };
            var width = PictureSize.X + panel.Width;
            var speed = 3 + size / 14;
            AddMovingPart(panel, FromPicture(x, y), Drift);
            yield return panel;

            void Drift(Node node, Vec2 home, float time) => node.Position = (Wrap(home.X + speed * time, width), home.Y);
        }
    }

    /// <summary>Keeps a position within a range around 0. An object that leaves the range at one end reappears at the other.</summary>
    private static float Wrap(float x, float width) => x - MathF.Floor((x + width / 2) / width) * width;

    // ---- moving objects ----

    private Node CreateObject(LandscapeData.MovingObject data)
    {
        var panel = new Panel(data.Motion) { Picture = $"{Const.BackgroundEffectFolder}/{data.Picture}", Size = (data.Width, data.Height) };
        AddMovingPart(panel, FromPicture(data.X, data.Y), GetMotion(data));
        return panel;
    }

    /// <summary>Returns the function that moves an object, depending on its kind of motion.</summary>
    private static Action<Node, Vec2, float> GetMotion(LandscapeData.MovingObject data)
    {
        // Each object starts at a different phase, so that several objects don't move in step.
        var phase = data.X;
        return data.Motion switch
        {
            "turn" => static (node, _, time) => node.Rotation = -22 * time % 360,
            "turnSlowly" => static (node, _, time) => node.Rotation = -5 * time % 360,
            "rock" => Rock,
            "float" => Float,
            "fly" => Fly,
            _ => static (node, home, _) => node.Position = home,
        };

        void Float(Node node, Vec2 home, float time) =>
            node.Position = home + (26 * MathF.Sin(time * 0.11f + phase), 14 * MathF.Sin(time * 0.4f + phase));

        static void Fly(Node node, Vec2 home, float time) =>
            node.Position = (Wrap(home.X + 16 * time, PictureSize.X + 300), home.Y + 12 * MathF.Sin(time * 0.5f));

        void Rock(Node node, Vec2 home, float time)
        {
            node.Position = home + (0, 2 * MathF.Sin(time * 1.3f + phase));
            node.Rotation = 2.5f * MathF.Sin(time * 0.9f + phase);
        }
    }

    private void AddMovingPart(Node node, Vec2 home, Action<Node, Vec2, float> move)
    {
        node.Position = home;
        movingParts.Add(new(node, home, move));
    }

    /// <summary>A moving part of the landscape.</summary>
    /// <param name="Home">The position around which the node moves.</param>
    /// <param name="Move">Moves the node. Receives the node, its home position, and the time in seconds.</param>
    private sealed record MovingPart(Node Node, Vec2 Home, Action<Node, Vec2, float> Move);
}
