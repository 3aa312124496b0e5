using System.Numerics;

namespace Quillet.Game.Bowl;

// Planes, rays, and how much of the world a tilted view takes.
public sealed partial class Tile3dSceneAdapter
{
    private const float DesignWidth = 1080, DesignHeight = 1920;

    /// <summary>How wide the screen is in units of the design, whose height it keeps where it is wider.</summary>
    public static int GetScreenWidth()
    {
        var ratio = Stage.Screen.Size.Y / DesignHeight;
        return Stage.Screen.Size.X / DesignWidth > ratio ? (int)(Stage.Screen.Size.X / ratio) : (int)DesignWidth;
    }

    /// <summary>How high the board is as the camera sees it.</summary>
    public static float MapHeightByUnitInView(TiltedCamera camera) => MathF.Sin(camera.Tilt * (MathF.PI / 180)) * Tile3dConst.TileMapHeight;

    /// <summary>The foot of a point on a plane.</summary>
    public static Vector3 ProjectPointOnPlane(Vector3 pos, Vector3 planeNormal, Vector3 arbitraryPlanePoint)
    {
        var normal = Vector3.Normalize(planeNormal);
        return pos - normal * Vector3.Dot(pos - arbitraryPlanePoint, normal);
    }

    /// <summary>Where a ray meets a plane; the point itself if it lies there already.</summary>
    public static Vector3 IntersectPointOfRayToPlane(Vector3 pos, Vector3 dir, Vector3 planeNormal, Vector3 arbitraryPlanePoint)
    {
        var way = ProjectPointOnPlane(pos, planeNormal, arbitraryPlanePoint) - pos;
        if (way == Vector3.Zero) return pos;
        var along = Vector3.Normalize(dir);
        return pos + along * (way.Length() / Vector3.Dot(along, Vector3.Normalize(way)));
    }

    /// <summary>The corners of a camera's view, in the world.</summary>
    public sealed record NearPlaneCoordinate(Vector3 leftBottom, Vector3 rightBottom, Vector3 leftTop, Vector3 rightTop)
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
