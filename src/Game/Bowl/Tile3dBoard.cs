namespace Quillet.Game.Bowl;

/// <summary>Updates the rules and the physics of a level in every frame, and displays the tiles.</summary>
public sealed class Tile3dBoard(Tile3dController controller, Tile3dScene scene, PageBase page) : Component
{
    private static readonly Color heldOutlineColor = "#ffde40";

    private readonly Dictionary<Solid, TileEntity> tiles = [];
    /// <summary>Each tile has two models, of which one at most is usually visible: one for each camera of the <see cref="Tile3dScene"/>.</summary>
    private readonly List<(TileEntity Tile, Solid InBowl, Solid InHand)> solids = [];

    public Tile3dController Controller => controller;

    /// <summary>Returns the tile at a screen position.</summary>
    public TileEntity? FindTile(Vec2 screen) => scene.BowlCamera.FindSolid(screen) is { } solid ? tiles.GetValueOrDefault(solid) : null;

    public Vec2 GetScreenPosition(TileEntity tile) => scene.ForegroundCamera.ToScreen(tile.Position);
    /// <summary>Returns the screen position at which a visible tile can be tapped.</summary>
    public Vec2 GetScreenPosition(VisibleTile seen) => scene.BowlCamera.ToScreen((Vec2)seen.TouchPoint);

    protected override void OnStart()
    {
        controller.TilesCreated += CreateSolids;
        CreateSolids();
    }

    private void CreateSolids()
    {
        foreach (var (_, inBowl, inHand) in solids)
        {
            scene.BowlCamera.Remove(inBowl);
            scene.ForegroundCamera.Remove(inHand);
        }
        solids.Clear();
        tiles.Clear();
        foreach (var tile in controller.AllTiles)
        {
            var solid = new Solid(tile.Model);
            tiles[solid] = tile;
            solids.Add((tile, scene.BowlCamera.Add(solid), scene.ForegroundCamera.Add(new(tile.Model) { IsTouchable = false, IsHidden = true })));
        }
    }

    protected override void OnUpdate()
    {
        if (!page.IsInForeground) controller.PauseWhileCovered();
        controller.Update(Stage.Clock.Delta);
        foreach (var (tile, inBowl, inHand) in solids) Show(tile, inBowl, inHand);
        for (var slot = 0; slot < Tile3dConst.Capacity; slot++) scene.SetPairMarked(slot, controller.HasEqualNeighbour(slot));
    }

    protected override void OnDestroy() => controller.Dispose();

    /// <summary>Updates the models of a tile. A tile that the player presses is drawn in front of all others.</summary>
    private void Show(TileEntity tile, Solid inBowl, Solid inHand)
    {
        var isOutsideBowl = !tile.IsInBowl || controller.IsReverting(tile);
        inBowl.IsHidden = isOutsideBowl || tile.IsHidden;
        inHand.IsHidden = tile.IsHidden || !(isOutsideBowl || tile.IsHeld);
        inHand.OutlineColor = tile.IsHeld ? heldOutlineColor : default(Color?);
        if (!inBowl.IsHidden) SetTransform(inBowl, tile, tile.IsHeld ? tile.originScale : tile.Scale);
        if (!inHand.IsHidden) SetTransform(inHand, tile, tile.Scale);
    }

    private static void SetTransform(Solid solid, TileEntity tile, float scale)
    {
        solid.Position = tile.Position;
        solid.Rotation = tile.Rotation;
        solid.Scale = scale;
    }
}
