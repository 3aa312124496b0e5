namespace Quillet.Game.SideGames;

/// <summary>What was missing for the win of a lost level.</summary>
/// <param name="Things">A picture for each; none where it isn't a thing.</param>
/// <param name="One">What one of them is called: "tile left".</param>
/// <param name="Many">And several.</param>
public sealed record Missing(IReadOnlyList<Picture> Things, string One, string Many)
{
    private const int Few = 5;

    public int Count { get; init; } = Things.Count;

    /// <summary>Whether they can be shown one by one.</summary>
    public bool IsFew => Count <= Few;

    public string Text => IsFew ? $"Only {Count} {(Count == 1 ? One : Many)}" : Many;
}
