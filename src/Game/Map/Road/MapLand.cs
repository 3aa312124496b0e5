using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>
/// The landscape behind the map's road. It changes with the sub-world in the middle of the screen, and is darker while that sub-world is locked.
/// </summary>
public sealed class MapLand : Component
{
    /// <summary>The layer that only the camera behind the road draws.</summary>
    public const int Layer = 2;

    private const float FadeDuration = 0.8f;

    /// <summary>If a window's width divided by its height is greater than this, more landscape is visible beside the main picture.</summary>
    private const float WideAspectRatio = 0.6f;

    private const string SidesSuffix = "-sides";

    private static readonly Color LockedTint = "#b4c1dc";

    /// <summary>The sun or moon of each landscape. The key is the landscape's name.</summary>
    private static readonly PerStage<Dictionary<string, LandscapeData.SunOrMoon>> Suns = new(static () =>
        JsonConvert.DeserializeObject<Dictionary<string, LandscapeData.SunOrMoon>>(Stage.Bundles.Load("map/suns")?.ReadText("suns") ?? "{}") ?? []);

    // A new landscape always goes to the layer at the back. That layer then comes to the front and fades in.
    private readonly LandLayer layerOne = new(), layerTwo = new();
    private string? shownName;

    private LandLayer Front => (LandLayer)Node.Children[^1];

    public static Node Create()
    {
        var land = new MapLand();
        return new Node("Land") { Anchor = Anchor.Fill, Layer = Layer, Children = [land.layerTwo, land.layerOne], Components = [land] };
    }

    /// <summary>Creates an overlay that draws the distant part of the landscape over the road, so that the road disappears at the horizon.</summary>
    public Node CreateHorizon() => new HorizonOverlay(this) { Anchor = Anchor.Fill };

    /// <summary>Loads the pictures of a sub-world in advance, before the player reaches it.</summary>
    public static void ReadAhead(string pictureName)
    {
        Stage.Pictures.ReadAhead(GetPath(pictureName));
        if (Stage.Screen.Size.X / Stage.Screen.Size.Y > WideAspectRatio) Stage.Pictures.ReadAhead(GetPath(pictureName) + SidesSuffix);
    }

    protected override void OnCreate() => EventDispatcher.AddEventListener<string>(GlobalEvents.BackgroundChanged, Show);

    private static string GetPath(string pictureName) => $"map/land_{pictureName}";

    /// <summary>Shows the landscape with this name.</summary>
    /// <param name="name">World and sub-world, such as "2_1", followed by "_b" if the sub-world is locked.</param>
    private void Show(string name)
    {
        if (name == shownName) return;
        var previous = Front;
        var next = previous == layerOne ? layerTwo : layerOne;
        var isLocked = name.EndsWith(Const.BackGroundBlurWorldSuffix, StringComparison.Ordinal);
        var pictureName = isLocked ? name[..^Const.BackGroundBlurWorldSuffix.Length] : name;
        var isFirst = shownName is null;
        shownName = name;
        next.KillTweens();
        next.Picture = GetPath(pictureName);
        next.SidePicture = GetPath(pictureName) + SidesSuffix;
        next.Sun = Suns.Value.GetValueOrDefault(pictureName);
        next.Color = isLocked ? LockedTint : Color.White;
        next.Alpha = isFirst ? 1 : 0;
        next.MoveToFront();
        previous.KillTweens();
        // The previous layer may still be fading in. If it stayed transparent, the black behind both layers would shine through.
        previous.Alpha = 1;
        next.FadeTo(1, FadeDuration).Then(() => previous.Picture = null);
    }

    /// <summary>Draws the landscape from the top to the horizon. Below that, the landscape continues as a haze that gets thinner.</summary>
    private sealed class HorizonOverlay(MapLand land) : Node("Far")
    {
        protected override void Draw(Painter painter, Vec2 size)
        {
            // Measured from the top, as shares of the whole height.
            const float horizon = 1 - MapPerspective.Horizon, hazeEnd = 1 - MapPerspective.HazeEnd;
            for (var index = 0; index < land.Node.Children.Count; index++)
            {
                var layer = (LandLayer)land.Node.Children[index];
                if (layer.Picture is null) continue;
                layer.DrawStrip(painter, size, top: 0, bottom: horizon, layer.Alpha);
                for (var step = 0; step < LandStrip.FadeSteps; step++)
                {
                    var (top, bottom, opacity) = LandStrip.GetFadeStep(step, horizon, hazeEnd);
                    layer.DrawStrip(painter, size, top, bottom, layer.Alpha * opacity);
                }
            }
        }
    }
}
