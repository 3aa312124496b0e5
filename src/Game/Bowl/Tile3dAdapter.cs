namespace Quillet.Game.Bowl;

/// <summary>Keeps a node at the same distance below the tray.</summary>
public sealed class Tile3dAdapter(Tile3dSceneAdapter scene) : Component
{
    /// <summary>The distance from the lower edge of the tray down to the middle of the node.</summary>
    private const float Distance = 132;

    protected override void OnEnable() => scene.sceneMoveEvent += UpdatePosition;
    protected override void OnStart() => UpdatePosition();
    protected override void OnDisable() => scene.sceneMoveEvent -= UpdatePosition;

    private void UpdatePosition()
    {
        var tray = scene.GetCollectSlotsScreenRect();
        var trayBottom = Picking.ScreenToLocal(Node.Parent!, (tray.X + tray.Width / 2, tray.Y));
        Node.LocalPosition = (Node.LocalPosition.X, trayBottom.Y - Distance);
    }
}
