namespace Quillet.Tests;

/// <summary>The animated backgrounds of the levels.</summary>
public sealed class LandscapeTests : GameTest
{
    private static Node[] Suns =>
        [.. GetDescendants(Stage.World.FindDeep<BackgroundChanger>()!.Node).Where(static node => node is { Name: "Sun", ActiveInHierarchy: true })];

    private static IEnumerable<Node> GetDescendants(Node node) => node.Children.SelectMany(GetDescendants).Prepend(node);

    [Fact]
    public void SunMovesToItsPositionInTheNewBackground()
    {
        StartGame();
        PlayFor(1);
        var before = Suns.Single().Position;
        EventDispatcher.TriggerEvent(GlobalEvents.BackgroundChanged, "2_1");
        Assert.Equal(before, Suns.Single().Position);
        PlayFor(0.5f);
        Assert.NotEqual(before, Suns.Single().Position);
        // This background has no sun.
        EventDispatcher.TriggerEvent(GlobalEvents.BackgroundChanged, "2_2_b");
        PlayFor(1.5f);
        Assert.Empty(Suns);
    }

    /// <summary>While pictures fade in, one behind them must be opaque. Otherwise the black behind all of them shines through.</summary>
    [Fact]
    public void PictureBehindIsOpaqueIfTheNextOneComesEarly()
    {
        var landscape = new CrossFade();
        Stage.Persistent.Add(new Node { Children = [.. landscape.Layers] });
        foreach (var picture in new[] { "ui/card", "ui/glow", "ui/rays" })
        {
            landscape.Show(picture, duration: 1);
            PlayFor(0.5f);
            Assert.Contains(landscape.Layers, static layer => layer is { Active: true, Alpha: 1 });
        }
    }

    /// <summary>The position of clouds follows from the time since the start of the game. A new background must not begin with a jump.</summary>
    [Fact]
    public void CloudsDoNotJumpAfterTheFirstFrame()
    {
        StartGame();
        PlayFor(60);
        var clouds = GetDescendants(Stage.Persistent.Add(Landscape.CreatePanel("1_1"))).Where(static node => node.Name == "Cloud").ToArray();
        var firstPositions = Array.ConvertAll(clouds, static cloud => cloud.X);
        PlayFor(0.1f);
        Assert.NotEmpty(clouds);
        Assert.All(clouds.Zip(firstPositions), static pair => Assert.Equal(pair.Second, pair.First.X, 2f));
    }
}
