namespace Quillet.Game.Bowl;

/// <summary>
/// Calls handlers when the player presses, leaves and releases tiles in the bowl. Ignores presses on widgets, and the second click of a
/// double click on a tile that is gone.
/// </summary>
/// <param name="findTile">Returns the tile at a screen position.</param>
public sealed class ClickerTile3dBroadcaster(Func<Vec2, TileEntity?> findTile) : Component
{
    /// <summary>The tile under the pressed pointer.</summary>
    private TileEntity? lastSelected;
    /// <summary>Whether the present press began in the bowl.</summary>
    private bool isOwnPress;

    /// <summary>Called when the pointer is released over a tile.</summary>
    public Action<TileEntity>? OnMouseUpListner { get; init; }
    /// <summary>Called in each frame in which the pressed pointer is over a tile.</summary>
    public Action<TileEntity>? OnMouseHoldDownListner { get; init; }
    /// <summary>Called when the pointer leaves a tile or is released.</summary>
    public Action<TileEntity>? OnMouseLeaveListner { get; init; }

    protected override void OnUpdate()
    {
        var input = Stage.Input;
        if (input.WasPointerPressed) isOwnPress = input.PressedNode is null && !input.ShouldIgnorePress(input.Trail[0]);
        if (input.IsLocked) isOwnPress = false;
        if (input.WasPointerReleased)
        {
            Leave();
            // The place of the release, because the pointer may have moved on since, if the frame was long.
            if (isOwnPress && findTile(input.Trail[^1]) is { } tile) OnMouseUpListner?.Invoke(tile);
        }
        else if (input.IsPointerHeld && isOwnPress)
        {
            var tile = findTile(input.PointerPosition);
            if (tile != lastSelected) Leave();
            lastSelected = tile;
            if (tile is not null) OnMouseHoldDownListner?.Invoke(tile);
        }
        else Leave();
    }

    private void Leave()
    {
        if (lastSelected is { } tile) OnMouseLeaveListner?.Invoke(tile);
        lastSelected = null;
    }
}
