using Newtonsoft.Json;

namespace Quillet.Service;

/// <summary>A player's progress in the word games, as one computer has it. Its keys are those that games send, and none may be missing.</summary>
[JsonObject(ItemRequired = Required.AllowNull)]
public sealed class SyncData
{
    private const int SubWorlds = 5, Levels = 18, LevelsMissingInFirst = 5;

    // Whose it is, as that computer believes
    public string? FbUserId { get; set; }
    public string? DeviceId { get; set; }
    /// <summary>In seconds since 1970.</summary>
    public long SyncDateTime { get; set; }

    // How far the player is
    public int UnLockedWorld { get; set; }
    public int UnlockedSubWorld { get; set; }
    public int UnlockedLevel { get; set; }
    public int UnlockedMapLevel { get; set; }
    public int UserScore { get; set; }
    public Dictionary<int, int>? ButterflySubworldUnlockLevel { get; set; }
    public Dictionary<int, int>? ButterflyClaimedBox { get; set; }

    // Older games read these.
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

    // What the player has
    public int Coin { get; set; }
    public int Hint1 { get; set; }
    public int Hint2 { get; set; }
    public int Hint3 { get; set; }

    /// <summary>The prices that the player was given.</summary>
    public string? EconomicConfigData { get; set; }
    public int ShopRandId { get; set; }
    public int PigLevel { get; set; }
    /// <summary>Boxes on the postcards' way are open up to this level. Older games don't say so, and mean all.</summary>
    [JsonProperty(Required = Required.Default, NullValueHandling = NullValueHandling.Ignore)]
    public int? PigMapLevel { get; set; }

    // What decides whether the player has to hear of it at another computer. Older games don't say so.
    /// <summary>When something was given to this game last, in seconds since 1970. A win on the road or a pack is none.</summary>
    [JsonProperty(Required = Required.Default, DefaultValueHandling = DefaultValueHandling.Ignore)]
    public long LastGift { get; set; }
    /// <summary>Up to which <see cref="Service.Progress"/> the player knows here of the games on other computers.</summary>
    [JsonProperty(Required = Required.Default, NullValueHandling = NullValueHandling.Ignore)]
    public string? Heard { get; set; }

    // What goes beside the record
    /// <summary>All that was bought, the first one first.</summary>
    [JsonIgnore]
    public List<SavedPurchase> Purchases { get; set; } = [];
    /// <summary>Whether the player has yet to choose between this game and one that somebody entered five words over.</summary>
    [JsonIgnore]
    public bool MustChoose { get; set; }

    /// <summary>What can be more without a win on the road.</summary>
    private int[] Belongings => [Coin, Hint1, Hint2, Hint3, ButterflyAllUnlockLevelCount(), PigLevel];

    /// <summary>Whether all values are in their possible range.</summary>
    [JsonIgnore]
    public bool IsValid => new LevelPosition(UnLockedWorld, UnlockedSubWorld, UnlockedLevel).IsOnRoad
        && new[] { UnlockedMapLevel, UserScore, DailySignClaimCount, DailyChallengeStars, Coin, Hint1, Hint2, Hint3, PigLevel, PigMapLevel ?? 0 }.Min() >= 0
        && (PurchaseRecord is null || PurchaseRecord.Values.All(static count => count >= 0))
        && Purchases.Count <= SavedPurchase.MaxCount && Purchases.TrueForAll(static one => one is { IsValid: true });

    /// <summary>The newest level, counted from 1 over the whole road.</summary>
    public int ClassicAbsUnlockedLevel() => UnLockedWorld == 0 && UnlockedSubWorld == 0 ? UnlockedLevel + 1
        : (UnLockedWorld * SubWorlds + UnlockedSubWorld) * Levels + UnlockedLevel - LevelsMissingInFirst;

    public int ButterflyAllUnlockLevelCount() => ButterflySubworldUnlockLevel?.Values.Sum() ?? 0;

    [JsonIgnore]
    public Progress Progress => new(ClassicAbsUnlockedLevel(), UserScore, LastGift);

    /// <summary>By the level, and on the same level by the points.</summary>
    public bool IsAheadOf(SyncData other) => (ClassicAbsUnlockedLevel(), UserScore).CompareTo((other.ClassicAbsUnlockedLevel(), other.UserScore)) > 0;

    /// <summary>
    /// Whether a player who has the other save should be offered this one: it is ahead, or it is equally far and has received a gift that the
    /// other one lacks. Progress that the player has already been told about doesn't count.
    /// </summary>
    public bool ShouldBeOfferedTo(SyncData other)
    {
        var heard = Progress.Parse(other.Heard);
        return Progress.CompareTo(heard) > 0
            && (IsAheadOf(other)
                || (!other.IsAheadOf(this) && LastGift > heard.Gift && DeviceId != other.DeviceId
                    && Belongings.Zip(other.Belongings).Any(static pair => pair.First > pair.Second)));
    }

    /// <summary>Whether the player wouldn't notice if one save replaced the other.</summary>
    public bool IsEquivalentTo(SyncData other) => !IsAheadOf(other) && !other.IsAheadOf(this) && Belongings.SequenceEqual(other.Belongings);

    public void AddPurchaseRecord(string key, int value)
    {
        PurchaseRecord ??= [];
        PurchaseRecord[key] = PurchaseRecord.GetValueOrDefault(key) + value;
    }

    /// <summary>Adds purchases from another save of the player, each once, with what is left of them. Returns the new ones.</summary>
    public List<SavedPurchase> MergePurchases(IEnumerable<SavedPurchase> others)
    {
        var known = Purchases.Select(static one => one.Id).ToHashSet();
        // Whoever keeps no more has forgotten all that came before the first one.
        var first = Purchases.Count < SavedPurchase.MaxCount ? null : Purchases.Min();
        var news = others.Where(one => one.CompareTo(first) > 0 && known.Add(one.Id)).ToList();
        foreach (var one in news)
        {
            AddPurchaseRecord(one.Product, 1);
            (Coin, Hint1, Hint2, Hint3) = (Sum(Coin, one.Coins), Sum(Hint1, one.Hint1), Sum(Hint2, one.Hint2), Sum(Hint3, one.Hint3));
        }
        if (news.Count > 0) Purchases = SavedPurchase.TakeLatest(Purchases.Concat(news));
        return news;

        static int Sum(int has, int more) => (int)Math.Min((long)has + more, int.MaxValue);
    }
}
