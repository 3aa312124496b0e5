using System.Numerics;

namespace Quillet.Game.Bowl;

/// <summary>The bowl and the bodies in it. What gets out comes back.</summary>
/// <param name="bowl">Its pieces hold the things up.</param>
/// <param name="walls">Unseen ones above the rim, higher than anything flies.</param>
public sealed class BowlPhysics(Model bowl, Model walls) : IDisposable
{
    public const float Gravity = 25;
    /// <summary>How steeply the player looks down, in degrees.</summary>
    public const float CameraTilt = 60;
    private const float Radius = 2.72f, Above = 4.5f, Righting = 45, RightingTime = 1.8f;

    private static readonly Vector3 toEye = new(0, MathF.Sin(CameraTilt * (MathF.PI / 180)), MathF.Cos(CameraTilt * (MathF.PI / 180)));

    private readonly PhysicsWorld bodies = new(Gravity);
    private readonly List<TileEntity> things = [];
    private PhysicsBody? wall;
    private float righting;

    /// <summary>How large things are in the bowl.</summary>
    public float TileScale { get; init; } = 1;
    public bool IsAtRest => bodies.IsAtRest;
    /// <summary>How many things lay outside and were brought back.</summary>
    public int Fetched { get; private set; }

    /// <summary>The turn in which a thing shows the player its best side.</summary>
    public static Quaternion GetFacingRotation(Model model) => Quaternion.CreateFromAxisAngle(Vector3.UnitX, -CameraTilt * (MathF.PI / 180)) * model.FrontRotation;

    public void Update(float seconds)
    {
        if (righting > 0) Right(seconds);
        bodies.Step(seconds);
        if (IsAtRest) return;
        foreach (var thing in things)
            if (thing.Body is { PassesThrough: null, IsStatic: false } body && IsOutside(body.Position)) Fetch(thing);
    }

    /// <summary>Whatever is in the air now turns its best side to the player, as if it were heavier below.</summary>
    public void StartTurningToPlayer() => righting = RightingTime;

    /// <summary>Lets a thing fly in over the rim.</summary>
    public void DisableWall(TileEntity thing) => thing.Body!.PassesThrough = wall;

    /// <summary>From here on the thing must lie in the bowl.</summary>
    public void EnableWall(TileEntity thing)
    {
        if (thing.Body is not { } body) return;
        body.PassesThrough = null;
        if (IsOutside(body.Position)) Fetch(thing);
    }

    public static bool IsOutside(Vector3 at) => at.X * at.X + at.Z * at.Z > Radius * Radius || at.Y < -0.2f;

    public void Dispose() => bodies.Dispose();

    internal PhysicsBody Add(TileEntity thing)
    {
        if (wall is null)
        {
            bodies.AddStatic(bowl.ConvexPieces);
            wall = bodies.AddStatic(walls.ConvexPieces);
        }
        if (!things.Contains(thing)) things.Add(thing);
        return bodies.Add(thing.Model.ConvexPieces, TileScale, thing.Position, thing.Rotation);
    }

    private void Right(float seconds)
    {
        righting -= seconds;
        foreach (var thing in things)
        {
            if (thing.Body is not { IsStatic: false } body) continue;
            var side = Vector3.Transform(Vector3.UnitZ, body.Rotation * Quaternion.Conjugate(thing.Model.FrontRotation));
            body.AngularVelocity += Vector3.Cross(side, toEye) * (Righting * seconds);
        }
    }

    private void Fetch(TileEntity thing)
    {
        Fetched++;
        thing.PutAt(new(0, Above, 0), thing.Rotation);
        thing.Body!.ApplyImpulse(-Vector3.UnitY);
    }
}
