namespace Quillet.Game;

/// <summary>A progress bar whose picture changes its width.</summary>
public sealed class ProgressBar : Component
{
    private const float Height = 24;

    /// <summary>Two positions, whose distance is the width of the full bar.</summary>
    public required int[] length { get; init; }

    public required Panel image { get; init; }

    public void SetFloat(float precent) => image.Size = ((length[1] - length[0]) * Math.Min(precent, 1), Height);
}
