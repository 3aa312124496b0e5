namespace Quillet.Tests;

public class DrawOrderTests : StageTest
{
    /// <summary>Compares hit tests with what is drawn, for random trees with random orders, layers and clipping.</summary>
    [Fact]
    public void HitTestsFindTheNodeThatIsDrawnInFront()
    {
        var random = new Random(5);
        var painter = new Painter();
        for (var round = 0; round < 40; round++)
        {
            Stage.World.DestroyChildren();
            PlayFrame();
            var panels = new List<Panel>();
            var canvas = Stage.World.Add(new Canvas());
            Stage.World.Add(new Camera { LayerMask = 2, DrawOrder = random.Next(-1, 2) });
            for (var i = 0; i < 30; i++) panels.Add(AddPanel(random, panels.Count == 0 ? canvas : panels[random.Next(panels.Count)], i));
            Renderer.CollectCameras(painter);

            for (var i = 0; i < 40; i++)
            {
                var point = new Vec2(random.Next(720), random.Next(1280)) + Vec2.Half;
                var drawn = FindFrontMost(painter, point);
                Assert.Equal(drawn is { } number ? panels[number] : null, Picking.FindFrontMost(point));
            }
        }
    }

    private static Panel AddPanel(Random random, Node parent, int number) => parent.Add(new Panel($"{number}")
    {
        Touchable = true,
        Color = new(number / 255f, 0, 0),
        Position = (random.Next(-200, 200), random.Next(-300, 300)),
        // Even sizes, so that no edge runs through the middle of a pixel.
        Size = (2 * random.Next(10, 250), 2 * random.Next(10, 250)),
        DrawOrder = random.Next(4) == 0 ? random.Next(-2, 3) : 0,
        Layer = random.Next(5) == 0 ? random.Next(2) : -1,
        ClipsChildren = random.Next(6) == 0,
        Active = random.Next(10) != 0,
    });

    /// <summary>Returns the number of the panel that is drawn last at a point. Panels have their number in the red channel of their colour.</summary>
    private static int? FindFrontMost(Painter painter, Vec2 point)
    {
        var front = default(int?);
        foreach (ref readonly var batch in painter.Batches)
        {
            if (!painter.ClipRegions.GetBounds(batch.ClipRegion).Contains(point)) continue;
            var corners = painter.Vertices.Slice(batch.FirstQuad * 4, batch.QuadCount * 4);
            for (var i = 0; i < corners.Length; i += 4)
            {
                var (min, max) = (new Vec2(corners[i].X, corners[i].Y), new Vec2(corners[i + 2].X, corners[i + 2].Y));
                if (new Rect(min, max - min).Contains(point)) front = (int)(corners[i].Color & 255);
            }
        }
        return front;
    }
}
