namespace Quillet.Game;

/// <summary>The sale of three packs for a limited time. Also stores which of the server's offers the player has bought.</summary>
public sealed class SaleActivityData : IData
{
    private const int PackCount = 3;

    private readonly DatePrefData storedEndTime = new(PrefKeys.SaleActivityEndTime, DateTime.MinValue);
    private readonly ObjectPrefData<int[]> storedBoughtIds = new(PrefKeys.BoughtOffers, []);

    public DateTime EndTime { get => storedEndTime.Value; set => storedEndTime.Value = value; }
    public int RemainSeconds => (int)Math.Clamp(-XUtils.GetTimeSince(EndTime).TotalSeconds, 0, int.MaxValue);

    /// <summary>Whether the server has sent the packs since the game was started.</summary>
    public bool HasPacks => Packs is not null;

    /// <summary>Whether this player can buy the packs now.</summary>
    public bool IsRunning => Packs is [{ IsAvailable: true }, ..];

    /// <summary>Whether the sale's dialog may open by itself.</summary>
    public bool CanPopup => HasPacks && !AreAllPacksBought;

    public bool AreAllPacksBought => Packs?.TrueForAll(static pack => pack.BuyStatus) == true;

    /// <summary>
    /// The index of the pack to show first: the one that the server has marked. If that pack is bought, this is the next pack that isn't, or else the
    /// previous one.
    /// </summary>
    public int TargetPackIndex
    {
        get
        {
            var marked = Packs?.FindLast(static pack => pack.Show)?.Tab ?? 0;
            var next = FindNextUnboughtIndex(marked);
            if (next >= 0) return next;
            var previous = FindPreviousUnboughtIndex(marked - 1);
            return previous >= 0 ? previous : PackCount - 1;
        }
    }

    /// <summary>The <see cref="RepGiftData.GiftId"/>s of the present offers that the player has bought.</summary>
    public IReadOnlyList<int> BoughtOfferIds => storedBoughtIds.Value;

    private static List<RepGiftData>? Packs => DataManager.ActivatyGiftData;

    public void Initilize() { }

    /// <summary>Called when the server has sent the packs. Stores when the sale ends.</summary>
    public void OnConfigGot() => EndTime = XUtils.GetTimeAgo(TimeSpan.FromSeconds(-Packs![0].Time));

    public RepGiftData? FindPack(int index) => Packs?.Find(pack => pack.Tab == index);
    public bool IsPackPurchased(int index) => FindPack(index) is { BuyStatus: true };

    /// <summary>Returns the first pack from this index on that isn't bought, or -1.</summary>
    public int FindNextUnboughtIndex(int index) => FindUnbought(index, 1);

    /// <summary>Returns the last pack up to this index that isn't bought, or -1.</summary>
    public int FindPreviousUnboughtIndex(int index) => FindUnbought(index, -1);

    public void MarkAsBought(RepGiftData offer)
    {
        offer.BuyStatus = true;
        storedBoughtIds.Value = [.. storedBoughtIds.Value, offer.GiftId];
    }

    /// <summary>Marks the offers that the player has bought, in case the server doesn't know that yet. Deletes the stored ids of old offers.</summary>
    public void RestoreBoughtMarks(List<RepGiftData> offers)
    {
        foreach (var offer in offers) offer.BuyStatus |= BoughtOfferIds.Contains(offer.GiftId);
        var boughtIds = offers.Where(static offer => offer.BuyStatus).Select(static offer => offer.GiftId).ToArray();
        if (offers.Count > 0 && !boughtIds.SequenceEqual(BoughtOfferIds)) storedBoughtIds.Value = boughtIds;
    }

    private int FindUnbought(int index, int step)
    {
        for (; index is >= 0 and < PackCount; index += step)
            if (!IsPackPurchased(index)) return index;
        return -1;
    }
}
