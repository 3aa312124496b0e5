namespace Quillet.Game.SideGames;

/// <summary>What was missing for the win of a lost level.</summary>
/// <param name="Pictures">One for each missing item; empty if items have no pictures, such as points.</param>
/// <param name="Singular">Text after the number of a single item: "tile left".</param>
/// <param name="Plural">Text after any other number.</param>
public sealed record LossSummary(IReadOnlyList<Picture> Pictures, string Singular, string Plural)
{
    private const int MaxListedItems = 5;

    public int Count { get; init; } = Pictures.Count;

    /// <summary>Whether the items are few enough to be shown one by one.</summary>
    public bool HasFewItems => Count <= MaxListedItems;

    /// <summary>The whole text if the items are few; or else only the text that follows the number.</summary>
    public string Text
    {
        get
        {
            if (!HasFewItems) return Plural;
            return Count == 1 ? $"Only 1 {Singular}" : $"Only {Count} {Plural}";
        }
    }
}
