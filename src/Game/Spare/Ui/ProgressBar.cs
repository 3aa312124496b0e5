namespace Quillet.Game;

/// <summary>A bar whose picture grows in width.</summary>
public sealed class ProgressBar : Component
{
    private const float Height = 24;

    /// <summary>The widths of the empty and the full bar. It grows by what lies between them.</summary>
    public required int[] length { get; init; }
    public required Panel image { get; init; }

    public void SetFloat(float precent) => image.Size = ((length[1] - length[0]) * Math.Min(precent, 1), Height);
}
