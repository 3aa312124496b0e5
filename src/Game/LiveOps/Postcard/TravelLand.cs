using Newtonsoft.Json;

namespace Quillet.Game.Postcards;

/// <summary>
/// A land of the journey's map, from its lower end: how high it is, whether its ground is dark,
/// and where the road stops in it, at ten levels and a postcard.
/// </summary>
public sealed class TravelLand
{
    public const int Levels = 10, Stops = Levels + 1;
    private const int Steps = 12;

    private static readonly PerStage<TravelLand[]> all = new(static () =>
    {
        var lands = JsonConvert.DeserializeObject<TravelLand[]>(Stage.Bundles.Load("postcards")?.ReadText("lands") ?? "[]") ?? [];
        for (var i = 0; i < lands.Length; i++) (lands[i].Number, lands[i].Ground) = (i, new($"postcards/land_{i + 1}"));
        return lands;
    });

    public static TravelLand[] All => all.Value;

    public float height { get; init; }
    public bool dark { get; init; }
    public float[][] stops { get; init; } = [];

    [JsonIgnore] public int Number { get; private set; }
    [JsonIgnore] public WideLand Ground { get; private set; } = null!;
    [JsonIgnore] public Vec2[] Places => field ??= Array.ConvertAll(stops, static stop => new Vec2(stop[0], stop[1]));

    /// <summary>The road from the first stop to another one, or on to the land above.</summary>
    /// <param name="beyond">Where it goes on there; none if it ends here.</param>
    public IEnumerable<Vec2> Road(int last, Vec2? beyond)
    {
        Vec2[] way = [Places[0], .. Places, beyond ?? Places[^1], beyond ?? Places[^1]];
        return [.. CUtils.Curve(way[..(last + 3)], Steps), way[last + 1]];
    }
}
