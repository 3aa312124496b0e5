using System.Numerics;

namespace Quillet.Game.Bowl;

/// <summary>
/// A tile of the bowl game. In the bowl it is moved by physics; in the tray, and on the way there, by <see cref="MoveTo"/>.
/// </summary>
/// <param name="id">The kind of tile. Tiles with the same id match.</param>
public sealed class TileEntity(BowlPhysics physics, string id, Model model)
{
    /// <summary>The scale of a pressed tile, compared with its normal one.</summary>
    private const float HeldScale = 1.1f;

    /// <summary>The radius to which tiles shrink in the tray, at a normal scale of 1.</summary>
    private const float SlotRadius = 0.37f;

    /// <summary>Null while the tile is outside the bowl.</summary>
    private PhysicsBody? body;

    private (Vector3 Position, Quaternion Rotation, float Scale) moveStart, moveEnd;

    /// <summary>In seconds; 0 while the tile isn't moving to the tray.</summary>
    private float moveDuration;

    private float elapsedMoveTime;

    /// <summary>In seconds; 0 while the tile isn't growing back to its normal size.</summary>
    private float growDuration;

    /// <summary>How far the tile has grown, from 0 to 1.</summary>
    private float growProgress;

    public string Id => id;
    public Model Model => model;

    /// <summary>The normal scale of tiles in the bowl.</summary>
    public float originScale => NormalScale;

    public Vector3 Position { get; private set; }
    public Quaternion Rotation { get; private set; } = Quaternion.Identity;
    public float Scale { get; private set; } = physics.TileScale;

    /// <summary>Whether the tile has disappeared as part of a match.</summary>
    public bool IsHidden { get; set; }

    public bool IsInBowl => body is not null;

    /// <summary>Whether the player is pressing the tile.</summary>
    public bool IsHeld { get; private set; }

    internal PhysicsBody? Body => body;

    private float NormalScale => physics.TileScale;

    /// <summary>The scale in the tray, compared with the normal one.</summary>
    private float TrayScale => SlotRadius / model.BoundingRadius;

    /// <summary>Places the tile without animation. In the bowl, it also loses its speed and spin.</summary>
    public void PutAt(Vector3 position, Quaternion rotation)
    {
        Position = position;
        Rotation = rotation;
        if (body is null) return;
        body.Position = position;
        body.Rotation = rotation;
        body.Velocity = Vector3.Zero;
        body.AngularVelocity = Vector3.Zero;
    }

    public void EnablePhysics(bool isEnabled)
    {
        if (isEnabled == IsInBowl) return;
        if (isEnabled) body = physics.Add(this);
        else
        {
            body!.Remove();
            body = null;
        }
    }

    /// <summary>Fixes the tile in place, so that other tiles can't push it.</summary>
    public void LockRotate()
    {
        if (body is not null) body.IsStatic = true;
    }

    public void OnMouseHoldDown() => IsHeld = true;
    public void OnMouseHoldLeave() => IsHeld = false;

    /// <summary>Takes the tile out of the bowl. <see cref="MoveTo"/> then brings it to its slot in the tray.</summary>
    public void OnEnterEliminateArea()
    {
        OnMouseHoldLeave();
        EnablePhysics(false);
        growDuration = 0;
    }

    /// <summary>Returns the tile to the bowl, where it grows back to its normal size.</summary>
    /// <param name="seconds">How long it grows.</param>
    public void OnEnterChessboardArea(float seconds)
    {
        moveDuration = 0;
        elapsedMoveTime = 0;
        EnablePhysics(true);
        growDuration = seconds;
        growProgress = 0;
    }

    /// <summary>Moves the tile to a position in the tray. On the way it shrinks and turns its front to the player.</summary>
    public void MoveTo(Vector3 position, float seconds)
    {
        var isOnTheWay = moveDuration > 0 && moveEnd.Position == position;
        if (isOnTheWay) return;
        moveStart = (Position, Rotation, Scale);
        moveEnd = (position, BowlPhysics.GetFacingRotation(model), NormalScale * TrayScale);
        moveDuration = seconds;
        elapsedMoveTime = 0;
    }

    public void Update(float seconds)
    {
        if (body is not null)
        {
            Position = body.Position;
            Rotation = body.Rotation;
        }
        if (growDuration > 0) Grow(seconds);
        else if (body is not null) Scale = IsHeld ? NormalScale * HeldScale : NormalScale;
        if (moveDuration > 0) Move(seconds);
    }

    private void Grow(float seconds)
    {
        growProgress = Math.Min(growProgress + seconds / growDuration, 1);
        // Ease-in: the tile stays small for most of the time.
        var easedProgress = growProgress * growProgress * growProgress * growProgress;
        Scale = NormalScale * float.Lerp(TrayScale, 1, easedProgress);
        if (growProgress >= 1) growDuration = 0;
    }

    private void Move(float seconds)
    {
        elapsedMoveTime = Math.Min(elapsedMoveTime + seconds, moveDuration);
        var progress = elapsedMoveTime / moveDuration;
        // Ease-out: the tile slows down before it arrives.
        var easedProgress = progress * (2 - progress);
        Position = Vector3.Lerp(moveStart.Position, moveEnd.Position, easedProgress);
        Rotation = Quaternion.Slerp(moveStart.Rotation, moveEnd.Rotation, easedProgress);
        Scale = float.Lerp(moveStart.Scale, moveEnd.Scale, easedProgress);
        if (elapsedMoveTime >= moveDuration) moveDuration = 0;
    }
}
