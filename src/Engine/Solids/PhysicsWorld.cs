using System.Numerics;
using Jitter2;
using Jitter2.Collision;
using Jitter2.Collision.Shapes;

namespace Quillet.Engine;

/// <summary>
/// Simulates bodies that fall, roll and come to rest on each other. Time advances in ticks of equal length, so the same start always has the same
/// result.
/// </summary>
public sealed class PhysicsWorld : IDisposable
{
    public const float TickDuration = 1 / 60f;

    /// <summary>
    /// The largest number of ticks in a frame. After a very slow frame, simulating all missing ticks would make the next frame slow too.
    /// </summary>
    private const int MaxTicksPerStep = 4;

    private readonly World world = new()
    {
        SolveMode = SolveMode.Deterministic,
        SolverIterations = (solver: 6, relaxation: 2),
        SubstepCount = 2,
        BroadPhaseFilter = new CollisionFilter(),
    };

    /// <summary>The time that has passed but isn't simulated yet, in seconds. It is negative if a tick was simulated a little too early.</summary>
    private float pendingTime;

    /// <summary>
    /// Whether a body was pushed or has lost its support since the last tick. The physics library still counts this body as resting until the next
    /// tick.
    /// </summary>
    private bool isWakingUp;

    public PhysicsWorld(float gravity) => world.Gravity = new(0, -gravity, 0);

    public bool IsAtRest => !isWakingUp && world.RigidBodies.ActiveCount == 0;

    /// <summary>Adds a body of mass 1.</summary>
    /// <param name="pieces">The body's shape, as in <see cref="Model.ConvexPieces"/>.</param>
    public PhysicsBody Add(Vector4[][] pieces, float scale, Vector3 position, Quaternion rotation) =>
        new(this, world, pieces, scale, isStatic: false) { Position = position, Rotation = rotation };

    /// <summary>Adds a body that never moves.</summary>
    public PhysicsBody AddStatic(Vector4[][] pieces, Vector3 position = default) =>
        new(this, world, pieces, scale: 1, isStatic: true) { Position = position };

    public void Step(float seconds)
    {
        if (IsAtRest) return;
        pendingTime = Math.Min(pendingTime + seconds, MaxTicksPerStep * TickDuration);
        // The time is rounded to whole ticks, so a tick may be simulated up to half its duration too early.
        while (pendingTime > TickDuration / 2)
        {
            SimulateTick();
            pendingTime -= TickDuration;
        }
    }

    public void Dispose() => world.Dispose();

    internal void WakeUp() => isWakingUp = true;

    private void SimulateTick()
    {
        isWakingUp = false;
        foreach (var body in world.RigidBodies.Elements) (body.Tag as PhysicsBody)?.TrackMovement();
        world.Step(TickDuration, multiThread: false);
    }

    /// <summary>
    /// Skips pairs of bodies that haven't moved, because calculating their contacts again would take most of the time. They keep their existing
    /// contacts.
    /// </summary>
    private sealed class CollisionFilter : IBroadPhaseFilter
    {
        public bool Filter(IDynamicTreeProxy a, IDynamicTreeProxy b)
        {
            if (GetBody(a) is not { } first || GetBody(b) is not { } second) return true;
            if (first.IgnoredBody == second || second.IgnoredBody == first) return false;
            return first.HasMoved || second.HasMoved;
        }

        private static PhysicsBody? GetBody(IDynamicTreeProxy proxy) => (proxy as RigidBodyShape)?.RigidBody?.Tag as PhysicsBody;
    }
}
