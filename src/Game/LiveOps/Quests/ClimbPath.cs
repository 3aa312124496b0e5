namespace Quillet.Game;

/// <summary>The path of a <see cref="ClimbPanel"/>. The steps of an activity lie on the path, one above the other.</summary>
/// <param name="targets">The progress that the player needs for each step, in rising order.</param>
public sealed class ClimbPath(IReadOnlyList<int> targets)
{
    /// <summary>The height of the first step, and the distance between two steps. Panels scale these units.</summary>
    public const float FirstStepHeight = 40, StepSpacing = 140;

    /// <summary>The distance between the last step and the end of the path.</summary>
    private const float LastStepMargin = 10;

    /// <summary>The player's progress at the beginning of the path, at each step, and at the end.</summary>
    private readonly int[] counts = [0, .. targets, targets[^1] + 1];

    /// <summary>The heights that belong to the <see cref="counts"/>.</summary>
    private readonly float[] heights = CreateHeights(targets.Count);

    public float Height => heights[^1];

    /// <summary>Converts the player's progress to a height on the path.</summary>
    public float GetHeight(int count)
    {
        var next = Array.FindIndex(counts, target => target > count);
        if (next < 0) return Height;
        var previous = next - 1;
        var share = (count - counts[previous]) / (float)(counts[next] - counts[previous]);
        return float.Lerp(heights[previous], heights[next], share);
    }

    /// <summary>Converts a height on the path to a number of steps. For example, 2.5 is halfway between the second and the third step.</summary>
    public float GetStepsBelow(float height)
    {
        for (var next = 1; next <= targets.Count; next++)
        {
            var previous = next - 1;
            if (height < heights[next]) return previous + (height - heights[previous]) / (heights[next] - heights[previous]);
        }
        return targets.Count;
    }

    private static float[] CreateHeights(int stepCount)
    {
        var result = new float[stepCount + 2];
        for (var i = 0; i < stepCount; i++) result[i + 1] = FirstStepHeight + StepSpacing * i;
        result[^1] = result[^2];
        result[^2] -= LastStepMargin;
        return result;
    }
}
