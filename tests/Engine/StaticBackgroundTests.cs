namespace Quillet.Tests;

/// <summary>Without a graphics card, nodes that don't change are copied from a cached picture instead of being drawn in each frame.</summary>
public class StaticBackgroundTests : StageTest
{
    private readonly Painter painter = new();
    private readonly StaticBackground background = new();
    private readonly Panel[] panels = new Panel[200];
    private readonly Panel movingPanel = new() { Color = Color.Black, Size = (10, 10), DrawOrder = 1 };
    private int version;

    public StaticBackgroundTests()
    {
        var canvas = Stage.World.Add(new Canvas());
        for (var i = 0; i < panels.Length; i++) panels[i] = canvas.Add(new Panel { Color = Color.White, Size = (10, 10), X = i });
        canvas.Add(movingPanel);
    }

    /// <summary>An outdated cache would show nodes in places that they have left.</summary>
    [Fact]
    public void StaticNodesAreCachedUntilOneChanges()
    {
        Action[] changes =
        [
            () => panels[150].X++, () => panels[0].Color = Color.Black, () => panels[^1].Active = false, () => version++,
            static () => Stage.Screen.Resize((800, 800), 1),
        ];
        foreach (var change in changes)
        {
            DrawUntilCached();
            change();
            Assert.Equal((0, 0), Draw());
        }
    }

    [Fact]
    public void CacheGrowsWhenMoreNodesStandStill()
    {
        DrawUntilCached();
        for (var i = 0; i < 10; i++) Draw(hasMotion: false);
        Assert.Equal((2, 0), Draw(hasMotion: false));
        Assert.Equal((0, 0), Draw());
    }

    /// <summary>The moving panel is drawn last, but here its quads come first. More of them move the vertices of all other nodes.</summary>
    [Fact]
    public void CacheIsOutdatedWhenVerticesMove()
    {
        movingPanel.MoveToBack();
        DrawUntilCached();
        for (var i = 0; i < 500; i++) movingPanel.Add(new Panel { Size = (10, 10) });
        Assert.Equal((0, 0), Draw());
    }

    private void DrawUntilCached()
    {
        var copies = 0;
        for (var i = 0; i < 10; i++)
            if (Draw().CopyAfter > 0) copies++;
        Assert.Equal((1, (1, 0)), (copies, Draw()));
    }

    private (int Copied, int CopyAfter) Draw(bool hasMotion = true)
    {
        if (hasMotion) movingPanel.X++;
        Renderer.CollectCameras(painter);
        return background.Update(painter.Vertices, painter.Batches, painter.ClipRegions, version);
    }
}
