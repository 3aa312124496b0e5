namespace Quillet.Game;

/// <summary>The names that reports use when the player buys more moves in a level with butterflies.</summary>
/// <param name="Received">The name in reports about what the player has received.</param>
/// <param name="Spending">The name in reports about spent coins.</param>
/// <param name="Shop">The source that is reported when the shop opens because the player has too few coins.</param>
public sealed record MovesReportNames(string Received, string Spending, StoreDialog.OpenSource Shop);
