namespace Quillet.Game.Bowl;

/// <summary>
/// Calls handlers when the player presses, leaves and releases tiles in the bowl. Ignores presses on widgets, and the second click of a
/// double click on a tile that is gone.
/// </summary>
/// <param name="findTile">Returns the tile at a screen position.</param>
public sealed class ClickerTile3dBroadcaster(Func<Vec2, TileEntity?> findTile) : Component
{
    /// <summary>The tile under the pointer while the mouse button is down; null if there is none.</summary>
    private TileEntity? pressedTile;

    /// <summary>Whether the present press began on the 3D scene, not on a widget.</summary>
    private bool isBowlPress;

    /// <summary>Called when the pointer is released over a tile.</summary>
    public Action<TileEntity>? OnMouseUpListner { get; init; }

    /// <summary>Called in each frame in which the pressed pointer is over a tile.</summary>
    public Action<TileEntity>? OnMouseHoldDownListner { get; init; }

    /// <summary>Called when the pointer leaves a tile or is released.</summary>
    public Action<TileEntity>? OnMouseLeaveListner { get; init; }

    protected override void OnUpdate()
    {
        var input = Stage.Input;
        if (input.WasPointerPressed) isBowlPress = input.PressedNode is null && !input.ShouldIgnorePress(input.Trail[0]);
        if (input.IsLocked) isBowlPress = false;
        if (input.WasPointerReleased)
        {
            NotifyTileLeft();
            // In a long frame, the pointer may have moved on after the release.
            var releasePosition = input.Trail[^1];
            if (isBowlPress && findTile(releasePosition) is { } tile) OnMouseUpListner?.Invoke(tile);
        }
        else if (input.IsPointerHeld && isBowlPress)
        {
            var tile = findTile(input.PointerPosition);
            if (tile != pressedTile) NotifyTileLeft();
            pressedTile = tile;
            if (tile is not null) OnMouseHoldDownListner?.Invoke(tile);
        }
        else NotifyTileLeft();
    }

    private void NotifyTileLeft()
    {
        if (pressedTile is { } tile) OnMouseLeaveListner?.Invoke(tile);
        pressedTile = null;
    }
}
