using Newtonsoft.Json;

namespace Quillet.Game.Postcards;

/// <summary>
/// A land of the journey's map, from its lower end: how high it is, whether its ground is dark,
/// and where the road stops in it, at ten levels and a postcard.
/// </summary>
public sealed class GoldPigMapLand
{
    public const int LevelCount = 10, StopCount = LevelCount + 1;
    private const int Steps = 12;

    private static readonly PerStage<GoldPigMapLand[]> all = new(static () =>
    {
        var lands = JsonConvert.DeserializeObject<GoldPigMapLand[]>(Stage.Bundles.Load("postcards")?.ReadText("lands") ?? "[]") ?? [];
        for (var i = 0; i < lands.Length; i++) (lands[i].Index, lands[i].Ground) = (i, new($"postcards/land_{i + 1}"));
        return lands;
    });

    public static GoldPigMapLand[] All => all.Value;

    public float height { get; init; }
    public bool dark { get; init; }
    public float[][] stops { get; init; } = [];

    [JsonIgnore] public int Index { get; private set; }
    [JsonIgnore] public WideLand Ground { get; private set; } = null!;
    [JsonIgnore] public Vec2[] StopPositions => field ??= Array.ConvertAll(stops, static stop => new Vec2(stop[0], stop[1]));

    /// <summary>The road from the first stop to another one, or on to the land above.</summary>
    /// <param name="beyond">Where it goes on there; none if it ends here.</param>
    public IEnumerable<Vec2> GetRoadPoints(int last, Vec2? beyond)
    {
        Vec2[] way = [StopPositions[0], .. StopPositions, beyond ?? StopPositions[^1], beyond ?? StopPositions[^1]];
        return [.. CUtils.GetCurvePoints(way[..(last + 3)], Steps), way[last + 1]];
    }
}
