namespace Quillet.Game.Bowl;

/// <summary>
/// Tells which tile the finger is on, leaves, and is lifted from.
/// A press that began on a widget, or belongs to a double click on what has gone, is none of its business.
/// </summary>
public sealed class ClickerTile3dBroadcaster(Func<Vec2, TileEntity?> find) : Component
{
    private TileEntity? lastSelected;
    private bool mine;

    public Action<TileEntity>? OnMouseUpListner { get; init; }
    public Action<TileEntity>? OnMouseHoldDownListner { get; init; }
    public Action<TileEntity>? OnMouseLeaveListner { get; init; }

    protected override void OnUpdate()
    {
        var input = Stage.Input;
        if (input.WasPointerPressed) mine = input.PressedNode is null && !input.ShouldIgnorePress(input.Trail[0]);
        if (input.IsLocked) mine = false;
        if (input.WasPointerReleased)
        {
            Leave();
            // In a slow frame the pointer has gone on since.
            if (mine && find(input.Trail[^1]) is { } tile) OnMouseUpListner?.Invoke(tile);
        }
        else if (input.IsPointerHeld && mine)
        {
            var tile = find(input.PointerPosition);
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
