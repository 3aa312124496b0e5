namespace Quillet.Game;

/// <summary>
/// The rules of a level with butterflies, without any display. When letters are revealed, the rules calculate at once which butterflies are caught. The tool
/// that generates the levels uses the same rules.
/// </summary>
/// <param name="spots">The cells with letters, row by row.</param>
/// <param name="words">The cells of each word.</param>
/// <param name="getRandom">Returns a random number that is at least 0 and less than the argument.</param>
public sealed class ButterflyRules(IReadOnlyList<Spot> spots, IReadOnlyList<IReadOnlyList<Spot>> words, Func<int, int> getRandom)
{
    private const int LettersPerCatch = 2;

    /// <summary>The number of butterflies that the player has to catch.</summary>
    public required int Target { get; init; }

    /// <summary>The highest number of butterflies on the board at the same time.</summary>
    public required int MaxButterflies { get; init; }

    /// <summary>
    /// The chance in percent that the first caught butterfly of a level reveals another one. For later catches, this chance is divided by the number
    /// of catches, but it never falls below <see cref="MinChainChance"/>.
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

    /// <summary>Whether the player can still win in the best case. This needs enough hidden letters for the butterflies that aren't caught yet.</summary>
    public bool CanBeWon => IsWon || HiddenCount >= MinHiddenCount;

    /// <summary>Whether the level is lost: all letters are revealed, or no moves are left and more moves wouldn't help.</summary>
    public bool IsLost => !IsWon && (IsFull || (Moves < 1 && !CanBeWon));

    /// <summary>Whether no moves are left, but the player could still win with more moves.</summary>
    public bool NeedsMoves => !IsWon && !IsLost && Moves < 1;

    private int HiddenCount => spots.Count(static spot => !spot.IsShown);

    /// <summary>
    /// The smallest number of hidden letters with which the player can still win. Every butterfly that the player still has to catch sits on a hidden
    /// letter, and reveals two more when it is caught. In the best case, every butterfly of a chain but the first sits on a letter revealed like this. So
    /// a chain of n catches needs 2n + 1 letters. The last chain needs only n, because it doesn't matter if its butterflies find nothing to reveal.
    /// </summary>
    private int MinHiddenCount
    {
        get
        {
            var missing = Target - CaughtCount;
            var maxPerChain = Math.Max(MaxButterflies, ButterflyCount);
            var catchesInLastChain = Math.Min(missing, maxPerChain);
            var earlierCatches = missing - catchesInLastChain;
            var earlierChains = (missing - 1) / maxPerChain;
            return 2 * earlierCatches + earlierChains + catchesInLastChain;
        }
    }

    /// <summary>Reveals letters and catches the butterflies on them. These butterflies reveal more letters, and so on. Returns all catches.</summary>
    /// <param name="isCertain">Whether every caught butterfly reveals another one, as long as any are left.</param>
    public List<Catch> Reveal(IEnumerable<Spot> revealedSpots, bool isCertain = false)
    {
        var chain = new List<Catch>();
        AddCatches([.. revealedSpots], null, isCertain, chain);
        CaughtCount += chain.Count;
        return chain;
    }

    /// <summary>Adds butterflies up to the allowed number, but not more than the player still has to catch. Returns their places.</summary>
    public List<Spot> Refill() => AddButterflies(Math.Min(MaxButterflies, Target - CaughtCount) - ButterflyCount);

    /// <summary>Adds this many butterflies, or fewer if there isn't enough space. Returns their places.</summary>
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

    /// <summary>Reveals letters, and adds all catches that follow from this to the list.</summary>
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

    /// <summary>
    /// Chooses the letters that a caught butterfly reveals. They are marked as revealed at once, so that no other butterfly chooses them too.
    /// </summary>
    /// <param name="chainLength">The number of butterflies that were caught with the same word, including this one.</param>
    private List<Spot> RevealMore(int chainLength, bool isCertain)
    {
        var chosen = RevealMode == WantButterfly.MustNone ? ChooseWithoutButterflies() : ChooseRandom(chainLength, isCertain);
        foreach (var spot in chosen) spot.IsShown = true;
        return chosen;
    }

    private List<Spot> ChooseWithoutButterflies() =>
        [.. spots.Where(static spot => !spot.IsShown && !spot.IsOccupied).Take(LettersPerCatch)];

    private List<Spot> ChooseRandom(int chainLength, bool isCertain)
    {
        var chosen = new List<Spot>();
        var chance = isCertain ? 100 : Math.Max(ChainChance / (CaughtCount + chainLength), MinChainChance);
        var wantsButterfly = RevealMode == WantButterfly.MustHave || getRandom(100) < chance;
        if (wantsButterfly)
        {
            var occupied = PickRandom(static spot => !spot.IsShown && spot.IsOccupied);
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

/// <summary>Whether a caught butterfly reveals a letter on which another butterfly sits: never, always, or by chance.</summary>
public enum WantButterfly { MustNone, MustHave, MustRandom }
