namespace Quillet.Game.Postcards;

/// <summary>The road of a location on the postcard event's map. It is white up to the player's level, and dotted after that.</summary>
internal sealed class LocationRoad : Node
{
    private const float DotSize = 11, RoadWidth = 14;

    private readonly LocationLayout layout;

    /// <summary>The point where the road continues in the next location. Null for the last location.</summary>
    private readonly Vec2? nextRoadPoint;

    private readonly Line passedPart = new("Trodden") { Thickness = RoadWidth, Color = Color.White };

    public LocationRoad(LocationLayout layout, int stopCount, Vec2? nextRoadPoint) : base("Road")
    {
        this.layout = layout;
        this.nextRoadPoint = nextRoadPoint;
        var lastStop = nextRoadPoint is null ? stopCount - 1 : stopCount;
        Add(new Line("Ahead")
        {
            Thickness = DotSize, DashLength = DotSize, GapLength = 17, Color = layout.IsDark ? "#9fc0e4" : "#2f6ea0",
            Points = [.. layout.GetRoadPoints(lastStop, nextRoadPoint)],
        });
        // On snow, the white road is only visible because of its shadow.
        Add(new Line("Shade") { Points = passedPart.Points, Thickness = RoadWidth + 4, Color = Theme.Ink.Fade(0.16f), Y = -3 });
        Add(passedPart);
    }

    /// <summary>Colours the road white up to a stop.</summary>
    /// <param name="lastStop">The index of the stop, see <see cref="LocationLayout.GetRoadPoints"/>. Null if the player hasn't reached the location.</param>
    public void ShowPassedPart(int? lastStop)
    {
        passedPart.Points.Clear();
        if (lastStop is { } stop) passedPart.Points.AddRange(layout.GetRoadPoints(stop, nextRoadPoint));
    }
}
