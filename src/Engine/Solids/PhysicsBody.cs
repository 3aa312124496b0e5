using System.Numerics;
using Jitter2;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Quillet.Engine;

/// <summary>Something solid among <see cref="PhysicsWorld"/>.</summary>
public sealed class PhysicsBody
{
    /// <summary>Who has moved by less lies still.</summary>
    private const float Hair = 0.0005f;
    /// <summary>For so many ticks nothing falls or rolls. Two things that are caught in each other would tremble for ever, and get tired by then.</summary>
    private const int Long = 300;

    private static readonly (float, float) free = (0.004f, 0.07f), tired = (0.3f, 0.3f);

    private readonly PhysicsWorld among;
    private readonly World world;
    private readonly RigidBody body;
    private (Vector3 Position, Quaternion Rotation) seen = (new(float.NaN), default);
    private int moving;

    internal PhysicsBody(PhysicsWorld among, World world, Vector4[][] pieces, float scale, bool still)
    {
        (this.among, this.world) = (among, world);
        body = world.CreateRigidBody();
        body.Tag = this;
        body.AddShapes(pieces.Select(piece => new Hull(piece, scale)), MassInertiaUpdateMode.Preserve);
        body.SetMassInertia(Inertia(pieces, scale), 1);
        body.Friction = 0.45f;
        Recover();
        body.DeactivationTime = TimeSpan.FromSeconds(0.3);
        body.DeactivationThreshold = (0.25f, 0.08f);
        IsStatic = still;
    }

    public Vector3 Position { get => body.Position; set => body.Position = value; }
    public Quaternion Rotation { get => body.Orientation; set => body.Orientation = value; }
    public Vector3 Velocity { get => body.Velocity; set => body.Velocity = value; }
    public Vector3 AngularVelocity { get => body.AngularVelocity; set => body.AngularVelocity = value; }

    /// <summary>Whether it stays where it is, whatever bumps into it.</summary>
    public bool IsStatic
    {
        get => body.MotionType == MotionType.Static;
        set => body.MotionType = value ? MotionType.Static : MotionType.Dynamic;
    }

    /// <summary>A body that doesn't hold it up.</summary>
    public PhysicsBody? PassesThrough { get; set; }

    /// <summary>Whether the last look found it elsewhere, or turned.</summary>
    internal bool HasMoved { get; private set; }

    internal void TrackMovement()
    {
        var now = (Position, Rotation);
        HasMoved = !(Vector3.DistanceSquared(now.Position, seen.Position) + (now.Rotation - seen.Rotation).LengthSquared() < Hair * Hair);
        if (!HasMoved)
        {
            Recover();
            return;
        }
        seen = now;
        if (++moving == Long) body.Damping = tired;
    }

    /// <summary>A blow: the mass being 1, it changes the speed by so much.</summary>
    public void ApplyImpulse(Vector3 impulse)
    {
        if (IsStatic) return;
        body.SetActivationState(true);
        body.Velocity += impulse;
        Recover();
        among.WakeUp();
    }

    /// <summary>What lay on it falls.</summary>
    public void Remove()
    {
        world.Remove(body);
        among.WakeUp();
    }

    private void Recover() => (moving, body.Damping) = (0, free);

    /// <summary>That of balls whose weights grow with their size.</summary>
    private static JSymmetricMatrix Inertia(Vector4[][] pieces, float scale)
    {
        var (weight, sum) = (0f, new Vector3(1e-4f));
        foreach (var ball in pieces.SelectMany(static piece => piece))
        {
            var (at, radius) = (new Vector3(ball.X, ball.Y, ball.Z) * scale, ball.W * scale);
            var share = radius * radius * radius + 1e-6f;
            weight += share;
            var (square, own) = (at * at, 0.4f * radius * radius);
            sum += share * new Vector3(square.Y + square.Z + own, square.X + square.Z + own, square.X + square.Y + own);
        }
        sum /= weight;
        return new() { M11 = sum.X, M22 = sum.Y, M33 = sum.Z };
    }

    /// <summary>What is stretched tightly around a few balls.</summary>
    private sealed class Hull : RigidBodyShape
    {
        private readonly Vector4[] balls;
        private readonly Vector3 center;

        public Hull(Vector4[] piece, float scale)
        {
            balls = [.. piece.Select(ball => ball * scale)];
            foreach (var ball in balls) center += new Vector3(ball.X, ball.Y, ball.Z) / balls.Length;
            UpdateWorldBoundingBox(0);
        }

        public override void SupportMap(in JVector direction, out JVector result)
        {
            var way = Vector3.Normalize(direction);
            var (best, farthest) = (0, float.MinValue);
            for (var i = 0; i < balls.Length; i++)
            {
                var far = balls[i].X * way.X + balls[i].Y * way.Y + balls[i].Z * way.Z + balls[i].W;
                if (far > farthest) (best, farthest) = (i, far);
            }
            var ball = balls[best];
            result = new(ball.X + way.X * ball.W, ball.Y + way.Y * ball.W, ball.Z + way.Z * ball.W);
        }

        public override void GetCenter(out JVector point) => point = center;
    }
}
