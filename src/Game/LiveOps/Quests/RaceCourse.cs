namespace Quillet.Game;

/// <summary>Calculates the shape of the race track. The track zigzags between the steps, and passes behind the golden plate with the next reward.</summary>
internal static class RaceCourse
{
    public const float Width = 584, Height = 684;

    private const float BottomMargin = 56, TopMargin = 70;

    /// <summary>The additional space on the track below and above the golden plate.</summary>
    private const float SpaceBelowPlate = 134, SpaceAbovePlate = 54;

    /// <summary>How far the steps are from the middle of the track. The last one before the golden plate is further out.</summary>
    private const float StepDistanceX = 42, LastStepDistanceX = 74;

    /// <summary>Returns on which side of the track a step is: -1 for left, 1 for right. The sides alternate.</summary>
    public static int GetSide(int step) => step % 2 == 0 ? -1 : 1;

    /// <summary>Returns the corners of the track: its beginning, two corners for each step of the race, and the centre of the golden plate.</summary>
    /// <param name="nextIndex">The index of the step that the golden plate shows. If there is no plate, this is the number of steps.</param>
    public static Vec2[] CreateCorners(int stepCount, int nextIndex)
    {
        var corners = new Vec2[2 * stepCount + 2];
        var hasPlate = nextIndex < stepCount;
        var plateSpace = hasPlate ? SpaceBelowPlate + SpaceAbovePlate : 0;
        var stepHeight = (Height - BottomMargin - TopMargin - plateSpace) / Math.Max(stepCount - 1, 1);
        var y = BottomMargin - Height / 2;
        corners[0] = (-140 * GetSide(0), y);
        for (var i = 0; i < stepCount; i++)
        {
            if (i == nextIndex)
            {
                y += SpaceBelowPlate;
                // The track disappears behind the lower edge of the golden plate, and continues above the plate.
                corners[2 * i + 1] = (GetSide(i) * 170, y - 66);
                corners[2 * i + 2] = (0, y + 40);
                corners[^1] = (0, y);
                y += stepHeight + SpaceAbovePlate;
                continue;
            }
            var isBeforePlate = hasPlate && i == nextIndex - 1;
            var x = GetSide(i) * (isBeforePlate ? LastStepDistanceX : StepDistanceX);
            corners[2 * i + 1] = (x, y);
            corners[2 * i + 2] = (x, y);
            if (!hasPlate) corners[^1] = (0, y);
            y += stepHeight;
        }
        // When the player has completed the first step, the track begins at that step.
        if (nextIndex > 0) corners[0] = corners[1];
        return corners;
    }
}
