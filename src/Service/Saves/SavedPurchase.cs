using Newtonsoft.Json;

namespace Quillet.Service;

/// <summary>
/// A purchase, and what the player hasn't spent of it. Each saved game of the player receives the purchase once, whichever computer it was made on.
/// The id prevents duplicates.
/// </summary>
public sealed record SavedPurchase(string Id, string Product) : IComparable<SavedPurchase>
{
    /// <summary>How many purchases are stored per player: see <see cref="TakeLatest"/>.</summary>
    public const int MaxCount = 300;

    private const int MaxNameLength = 64, PriceLimit = 10_000;

    [JsonProperty(DefaultValueHandling = DefaultValueHandling.Ignore)]
    public int Coins { get; init; }
    [JsonProperty(DefaultValueHandling = DefaultValueHandling.Ignore)]
    public int Hint1 { get; init; }
    [JsonProperty(DefaultValueHandling = DefaultValueHandling.Ignore)]
    public int Hint2 { get; init; }
    [JsonProperty(DefaultValueHandling = DefaultValueHandling.Ignore)]
    public int Hint3 { get; init; }

    /// <summary>In dollars. Null if the player paid the list price.</summary>
    [JsonProperty(DefaultValueHandling = DefaultValueHandling.Ignore)]
    public float? Price { get; init; }

    /// <summary>The time of the purchase, as Unix time in seconds. 0 for purchases of older versions.</summary>
    [JsonProperty(DefaultValueHandling = DefaultValueHandling.Ignore)]
    public long Time { get; init; }

    /// <summary>Whether all values are in their possible range.</summary>
    [JsonIgnore]
    public bool IsValid => Id is { Length: > 0 and <= MaxNameLength } && Product is { Length: > 0 and <= MaxNameLength }
        && Coins >= 0 && Hint1 >= 0 && Hint2 >= 0 && Hint3 >= 0 && Price is null or (>= 0 and < PriceLimit) && Time >= 0;

    /// <summary>
    /// Returns the latest purchases, ordered from the oldest to the newest. The order is the same everywhere, so all computers of a player drop
    /// the same purchases.
    /// </summary>
    public static List<SavedPurchase> TakeLatest(IEnumerable<SavedPurchase> purchases) => [.. purchases.Order().TakeLast(MaxCount)];

    /// <summary>Adds a new purchase. It gets a later time than all others, even if a clock was wrong.</summary>
    public static List<SavedPurchase> Add(IReadOnlyCollection<SavedPurchase> purchases, SavedPurchase newPurchase, DateTimeOffset now)
    {
        var minTime = purchases.Select(static purchase => purchase.Time + 1).DefaultIfEmpty().Max();
        return TakeLatest(purchases.Append(newPurchase with { Time = Math.Max(now.ToUnixTimeSeconds(), minTime) }));
    }

    public int CompareTo(SavedPurchase? other)
    {
        if (other is null) return 1;
        return Time != other.Time ? Time.CompareTo(other.Time) : string.CompareOrdinal(Id, other.Id);
    }

    /// <summary>
    /// Returns the purchases of a game that only counts them. The counts of all the player's computers include the same purchases, so only
    /// what exceeds the number of known ones is new.
    /// </summary>
    public static List<SavedPurchase> FromCounts(IEnumerable<KeyValuePair<string, int>>? counts, IReadOnlyCollection<SavedPurchase>? known = null) =>
        TakeLatest((counts ?? []).SelectMany(item =>
        {
            var (product, count) = item;
            var counted = Enumerable.Range(1, Math.Clamp(count, 0, MaxCount)).Select(number => new SavedPurchase($"{product}.{number}", product));
            return (known ?? []).Where(purchase => purchase.Product == product).UnionBy(counted, static purchase => purchase.Id).Take(count);
        }));

    /// <summary>
    /// Returns the purchases with what is left of each, given what the player has now. Players spend first what they have won, and then their
    /// oldest purchases.
    /// </summary>
    public static List<SavedPurchase> GetUnspent(IEnumerable<SavedPurchase> purchases, int coins, int hint1, int hint2, int hint3)
    {
        var unspent = new List<SavedPurchase>(purchases);
        for (var i = unspent.Count - 1; i >= 0; i--)
            unspent[i] = unspent[i] with
            {
                Coins = TakeFrom(ref coins, unspent[i].Coins),
                Hint1 = TakeFrom(ref hint1, unspent[i].Hint1),
                Hint2 = TakeFrom(ref hint2, unspent[i].Hint2),
                Hint3 = TakeFrom(ref hint3, unspent[i].Hint3),
            };
        return unspent;

        static int TakeFrom(ref int available, int bought)
        {
            var taken = Math.Min(bought, available);
            available -= taken;
            return taken;
        }
    }
}
