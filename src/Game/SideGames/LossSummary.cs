namespace Quillet.Game.SideGames;

/// <summary>What the player still needed to win when a level was lost, for example two tiles.</summary>
/// <param name="Pictures">A picture of each missing item. Empty if there are no pictures, for example of points.</param>
/// <param name="Singular">The text after the number 1, such as "tile left".</param>
/// <param name="Plural">The text after other numbers, such as "tiles left".</param>
public sealed record LossSummary(IReadOnlyList<Picture> Pictures, string Singular, string Plural)
{
    private const int MaxListedItems = 5;

    public int Count { get; init; } = Pictures.Count;

    /// <summary>Whether there are so few missing items that the page can show each of them.</summary>
    public bool HasFewItems => Count <= MaxListedItems;

    /// <summary>The text below the missing items, such as "Only 2 tiles left". If there are many items, the number isn't part of it.</summary>
    public string Text
    {
        get
        {
            if (!HasFewItems) return Plural;
            return Count == 1 ? $"Only 1 {Singular}" : $"Only {Count} {Plural}";
        }
    }
}
