using System.Numerics;

namespace Quillet.Desktop;

/// <summary>Bodies that fall onto a table, and the solids that show them.</summary>
internal static class BodyExample
{
    private static readonly string[] Names = ["duck", "doughnut", "mug", "banana", "beachball", "star", "car", "key"];

    public static Node Create()
    {
        var camera = new TiltedCamera { Order = 1, ViewHeight = 11, Tilt = 50 };
        var bodies = new PhysicsWorld(gravity: 25);
        Vector4[] table = [new(-2.5f, -0.3f, -2.5f, 0.3f), new(2.5f, -0.3f, -2.5f, 0.3f), new(-2.5f, -0.3f, 2.5f, 0.3f), new(2.5f, -0.3f, 2.5f, 0.3f)];
        bodies.AddStatic([table]);
        var falling = new Falling(bodies);
        foreach (var (i, name) in Enumerable.Range(0, 24).Select(static i => (i, Names[i % Names.Length])))
        {
            var solid = camera.Add(new(SolidExample.Load(name)));
            var turn = Quaternion.CreateFromYawPitchRoll(i, i * 2, i * 3);
            falling.All.Add((solid, bodies.Add(solid.Model.ConvexPieces, 1, new(i % 3 - 1, 1 + i * 0.5f, i / 3 % 3 - 1), turn)));
        }
        return new Node { Children = [camera], Components = [falling] };
    }

    private sealed class Falling(PhysicsWorld bodies) : Component
    {
        public List<(Solid Solid, PhysicsBody Body)> All { get; } = [];

        protected override void OnUpdate()
        {
            bodies.Step(Stage.Clock.Delta);
            foreach (var (solid, body) in All) (solid.Position, solid.Rotation) = (body.Position, body.Rotation);
        }

        protected override void OnDestroy() => bodies.Dispose();
    }
}
