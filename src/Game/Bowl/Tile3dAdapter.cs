namespace Quillet.Game.Bowl;

/// <summary>Keeps a piece of the page below the tray, wherever that is.</summary>
public sealed class Tile3dAdapter(Tile3dSceneAdapter scene) : Component
{
    private const float Way = 204;

    protected override void OnEnable() => scene.sceneMoveEvent += Refresh;
    protected override void OnStart() => Refresh();
    protected override void OnDisable() => scene.sceneMoveEvent -= Refresh;

    private void Refresh()
    {
        var tray = scene.GetCollectSlotsScreenRect();
        var edge = Picking.ScreenToLocal(Node.Parent!, (tray.X + tray.Width / 2, tray.Y));
        Node.LocalPosition = (Node.LocalPosition.X, edge.Y - Way + 72);
    }
}
