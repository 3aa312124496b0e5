namespace Quillet.Game;

/// <summary>The sale of three packs, which runs for a time; and which of the server's offers the player bought.</summary>
public sealed class SaleActivityData : IData
{
    private const int PackCount = 3;

    private readonly DatePrefData end = new(PrefKeys.SaleActivityEndTime, DateTime.MinValue);
    private readonly ObjectPrefData<int[]> bought = new(PrefKeys.BoughtOffers, []);

    public DateTime EndDateTime { get => end.Value; set => end.Value = value; }
    public int RemainSeconds => (int)Math.Clamp(-XUtils.GetTimeSince(EndDateTime).TotalSeconds, 0, int.MaxValue);

    /// <summary>Whether the server has sent its packs in this run.</summary>
    public bool IsStart => Packs is not null;
    /// <summary>Whether this player can buy them now.</summary>
    public bool IsRunning => Packs is [{ IsAvailable: true }, ..];
    public bool CanPopup => IsStart && !IsAllPackPurchased;
    public bool IsAllPackPurchased => Packs?.TrueForAll(static pack => pack.BuyStatus) == true;

    /// <summary>The pack to see first: the one that is marked, or else the next that isn't bought, before it if there is none after it.</summary>
    public int TargetPackIndex
    {
        get
        {
            var marked = Packs?.FindLast(static pack => pack.Show)?.Tab ?? 0;
            if (GetNextTargetIndex(marked) is >= 0 and var next) return next;
            return GetPreTargetIndex(marked - 1) is >= 0 and var before ? before : PackCount - 1;
        }
    }

    /// <summary>By their numbers, those of the present offer.</summary>
    public IReadOnlyList<int> BoughtOfferIds => bought.Value;

    private static List<RepGiftData>? Packs => DataManager.ActivatyGiftData;

    public void Initilize() { }

    /// <summary>The packs have come.</summary>
    public void OnConfigGot() => EndDateTime = XUtils.GetTimeAgo(TimeSpan.FromSeconds(-Packs![0].Time));

    public RepGiftData? GetPack(int index) => Packs?.Find(pack => pack.Tab == index);
    public bool IsPackPurchased(int index) => GetPack(index) is { BuyStatus: true };

    /// <summary>The first pack from there on that isn't bought; -1 for none.</summary>
    public int GetNextTargetIndex(int index) => Find(index, 1);
    /// <summary>The same towards the first one.</summary>
    public int GetPreTargetIndex(int index) => Find(index, -1);

    /// <summary>It was bought just now.</summary>
    public void MarkAsBought(RepGiftData offer)
    {
        offer.BuyStatus = true;
        bought.Value = [.. bought.Value, offer.GiftId];
    }

    /// <summary>Marks what was bought before, which the server may not know yet. Offers that are over are forgotten.</summary>
    public void RestoreBoughtMarks(List<RepGiftData> offers)
    {
        foreach (var offer in offers) offer.BuyStatus |= BoughtOfferIds.Contains(offer.GiftId);
        var known = offers.Where(static offer => offer.BuyStatus).Select(static offer => offer.GiftId).ToArray();
        if (offers.Count > 0 && !known.SequenceEqual(BoughtOfferIds)) bought.Value = known;
    }

    private int Find(int index, int step)
    {
        for (; index is >= 0 and < PackCount; index += step)
            if (!IsPackPurchased(index)) return index;
        return -1;
    }
}
