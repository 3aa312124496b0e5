/*
 * Drops 24 objects onto a static table and shows them through a tilted camera. Create adds each
 * object twice, as a visible solid under the camera and as a body in the physics world, and hands
 * the pair to PhysicsUpdater. Each update steps the world and then copies the bodies' positions
 * and rotations to the solids, so movement flows only from physics to picture.
 */
using System.Numerics;

namespace Quillet.Desktop;

/// <summary>Shows physics: 3D objects that fall onto a table.</summary>
internal static class BodyExample
{
    private static readonly string[] ModelNames = ["duck", "doughnut", "mug", "banana", "beachball", "star", "car", "key"];

    public static Node Create()
    {
        var camera = new TiltedCamera { DrawOrder = 1, ViewHeight = 11, Tilt = 50 };
        var physics = new PhysicsWorld(gravity: 25);
        physics.AddStatic([CreateTable()]);
        var updater = new PhysicsUpdater(physics);
        foreach (var (i, name) in Enumerable.Range(0, 24).Select(static i => (i, ModelNames[i % ModelNames.Length])))
        {
            var solid = camera.Add(new(SolidExample.LoadModel(name)));
            var rotation = Quaternion.CreateFromYawPitchRoll(i, i * 2, i * 3);
            // Objects start in layers of three by three, each 0.5 higher than the one before.
            // Number 5 starts at (1, 3.5, 0), and number 14 at the same x and z but 4.5 higher.
            updater.Bodies.Add((solid, physics.Add(solid.Model.ConvexPieces, 1, new(i % 3 - 1, 1 + i * 0.5f, i / 3 % 3 - 1), rotation)));
        }
        return new Node { Children = [camera], Components = [updater] };
    }

    /// <summary>Returns the shape of the table: the hull around a small sphere at each corner.</summary>
    private static Vector4[] CreateTable()
    {
        const float HalfWidth = 2.5f, Radius = 0.3f;
        // The fourth component is the sphere's radius. The centres lie one radius below zero, so
        // the table's top is at height 0, under the lowest object at height 1.
        return [
            new(-HalfWidth, -Radius, -HalfWidth, Radius), new(HalfWidth, -Radius, -HalfWidth, Radius),
            new(-HalfWidth, -Radius, HalfWidth, Radius), new(HalfWidth, -Radius, HalfWidth, Radius),
        ];
    }

    private sealed class PhysicsUpdater(PhysicsWorld physics) : Component
    {
        public List<(Solid Solid, PhysicsBody Body)> Bodies { get; } = [];

        protected override void OnUpdate()
        {
            physics.Step(Stage.Clock.Delta);
            foreach (var (solid, body) in Bodies)
            {
                solid.Position = body.Position;
                solid.Rotation = body.Rotation;
            }
        }

        /// <summary>
        /// The updater owns the physics world and releases it when its component is destroyed.
        /// </summary>
        protected override void OnDestroy() => physics.Dispose();
    }
}
