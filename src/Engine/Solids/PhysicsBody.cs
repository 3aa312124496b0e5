using System.Numerics;
using Jitter2;
using Jitter2.Dynamics;

namespace Quillet.Engine;

/// <summary>A rigid body in a <see cref="PhysicsWorld"/>.</summary>
public sealed class PhysicsBody
{
    /// <summary>A body that moved less than this in a tick of the simulation counts as resting.</summary>
    private const float MinMovement = 0.0005f;

    /// <summary>
    /// A body that moves for more ticks than this is stuck in another body. It would tremble forever, so its movement is damped more strongly.
    /// </summary>
    private const int MaxMovingTicks = 300;

    private static readonly (float Linear, float Angular) NormalDamping = (0.004f, 0.07f);
    private static readonly (float Linear, float Angular) StrongDamping = (0.3f, 0.3f);

    private readonly PhysicsWorld owner;
    private readonly World world;
    private readonly RigidBody body;

    /// <summary>The body's position and rotation when it last moved; null before the first tick of the simulation.</summary>
    private (Vector3 Position, Quaternion Rotation)? lastPlace;

    private int movingTicks;

    internal PhysicsBody(PhysicsWorld owner, World world, Vector4[][] convexPieces, float scale, bool isStatic)
    {
        this.owner = owner;
        this.world = world;
        body = world.CreateRigidBody();
        body.Tag = this;
        body.AddShapes(convexPieces.Select(piece => new SphereHull(piece, scale)), MassInertiaUpdateMode.Preserve);
        body.SetMassInertia(SphereInertia.Calculate(convexPieces, scale), 1);
        body.Friction = 0.45f;
        ResetDamping();
        body.DeactivationTime = TimeSpan.FromSeconds(0.3);
        body.DeactivationThreshold = (angular: 0.25f, linear: 0.08f);
        IsStatic = isStatic;
    }

    public Vector3 Position { get => body.Position; set => body.Position = value; }
    public Quaternion Rotation { get => body.Orientation; set => body.Orientation = value; }
    public Vector3 Velocity { get => body.Velocity; set => body.Velocity = value; }
    public Vector3 AngularVelocity { get => body.AngularVelocity; set => body.AngularVelocity = value; }

    /// <summary>Whether neither gravity nor other bodies can move this one.</summary>
    public bool IsStatic
    {
        get => body.MotionType == MotionType.Static;
        set => body.MotionType = value ? MotionType.Static : MotionType.Dynamic;
    }

    /// <summary>A body with which this one doesn't collide; null for none.</summary>
    public PhysicsBody? IgnoredBody { get; set; }

    /// <summary>Whether the latest <see cref="TrackMovement"/> found that the body had moved or rotated.</summary>
    internal bool HasMoved { get; private set; }

    /// <summary>Checks whether the body has moved. Must be called before each tick of the simulation.</summary>
    internal void TrackMovement()
    {
        var isResting = lastPlace is { } last && GetSquaredDistance(last.Position, last.Rotation) < MinMovement * MinMovement;
        HasMoved = !isResting;
        if (isResting)
        {
            ResetDamping();
            return;
        }
        lastPlace = (Position, Rotation);
        movingTicks++;
        if (movingTicks == MaxMovingTicks) body.Damping = StrongDamping;
    }

    /// <summary>Pushes the body. Its mass is 1, so the impulse is also the change of its velocity.</summary>
    public void ApplyImpulse(Vector3 impulse)
    {
        if (IsStatic) return;
        body.SetActivationState(active: true);
        body.Velocity += impulse;
        ResetDamping();
        owner.WakeUp();
    }

    /// <summary>Removes the body from its world. Bodies that lay on it begin to fall.</summary>
    public void Remove()
    {
        world.Remove(body);
        owner.WakeUp();
    }

    /// <summary>Returns how far the body is from another position and rotation. A different rotation counts as a distance too.</summary>
    private float GetSquaredDistance(Vector3 otherPosition, Quaternion otherRotation) =>
        Vector3.DistanceSquared(Position, otherPosition) + (Rotation - otherRotation).LengthSquared();

    private void ResetDamping()
    {
        movingTicks = 0;
        body.Damping = NormalDamping;
    }
}
