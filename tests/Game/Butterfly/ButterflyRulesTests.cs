namespace Quillet.Tests;

/// <summary>The rules of a level with butterflies.</summary>
public sealed class ButterflyRulesTests
{
    private const int Players = 400, MostLetters = 12;

    /// <summary>More moves are sold exactly where some player with endless help would win.</summary>
    [Theory, InlineData(1), InlineData(2), InlineData(3), InlineData(5)]
    public void MovesAreSoldWhereTheyCanHelp(int mostAtOnce)
    {
        for (var letters = 1; letters <= MostLetters; letters++)
            for (var target = 1; target <= letters + 1; target++)
                Assert.Equal((letters, target, Enumerable.Range(0, Players).Any(player => Play(letters, target, mostAtOnce, player).IsWon)),
                    (letters, target, Play(letters, target, mostAtOnce, player: null).NeedsMoves));
    }

    /// <param name="player">Goes on to the last letter; nobody has begun yet where there is none.</param>
    private static ButterflyRules Play(int letters, int target, int mostAtOnce, int? player)
    {
        Spot[] spots = [.. Enumerable.Range(0, letters).Select(static _ => new Spot())];
        var meadow = new ButterflyRules(spots, [], new Random(player ?? 0).Next)
        {
            Target = target, MaxButterflies = mostAtOnce, Rate = 50, LowestRate = 50, Wants = player % 3 == 0 ? WantButterfly.MustNone : WantButterfly.MustRandom,
        };
        meadow.Refill();
        while (player is not null && !meadow.IsWon && !meadow.IsFull)
        {
            meadow.Reveal([spots.First(static spot => spot.IsOccupied)]);
            meadow.Refill();
        }
        return meadow;
    }
}
