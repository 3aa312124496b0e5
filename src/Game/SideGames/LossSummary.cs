namespace Quillet.Game.SideGames;

/// <summary>What was missing for the win of a lost level.</summary>
/// <param name="Pictures">A picture for each; none where it isn't a thing.</param>
/// <param name="Singular">What one of them is called: "tile left".</param>
/// <param name="Plural">And several.</param>
public sealed record LossSummary(IReadOnlyList<Picture> Pictures, string Singular, string Plural)
{
    private const int Few = 5;

    public int Count { get; init; } = Pictures.Count;

    /// <summary>Whether they can be shown one by one.</summary>
    public bool IsFew => Count <= Few;

    public string Text => IsFew ? $"Only {Count} {(Count == 1 ? Singular : Plural)}" : Plural;
}
