namespace Quillet.Tests;

/// <summary>What is drawn anew and what is copied where a processor draws.</summary>
public class StaticBackgroundTests : StageTest
{
    private readonly Painter painter = new();
    private readonly StaticBackground background = new();
    private readonly Panel[] crowd = new Panel[200];
    private readonly Panel runner = new() { Color = Color.Black, Size = (10, 10), Order = 1 };
    private int version;

    public StaticBackgroundTests()
    {
        var canvas = Stage.World.Add(new Canvas());
        for (var i = 0; i < crowd.Length; i++) crowd[i] = canvas.Add(new Panel { Color = Color.White, Size = (10, 10), X = i });
        canvas.Add(runner);
    }

    /// <summary>A copy that is shown once too often would leave something standing where it no longer is.</summary>
    [Fact]
    public void StaticNodesAreCachedUntilOneChanges()
    {
        Action[] changes =
        [
            () => crowd[150].X++, () => crowd[0].Color = Color.Black, () => crowd[^1].Active = false, () => version++,
            static () => Stage.Screen.Resize((800, 800), 1),
        ];
        foreach (var change in changes)
        {
            Settle();
            change();
            Assert.Equal((0, 0), Draw());
        }
    }

    [Fact]
    public void CacheGrowsWhenMoreNodesStandStill()
    {
        Settle();
        for (var i = 0; i < 10; i++) Draw(moves: false);
        Assert.Equal((2, 0), Draw(moves: false));
        Assert.Equal((0, 0), Draw());
    }

    private void Settle()
    {
        var copies = 0;
        for (var i = 0; i < 10; i++)
            if (Draw().CopyAfter > 0) copies++;
        Assert.Equal((1, (1, 0)), (copies, Draw()));
    }

    private (int Copied, int CopyAfter) Draw(bool moves = true)
    {
        if (moves) runner.X++;
        Renderer.DrawCameras(painter);
        return background.Update(painter.Vertices, painter.Batches, painter.ClipRegions, version);
    }
}
