using System.Numerics;

namespace Quillet.Game.Bowl;

/// <summary>A tile of the bowl game. The physics simulation moves it in the bowl, and <see cref="MoveTo"/> moves it to the tray.</summary>
/// <param name="id">The kind of the tile, such as "duck". Tiles of the same kind match.</param>
public sealed class TileEntity(BowlPhysics physics, string id, Model model)
{
    /// <summary>How much larger a tile is while the player presses it.</summary>
    private const float HeldScale = 1.1f;

    /// <summary>The radius of tiles in the tray, where they are smaller than in the bowl.</summary>
    private const float SlotRadius = 0.37f;

    /// <summary>The tile's movement to the tray, or null if it isn't moving there.</summary>
    private TileFlight? flight;

    /// <summary>How long a tile takes to grow to its normal size when it returns to the bowl, in seconds. 0 if it isn't growing.</summary>
    private float growDuration;

    /// <summary>How far the tile has grown to its normal size, from 0 to 1.</summary>
    private float growProgress;

    public string Id => id;
    public Model Model => model;

    /// <summary>The scale of tiles in the bowl.</summary>
    public float originScale => physics.TileScale;

    public Vector3 Position { get; private set; }
    public Quaternion Rotation { get; private set; } = Quaternion.Identity;
    public float Scale { get; private set; } = physics.TileScale;

    /// <summary>Whether the tile has disappeared, together with two equal ones.</summary>
    public bool IsHidden { get; set; }

    public bool IsInBowl => Body is not null;

    /// <summary>Whether the player is pressing the tile.</summary>
    public bool IsHeld { get; private set; }

    /// <summary>The tile's body in the physics simulation. Null while the tile is outside the bowl.</summary>
    internal PhysicsBody? Body { get; private set; }

    private bool IsGrowing => growDuration > 0;

    /// <summary>The scale of the tile in the tray, relative to its scale in the bowl.</summary>
    private float TrayScale => SlotRadius / model.BoundingRadius;

    /// <summary>Puts the tile at a position without an animation, and stops its movement.</summary>
    public void PutAt(Vector3 position, Quaternion rotation)
    {
        Position = position;
        Rotation = rotation;
        if (Body is null) return;
        Body.Position = position;
        Body.Rotation = rotation;
        Body.Velocity = Vector3.Zero;
        Body.AngularVelocity = Vector3.Zero;
    }

    public void EnablePhysics(bool isEnabled)
    {
        if (isEnabled == IsInBowl) return;
        if (isEnabled) Body = physics.Add(this);
        else
        {
            Body!.Remove();
            Body = null;
        }
    }

    /// <summary>Fixes the tile at its position, so that other tiles can't push it away.</summary>
    public void LockRotate()
    {
        if (Body is not null) Body.IsStatic = true;
    }

    public void OnMouseHoldDown() => IsHeld = true;
    public void OnMouseHoldLeave() => IsHeld = false;

    /// <summary>Called when the player takes the tile out of the bowl.</summary>
    public void OnEnterEliminateArea()
    {
        OnMouseHoldLeave();
        EnablePhysics(false);
        growDuration = 0;
    }

    /// <summary>Called when the tile returns to the bowl. It grows back to its normal size.</summary>
    /// <param name="seconds">How long the tile grows, in seconds.</param>
    public void OnEnterChessboardArea(float seconds)
    {
        flight = null;
        EnablePhysics(true);
        growDuration = seconds;
        growProgress = 0;
    }

    /// <summary>Moves the tile to a position in the tray. On the way, it becomes smaller and turns its front to the player.</summary>
    public void MoveTo(Vector3 position, float seconds)
    {
        var isOnTheWay = flight?.Target == position;
        if (isOnTheWay) return;
        var end = new TilePlacement(position, BowlPhysics.GetFacingRotation(model), originScale * TrayScale);
        flight = new(new(Position, Rotation, Scale), end, seconds);
    }

    public void Update(float seconds)
    {
        if (Body is not null)
        {
            Position = Body.Position;
            Rotation = Body.Rotation;
        }
        if (IsGrowing) Grow(seconds);
        else if (Body is not null) Scale = IsHeld ? originScale * HeldScale : originScale;
        if (flight is not null) Fly(flight, seconds);
    }

    private void Grow(float seconds)
    {
        growProgress = Math.Min(growProgress + seconds / growDuration, 1);
        // The tile grows slowly at first, and faster at the end.
        var easedProgress = growProgress * growProgress * growProgress * growProgress;
        Scale = originScale * float.Lerp(TrayScale, 1, easedProgress);
        if (growProgress >= 1) growDuration = 0;
    }

    private void Fly(TileFlight currentFlight, float seconds)
    {
        (Position, Rotation, Scale) = currentFlight.Update(seconds);
        if (currentFlight.HasArrived) flight = null;
    }
}
