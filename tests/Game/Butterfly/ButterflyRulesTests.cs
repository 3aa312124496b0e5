namespace Quillet.Tests;

/// <summary>The rules of levels with butterflies, without their board.</summary>
public sealed class ButterflyRulesTests
{
    private const int SimulatedPlayers = 400, MaxLetters = 12;

    /// <summary>More moves are offered only if a simulated player with unlimited moves can win the level.</summary>
    [Theory, InlineData(1), InlineData(2), InlineData(3), InlineData(5)]
    public void MovesAreOfferedOnlyIfTheyCanHelp(int maxButterflies)
    {
        for (var letters = 1; letters <= MaxLetters; letters++)
            for (var target = 1; target <= letters + 1; target++)
            {
                var canBeWon = Enumerable.Range(0, SimulatedPlayers).Any(player => Play(letters, target, maxButterflies, player).IsWon);
                Assert.Equal((letters, target, canBeWon), (letters, target, Play(letters, target, maxButterflies, player: null).NeedsMoves));
            }
    }

    /// <summary>Four butterflies sit on twelve letters, and the player reveals one of them. Without chains, the moves wouldn't be enough.</summary>
    /// <param name="isCertain">Whether the player has used a hint that makes the chain certain.</param>
    [Theory]
    [InlineData(WantButterfly.MustNone, 100, false, 1)]
    [InlineData(WantButterfly.MustHave, 0, false, 4)]
    [InlineData(WantButterfly.MustRandom, 100, false, 4)]
    [InlineData(WantButterfly.MustRandom, 0, true, 4)]
    public void CaughtButterflyRevealsOthers(WantButterfly mode, int chance, bool isCertain, int caught)
    {
        Spot[] spots = [.. Enumerable.Range(0, 12).Select(static index => new Spot { IsOccupied = index < 4 })];
        var rules = new ButterflyRules(spots, [], new Random(0).Next)
        {
            Target = 5, MaxButterflies = 4, ChainChance = chance, MinChainChance = chance, RevealMode = mode,
        };
        Assert.Equal(caught, rules.Reveal([spots[0]], isCertain).Count);
        // At least three letters are still hidden, so the player can win with more moves.
        Assert.True(rules.NeedsMoves);
    }

    /// <param name="player">Number of a simulated player, who plays the level to its end; null to leave the level at its start.</param>
    private static ButterflyRules Play(int letters, int target, int maxButterflies, int? player)
    {
        Spot[] spots = [.. Enumerable.Range(0, letters).Select(static _ => new Spot())];
        var rules = new ButterflyRules(spots, [], new Random(player ?? 0).Next)
        {
            Target = target, MaxButterflies = maxButterflies, ChainChance = 50, MinChainChance = 50,
            RevealMode = player % 3 == 0 ? WantButterfly.MustNone : WantButterfly.MustRandom,
        };
        rules.Refill();
        while (player is not null && !rules.IsWon && !rules.IsFull)
        {
            rules.Reveal([spots.First(static spot => spot.IsOccupied)]);
            rules.Refill();
        }
        return rules;
    }
}
