namespace Quillet.Game;

/// <summary>Shows the road through a sub-world: the whole road in a pale colour, and over it the part that the player has reached.</summary>
public sealed class RoadLines
{
    private const float BorderThickness = 54, RoadThickness = 44;

    /// <summary>The opacity of the pale road beyond the newest level.</summary>
    private const float WholeRoadAlpha = 0.75f;

    private const float HighlightDuration = 0.2f;

    private static readonly Color ReachedColor = "#fdebc4", WholeRoadColor = ReachedColor.Fade(0.62f), BorderTint = "#d8d8d8";

    private readonly MapRoad road;
    private readonly Line wholeRoad = new("Path") { Thickness = RoadThickness, Color = WholeRoadColor, Alpha = 0 };
    private readonly Line reachedRoad = new("Trodden") { Thickness = RoadThickness, Color = ReachedColor };

    /// <summary>The coloured edge of <see cref="reachedRoad"/>.</summary>
    private readonly Line border;

    public RoadLines(MapRoad road, Color worldColor)
    {
        this.road = road;
        wholeRoad.Points.AddRange(road.Points);
        // The border is translucent, so that the colour of the ground softens it. An opaque blue border on a meadow would look like a wire.
        border = new("Border") { Thickness = BorderThickness, Color = (worldColor * BorderTint).Fade(0.5f) };
    }

    public void AddTo(Node parent)
    {
        parent.Add(wholeRoad);
        parent.Add(border);
        parent.Add(reachedRoad);
    }

    public void FadeTo(float alpha, float duration)
    {
        border.FadeTo(alpha, duration);
        reachedRoad.FadeTo(alpha, duration);
        wholeRoad.FadeTo(Math.Clamp(alpha, 0, WholeRoadAlpha), duration);
    }

    /// <summary>Extends the reached part to a level of this sub-world. Never makes that part shorter.</summary>
    /// <param name="level">The level's index in the sub-world. A greater index than that of the last level stands for the whole road.</param>
    public void ExtendTo(int level)
    {
        var pointCount = CountPointsUpTo(level);
        if (pointCount <= reachedRoad.Points.Count) return;
        foreach (var line in new[] { reachedRoad, border })
        {
            line.Points.Clear();
            line.Points.AddRange(road.Points[..pointCount]);
        }
    }

    /// <summary>Lights up the whole road for a moment.</summary>
    public void Highlight()
    {
        wholeRoad.ColorTo(Color.White, HighlightDuration).Then(() => wholeRoad.ColorTo(WholeRoadColor, HighlightDuration * 3));
        reachedRoad.ColorTo(Color.White, HighlightDuration).Then(() => reachedRoad.ColorTo(ReachedColor, HighlightDuration * 3));
    }

    private int CountPointsUpTo(int level)
    {
        if (level < 0) return 0;
        return level >= road.LevelPointIndices.Length ? road.Points.Length : road.LevelPointIndices[level] + 1;
    }
}
