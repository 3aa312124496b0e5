using System.Numerics;

namespace Quillet.Engine;

/// <summary>
/// A camera that looks down on 3D models at an angle, without perspective. The models cover what cameras with a lower draw order show. They are only
/// drawn again when one of them has changed.
/// </summary>
public sealed class TiltedCamera : Camera
{
    private readonly List<Solid> solids = [];
    private SolidRenderer? renderer;

    /// <summary>How many times a solid was added or removed, and all changes of the removed solids.</summary>
    private int changeCount;

    public TiltedCamera(string name = "TiltedCamera") : base(name) => LayerMask = 0;

    /// <summary>The camera's angle above the horizon, in degrees.</summary>
    public float Tilt { get; init; } = 60;

    public IReadOnlyList<Solid> Solids => solids;

    /// <summary>The direction in which the camera looks.</summary>
    public Vector3 ViewDirection => new(0, -MathF.Sin(TiltInRadians), -MathF.Cos(TiltInRadians));

    /// <summary>The direction in the world that points up on the screen.</summary>
    public Vector3 Up => new(0, MathF.Cos(TiltInRadians), -MathF.Sin(TiltInRadians));

    private float TiltInRadians => Tilt * (MathF.PI / 180);

    public Solid Add(Solid solid)
    {
        solids.Add(solid);
        changeCount++;
        return solid;
    }

    public void Remove(Solid solid)
    {
        // The changes of a removed solid still count. Otherwise, the sum in CountChanges could be the same as before.
        if (solids.Remove(solid)) changeCount += solid.ChangeCount + 1;
    }

    public Vec2 ToScreen(Vector3 position) => ToScreen(new Vec2(position.X, Vector3.Dot(position, Up)));

    /// <summary>Converts a point of the screen to a position in the world at the given height.</summary>
    public Vector3 FromScreen(Vec2 screenPosition, float height)
    {
        var viewPoint = FromScreen(screenPosition);
        // This is the formula in ToScreen, solved for the position's Z.
        var z = (height * Up.Y - viewPoint.Y) / -Up.Z;
        return new(viewPoint.X, height, z);
    }

    /// <summary>Returns the solid at a point of the screen. Returns null if there is none, or if a button or another widget is in front.</summary>
    public Solid? FindSolid(Vec2 screenPosition)
    {
        var isCovered = Picking.FindFrontMost(screenPosition) is not null;
        return isCovered ? null : FindNearestSolid(FromScreen(screenPosition));
    }

    /// <summary>
    /// Returns the front-most clickable solid at a point. The point is in units, relative to where the world's centre appears on the screen.
    /// </summary>
    public Solid? FindNearestSolid(Vec2 viewPoint)
    {
        // The distance at which rays start. No solid is that far away.
        const float RayStart = 100;
        var from = new Vector3(viewPoint.X, 0, 0) + Up * viewPoint.Y - ViewDirection * RayStart;
        Solid? nearest = null;
        var nearestDistance = float.PositiveInfinity;
        foreach (var solid in solids)
        {
            if (!solid.IsTouchable || solid.IsHidden) continue;
            var distance = solid.Raycast(from, ViewDirection);
            if (distance >= nearestDistance) continue;
            nearest = solid;
            nearestDistance = distance;
        }
        return nearest;
    }

    internal override void DrawWorld(Painter painter)
    {
        if (solids.Count == 0) return;
        renderer ??= new();
        renderer.Draw(this, CountChanges());
        painter.BeginNode(Matrix3x2.Identity, alpha: 1, drawOrder: 0, clipRegion: 0);
        painter.DrawScreenTexture(renderer.Texture, renderer.ScreenArea);
    }

    /// <summary>Returns a number that increases with every visible change.</summary>
    private int CountChanges()
    {
        var count = changeCount;
        foreach (var solid in solids) count += solid.ChangeCount;
        return count;
    }

    protected override void OnActiveChanged(bool isActive)
    {
        base.OnActiveChanged(isActive);
        if (isActive) return;
        renderer?.Dispose();
        renderer = null;
    }
}
