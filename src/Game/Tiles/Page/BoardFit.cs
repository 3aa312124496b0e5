namespace Quillet.Game.Tiles;

/// <summary>Calculates how large the tiles of a board can be in the available space, and where each tile is.</summary>
internal sealed class BoardFit
{
    /// <summary>The minimum distance between the board and the piles of tiles below it.</summary>
    private const float MinPileGap = 100;

    /// <summary>How far each tile in a pile is shifted down, compared with the tile under it.</summary>
    private const float PileStep = 10;

    private readonly Vec2 blockSize;
    private readonly float floorOffset;

    /// <summary>The lower edge of the board itself, before it is scaled to fit the page. The piles are below this edge.</summary>
    private readonly float mainBottom;

    /// <summary>The distance between the board and its piles, before they are scaled.</summary>
    private readonly float pileGap;

    /// <summary>The middle of the board with its piles, before they are scaled.</summary>
    private readonly Vec2 center;

    /// <param name="blockSize">The distance between neighbouring tiles.</param>
    /// <param name="floorOffset">How far each layer of tiles is shifted to the upper left, compared with the layer below.</param>
    public BoardFit(BoardLayout layout, Vec2 blockSize, float floorOffset, float maxScale, Vec2 availableSize)
    {
        this.blockSize = blockSize;
        this.floorOffset = floorOffset;

        // First calculate the scale with the smallest possible gap above the piles.
        var (left, right, _, _) = GetEdges(layout.Places);
        var mainPlaces = layout.Places.Where(static place => place.IsInMainPart).DefaultIfEmpty(layout.Places[0]);
        (_, _, mainBottom, var mainTop) = GetEdges([.. mainPlaces]);
        var pileHeight = GetPileHeight(layout);
        var minSize = new Vec2(right - left, mainTop - mainBottom + pileHeight);
        var fittingScale = Math.Min(availableSize.X / minSize.X, availableSize.Y / minSize.Y);
        Scale = Math.Min(maxScale, fittingScale);

        // Then distribute the height that the board doesn't need. A part of it makes the gap larger.
        var (spaceAbove, spaceBetween, spaceBelow) = GetSpacePercentages(layout.Asset);
        var hasPiles = pileHeight > 0;
        var extraGap = hasPiles ? (availableSize.Y / Scale - minSize.Y) * spaceBetween / 100 : 0;
        pileGap = MinPileGap + extraGap;
        center = ((left + right) / 2, (mainTop + mainBottom - pileHeight - extraGap) / 2);
        Size = (minSize + (0, extraGap)) * Scale;
        var outerSpace = spaceAbove + spaceBelow;
        VerticalOffset = outerSpace == 0 ? 0 : (availableSize.Y - Size.Y) * (spaceBelow - spaceAbove) / outerSpace / 2;
    }

    /// <summary>The scale of the tiles on the board.</summary>
    public float Scale { get; }

    /// <summary>The size of the board on the page.</summary>
    public Vec2 Size { get; }

    /// <summary>How far the board is above the middle of the available space.</summary>
    public float VerticalOffset { get; }

    /// <summary>Returns the position of a tile on the page, relative to the middle of the board.</summary>
    public Vec2 GetPosition(Place place)
    {
        var position = GetFlatPosition(place);
        var tilesBelow = place.Floor - 1;
        if (!place.IsInMainPart) position = (position.X, mainBottom - pileGap - blockSize.Y / 2 - PileStep * tilesBelow);
        var shift = new Vec2(-floorOffset, floorOffset) * tilesBelow;
        return (position - center + shift) * Scale;
    }

    /// <summary>Returns the position of a tile before the board is scaled to fit the page. Ignores that higher layers are shifted.</summary>
    private Vec2 GetFlatPosition(Place place) => (place.X * blockSize.X / 2, place.Y * blockSize.Y / 2);

    /// <summary>Returns the outer edges of the tiles at the given places, before the board is scaled to fit the page.</summary>
    private (float Left, float Right, float Bottom, float Top) GetEdges(IReadOnlyList<Place> places)
    {
        var left = places.Min(place => GetFlatPosition(place).X) - blockSize.X / 2;
        var right = places.Max(place => GetFlatPosition(place).X) + blockSize.X / 2;
        var bottom = places.Min(place => GetFlatPosition(place).Y) - blockSize.Y / 2;
        var top = places.Max(place => GetFlatPosition(place).Y) + blockSize.Y / 2;
        return (left, right, bottom, top);
    }

    /// <summary>Returns the height of the piles below the board, including the gap above them. Returns 0 if there are no piles.</summary>
    private float GetPileHeight(BoardLayout layout)
    {
        var pilePlaces = layout.Places.Where(static place => !place.IsInMainPart).ToArray();
        if (pilePlaces.Length == 0) return 0;
        var topFloor = pilePlaces.Max(static place => place.Floor);
        return MinPileGap + blockSize.Y + PileStep * (topFloor - 1);
    }

    /// <summary>Returns how the board's file distributes unused height, in percent: above the board, above its piles, and below them.</summary>
    private static (int Above, int Between, int Below) GetSpacePercentages(DataAsset board) =>
        board.spacePercent is [var above, var between, var below, ..] ? (above, between, below) : (50, 0, 50);
}
