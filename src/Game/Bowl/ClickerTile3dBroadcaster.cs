namespace Quillet.Game.Bowl;

/// <summary>
/// Calls functions when the player presses or releases a tile in the bowl. Ignores presses on buttons of the page. If the first click of a double click
/// has removed a tile, the second click is ignored too.
/// </summary>
/// <param name="findTile">Returns the tile at a position on the screen.</param>
public sealed class ClickerTile3dBroadcaster(Func<Vec2, TileEntity?> findTile) : Component
{
    /// <summary>The tile that the player is pressing, or null.</summary>
    private TileEntity? pressedTile;

    /// <summary>Whether the player pressed the mouse button over the bowl, and not over a button of the page.</summary>
    private bool isBowlPress;

    /// <summary>Called when the player releases the mouse button over a tile.</summary>
    public Action<TileEntity>? OnMouseUpListner { get; init; }

    /// <summary>Called in every frame while the player presses a tile.</summary>
    public Action<TileEntity>? OnMouseHoldDownListner { get; init; }

    /// <summary>Called when the player no longer presses a tile.</summary>
    public Action<TileEntity>? OnMouseLeaveListner { get; init; }

    protected override void OnUpdate()
    {
        var input = Stage.Input;
        if (input.WasPointerPressed) isBowlPress = input.PressedNode is null && !input.ShouldIgnorePress(input.Trail[0]);
        if (input.IsLocked) isBowlPress = false;
        if (input.WasPointerReleased)
        {
            NotifyTileLeft();
            // Use the position where the player released the mouse button. The pointer may have moved since then.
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
