using System.Numerics;

namespace Quillet.Game.Bowl;

/// <summary>Simulates the tiles in the bowl. Tiles that get out of the bowl are put back.</summary>
/// <param name="bowl">The bowl, on which the tiles lie.</param>
/// <param name="walls">Invisible walls above the rim. They are higher than any tile can fly.</param>
public sealed class BowlPhysics(Model bowl, Model walls) : IDisposable
{
    public const float Gravity = 25;

    /// <summary>The angle at which the camera looks down, in degrees.</summary>
    public const float CameraTilt = 60;

    private const float CameraTiltInRadians = CameraTilt * (MathF.PI / 180);

    /// <summary>Tiles beyond this distance from the middle are outside the bowl.</summary>
    private const float BowlRadius = 2.72f;

    /// <summary>Tiles below this height have fallen through the bowl.</summary>
    private const float MinHeight = -0.2f;

    /// <summary>The height from which a tile falls back into the bowl.</summary>
    private const float ReturnHeight = 4.5f;

    /// <summary>A shuffle turns the fronts of the tiles towards the player: with this acceleration, for this many seconds.</summary>
    private const float TurnAcceleration = 45, TurnDuration = 1.8f;

    public static readonly Vector3 DirectionToCamera = new(0, MathF.Sin(CameraTiltInRadians), MathF.Cos(CameraTiltInRadians));

    private readonly PhysicsWorld world = new(Gravity);
    private readonly List<TileEntity> tiles = [];

    /// <summary>The invisible walls; null until the first tile is added.</summary>
    private PhysicsBody? wallBody;

    /// <summary>Seconds for which the tiles are still being turned towards the player after a shuffle.</summary>
    private float turnTimeLeft;

    /// <summary>The scale of tiles in the bowl.</summary>
    public float TileScale { get; init; } = 1;

    public bool IsAtRest => world.IsAtRest;

    /// <summary>How many times a tile was outside the bowl and has been put back.</summary>
    public int ReturnedCount { get; private set; }

    /// <summary>Returns the rotation in which a model shows its front to the player.</summary>
    public static Quaternion GetFacingRotation(Model model) =>
        Quaternion.CreateFromAxisAngle(Vector3.UnitX, -CameraTiltInRadians) * model.FrontRotation;

    public void Update(float seconds)
    {
        if (turnTimeLeft > 0) TurnToPlayer(seconds);
        world.Step(seconds);
        if (IsAtRest) return;
        foreach (var tile in tiles)
        {
            // Tiles that can pass through the walls are still flying into the bowl, so they aren't put back.
            if (tile.Body is { IgnoredBody: null, IsStatic: false } body && IsOutsideBowl(body.Position)) ReturnToBowl(tile);
        }
    }

    /// <summary>For a short time, turns the fronts of all moving tiles towards the player.</summary>
    public void StartTurningToPlayer() => turnTimeLeft = TurnDuration;

    /// <summary>Lets a tile pass through the invisible walls, so that it can fly into the bowl.</summary>
    public void LetThroughWalls(TileEntity tile) => tile.Body!.IgnoredBody = wallBody;

    /// <summary>Makes the invisible walls solid for a tile again. If the tile hasn't reached the bowl, it is put there.</summary>
    public void StopAtWalls(TileEntity tile)
    {
        if (tile.Body is not { } body) return;
        body.IgnoredBody = null;
        if (IsOutsideBowl(body.Position)) ReturnToBowl(tile);
    }

    /// <summary>Returns whether a position is beside or below the bowl.</summary>
    public static bool IsOutsideBowl(Vector3 position)
    {
        var isBeside = position.X * position.X + position.Z * position.Z > BowlRadius * BowlRadius;
        return isBeside || position.Y < MinHeight;
    }

    public void Dispose() => world.Dispose();

    internal PhysicsBody Add(TileEntity tile)
    {
        if (wallBody is null) AddBowlAndWalls();
        if (!tiles.Contains(tile)) tiles.Add(tile);
        return world.Add(tile.Model.ConvexPieces, TileScale, tile.Position, tile.Rotation);
    }

    private void AddBowlAndWalls()
    {
        world.AddStatic(bowl.ConvexPieces);
        wallBody = world.AddStatic(walls.ConvexPieces);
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
        ReturnedCount++;
        tile.PutAt(new(0, ReturnHeight, 0), tile.Rotation);
        tile.Body!.ApplyImpulse(-Vector3.UnitY);
    }
}
