using Newtonsoft.Json;

namespace Quillet.Service;

/// <summary>A saved game, as it is uploaded from one of the player's computers. The names of the properties are JSON keys.</summary>
[JsonObject(ItemRequired = Required.AllowNull)]
public sealed class SyncData
{
    /// <summary>The id of the player who is signed in, as far as this computer knows. Another computer may have signed it out.</summary>
    public string? FbUserId { get; set; }

    public string? DeviceId { get; set; }

    /// <summary>When the save was made, as Unix time in seconds.</summary>
    public long SyncDateTime { get; set; }

    // The player's newest level. Each number is an index and begins at 0.
    public int UnLockedWorld { get; set; }
    public int UnlockedSubWorld { get; set; }
    public int UnlockedLevel { get; set; }
    public int UnlockedMapLevel { get; set; }
    public int UserScore { get; set; }
    public Dictionary<int, int>? ButterflySubworldUnlockLevel { get; set; }
    public Dictionary<int, int>? ButterflyClaimedBox { get; set; }

    // These properties are only used by older versions of the game.
    public int DynamicLevelEnableGroup { get; set; } = -1;
    public int PlayerDailySignRound { get; set; } = -1;
    public string? PlayerDailySignRoundData { get; set; } = "";

    public string? LastDailySignClaimDate { get; set; }
    public int DailySignClaimCount { get; set; }
    public int DailyChallengeStars { get; set; }
    public bool MultiHintUnlock { get; set; }
    public string? PlayerTag { get; set; }

    /// <summary>How often the player has bought each product.</summary>
    public OrderedDictionary<string, int>? PurchaseRecord { get; set; }

    // The player's coins and hints.
    public int Coin { get; set; }
    public int Hint1 { get; set; }
    public int Hint2 { get; set; }
    public int Hint3 { get; set; }

    /// <summary>The prices that this player pays, as JSON.</summary>
    public string? EconomicConfigData { get; set; }

    public int ShopRandId { get; set; }
    public int PigLevel { get; set; }

    /// <summary>
    /// The postcards' gift boxes are open up to this level. Null in saves of older versions, where all of them are open.
    /// </summary>
    [JsonProperty(Required = Required.Default, NullValueHandling = NullValueHandling.Ignore)]
    public int? PigMapLevel { get; set; }

    // These two values help SaveComparison to decide whether to offer this save on another computer. Saves of older versions don't have them.

    /// <summary>
    /// When the player last received a gift in this saved game, as Unix time in seconds. Purchases and rewards for won levels aren't gifts.
    /// </summary>
    [JsonProperty("LastGift", Required = Required.Default, DefaultValueHandling = DefaultValueHandling.Ignore)]
    public long LastGiftTime { get; set; }

    /// <summary>The highest progress that the player has already seen in any save. The text has the format of <see cref="Service.Progress"/>.</summary>
    [JsonProperty("Heard", Required = Required.Default, NullValueHandling = NullValueHandling.Ignore)]
    public string? LastSeenProgress { get; set; }

    // The following properties aren't part of the save's JSON.

    /// <summary>All purchases of the player, ordered from the oldest to the newest.</summary>
    [JsonIgnore]
    public List<SavedPurchase> Purchases { get; set; } = [];

    /// <summary>
    /// Whether the player has to choose between this save and another one, because they signed in on a computer that already had a game.
    /// </summary>
    [JsonIgnore]
    public bool MustChoose { get; set; }

    /// <summary>Whether all values of the save are in their valid range.</summary>
    [JsonIgnore]
    public bool IsValid
    {
        get
        {
            int[] counts = [UnlockedMapLevel, UserScore, DailySignClaimCount, DailyChallengeStars, Coin, Hint1, Hint2, Hint3, PigLevel, PigMapLevel ?? 0];
            if (!NewestLevel.IsValid || counts.Min() < 0) return false;
            if (PurchaseRecord is not null && PurchaseRecord.Values.Any(static count => count < 0)) return false;
            return Purchases.Count <= SavedPurchase.MaxCount && Purchases.TrueForAll(static purchase => purchase is { IsValid: true });
        }
    }

    [JsonIgnore]
    public Progress Progress => new(ClassicAbsUnlockedLevel(), UserScore, LastGiftTime);

    private LevelPosition NewestLevel => new(UnLockedWorld, UnlockedSubWorld, UnlockedLevel);

    /// <summary>Returns the number of the player's newest level, counted from 1 over the whole map.</summary>
    public int ClassicAbsUnlockedLevel() => NewestLevel.Index + 1;

    public int ButterflyAllUnlockLevelCount() => ButterflySubworldUnlockLevel?.Values.Sum() ?? 0;

    /// <summary>Increases the number of purchases of a product.</summary>
    public void AddPurchaseRecord(string product, int count)
    {
        PurchaseRecord ??= [];
        PurchaseRecord[product] = PurchaseRecord.GetValueOrDefault(product) + count;
    }

    /// <summary>
    /// Adds purchases from another save of the same player, with their unspent coins and hints. Purchases that this save already has are skipped.
    /// Returns the added ones.
    /// </summary>
    public List<SavedPurchase> MergePurchases(IEnumerable<SavedPurchase> others)
    {
        var knownIds = Purchases.Select(static purchase => purchase.Id).ToHashSet();
        // If the list is full, older purchases may have been dropped from it. Skip purchases that are older than all in the list, because dropped
        // ones would otherwise be added again.
        var oldest = Purchases.Count < SavedPurchase.MaxCount ? null : Purchases.Min();
        var newPurchases = others.Where(purchase => purchase.CompareTo(oldest) > 0 && knownIds.Add(purchase.Id)).ToList();
        foreach (var purchase in newPurchases)
        {
            AddPurchaseRecord(purchase.Product, 1);
            Coin = AddWithoutOverflow(Coin, purchase.Coins);
            Hint1 = AddWithoutOverflow(Hint1, purchase.Hint1);
            Hint2 = AddWithoutOverflow(Hint2, purchase.Hint2);
            Hint3 = AddWithoutOverflow(Hint3, purchase.Hint3);
        }
        if (newPurchases.Count > 0) Purchases = SavedPurchase.TakeLatest(Purchases.Concat(newPurchases));
        return newPurchases;

        static int AddWithoutOverflow(int count, int more) => (int)Math.Min((long)count + more, int.MaxValue);
    }
}
