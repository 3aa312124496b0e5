namespace Quillet.Game.Bowl;

/// <summary>Plays a level by its rules, frame by frame, and shows each tile where it is.</summary>
public sealed class Tile3dBoard(Tile3dController controller, Tile3dScene scene, PageBase page) : Component
{
    private static readonly Color rim = "#ffde40";

    private readonly Dictionary<Solid, TileEntity> tiles = [];
    private readonly List<(TileEntity Tile, Solid InBowl, Solid InHand)> shown = [];

    public Tile3dController Controller => controller;

    /// <summary>The tile that is seen at a point of the screen.</summary>
    public TileEntity? Find(Vec2 screen) => scene.Bowl.FindSolid(screen) is { } solid ? tiles.GetValueOrDefault(solid) : null;

    public Vec2 OnScreen(TileEntity tile) => scene.Hand.ToScreen(tile.Position);
    /// <summary>Where to touch what is seen.</summary>
    public Vec2 OnScreen(Seen seen) => scene.Bowl.ToScreen((Vec2)seen.Spot);

    protected override void OnStart()
    {
        controller.Laid += Lay;
        Lay();
    }

    private void Lay()
    {
        foreach (var (_, inBowl, inHand) in shown)
        {
            scene.Bowl.Remove(inBowl);
            scene.Hand.Remove(inHand);
        }
        shown.Clear();
        tiles.Clear();
        foreach (var tile in controller.All)
        {
            var solid = new Solid(tile.Model);
            tiles[solid] = tile;
            shown.Add((tile, scene.Bowl.Add(solid), scene.Hand.Add(new(tile.Model) { Touchable = false, Hidden = true })));
        }
    }

    protected override void OnUpdate()
    {
        if (!page.IsPlayed) controller.Cover();
        controller.Step(Stage.Clock.Delta);
        foreach (var (tile, inBowl, inHand) in shown) Show(tile, inBowl, inHand);
        for (var slot = 0; slot < Tile3dConst.Capacity; slot++) scene.ShowPair(slot, controller.IsPair(slot));
    }

    protected override void OnDestroy() => controller.Dispose();

    /// <summary>What is held lies in front of all others, where it was.</summary>
    private void Show(TileEntity tile, Solid inBowl, Solid inHand)
    {
        var flies = !tile.IsInHeap || controller.IsReverting(tile);
        inBowl.Hidden = flies || tile.Hidden;
        inHand.Hidden = tile.Hidden || !(flies || tile.IsHeld);
        inHand.OutlineColor = tile.IsHeld ? rim : default(Color?);
        if (!inBowl.Hidden) (inBowl.Position, inBowl.Rotation, inBowl.Scale) = (tile.Position, tile.Rotation, tile.IsHeld ? tile.originScale : tile.Scale);
        if (!inHand.Hidden) (inHand.Position, inHand.Rotation, inHand.Scale) = (tile.Position, tile.Rotation, tile.Scale);
    }
}
