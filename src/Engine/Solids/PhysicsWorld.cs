using System.Numerics;
using Jitter2;
using Jitter2.Collision;
using Jitter2.Collision.Shapes;

namespace Quillet.Engine;

/// <summary>
/// Things that fall, roll and come to lie on each other. Time passes in sixtieths of a second, and the same start always
/// leads to the same end.
/// </summary>
public sealed class PhysicsWorld : IDisposable
{
    public const float TickDuration = 1 / 60f;
    /// <summary>Behind a very slow frame things fall slower, so that the next frame isn't slow because of this one.</summary>
    private const int MostTicks = 4;

    private readonly World world = new()
    {
        SolveMode = SolveMode.Deterministic, SolverIterations = (6, 2), SubstepCount = 2, BroadPhaseFilter = new Meeting(),
    };
    private float due;
    /// <summary>Something was pushed, or has lost what held it. It begins to move with the next tick, and seems to rest until then.</summary>
    private bool stirred;

    public PhysicsWorld(float gravity) => world.Gravity = new(0, -gravity, 0);

    /// <summary>Whether nothing moves any more.</summary>
    public bool IsAtRest => !stirred && world.RigidBodies.ActiveCount == 0;

    /// <summary>Adds a body of mass 1, made of a model's pieces.</summary>
    public PhysicsBody Add(Vector4[][] pieces, float scale, Vector3 at, Quaternion turn) =>
        new(this, world, pieces, scale, still: false) { Position = at, Rotation = turn };

    /// <summary>Adds something that never moves.</summary>
    public PhysicsBody AddStatic(Vector4[][] pieces, Vector3 at = default) => new(this, world, pieces, 1, still: true) { Position = at };

    public void Step(float seconds)
    {
        if (IsAtRest) return;
        due = Math.Min(due + seconds, MostTicks * TickDuration);
        for (; due > TickDuration / 2; due -= TickDuration)
        {
            stirred = false;
            foreach (var body in world.RigidBodies.Elements) (body.Tag as PhysicsBody)?.TrackMovement();
            world.Step(TickDuration, multiThread: false);
        }
    }

    internal void WakeUp() => stirred = true;

    public void Dispose() => world.Dispose();

    /// <summary>
    /// Whether to look where two bodies touch. That takes most of the time, and most of a heap lies still while something falls in it:
    /// between two that haven't moved all is as it was.
    /// </summary>
    private sealed class Meeting : IBroadPhaseFilter
    {
        public bool Filter(IDynamicTreeProxy a, IDynamicTreeProxy b) =>
            Of(a) is not { } one || Of(b) is not { } other || ((one.HasMoved || other.HasMoved) && one.PassesThrough != other && other.PassesThrough != one);

        private static PhysicsBody? Of(IDynamicTreeProxy proxy) => (proxy as RigidBodyShape)?.RigidBody?.Tag as PhysicsBody;
    }
}
