namespace Quillet.Game.Tiles;

/// <summary>Lays out the tiles of a board on the page, as large as the available space allows.</summary>
/// <param name="blocks">All tiles of the level. Those that aren't on the board are ignored.</param>
/// <param name="blockSize">The distance between neighbouring tiles.</param>
/// <param name="floorOffset">How far each floor is shifted to the upper left, compared with the floor below.</param>
public sealed class BlockCreate(IReadOnlyDictionary<Tile, BaseBlock> blocks, BoardLayout layout, Vec2 blockSize, float floorOffset) : Node("Heap")
{
    /// <summary>The minimum distance between the main part of the board and the piles below it.</summary>
    private const float MinPileGap = 100;

    /// <summary>How far each tile in a pile is shifted down, compared with the tile below.</summary>
    private const float PileStep = 10;

    /// <summary>How far above their places tiles start when they fall onto the board.</summary>
    private const float DropHeight = 2000;

    private const float DropDuration = 0.45f;

    private readonly SortedDictionary<int, Floor> floors = [];
    private float tileScale = 1;

    /// <summary>The lower edge of the main part of the board, at a scale of 1.</summary>
    private float mainBottom;

    /// <summary>The distance between the main part of the board and the piles below it, at a scale of 1.</summary>
    private float pileGap;

    /// <summary>The middle of the board, at a scale of 1.</summary>
    private Vec2 center;

    /// <summary>The largest scale of the tiles, for boards with few of them.</summary>
    public float maxScale { get; init; } = 1.15f;

    /// <summary>The present scale of the tiles.</summary>
    public float blockScaleInBoard => tileScale;

    /// <summary>The size of the board on the page.</summary>
    public Vec2 BoardSize { get; private set; }

    /// <summary>How far the board should be above the middle of the available space. The board's file says how unused height is divided.</summary>
    public float VerticalOffset { get; private set; }

    public IEnumerable<Vec2> TilePositions => layout.Places.Select(GetPosition);

    /// <summary>Calculates the scale for the available space, and moves all tiles of the board to their positions without animation.</summary>
    public void Fit(Vec2 availableSize)
    {
        // The edges and the size of the board at a scale of 1.
        var mainPlaces = layout.Places.Where(static place => place.IsInMainPart).DefaultIfEmpty(layout.Places[0]).ToArray();
        mainBottom = GetFlatPosition(mainPlaces.MinBy(static place => place.Y)!).Y - blockSize.Y / 2;
        var mainTop = GetFlatPosition(mainPlaces.MaxBy(static place => place.Y)!).Y + blockSize.Y / 2;
        var left = layout.Places.Min(place => GetFlatPosition(place).X) - blockSize.X / 2;
        var right = layout.Places.Max(place => GetFlatPosition(place).X) + blockSize.X / 2;
        var pileHeight = GetPileHeight();
        var size = new Vec2(right - left, mainTop - mainBottom + pileHeight);
        tileScale = Math.Min(maxScale, Math.Min(availableSize.X / size.X, availableSize.Y / size.Y));

        // Divide the unused height.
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

    /// <summary>Returns the position of a tile at the present scale, measured from the middle of the board.</summary>
    public Vec2 GetPosition(Place place)
    {
        var position = GetFlatPosition(place);
        if (!place.IsInMainPart) position = (position.X, mainBottom - pileGap - blockSize.Y / 2 - PileStep * (place.Floor - 1));
        var shift = new Vec2(-floorOffset, floorOffset) * (place.Floor - 1);
        return (position - center + shift) * tileScale;
    }

    /// <summary>Returns the node that contains the tiles of the place's floor. Creates it if necessary.</summary>
    public Node GetFloorNode(Place place)
    {
        if (floors.TryGetValue(place.Floor, out var floor)) return floor;
        var newFloor = Add(new Floor());
        floors[place.Floor] = newFloor;
        // Lower floors are drawn first.
        foreach (var (index, layer) in floors.Values.Index()) layer.Index = index;
        return newFloor;
    }

    /// <summary>Places a tile on the board.</summary>
    /// <param name="dropDelay">If given, the tile falls to its position from above the screen after this many seconds.</param>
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

    /// <summary>Returns the height that the piles add to the board at a scale of 1, including the smallest gap above them; 0 without piles.</summary>
    private float GetPileHeight()
    {
        var pilePlaces = layout.Places.Where(static place => !place.IsInMainPart).ToArray();
        return pilePlaces.Length == 0 ? 0 : MinPileGap + blockSize.Y + PileStep * (pilePlaces.Max(static place => place.Floor) - 1);
    }

    /// <summary>Returns which shares of the unused height belong above the board, between its main part and the piles, and below the board.</summary>
    private (int Above, int Between, int Below) GetSpacePercentages() =>
        layout.Asset.spacePercent is [var above, var between, var below, ..] ? (above, between, below) : (50, 0, 50);

    /// <summary>Returns the position of a place at a scale of 1, without the shift of its floor.</summary>
    private Vec2 GetFlatPosition(Place place) => (place.X * blockSize.X / 2, place.Y * blockSize.Y / 2);

    /// <summary>Contains the tiles of a floor, and draws their shadows below them.</summary>
    private sealed class Floor : Node
    {
        private static readonly Picture Shadow = "tiles/shadow";
        private static readonly Color ShadowTint = Color.White.Fade(0.4f);

        /// <summary>The size of a shadow, compared with that of its tile.</summary>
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
