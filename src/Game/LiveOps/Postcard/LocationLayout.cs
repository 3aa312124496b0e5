using Newtonsoft.Json;

namespace Quillet.Game.Postcards;

/// <summary>
/// The layout of a location on the postcard event's map: a landscape, and a road with ten levels and a postcard, which are called stops. Stored as JSON in
/// the bundle "postcards".
/// </summary>
public sealed class LocationLayout
{
    public const int LevelCount = 10, StopCount = LevelCount + 1;

    /// <summary>How many points the curve of the road has from one stop to the next.</summary>
    private const int PointsPerSegment = 12;

    private static readonly PerStage<LocationLayout[]> AllPerStage = new(LoadAll);

    public static LocationLayout[] All => AllPerStage.Value;

    [JsonProperty("height")]
    public float Height { get; init; }

    /// <summary>Whether the ground is dark. The road then needs a light colour.</summary>
    [JsonProperty("dark")]
    public bool IsDark { get; init; }

    /// <summary>The x and y of each stop, measured from the middle of the location's lower edge.</summary>
    [JsonProperty("stops")]
    public float[][] StopCoordinates { get; init; } = [];

    [JsonIgnore] public int Index { get; private set; }
    [JsonIgnore] public WideLandscape Ground { get; private set; } = null!;
    [JsonIgnore] public Vec2[] StopPositions => field ??= Array.ConvertAll(StopCoordinates, static stop => new Vec2(stop[0], stop[1]));

    /// <summary>Returns the points of the road from the first stop to another one.</summary>
    /// <param name="lastStop">The index of the stop where the road ends. <see cref="StopCount"/> returns the road up to the next location.</param>
    /// <param name="nextRoadPoint">The point at which the road continues in the next location, or null if there is none.</param>
    public IEnumerable<Vec2> GetRoadPoints(int lastStop, Vec2? nextRoadPoint)
    {
        var end = nextRoadPoint ?? StopPositions[^1];
        // To calculate the curve, one more point is needed before its start and after its end.
        Vec2[] controlPoints = [StopPositions[0], .. StopPositions, end, end];
        return [.. CUtils.GetCurvePoints(controlPoints[..(lastStop + 3)], PointsPerSegment), controlPoints[lastStop + 1]];
    }

    private static LocationLayout[] LoadAll()
    {
        var json = Stage.Bundles.Load("postcards")?.ReadText("lands") ?? "[]";
        var layouts = JsonConvert.DeserializeObject<LocationLayout[]>(json) ?? [];
        for (var i = 0; i < layouts.Length; i++)
        {
            layouts[i].Index = i;
            layouts[i].Ground = new($"postcards/land_{i + 1}");
        }
        return layouts;
    }
}
