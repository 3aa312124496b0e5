namespace Quillet.Game.Postcards;

/// <summary>Draws the landscape of a location on the postcard event's map. Its upper edge covers a part of the next location.</summary>
internal sealed class LocationGround(LocationLayout layout) : Node("Land")
{
    protected override void Draw(Painter painter, Vec2 size)
    {
        // A landscape outside the screen isn't drawn, because its picture may not be loaded yet.
        if (!IsOnScreen(painter)) return;
        var scale = Math.Abs(painter.Matrix.M11);
        var halfScreenWidth = Stage.Screen.Size.X / scale / 2;
        layout.Ground.Draw(painter, Vec2.Zero, halfScreenWidth, Color);
    }

    private bool IsOnScreen(Painter painter)
    {
        const float margin = 100;
        var verticalScale = painter.Matrix.M22;
        var lowerEdge = painter.Matrix.M32;
        var upperEdge = layout.Height * verticalScale + lowerEdge;
        return Math.Max(lowerEdge, upperEdge) >= -margin && Math.Min(lowerEdge, upperEdge) <= Stage.Screen.Size.Y + margin;
    }
}
