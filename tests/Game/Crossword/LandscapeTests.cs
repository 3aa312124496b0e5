namespace Quillet.Tests;

public sealed class LandscapeTests : GameTest
{
    private static Node[] Suns => [.. All(Stage.World.FindDeep<BackgroundChanger>()!.Node).Where(static node => node is { Name: "Sun", ActiveInHierarchy: true })];

    private static IEnumerable<Node> All(Node node) => node.Children.SelectMany(All).Prepend(node);

    [Fact]
    public void OneSunShinesAtATimeAndTravelsToItsNewPlace()
    {
        StartGame();
        PlayFor(1);
        var before = Suns.Single().Position;
        EventDispatcher.TriggerEvent(GlobalEvents.BackgroundChanged, "2_1");
        Assert.Equal(before, Suns.Single().Position);
        PlayFor(0.5f);
        Assert.NotEqual(before, Suns.Single().Position);
        // A closed place lies still.
        EventDispatcher.TriggerEvent(GlobalEvents.BackgroundChanged, "2_2_b");
        PlayFor(1.5f);
        Assert.Empty(Suns);
    }

    /// <summary>What drifts has been on its way for as long as the game runs.</summary>
    [Fact]
    public void CloudsDontLeapAfterTheFirstFrame()
    {
        StartGame();
        PlayFor(60);
        var clouds = All(Stage.Persistent.Add(Landscape.CreatePanel("1_1"))).Where(static node => node.Name == "Cloud").ToArray();
        var first = Array.ConvertAll(clouds, static cloud => cloud.X);
        PlayFor(0.1f);
        Assert.NotEmpty(clouds);
        Assert.All(clouds.Zip(first), static pair => Assert.Equal(pair.Second, pair.First.X, 2f));
    }
}
