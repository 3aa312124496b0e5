namespace Quillet.Game.Tiles;

/// <summary>The board on the page: tiles in their places, as large as they fit in, floor over floor.</summary>
/// <param name="blocks">All tiles of the level, those too that lie elsewhere.</param>
/// <param name="blockSize">How far neighbours lie apart.</param>
/// <param name="lift">How far each floor stands up and aside.</param>
public sealed class BlockCreate(IReadOnlyDictionary<Tile, BaseBlock> blocks, BoardLayout heap, Vec2 blockSize, float lift) : Node("Heap")
{
    private const float SmallestGap = 100, PileStep = 10;

    private readonly SortedDictionary<int, Floor> floors = [];
    private float lowest, gap;
    private Vec2 middle;

    /// <summary>How large tiles become where there are few.</summary>
    public float maxScale { get; init; } = 1.15f;
    public float blockScaleInBoard { get; private set; } = 1;
    /// <summary>How much room the board takes, and where its tiles lie in that.</summary>
    public Vec2 Extent { get; private set; }
    /// <summary>How far it shall stand above the middle of its room: the board says how the free height is shared out.</summary>
    public float VerticalOffset { get; private set; }
    public IEnumerable<Vec2> TilePositions => heap.Places.Select(GetPosition);

    /// <summary>Finds the scale for the room that there is, and puts all tiles into their places, also those that were on their way there.</summary>
    public void Fit(Vec2 room)
    {
        var (above, between, below) = heap.Asset.spacePercent is [var first, var second, var third, ..] ? (first, second, third) : (50, 0, 50);
        var main = heap.Places.Where(static place => place.IsLook).DefaultIfEmpty(heap.Places[0]).ToArray();
        lowest = Flat(main.MinBy(static place => place.Y)!).Y - blockSize.Y / 2;
        var piles = heap.Places.Where(static place => !place.IsLook).ToArray();
        var pileHeight = piles.Length == 0 ? 0 : SmallestGap + blockSize.Y + PileStep * (piles.Max(static place => place.Floor) - 1);
        var (left, right) = (heap.Places.Min(place => Flat(place).X) - blockSize.X / 2, heap.Places.Max(place => Flat(place).X) + blockSize.X / 2);
        var upper = Flat(main.MaxBy(static place => place.Y)!).Y + blockSize.Y / 2;
        var size = new Vec2(right - left, upper - lowest + pileHeight);
        blockScaleInBoard = Math.Min(maxScale, Math.Min(room.X / size.X, room.Y / size.Y));
        var wider = piles.Length == 0 ? 0 : (room.Y / blockScaleInBoard - size.Y) * between / 100;
        gap = SmallestGap + wider;
        Extent = (size + (0, wider)) * blockScaleInBoard;
        VerticalOffset = above + below == 0 ? 0 : (room.Y - Extent.Y) * (below - above) / (above + below) / 2;
        middle = ((left + right) / 2, (upper + lowest - pileHeight - wider) / 2);
        foreach (var block in blocks.Values)
            if (block.Tile.Place is { } place) block.PutAt(GetPosition(place), blockScaleInBoard);
    }

    /// <summary>Around the middle of the board.</summary>
    public Vec2 GetPosition(Place place)
    {
        var flat = Flat(place);
        if (!place.IsLook) flat = (flat.X, lowest - gap - blockSize.Y / 2 - PileStep * (place.Floor - 1));
        return (flat - middle + new Vec2(-lift, lift) * (place.Floor - 1)) * blockScaleInBoard;
    }

    /// <summary>The layer in which the tiles of a floor lie.</summary>
    public Node GetLayer(Place place)
    {
        if (floors.TryGetValue(place.Floor, out var floor)) return floor;
        floors[place.Floor] = floor = Add(new Floor());
        foreach (var (index, layer) in floors.Values.Index()) layer.Index = index;
        return floor;
    }

    /// <summary>Puts a tile into its place; from far above it falls there.</summary>
    public void PlaceBlock(BaseBlock block, float dropAfter = -1)
    {
        var place = block.Tile.Place!;
        GetLayer(place).Add(block);
        (block.Position, block.Scale) = (GetPosition(place), (blockScaleInBoard, blockScaleInBoard));
        if (dropAfter < 0) return;
        var aim = block.Position;
        block.Position += (0, 2000);
        block.Glide(aim, blockScaleInBoard, 0.45f).Delay(dropAfter).Ease(Ease.CubicOut);
    }

    private Vec2 Flat(Place place) => (place.X * blockSize.X / 2, place.Y * blockSize.Y / 2);

    /// <summary>Below all its tiles lie their shadows.</summary>
    private sealed class Floor : Node
    {
        private static readonly Picture Shadow = "tiles/shadow";
        private static readonly Color Darkness = Color.White.Fade(0.4f);

        public Floor() : base("Floor") { }

        protected override void Draw(Painter to, Vec2 size)
        {
            for (var i = 0; i < Children.Count; i++)
            {
                var block = Children[i];
                var shadow = block.Size * (124 / 92f, 132 / 97f) * block.Scale;
                to.Picture(Shadow, new(block.Position - shadow / 2, shadow), Darkness);
            }
        }
    }
}
