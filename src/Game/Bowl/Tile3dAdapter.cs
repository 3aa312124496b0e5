namespace Quillet.Game.Bowl;

/// <summary>Keeps a node at the same distance below the tray.</summary>
public sealed class Tile3dAdapter(Tile3dSceneAdapter scene) : Component
{
    // The middle of the node is below the lower edge of the tray. The distance between them is Distance - Raise.
    private const float Distance = 204, Raise = 72;

    protected override void OnEnable() => scene.sceneMoveEvent += UpdatePosition;
    protected override void OnStart() => UpdatePosition();
    protected override void OnDisable() => scene.sceneMoveEvent -= UpdatePosition;

    private void UpdatePosition()
    {
        var tray = scene.GetCollectSlotsScreenRect();
        var trayBottom = Picking.ScreenToLocal(Node.Parent!, (tray.X + tray.Width / 2, tray.Y));
        Node.LocalPosition = (Node.LocalPosition.X, trayBottom.Y - Distance + Raise);
    }
}
