namespace Quillet.Game.Tiles;

/// <summary>Places the tiles of a board on the page, as large as the available space allows.</summary>
/// <param name="blocks">The displays of all tiles in the level. Those of tiles that aren't on the board are ignored.</param>
/// <param name="blockSize">The distance between neighbouring tiles.</param>
/// <param name="floorOffset">How far each layer of tiles is shifted to the upper left, compared with the layer below.</param>
public sealed class BlockCreate(IReadOnlyDictionary<Tile, BaseBlock> blocks, BoardLayout layout, Vec2 blockSize, float floorOffset) : Node("Heap")
{
    /// <summary>The height from which tiles fall onto the board at the start of a level.</summary>
    private const float DropHeight = 2000;

    private const float DropDuration = 0.45f;

    /// <summary>
    /// The nodes that contain the tiles, from the lowest to the highest. Tiles of the same floor share one, except for tiles that lie on another tile of
    /// their floor. Each of these has its own.
    /// </summary>
    private readonly SortedDictionary<(int Floor, int? UpperTile), TileLayer> layers = [];

    /// <summary>The size and the positions of the tiles. Set by <see cref="Fit"/>.</summary>
    private BoardFit fit = null!;

    /// <summary>The maximum scale of the tiles. It limits their size on small boards.</summary>
    public float maxScale { get; init; } = 1.15f;

    /// <summary>The current scale of the tiles on the board.</summary>
    public float blockScaleInBoard => fit.Scale;

    /// <summary>The size of the board on the page.</summary>
    public Vec2 BoardSize => fit.Size;

    /// <summary>How far the board is above the middle of the available space.</summary>
    public float VerticalOffset => fit.VerticalOffset;

    public IEnumerable<Vec2> TilePositions => layout.Places.Select(GetPosition);

    /// <summary>Scales the board to the available space, and moves its tiles to their positions without an animation.</summary>
    public void Fit(Vec2 availableSize)
    {
        fit = new(layout, blockSize, floorOffset, maxScale, availableSize);
        foreach (var block in blocks.Values)
            if (block.Tile.Place is { } place) block.PutAt(GetPosition(place), fit.Scale);
    }

    /// <summary>Returns the position of a tile, relative to the middle of the board.</summary>
    public Vec2 GetPosition(Place place) => fit.GetPosition(place);

    /// <summary>Returns the node that contains the tile at this place. Creates it if necessary.</summary>
    public Node GetFloorNode(Place place)
    {
        var liesOnSameFloor = place.Below.Any(below => below.Floor == place.Floor);
        int? upperTile = liesOnSameFloor ? place.Index : null;
        var key = (place.Floor, upperTile);
        if (layers.TryGetValue(key, out var layer)) return layer;
        var newLayer = Add(new TileLayer());
        layers[key] = newLayer;
        // Draw the lower layers first.
        foreach (var (index, sortedLayer) in layers.Values.Index()) sortedLayer.Index = index;
        return newLayer;
    }

    /// <summary>Places a tile on the board.</summary>
    /// <param name="dropDelay">If not null, the tile falls from above the screen, after this delay in seconds.</param>
    public void PlaceBlock(BaseBlock block, float? dropDelay = null)
    {
        var place = block.Tile.Place!;
        var target = GetPosition(place);
        GetFloorNode(place).Add(block);
        block.Position = target;
        block.Scale = (fit.Scale, fit.Scale);
        if (dropDelay is not { } delay) return;
        block.Position += (0, DropHeight);
        block.GlideTo(target, fit.Scale, DropDuration).Delay(delay).Ease(Ease.CubicOut);
    }
}
