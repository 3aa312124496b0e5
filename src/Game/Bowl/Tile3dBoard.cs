namespace Quillet.Game.Bowl;

/// <summary>Runs the bowl game on its page. In every frame, it updates the game and shows the tiles at their new positions.</summary>
public sealed class Tile3dBoard(Tile3dController controller, Tile3dScene scene, PageBase page) : Component
{
    private static readonly Color HeldOutlineColor = "#ffde40";

    private readonly Dictionary<Solid, TileEntity> tilesBySolid = [];

    /// <summary>
    /// All tiles, each with two models. One model is shown in the bowl. The other is shown in front of the bowl when the player presses or takes
    /// the tile.
    /// </summary>
    private readonly List<(TileEntity Tile, Solid InBowl, Solid InForeground)> solids = [];

    public Tile3dController Controller => controller;

    /// <summary>Returns the tile at a position on the screen, or null.</summary>
    public TileEntity? FindTile(Vec2 screenPosition)
    {
        var solid = scene.BowlCamera.FindSolid(screenPosition);
        return solid is null ? null : tilesBySolid.GetValueOrDefault(solid);
    }

    public Vec2 GetScreenPosition(TileEntity tile) => scene.ForegroundCamera.ToScreen(tile.Position);

    /// <summary>Returns the position on the screen where the player can tap a tile.</summary>
    public Vec2 GetScreenPosition(VisibleTile visibleTile) => scene.BowlCamera.ToScreen((Vec2)visibleTile.TouchPoint);

    protected override void OnStart()
    {
        controller.TilesCreated += CreateSolids;
        CreateSolids();
    }

    private void CreateSolids()
    {
        foreach (var (_, inBowl, inForeground) in solids)
        {
            scene.BowlCamera.Remove(inBowl);
            scene.ForegroundCamera.Remove(inForeground);
        }
        solids.Clear();
        tilesBySolid.Clear();
        foreach (var tile in controller.AllTiles)
        {
            var inBowl = scene.BowlCamera.Add(new(tile.Model));
            var inForeground = scene.ForegroundCamera.Add(new(tile.Model) { IsTouchable = false, IsHidden = true });
            tilesBySolid[inBowl] = tile;
            solids.Add((tile, inBowl, inForeground));
        }
    }

    protected override void OnUpdate()
    {
        if (!page.IsInForeground) controller.PauseWhileCovered();
        controller.Update(Stage.Clock.Delta);
        foreach (var (tile, inBowl, inForeground) in solids) UpdateSolids(tile, inBowl, inForeground);
        for (var slot = 0; slot < scene.Slots.Length; slot++) scene.Slots[slot].IsHighlighted = controller.Tray.HasEqualNeighbour(slot);
    }

    protected override void OnDestroy() => controller.Dispose();

    /// <summary>
    /// Updates both models of a tile. While the player presses the tile, both are visible, because <see cref="FindTile"/> needs the one in the bowl.
    /// </summary>
    private void UpdateSolids(TileEntity tile, Solid inBowl, Solid inForeground)
    {
        var isOutsideBowl = !tile.IsInBowl || controller.IsReverting(tile);
        var isInForeground = isOutsideBowl || tile.IsHeld;
        inBowl.IsHidden = tile.IsHidden || isOutsideBowl;
        inForeground.IsHidden = tile.IsHidden || !isInForeground;
        inForeground.OutlineColor = tile.IsHeld ? HeldOutlineColor : default(Color?);
        // While the player presses the tile, only the model in front is larger.
        if (!inBowl.IsHidden) SetTransform(inBowl, tile, tile.IsHeld ? tile.originScale : tile.Scale);
        if (!inForeground.IsHidden) SetTransform(inForeground, tile, tile.Scale);
    }

    private static void SetTransform(Solid solid, TileEntity tile, float scale)
    {
        solid.Position = tile.Position;
        solid.Rotation = tile.Rotation;
        solid.Scale = scale;
    }
}
