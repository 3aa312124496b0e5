using Newtonsoft.Json;

namespace Quillet.Service;

/// <summary>A saved game of the word games, as one computer has it. The names of the properties are JSON keys.</summary>
[JsonObject(ItemRequired = Required.AllowNull)]
public sealed class SyncData
{
    /// <summary>The id of the player who is signed in, as far as this computer knows.</summary>
    public string? FbUserId { get; set; }

    public string? DeviceId { get; set; }

    /// <summary>When the save was made, as Unix time in seconds.</summary>
    public long SyncDateTime { get; set; }

    // Progress
    public int UnLockedWorld { get; set; }
    public int UnlockedSubWorld { get; set; }
    public int UnlockedLevel { get; set; }
    public int UnlockedMapLevel { get; set; }
    public int UserScore { get; set; }
    public Dictionary<int, int>? ButterflySubworldUnlockLevel { get; set; }
    public Dictionary<int, int>? ButterflyClaimedBox { get; set; }

    // Only older versions of the game read these.
    public int DynamicLevelEnableGroup { get; set; } = -1;
    public int PlayerDailySignRound { get; set; } = -1;
    public string? PlayerDailySignRoundData { get; set; } = "";

    public string? LastDailySignClaimDate { get; set; }
    public int DailySignClaimCount { get; set; }
    public int DailyChallengeStars { get; set; }
    public bool MultiHintUnlock { get; set; }
    public string? PlayerTag { get; set; }

    /// <summary>How often each product was bought.</summary>
    public OrderedDictionary<string, int>? PurchaseRecord { get; set; }

    // Coins and hints
    public int Coin { get; set; }
    public int Hint1 { get; set; }
    public int Hint2 { get; set; }
    public int Hint3 { get; set; }

    /// <summary>The player's prices, as JSON.</summary>
    public string? EconomicConfigData { get; set; }

    public int ShopRandId { get; set; }
    public int PigLevel { get; set; }

    /// <summary>The gift boxes of the postcards are open up to this level. Null in saves of older versions, where all of them are open.</summary>
    [JsonProperty(Required = Required.Default, NullValueHandling = NullValueHandling.Ignore)]
    public int? PigMapLevel { get; set; }

    // Used to decide whether this save is offered on another computer. Missing in saves of older versions.

    /// <summary>When this game last received a gift, as Unix time in seconds. Rewards for won levels and purchases don't count as gifts.</summary>
    [JsonProperty("LastGift", Required = Required.Default, DefaultValueHandling = DefaultValueHandling.Ignore)]
    public long LastGiftTime { get; set; }

    /// <summary>The highest <see cref="Service.Progress"/> of any save that the player has already seen, as text.</summary>
    [JsonProperty("Heard", Required = Required.Default, NullValueHandling = NullValueHandling.Ignore)]
    public string? LastSeenProgress { get; set; }

    // Not part of the JSON

    /// <summary>All purchases of the player, ordered from the oldest to the newest.</summary>
    [JsonIgnore]
    public List<SavedPurchase> Purchases { get; set; } = [];

    /// <summary>Whether the player still has to choose, because they signed in on a computer that already had a game.</summary>
    [JsonIgnore]
    public bool MustChoose { get; set; }

    /// <summary>Values that can increase although the player hasn't won a level on the map.</summary>
    private int[] Belongings => [Coin, Hint1, Hint2, Hint3, ButterflyAllUnlockLevelCount(), PigLevel];

    /// <summary>Whether all values are in their possible range.</summary>
    [JsonIgnore]
    public bool IsValid => NewestLevel.IsValid
        && new[] { UnlockedMapLevel, UserScore, DailySignClaimCount, DailyChallengeStars, Coin, Hint1, Hint2, Hint3, PigLevel, PigMapLevel ?? 0 }.Min() >= 0
        && (PurchaseRecord is null || PurchaseRecord.Values.All(static count => count >= 0))
        && Purchases.Count <= SavedPurchase.MaxCount && Purchases.TrueForAll(static purchase => purchase is { IsValid: true });

    private LevelPosition NewestLevel => new(UnLockedWorld, UnlockedSubWorld, UnlockedLevel);

    /// <summary>Returns the number of the newest level, counted from 1 over the whole map.</summary>
    public int ClassicAbsUnlockedLevel() => NewestLevel.Index + 1;

    public int ButterflyAllUnlockLevelCount() => ButterflySubworldUnlockLevel?.Values.Sum() ?? 0;

    [JsonIgnore]
    public Progress Progress => new(ClassicAbsUnlockedLevel(), UserScore, LastGiftTime);

    /// <summary>Compares the level, and the score if both are on the same level.</summary>
    public bool IsAheadOf(SyncData other) => (ClassicAbsUnlockedLevel(), UserScore).CompareTo((other.ClassicAbsUnlockedLevel(), other.UserScore)) > 0;

    /// <summary>
    /// Whether a player who has the other save should be offered this one: it is ahead, or it is equally far and has received a gift that the
    /// other one lacks. Progress that the player has already been told about doesn't count.
    /// </summary>
    public bool ShouldBeOfferedTo(SyncData other)
    {
        var lastSeen = Progress.Parse(other.LastSeenProgress);
        if (Progress.CompareTo(lastSeen) <= 0) return false;
        if (IsAheadOf(other)) return true;
        if (other.IsAheadOf(this)) return false;
        var hasNewGift = LastGiftTime > lastSeen.LastGiftTime && DeviceId != other.DeviceId;
        return hasNewGift && Belongings.Zip(other.Belongings).Any(static pair => pair.First > pair.Second);
    }

    /// <summary>Whether the player wouldn't notice if one save replaced the other.</summary>
    public bool IsEquivalentTo(SyncData other) => !IsAheadOf(other) && !other.IsAheadOf(this) && Belongings.SequenceEqual(other.Belongings);

    public void AddPurchaseRecord(string key, int value)
    {
        PurchaseRecord ??= [];
        PurchaseRecord[key] = PurchaseRecord.GetValueOrDefault(key) + value;
    }

    /// <summary>
    /// Adds the purchases from another save of the player that this one doesn't have yet, together with their unspent coins and hints. Returns
    /// the new purchases.
    /// </summary>
    public List<SavedPurchase> MergePurchases(IEnumerable<SavedPurchase> others)
    {
        var knownIds = Purchases.Select(static purchase => purchase.Id).ToHashSet();
        // A full list has dropped its oldest purchases. They are known, too, and must not be added again.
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
