/*
 * Checks how canvases and nodes turn window sizes, anchors, pivots and parents into positions.
 * Each test adds nodes to the world of the stage that its base class has opened, and compares the
 * results with values worked out by hand, with y pointing up.
 */
namespace Quillet.Tests;

public class PositionTests : StageTest
{
    [Theory]
    [InlineData(720, 1280, 720, 1280)]
    [InlineData(1080, 2340, 720, 1560)]
    [InlineData(1536, 2048, 960, 1280)]
    [InlineData(1920, 1080, 2275.5556f, 1280)]
    public void TheCanvasFillsAnyWindowAndContainsItsReferenceSize(float width, float height, float canvasWidth, float canvasHeight)
    {
        var canvas = Stage.World.Add(new Canvas());
        var other = Stage.World.Add(new Canvas { ReferenceSize = Canvas.SideGamesSize });
        var nested = canvas.Add(new Canvas { ReferenceSize = Canvas.SideGamesSize });
        // The canvases exist before the window changes, so they have to follow it. At 1080 x 2340
        // the smaller of 1080 / 720 = 1.5 and 2340 / 1280 = 1.83 decides, which gives 720 x 1560.
        Stage.Screen.Resize((width, height));
        Assert.Equal(canvasWidth, canvas.Size.X, 0.01f);
        Assert.Equal(canvasHeight, canvas.Size.Y, 0.01f);

        // The canvases divide a world unit into 128 and 192 units, and both reach the corners of the screen.
        Assert.Equal(1 / 128f, canvas.Scale.X, 1e-6f);
        Assert.Equal(1 / 192f, other.Scale.X, 1e-6f);
        foreach (var each in new[] { canvas, other, nested })
        {
            var corner = Stage.UiCamera.ToScreen(each.ToWorld(each.Size / 2));
            Assert.Equal(width, corner.X, 0.1f);
            Assert.Equal(height, corner.Y, 0.1f);
        }
    }

    [Fact]
    public void NodesArePlacedByAnchorAndPivotAndCanKeepTheirPlaceInANewParent()
    {
        var inner = new Node { Anchor = Anchor.TopRight, Pivot = (1, 1), Position = (-10, -20), Size = (100, 50) };
        var wide = new Node { Anchor = Anchor.TopRow, Size = (-40, 60), Pivot = (0.5f, 1) };
        var outer = Stage.World.Add(new Node { Size = (400, 200), Position = (30, 40), Children = [inner, wide] });
        // The parent's top right corner is (30 + 200, 40 + 100), and the offset (-10, -20) leads
        // to (220, 120). Along a stretched side, the size is added to the parent's: 400 - 40 =
        // 360.
        Assert.Equal(new Vec2(220, 120), inner.WorldPosition);
        Assert.Equal(new Vec2(360, 60), wide.RealSize);

        // The rectangle stays where it is, so the position moves by its size of (100, 50).
        inner.MovePivot((0, 0));
        Assert.Equal(new Vec2(120, 70), inner.WorldPosition);

        var turned = Stage.World.Add(new Node { Rotation = 90, Scale = (2, 2), Position = (5, 5) });
        inner.SetParent(turned, keepWorldPosition: true);
        Assert.Equal(120, inner.WorldPosition.X, 0.001f);
        Assert.Equal(70, inner.WorldPosition.Y, 0.001f);
        Assert.Equal(1, inner.WorldScale.X, 0.001f);
        Assert.Equal(0, inner.WorldRotation, 0.001f);
    }
}
