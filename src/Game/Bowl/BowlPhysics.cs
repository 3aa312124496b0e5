using System.Numerics;

namespace Quillet.Game.Bowl;

/// <summary>Simulates the movements of the tiles in the bowl. Tiles that fall out of the bowl are put back.</summary>
public sealed class BowlPhysics : IDisposable
{
    public const float Gravity = 25;

    /// <summary>The angle at which the camera looks down into the bowl, in degrees.</summary>
    public const float CameraTilt = 60;

    private const float CameraTiltInRadians = CameraTilt * (MathF.PI / 180);

    /// <summary>The radius of the bowl. Tiles further from its middle have fallen out.</summary>
    private const float BowlRadius = 2.72f;

    /// <summary>Tiles below this height have fallen through the bottom of the bowl.</summary>
    private const float MinHeight = -0.2f;

    /// <summary>Tiles that have fallen out of the bowl are dropped back into it from this height.</summary>
    private const float ReturnHeight = 4.5f;

    // After a shuffle, the tiles turn their fronts towards the player. TurnDuration is in seconds.
    private const float TurnAcceleration = 45, TurnDuration = 1.8f;

    public static readonly Vector3 DirectionToCamera = new(0, MathF.Sin(CameraTiltInRadians), MathF.Cos(CameraTiltInRadians));

    private readonly PhysicsWorld world = new(Gravity);
    private readonly List<TileEntity> tiles = [];

    /// <summary>The invisible walls above the bowl.</summary>
    private readonly PhysicsBody walls;

    /// <summary>How much longer the tiles turn their fronts towards the player after a shuffle, in seconds.</summary>
    private float turnTimeLeft;

    /// <param name="bowl">The model of the bowl.</param>
    /// <param name="walls">The model of invisible walls above the bowl, which keep the tiles inside.</param>
    public BowlPhysics(Model bowl, Model walls)
    {
        world.AddStatic(bowl.ConvexPieces);
        this.walls = world.AddStatic(walls.ConvexPieces);
    }

    /// <summary>The scale of tiles in the bowl.</summary>
    public float TileScale { get; init; } = 1;

    public bool IsAtRest => world.IsAtRest;

    /// <summary>Returns the rotation in which a model faces the player.</summary>
    public static Quaternion GetFacingRotation(Model model) =>
        Quaternion.CreateFromAxisAngle(Vector3.UnitX, -CameraTiltInRadians) * model.FrontRotation;

    /// <summary>Returns the impulse that a tile needs to fly into the bowl.</summary>
    /// <param name="targetX">Where the tile lands, relative to the middle of the bowl.</param>
    /// <param name="startAngle">The angle between the vertical and the direction in which the tile starts to fly, in degrees.</param>
    public static Vector3 GetThrowImpulse(Vector3 start, float targetX, int startAngle)
    {
        var angle = startAngle * (MathF.PI / 180);
        var distance = new Vector3(targetX - start.X, 0, -start.Z);
        var speed = MathF.Sqrt(Gravity * distance.Length() / MathF.Sin(2 * angle));
        return speed * (Vector3.Normalize(distance) * MathF.Sin(angle) + Vector3.UnitY * MathF.Cos(angle));
    }

    public void Update(float seconds)
    {
        if (turnTimeLeft > 0) TurnToPlayer(seconds);
        world.Step(seconds);
        if (IsAtRest) return;
        foreach (var tile in tiles)
        {
            var body = tile.Body;
            if (body is null || body.IsStatic) continue;
            // Tiles that ignore the invisible walls are still flying into the bowl from outside. Don't put them back yet.
            var isFlyingIn = body.IgnoredBody is not null;
            if (!isFlyingIn && IsOutsideBowl(body.Position)) ReturnToBowl(tile);
        }
    }

    /// <summary>Starts to turn the fronts of all tiles towards the player.</summary>
    public void StartTurningToPlayer() => turnTimeLeft = TurnDuration;

    /// <summary>Lets a tile fly through the invisible walls, to get into the bowl from outside.</summary>
    public void LetThroughWalls(TileEntity tile) => tile.Body!.IgnoredBody = walls;

    /// <summary>Lets the invisible walls stop a tile again. If the tile is still outside the bowl, it is put inside.</summary>
    public void StopAtWalls(TileEntity tile)
    {
        if (tile.Body is not { } body) return;
        body.IgnoredBody = null;
        if (IsOutsideBowl(body.Position)) ReturnToBowl(tile);
    }

    /// <summary>Returns whether a position is outside the bowl.</summary>
    public static bool IsOutsideBowl(Vector3 position)
    {
        var isBeside = position.X * position.X + position.Z * position.Z > BowlRadius * BowlRadius;
        return isBeside || position.Y < MinHeight;
    }

    public void Dispose() => world.Dispose();

    internal PhysicsBody Add(TileEntity tile)
    {
        if (!tiles.Contains(tile)) tiles.Add(tile);
        return world.Add(tile.Model.ConvexPieces, TileScale, tile.Position, tile.Rotation);
    }

    private void TurnToPlayer(float seconds)
    {
        turnTimeLeft -= seconds;
        foreach (var tile in tiles)
        {
            if (tile.Body is not { IsStatic: false } body) continue;
            var frontDirection = Vector3.Transform(Vector3.UnitZ, body.Rotation * Quaternion.Conjugate(tile.Model.FrontRotation));
            body.AngularVelocity += Vector3.Cross(frontDirection, DirectionToCamera) * (TurnAcceleration * seconds);
        }
    }

    private void ReturnToBowl(TileEntity tile)
    {
        tile.PutAt(new(0, ReturnHeight, 0), tile.Rotation);
        tile.Body!.ApplyImpulse(-Vector3.UnitY);
    }
}
