namespace Quillet.Game;

/// <summary>
/// The rules of a level with butterflies, without any display. When letters are revealed, the whole chain of catches is calculated at once, and the board
/// animates the result. The tool that generates the levels uses the same rules to test them.
/// </summary>
/// <param name="spots">All spots, row by row.</param>
/// <param name="words">The spots of each word.</param>
/// <param name="getRandom">Returns a random number from 0 up to a limit, which is excluded.</param>
public sealed class ButterflyRules(IReadOnlyList<Spot> spots, IReadOnlyList<IReadOnlyList<Spot>> words, Func<int, int> getRandom)
{
    private const int LettersPerCatch = 2;

    /// <summary>The number of butterflies to catch.</summary>
    public required int Target { get; init; }

    /// <summary>The most butterflies that sit on the board at the same time.</summary>
    public required int MaxButterflies { get; init; }

    /// <summary>
    /// The chance in percent that the first catch reveals another butterfly. For later catches it is divided by their number, down to
    /// <see cref="MinChainChance"/>.
    /// </summary>
    public required int ChainChance { get; init; }

    public required int MinChainChance { get; init; }

    public int Moves { get; set; }
    public int CaughtCount { get; private set; }
    public WantButterfly RevealMode { get; set; } = WantButterfly.MustRandom;

    public int ButterflyCount => spots.Count(static spot => spot.IsOccupied);
    public bool IsWon => CaughtCount >= Target;

    /// <summary>Whether all letters are revealed.</summary>
    public bool IsFull => HiddenCount == 0;

    /// <summary>Whether enough letters are hidden to catch the missing butterflies, if every catch reveals another one.</summary>
    public bool CanBeWon => IsWon || HiddenCount >= MinHiddenCount;

    /// <summary>Whether the level can't be won any more and is over: all letters are revealed, or no moves are left and more moves couldn't help.</summary>
    public bool IsLost => !IsWon && (IsFull || (Moves < 1 && !CanBeWon));

    /// <summary>Whether the level can still be won, but only with more moves.</summary>
    public bool NeedsMoves => !IsWon && !IsLost && Moves < 1;

    private int HiddenCount => spots.Count(static spot => !spot.IsShown);

    /// <summary>
    /// The fewest hidden letters with which the missing butterflies can still be caught. Each butterfly needs the letter on which it sits, and
    /// reveals two more; only the catches of the last chain may find none left to reveal.
    /// </summary>
    private int MinHiddenCount
    {
        get
        {
            var missing = Target - CaughtCount;
            var maxPerChain = Math.Max(MaxButterflies, ButterflyCount);
            var catchesInLastChain = Math.Min(missing, maxPerChain);
            var earlierChains = (missing - 1) / maxPerChain;
            return 2 * missing - catchesInLastChain + earlierChains;
        }
    }

    /// <summary>Reveals letters. Every butterfly on them is caught and reveals more. Returns the whole chain of catches.</summary>
    /// <param name="isCertain">Whether every catch reveals another butterfly, as long as there is one.</param>
    public List<Catch> Reveal(IEnumerable<Spot> revealedSpots, bool isCertain = false)
    {
        var chain = new List<Catch>();
        AddCatches([.. revealedSpots], null, isCertain, chain);
        CaughtCount += chain.Count;
        return chain;
    }

    /// <summary>Adds butterflies up to the allowed number, but no more than are still to be caught. Returns their spots.</summary>
    public List<Spot> Refill() => AddButterflies(Math.Min(MaxButterflies, Target - CaughtCount) - ButterflyCount);

    /// <summary>Adds butterflies, or fewer if there are not enough free spots. Returns their spots.</summary>
    public List<Spot> AddButterflies(int count)
    {
        var newSpots = new List<Spot>();
        while (newSpots.Count < count)
        {
            var spot = Spot.OccupyRandom(spots, words, getRandom);
            if (spot is null) break;
            newSpots.Add(spot);
        }
        return newSpots;
    }

    /// <summary>Reveals spots, and adds the catches that follow from it to a chain.</summary>
    private void AddCatches(IReadOnlyList<Spot> revealedSpots, Catch? revealedBy, bool isCertain, List<Catch> chain)
    {
        foreach (var spot in revealedSpots) spot.IsShown = true;
        foreach (var spot in revealedSpots)
        {
            if (!spot.IsOccupied) continue;
            spot.IsOccupied = false;
            var caught = new Catch(spot, RevealMore(chain.Count + 1, isCertain), revealedBy);
            chain.Add(caught);
            AddCatches(caught.RevealedSpots, caught, isCertain, chain);
        }
    }

    /// <summary>Chooses the letters that a caught butterfly reveals, and marks them at once so that no other butterfly chooses them too.</summary>
    /// <param name="chainLength">The number of catches in the chain, including this one.</param>
    private List<Spot> RevealMore(int chainLength, bool isCertain)
    {
        var chosen = RevealMode == WantButterfly.MustNone
            ? [.. spots.Where(static spot => spot is { IsShown: false, IsOccupied: false }).Take(LettersPerCatch)]
            : ChooseRandom(chainLength, isCertain);
        foreach (var spot in chosen) spot.IsShown = true;
        return chosen;
    }

    private List<Spot> ChooseRandom(int chainLength, bool isCertain)
    {
        var chosen = new List<Spot>();
        var chance = isCertain ? 100 : Math.Max(ChainChance / (CaughtCount + chainLength), MinChainChance);
        var wantsButterfly = RevealMode == WantButterfly.MustHave || getRandom(100) < chance;
        if (wantsButterfly)
        {
            var occupied = PickRandom(static spot => spot is { IsShown: false, IsOccupied: true });
            if (occupied is not null) chosen.Add(occupied);
        }
        while (chosen.Count < LettersPerCatch)
        {
            var hidden = PickRandom(spot => !spot.IsShown && !chosen.Contains(spot));
            if (hidden is null) break;
            chosen.Add(hidden);
        }
        return chosen;
    }

    private Spot? PickRandom(Func<Spot, bool> condition)
    {
        var candidates = spots.Where(condition).ToList();
        return candidates.Count == 0 ? null : candidates[getRandom(candidates.Count)];
    }
}

/// <summary>A butterfly that was caught.</summary>
/// <param name="Spot">The spot on which it sat.</param>
/// <param name="RevealedSpots">The spots whose letters it reveals.</param>
/// <param name="RevealedBy">The catch that revealed the letter below this butterfly; null if the player did.</param>
public sealed record Catch(Spot Spot, IReadOnlyList<Spot> RevealedSpots, Catch? RevealedBy);

/// <summary>Whether the letters that a caught butterfly reveals include one with another butterfly: never, always, or by chance.</summary>
public enum WantButterfly { MustNone, MustHave, MustRandom }
