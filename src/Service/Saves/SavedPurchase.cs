using Newtonsoft.Json;

namespace Quillet.Service;

/// <summary>
/// Something that was paid for, and what of it isn't spent yet. Each game of a player gets it once, by its id, whichever computer it
/// was bought on.
/// </summary>
public sealed record SavedPurchase(string Id, string Product) : IComparable<SavedPurchase>
{
    /// <summary>Nobody keeps account of more: see <see cref="TakeLatest"/>.</summary>
    public const int MaxCount = 300;

    private const int LongestName = 64, HighestPrice = 10_000;

    [JsonProperty(DefaultValueHandling = DefaultValueHandling.Ignore)]
    public int Coins { get; init; }
    [JsonProperty(DefaultValueHandling = DefaultValueHandling.Ignore)]
    public int Hint1 { get; init; }
    [JsonProperty(DefaultValueHandling = DefaultValueHandling.Ignore)]
    public int Hint2 { get; init; }
    [JsonProperty(DefaultValueHandling = DefaultValueHandling.Ignore)]
    public int Hint3 { get; init; }
    /// <summary>In dollars, where that wasn't the list's price.</summary>
    [JsonProperty(DefaultValueHandling = DefaultValueHandling.Ignore)]
    public float? Price { get; init; }
    /// <summary>When it was bought, in seconds since 1970. Older games don't say so.</summary>
    [JsonProperty(DefaultValueHandling = DefaultValueHandling.Ignore)]
    public long Time { get; init; }

    /// <summary>Whether all values are in their possible range.</summary>
    [JsonIgnore]
    public bool IsValid => Id is { Length: > 0 and <= LongestName } && Product is { Length: > 0 and <= LongestName }
        && Math.Min(Math.Min(Coins, Hint1), Math.Min(Hint2, Hint3)) >= 0 && Price is null or (>= 0 and < HighestPrice) && Time >= 0;

    /// <summary>
    /// Those of which account is kept, the first one first.
    /// The order is the same everywhere, so all computers of a player forget the same ones.
    /// </summary>
    public static List<SavedPurchase> TakeLatest(IEnumerable<SavedPurchase> all) => [.. all.Order().TakeLast(MaxCount)];

    /// <summary>With one that was just bought. It is the latest one, also where a clock was wrong.</summary>
    public static List<SavedPurchase> Add(IReadOnlyCollection<SavedPurchase> all, SavedPurchase one, DateTimeOffset now) =>
        TakeLatest(all.Append(one with { Time = Math.Max(now.ToUnixTimeSeconds(), all.Select(static other => other.Time + 1).DefaultIfEmpty().Max()) }));

    public int CompareTo(SavedPurchase? other) => other is null ? 1 : Time != other.Time ? Time.CompareTo(other.Time) : string.CompareOrdinal(Id, other.Id);

    /// <summary>
    /// Returns the purchases of a game that only counts them. The counts of all the player's computers include the same purchases, so only
    /// what exceeds the number of known ones is new.
    /// </summary>
    public static List<SavedPurchase> FromCounts(IEnumerable<KeyValuePair<string, int>>? counts, IReadOnlyCollection<SavedPurchase>? known = null) =>
        TakeLatest((counts ?? []).SelectMany(item =>
        {
            var counted = Enumerable.Range(1, Math.Clamp(item.Value, 0, MaxCount)).Select(number => new SavedPurchase($"{item.Key}.{number}", item.Key));
            return (known ?? []).Where(one => one.Product == item.Key).UnionBy(counted, static one => one.Id).Take(item.Value);
        }));

    /// <summary>What is left of them with a player who has no more than this. What was won is spent first, and then what was bought first.</summary>
    public static List<SavedPurchase> GetUnspent(IEnumerable<SavedPurchase> all, int coins, int hint1, int hint2, int hint3)
    {
        var left = new List<SavedPurchase>(all);
        for (var i = left.Count - 1; i >= 0; i--)
            left[i] = left[i] with
            {
                Coins = Take(left[i].Coins, ref coins),
                Hint1 = Take(left[i].Hint1, ref hint1),
                Hint2 = Take(left[i].Hint2, ref hint2),
                Hint3 = Take(left[i].Hint3, ref hint3),
            };
        return left;

        static int Take(int bought, ref int has)
        {
            var kept = Math.Min(bought, has);
            has -= kept;
            return kept;
        }
    }
}
