namespace Quillet.Game;

/// <summary>The purchase through which the player got a prize, for reports.</summary>
/// <param name="Item">The product.</param>
/// <param name="Money">The product's price.</param>
/// <param name="PayType">The kind of offer.</param>
/// <param name="Lives">The number of lives that the product contains.</param>
public readonly record struct Purchase(string? Item, string? Money, string? PayType, int Lives = 0);
