/*
 * Shows nine models in a grid under a tilted camera. `Create` builds the camera and its solids
 * once, and the component `Rotator` then sets the rotation and the outline of each solid at every
 * update.
 */
using System.Numerics;

namespace Quillet.Desktop;

/// <summary>Shows rotating 3D objects. The object under the pointer gets an outline.</summary>
internal static class SolidExample
{
    private static readonly string[] ModelNames = ["duck", "doughnut", "car", "cactus", "whale", "icecream", "gift", "pretzel", "dice"];

    public static Model LoadModel(string name) => Model.Read(Stage.Bundles.Load("tile3d/common")!.ReadBytes(name)!);

    public static Node Create()
    {
        var camera = new TiltedCamera { DrawOrder = 1, ViewHeight = 9, Tilt = 40 };
        // The column is `i % 3` and the row `i / 3`, both reduced by 1 to centre the grid: the
        // duck (0) is at (-1.7, 0, -2.4), the whale (4) at the origin.
        foreach (var (i, name) in ModelNames.Index())
            camera.Add(new(LoadModel(name)) { Position = new((i % 3 - 1) * 1.7f, 0, (i / 3 - 1) * 2.4f), Scale = 1.3f });
        return new Node { Children = [camera], Components = [new Rotator(camera)] };
    }

    private sealed class Rotator(TiltedCamera camera) : Component
    {
        protected override void OnUpdate()
        {
            var hovered = camera.FindSolid(Stage.Input.PointerPosition);
            foreach (var solid in camera.Solids)
            {
                solid.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, (float)Stage.Clock.Time * 0.6f);
                // Assigned to the other solids too, so that a solid loses its outline when the
                // pointer leaves it.
                solid.OutlineColor = solid == hovered ? Color.White : default(Color?);
            }
        }
    }
}
