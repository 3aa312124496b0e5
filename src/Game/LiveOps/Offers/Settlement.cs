namespace Quillet.Game;

/// <summary>The coins that a win has put into the coin jar.</summary>
/// <param name="Points">The player's points for the win.</param>
/// <param name="PlannedCoins">How many coins the points are worth.</param>
/// <param name="CoinsBefore">How many coins were in the jar before the win.</param>
/// <param name="AddedCoins">How many coins were added. Fewer than planned if the jar is full.</param>
public readonly record struct Settlement(int Points, int PlannedCoins, int CoinsBefore, int AddedCoins);
