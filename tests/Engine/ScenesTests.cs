/*
 * Checks the order in which scenes load and unload, how a held scene waits, and how a camera maps
 * the world to the screen. Loading advances with the frames that the tests play, and the
 * constructor's handlers record it in a list of events.
 */
namespace Quillet.Tests;

public class ScenesTests : StageTest
{
    private readonly List<string> events = [];

    public ScenesTests()
    {
        foreach (var name in new[] { "Map", "Play", "Win" }) Stage.Scenes.Register(name, static () => new Node());
        // A plain name means that the scene replaced the others, "+" that it was loaded on top,
        // and "-" that it was unloaded.
        Stage.Scenes.Loaded += (name, onTop) => events.Add(onTop ? $"+{name}" : name);
        Stage.Scenes.Unloaded += name => events.Add($"-{name}");
    }

    [Fact]
    public void ScenesReplaceEachOtherOrLoadOnTopAndPersistentNodesStay()
    {
        var kept = Stage.Persistent.Add(new Node("Music"));
        Stage.Scenes.Load("Map");
        PlayFor(0.2f);
        Stage.Scenes.Load("Win", keepOthers: true);
        PlayFor(0.2f);
        Assert.Equal("Map", Stage.Scenes.Active);
        Assert.Equal(["Map", "Win"], Stage.World.Children.Select(scene => scene.Name));
        Stage.Scenes.Unload("Win");
        // The number is an index in the order of registration, so 1 is "Play".
        Stage.Scenes.Load(1);
        PlayFor(0.2f);
        Assert.Equal("Play", Stage.Scenes.Active);
        Assert.Equal(["Map", "+Win", "-Win", "-Map", "Play"], events);
        Assert.True(kept.ActiveInHierarchy);
    }

    [Fact]
    public void AHeldSceneWaitsAtNinetyPerCent()
    {
        var load = Stage.Scenes.Load("Map", isHeld: true);
        var waited = Stage.Persistent.StartCoroutine(Wait());
        PlayFor(1);
        // The held load stops at 0.9, and a coroutine that waits for it must not go on.
        Assert.Equal((0.9f, false), (load.Progress, waited.IsDone));
        Assert.Empty(events);
        load.IsHeld = false;
        PlayFor(0.1f);
        Assert.Equal((1f, true), (load.Progress, waited.IsDone));

        IEnumerator<Wait> Wait()
        {
            yield return Engine.Wait.For(load);
        }
    }

    [Fact]
    public void CamerasConvertPositionsAndFindNodesOnTheirLayers()
    {
        var thing = Stage.World.Add(new Node("Level") { Layer = 3, Touchable = true, Position = (2, 30), Size = (1, 1) });
        // The mask has the bit of layer 3, which is the layer of the node.
        var map = Stage.Persistent.Add(new Camera("Map") { LayerMask = 1 << 3, ViewHeight = 20, Y = 30, Rotation = 90, DrawOrder = -1 });
        var screen = Stage.Screen.Size;
        var place = map.ToScreen(thing.WorldPosition);
        // The camera is rotated anticlockwise, so a node on its right appears below the middle of the screen.
        Assert.Equal(screen.X / 2, place.X, 0.01f);
        // The node is 2 units from the camera's centre and the view is 20 units high, so it
        // appears a tenth of the height below the middle: 0.5 - 0.1 = 0.4.
        Assert.Equal(screen.Y * 0.4f, place.Y, 0.01f);
        Assert.Equal(0, Vec2.Distance(thing.WorldPosition, map.FromScreen(place)), 0.001f);
        Assert.Equal(0.4f, map.ToViewport(thing.WorldPosition).Y, 0.001f);

        Assert.Equal(thing, Picking.FindFrontMost(place));
        map.IgnoresPointer = true;
        Assert.Null(Picking.FindFrontMost(place));
    }
}
