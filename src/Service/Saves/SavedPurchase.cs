using Newtonsoft.Json;

namespace Quillet.Service;

/// <summary>
/// A purchase, with the coins and hints that the player hasn't spent yet. Each of the player's saved games receives the purchase once, whichever
/// computer it was made on. The id prevents duplicates.
/// </summary>
public sealed record SavedPurchase(string Id, string Product) : IComparable<SavedPurchase>
{
    /// <summary>The maximum number of purchases that are stored per player. Older ones are dropped.</summary>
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

    /// <summary>The price that the player paid, in dollars. Null if it was the list price.</summary>
    [JsonProperty(DefaultValueHandling = DefaultValueHandling.Ignore)]
    public float? Price { get; init; }

    /// <summary>When the player made the purchase, as Unix time in seconds. 0 if an older version of the game has stored it.</summary>
    [JsonProperty(DefaultValueHandling = DefaultValueHandling.Ignore)]
    public long Time { get; init; }

    /// <summary>Whether all values of the purchase are in their valid range.</summary>
    [JsonIgnore]
    public bool IsValid => Id is { Length: > 0 and <= MaxNameLength } && Product is { Length: > 0 and <= MaxNameLength }
        && Coins >= 0 && Hint1 >= 0 && Hint2 >= 0 && Hint3 >= 0 && Price is null or (>= 0 and < PriceLimit) && Time >= 0;

    /// <summary>
    /// Returns the latest purchases, ordered from the oldest to the newest. If there are too many, the oldest are dropped. The order is the same on all
    /// computers of a player, so they all drop the same purchases.
    /// </summary>
    public static List<SavedPurchase> TakeLatest(IEnumerable<SavedPurchase> purchases) => [.. purchases.Order().TakeLast(MaxCount)];

    /// <summary>Adds a new purchase to the list. If a wrong clock has given earlier purchases a later time, the new one still becomes the latest.</summary>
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
    /// Creates the purchases of an older save, which only has the number of purchases of each product. The ids are numbered: two purchases of "coins"
    /// become "coins.1" and "coins.2".
    /// </summary>
    /// <param name="counts">How often the player has bought each product.</param>
    /// <param name="known">Purchases that are already stored. The counts include them, so only the missing ones are created.</param>
    public static List<SavedPurchase> FromCounts(IEnumerable<KeyValuePair<string, int>>? counts, IReadOnlyCollection<SavedPurchase>? known = null)
    {
        var purchases = new List<SavedPurchase>();
        // No shop has as many products as MaxCount, and no player has made thousands of purchases. A modified client can send any numbers.
        foreach (var (product, count) in (counts ?? []).Take(MaxCount))
        {
            // A known purchase can already have a numbered id. UnionBy doesn't create it a second time.
            var knownOfProduct = (known ?? []).Where(purchase => purchase.Product == product);
            var numbered = Enumerable.Range(1, Math.Clamp(count, 0, MaxCount)).Select(number => new SavedPurchase($"{product}.{number}", product));
            purchases.AddRange(knownOfProduct.UnionBy(numbered, static purchase => purchase.Id).Take(count));
            if (purchases.Count > 10 * MaxCount) break;
        }
        return TakeLatest(purchases);
    }

    /// <summary>
    /// Returns the purchases with the coins and hints that are left of each. Players spend what they have won first, and then their oldest purchases.
    /// </summary>
    /// <param name="coins">The player's remaining coins. The next three parameters are their remaining hints.</param>
    public static List<SavedPurchase> GetUnspent(IEnumerable<SavedPurchase> purchases, int coins, int hint1, int hint2, int hint3)
    {
        var unspent = new List<SavedPurchase>(purchases);
        // Everything that the player still has belongs to the newest purchases.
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
