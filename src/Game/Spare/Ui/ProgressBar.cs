namespace Quillet.Game;

/// <summary>A progress bar whose picture changes its width.</summary>
public sealed class ProgressBar : Component
{
    private const float Height = 24;

    /// <summary>Two positions, whose distance is the width of the full bar.</summary>
    public required int[] Ends { get; init; }

    public required Panel Bar { get; init; }

    public void SetProgress(float share) => Bar.Size = ((Ends[1] - Ends[0]) * Math.Min(share, 1), Height);
}
