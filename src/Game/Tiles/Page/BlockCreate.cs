namespace Quillet.Game.Tiles;

/// <summary>Places the tiles of a board on the page, as large as the available space allows.</summary>
/// <param name="blocks">The displays of all tiles in the level. Those of tiles that aren't on the board are ignored.</param>
/// <param name="blockSize">The distance between neighbouring tiles.</param>
/// <param name="floorOffset">How far each layer of tiles is shifted to the upper left, compared with the layer below.</param>
public sealed class BlockCreate(IReadOnlyDictionary<Tile, BaseBlock> blocks, BoardLayout layout, Vec2 blockSize, float floorOffset) : Node("Heap")
{
    /// <summary>The minimum distance between the board and the piles of tiles below it.</summary>
    private const float MinPileGap = 100;

    /// <summary>How far each tile in a pile is shifted down, compared with the tile under it.</summary>
    private const float PileStep = 10;

    /// <summary>The height from which tiles fall onto the board at the start of a level.</summary>
    private const float DropHeight = 2000;

    private const float DropDuration = 0.45f;

    private readonly SortedDictionary<int, Floor> floors = [];
    private float tileScale = 1;

    /// <summary>
    /// The lower edge of the board, without the piles of tiles below it. This is the position before the board is scaled to fit the page.
    /// </summary>
    private float mainBottom;

    /// <summary>The distance between the board and the piles of tiles below it, before both are scaled to fit the page.</summary>
    private float pileGap;

    /// <summary>The middle of the board, before the board is scaled to fit the page.</summary>
    private Vec2 center;

    /// <summary>The maximum scale of the tiles. It limits their size on small boards.</summary>
    public float maxScale { get; init; } = 1.15f;

    /// <summary>The current scale of the tiles on the board.</summary>
    public float blockScaleInBoard => tileScale;

    /// <summary>The size of the board on the page.</summary>
    public Vec2 BoardSize { get; private set; }

    /// <summary>
    /// How far the board is above the middle of the available space. The board's file says how much of the unused height is above and below the
    /// board.
    /// </summary>
    public float VerticalOffset { get; private set; }

    public IEnumerable<Vec2> TilePositions => layout.Places.Select(GetPosition);

    /// <summary>Scales the board to the available space, and moves its tiles to their positions without an animation.</summary>
    public void Fit(Vec2 availableSize)
    {
        // The edges and the size of the board, before it is scaled to fit the page.
        var mainPlaces = layout.Places.Where(static place => place.IsInMainPart).DefaultIfEmpty(layout.Places[0]).ToArray();
        mainBottom = mainPlaces.Min(place => GetFlatPosition(place).Y) - blockSize.Y / 2;
        var mainTop = mainPlaces.Max(place => GetFlatPosition(place).Y) + blockSize.Y / 2;
        var left = layout.Places.Min(place => GetFlatPosition(place).X) - blockSize.X / 2;
        var right = layout.Places.Max(place => GetFlatPosition(place).X) + blockSize.X / 2;
        var pileHeight = GetPileHeight();
        var size = new Vec2(right - left, mainTop - mainBottom + pileHeight);
        var fittingScale = Math.Min(availableSize.X / size.X, availableSize.Y / size.Y);
        tileScale = Math.Min(maxScale, fittingScale);

        // Distribute the height that the board doesn't need: above it, below it, and between the board and its piles.
        var (spaceAbove, spaceBetween, spaceBelow) = GetSpacePercentages();
        var hasPiles = pileHeight > 0;
        var extraGap = hasPiles ? (availableSize.Y / tileScale - size.Y) * spaceBetween / 100 : 0;
        pileGap = MinPileGap + extraGap;
        BoardSize = (size + (0, extraGap)) * tileScale;
        var outerSpace = spaceAbove + spaceBelow;
        VerticalOffset = outerSpace == 0 ? 0 : (availableSize.Y - BoardSize.Y) * (spaceBelow - spaceAbove) / outerSpace / 2;
        center = ((left + right) / 2, (mainTop + mainBottom - pileHeight - extraGap) / 2);

        foreach (var block in blocks.Values)
            if (block.Tile.Place is { } place) block.PutAt(GetPosition(place), tileScale);
    }

    /// <summary>Returns the position of a tile at the current scale, relative to the middle of the board.</summary>
    public Vec2 GetPosition(Place place)
    {
        var position = GetFlatPosition(place);
        var tilesBelow = place.Floor - 1;
        if (!place.IsInMainPart) position = (position.X, mainBottom - pileGap - blockSize.Y / 2 - PileStep * tilesBelow);
        var shift = new Vec2(-floorOffset, floorOffset) * tilesBelow;
        return (position - center + shift) * tileScale;
    }

    /// <summary>Returns the node that contains all tiles of one layer. Creates it if necessary.</summary>
    public Node GetFloorNode(Place place)
    {
        if (floors.TryGetValue(place.Floor, out var floor)) return floor;
        var newFloor = Add(new Floor());
        floors[place.Floor] = newFloor;
        // Draw the lower layers first.
        foreach (var (index, layer) in floors.Values.Index()) layer.Index = index;
        return newFloor;
    }

    /// <summary>Places a tile on the board.</summary>
    /// <param name="dropDelay">If not null, the tile falls from above the screen, after this delay in seconds.</param>
    public void PlaceBlock(BaseBlock block, float? dropDelay = null)
    {
        var place = block.Tile.Place!;
        GetFloorNode(place).Add(block);
        block.Position = GetPosition(place);
        block.Scale = (tileScale, tileScale);
        if (dropDelay is not { } delay) return;
        var target = block.Position;
        block.Position += (0, DropHeight);
        block.GlideTo(target, tileScale, DropDuration).Delay(delay).Ease(Ease.CubicOut);
    }

    /// <summary>Returns the height of the piles below the board, including the gap above them. Returns 0 if there are no piles.</summary>
    private float GetPileHeight()
    {
        var pilePlaces = layout.Places.Where(static place => !place.IsInMainPart).ToArray();
        if (pilePlaces.Length == 0) return 0;
        var topFloor = pilePlaces.Max(static place => place.Floor);
        return MinPileGap + blockSize.Y + PileStep * (topFloor - 1);
    }

    /// <summary>Returns how unused height is distributed, in percent: above the board, between the board and its piles, and below the piles.</summary>
    private (int Above, int Between, int Below) GetSpacePercentages() =>
        layout.Asset.spacePercent is [var above, var between, var below, ..] ? (above, between, below) : (50, 0, 50);

    /// <summary>Returns the position of a tile before the board is scaled to fit the page. Ignores that higher layers are shifted.</summary>
    private Vec2 GetFlatPosition(Place place) => (place.X * blockSize.X / 2, place.Y * blockSize.Y / 2);

    /// <summary>A layer of the board. It contains its tiles, and draws their shadows.</summary>
    private sealed class Floor : Node
    {
        private static readonly Picture Shadow = "tiles/shadow";
        private static readonly Color ShadowTint = Color.White.Fade(0.4f);

        /// <summary>The size of a tile's shadow, relative to the tile.</summary>
        private static readonly Vec2 ShadowScale = (124 / 92f, 132 / 97f);

        public Floor() : base("Floor") { }

        protected override void Draw(Painter painter, Vec2 size)
        {
            for (var i = 0; i < Children.Count; i++)
            {
                var block = Children[i];
                var shadowSize = block.Size * ShadowScale * block.Scale;
                painter.DrawPicture(Shadow, new(block.Position - shadowSize / 2, shadowSize), ShadowTint);
            }
        }
    }
}
