namespace Quillet.Game.Bowl;

/// <summary>Keeps a node of the page at a fixed distance below the tray.</summary>
public sealed class Tile3dAdapter(Tile3dSceneAdapter scene) : Component
{
    /// <summary>The node is this far below the tray, but raised by the second value.</summary>
    private const float Distance = 204, Raise = 72;

    protected override void OnEnable() => scene.sceneMoveEvent += Refresh;
    protected override void OnStart() => Refresh();
    protected override void OnDisable() => scene.sceneMoveEvent -= Refresh;

    private void Refresh()
    {
        var tray = scene.GetCollectSlotsScreenRect();
        var trayBottom = Picking.ScreenToLocal(Node.Parent!, (tray.X + tray.Width / 2, tray.Y));
        Node.LocalPosition = (Node.LocalPosition.X, trayBottom.Y - Distance + Raise);
    }
}
