namespace Quillet.Game;

/// <summary>
/// The way through a garden, from the lower edge to the butterfly house: where its stops lie, and where there is room for flowers
/// beside it. In units around the middle of the window.
/// </summary>
public sealed class GardenPath
{
    private const int Steps = 30;
    /// <summary>The way ends at the door: the last stop lies before it, and the last gift has room there.</summary>
    private const int BeforeHouse = 40, BeforeGift = 66;
    /// <summary>The first stop lies right of this.</summary>
    private const float FirstX = -264;
    /// <summary>The pager covers what grows lower than this in the middle.</summary>
    private const float Lowest = -520, PagerLeft = -170;

    private static readonly Vec2[] way =
    [
        (-460, -950), (-420, -790), (-390, -660), (-272, -496), (-60, -460), (160, -444), (272, -344), (160, -250), (-40, -232),
        (-220, -186), (-242, -80), (-90, -24), (90, -16), (226, 34), (200, 110), (80, 140), (28, 170), (24, 200), (24, 220),
    ];

    public GardenPath(int stops)
    {
        PlaceStops(stops);
        foreach (var side in (int[])[-1, 1]) PlaceBeds(side);
        FlowerBeds.Sort(static (a, b) => b.Place.Y.CompareTo(a.Place.Y));
    }

    public List<Vec2> Points { get; } = [.. CUtils.GetCurvePoints(way, Steps)];
    /// <summary>By the points at which they lie.</summary>
    public List<int> StopIndices { get; } = [];
    /// <summary>From far to near, with the point beside which each lies.</summary>
    public List<(Vec2 Place, int At)> FlowerBeds { get; } = [];

    /// <summary>How large things look at this height.</summary>
    public static float GetScale(float y) => 0.62f + 0.42f * (220 - y) / 700;

    /// <summary>Equally far from each other to the eye.</summary>
    private void PlaceStops(int count)
    {
        var (first, last) = (Points.FindIndex(static point => point.X > FirstX), Points.Count - BeforeHouse);
        var whole = 0f;
        for (var i = first; i <= last; i++) whole += Length(i);
        var gone = 0f;
        for (var i = first; StopIndices.Count < count; i++)
        {
            if (i >= last || gone >= whole / Math.Max(count - 1, 1) * StopIndices.Count) StopIndices.Add(Math.Min(i, last));
            gone += Length(i);
        }
    }

    private float Length(int point) => Vec2.Distance(Points[point], Points[point - 1]) / GetScale(Points[point].Y);

    private void PlaceBeds(int side)
    {
        var before = new Vec2(-9999, 0);
        for (var i = 4; i < Points.Count - BeforeGift; i++)
        {
            var (point, along) = (Points[i], Points[i + 1] - Points[i - 1]);
            var size = GetScale(point.Y);
            // Below the way there is less room: what grows there stands up to it.
            var away = (side * along.X < 0 ? 58 : 46) * size;
            var place = point + new Vec2(-along.Y, along.X * 0.75f) * (side * away / along.Length);
            if (Apart(place, before, 1.4f) < 60 * size) continue;
            before = place;
            if (IsFree(place)) FlowerBeds.Add((place, i));
        }
    }

    private bool IsFree(Vec2 place) => !(place.Y < Lowest && place.X > PagerLeft)
        && Points.TrueForAll(point => Apart(point, place, 1.3f) > 39 * GetScale(point.Y))
        && StopIndices.TrueForAll(stop => Apart(Points[stop] - (0, 16 * GetScale(Points[stop].Y)), place, 1) > 66 * GetScale(Points[stop].Y));

    private static float Apart(Vec2 a, Vec2 b, float high) => new Vec2(a.X - b.X, (a.Y - b.Y) * high).Length;
}
