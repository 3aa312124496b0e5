namespace Quillet.Game.Bowl;

/// <summary>Plays a level by its rules, frame by frame, and shows each tile where it is.</summary>
public sealed class Tile3dBoard(Tile3dController controller, Tile3dScene scene, PageBase page) : Component
{
    private static readonly Color rim = "#ffde40";

    private readonly Dictionary<Solid, TileEntity> tiles = [];
    private readonly List<(TileEntity Tile, Solid InBowl, Solid InHand)> shown = [];

    public Tile3dController Controller => controller;

    /// <summary>The tile that is seen at a point of the screen.</summary>
    public TileEntity? FindTile(Vec2 screen) => scene.BowlCamera.FindSolid(screen) is { } solid ? tiles.GetValueOrDefault(solid) : null;

    public Vec2 GetScreenPosition(TileEntity tile) => scene.HandCamera.ToScreen(tile.Position);
    /// <summary>Where to touch what is seen.</summary>
    public Vec2 GetScreenPosition(VisibleTile seen) => scene.BowlCamera.ToScreen((Vec2)seen.TouchPoint);

    protected override void OnStart()
    {
        controller.TilesCreated += Lay;
        Lay();
    }

    private void Lay()
    {
        foreach (var (_, inBowl, inHand) in shown)
        {
            scene.BowlCamera.Remove(inBowl);
            scene.HandCamera.Remove(inHand);
        }
        shown.Clear();
        tiles.Clear();
        foreach (var tile in controller.AllTiles)
        {
            var solid = new Solid(tile.Model);
            tiles[solid] = tile;
            shown.Add((tile, scene.BowlCamera.Add(solid), scene.HandCamera.Add(new(tile.Model) { Touchable = false, Hidden = true })));
        }
    }

    protected override void OnUpdate()
    {
        if (!page.IsInForeground) controller.PauseWhileCovered();
        controller.Update(Stage.Clock.Delta);
        foreach (var (tile, inBowl, inHand) in shown) Show(tile, inBowl, inHand);
        for (var slot = 0; slot < Tile3dConst.Capacity; slot++) scene.ShowPair(slot, controller.IsPair(slot));
    }

    protected override void OnDestroy() => controller.Dispose();

    /// <summary>What is held lies in front of all others, where it was.</summary>
    private void Show(TileEntity tile, Solid inBowl, Solid inHand)
    {
        var flies = !tile.IsInBowl || controller.IsReverting(tile);
        inBowl.Hidden = flies || tile.Hidden;
        inHand.Hidden = tile.Hidden || !(flies || tile.IsHeld);
        inHand.OutlineColor = tile.IsHeld ? rim : default(Color?);
        if (!inBowl.Hidden) (inBowl.Position, inBowl.Rotation, inBowl.Scale) = (tile.Position, tile.Rotation, tile.IsHeld ? tile.originScale : tile.Scale);
        if (!inHand.Hidden) (inHand.Position, inHand.Rotation, inHand.Scale) = (tile.Position, tile.Rotation, tile.Scale);
    }
}
