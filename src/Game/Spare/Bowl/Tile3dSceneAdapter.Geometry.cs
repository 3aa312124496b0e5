using System.Numerics;

namespace Quillet.Game.Bowl;

// Geometry functions for planes, rays and tilted cameras.
public sealed partial class Tile3dSceneAdapter
{
    private const float DesignWidth = 1080, DesignHeight = 1920;

    /// <summary>Returns the width of the screen in units of the design. It is larger than that of the design if the screen is wider in proportion.</summary>
    public static int GetScreenWidth()
    {
        var pixelsPerUnit = Stage.Screen.Size.Y / DesignHeight;
        var isWider = Stage.Screen.Size.X / DesignWidth > pixelsPerUnit;
        return isWider ? (int)(Stage.Screen.Size.X / pixelsPerUnit) : (int)DesignWidth;
    }

    /// <summary>Returns the height of the board as it appears to a tilted camera.</summary>
    public static float MapHeightByUnitInView(TiltedCamera camera) => MathF.Sin(camera.Tilt * (MathF.PI / 180)) * Tile3dConst.TileMapHeight;

    /// <summary>Returns the nearest point on a plane.</summary>
    public static Vector3 ProjectPointOnPlane(Vector3 point, Vector3 planeNormal, Vector3 planePoint)
    {
        var normal = Vector3.Normalize(planeNormal);
        return point - normal * Vector3.Dot(point - planePoint, normal);
    }

    /// <summary>Returns the intersection of a ray and a plane; the start of the ray if that is on the plane.</summary>
    public static Vector3 IntersectRayWithPlane(Vector3 start, Vector3 direction, Vector3 planeNormal, Vector3 planePoint)
    {
        var toPlane = ProjectPointOnPlane(start, planeNormal, planePoint) - start;
        if (toPlane == Vector3.Zero) return start;
        var unitDirection = Vector3.Normalize(direction);
        return start + unitDirection * (toPlane.Length() / Vector3.Dot(unitDirection, Vector3.Normalize(toPlane)));
    }

    /// <summary>The corners of a camera's view, in world coordinates.</summary>
    public sealed record NearPlaneCoordinate(Vector3 BottomLeft, Vector3 BottomRight, Vector3 TopLeft, Vector3 TopRight)
    {
        public static NearPlaneCoordinate Get(TiltedCamera camera)
        {
            var middle = new Vector3(camera.WorldPosition.X, 0, 0) + camera.Up * camera.WorldPosition.Y;
            var up = camera.Up * (camera.RealViewHeight / 2);
            var right = Vector3.UnitX * (camera.RealViewHeight / 2 * Stage.Screen.Size.X / Stage.Screen.Size.Y);
            return new(middle - right - up, middle + right - up, middle - right + up, middle + right + up);
        }
    }
}
