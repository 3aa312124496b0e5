namespace Quillet.Tests;

public sealed class LandscapeTests : GameTest
{
    private static Node[] Suns => [.. All(Stage.World.FindIn<BackgroundChanger>()!.Node).Where(static node => node is { Name: "Sun", Alive: true })];

    private static IEnumerable<Node> All(Node node) => node.Children.SelectMany(All).Prepend(node);

    [Fact]
    public void OneSunShinesAtATimeAndTravelsToItsNewPlace()
    {
        Start();
        Play(1);
        var before = Suns.Single().Position;
        EventDispatcher.TriggerEvent(GlobalEvents.BackgroundChanged, "2_1");
        Assert.Equal(before, Suns.Single().Position);
        Play(0.5f);
        Assert.NotEqual(before, Suns.Single().Position);
        // A closed place lies still.
        EventDispatcher.TriggerEvent(GlobalEvents.BackgroundChanged, "2_2_b");
        Play(1.5f);
        Assert.Empty(Suns);
    }
}
