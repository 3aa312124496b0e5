namespace Quillet.Game.Tiles;

/// <summary>The outline of a rectangle with rounded corners. Its middle is at the origin.</summary>
internal sealed class RoundedRectangle
{
    private readonly Vec2 halfSize, cornerCenter;
    private readonly float cornerRadius, cornerLength, width, height;

    public RoundedRectangle(Vec2 halfSize, float cornerRadius)
    {
        this.halfSize = halfSize;
        this.cornerRadius = cornerRadius;
        cornerCenter = halfSize - Vec2.One * cornerRadius;
        cornerLength = cornerRadius * MathF.PI / 2;
        // The lengths of the straight sides.
        width = 2 * cornerCenter.X;
        height = 2 * cornerCenter.Y;
        Length = 2 * (width + height) + 4 * cornerLength;
    }

    public float Length { get; }

    /// <summary>Returns a point on the outline.</summary>
    /// <param name="distance">The distance along the outline, clockwise from the left end of the upper side.</param>
    public Vec2 GetPoint(float distance)
    {
        distance %= Length;
        // The sides are numbered clockwise, and the upper one is 0. Each side is followed by a corner.
        for (var side = 0; side < 4; side++)
        {
            var sideLength = side % 2 == 0 ? width : height;
            if (distance < sideLength) return GetPointOnSide(side, distance - sideLength / 2);
            distance -= sideLength;
            if (distance < cornerLength) return GetPointOnCorner(side, distance);
            distance -= cornerLength;
        }
        return Vec2.Zero;
    }

    private Vec2 GetPointOnSide(int side, float fromMiddle) => side switch
    {
        0 => (fromMiddle, halfSize.Y),
        1 => (halfSize.X, -fromMiddle),
        2 => (-fromMiddle, -halfSize.Y),
        _ => (-halfSize.X, fromMiddle),
    };

    /// <summary>Returns a point on the rounded corner after a side.</summary>
    private Vec2 GetPointOnCorner(int side, float distance)
    {
        Vec2 cornerDirection = side switch { 0 => (1, 1), 1 => (1, -1), 2 => (-1, -1), _ => (-1, 1) };
        // The corner after the upper side starts at the top of its circle. Each further corner starts a quarter turn later.
        var startAngle = MathF.PI / 2 * (1 - side);
        var (sin, cos) = MathF.SinCos(startAngle - distance / cornerRadius);
        return cornerCenter * cornerDirection + new Vec2(cos, sin) * cornerRadius;
    }
}
