namespace Quillet.Game;

/// <summary>The sale of three packs for a limited time. Also stores which offers of the server the player has bought.</summary>
public sealed class SaleActivityData : IData
{
    private const int PackCount = 3;

    private readonly DatePrefData storedEndTime = new(PrefKeys.SaleActivityEndTime, DateTime.MinValue);
    private readonly ObjectPrefData<int[]> storedBoughtIds = new(PrefKeys.BoughtOffers, []);

    public DateTime EndTime { get => storedEndTime.Value; set => storedEndTime.Value = value; }

    /// <summary>Seconds until the sale ends, or 0 if it is over.</summary>
    public int RemainSeconds
    {
        get
        {
            var timeLeft = -XUtils.GetTimeSince(EndTime);
            return (int)Math.Clamp(timeLeft.TotalSeconds, 0, int.MaxValue);
        }
    }

    /// <summary>Whether the server has sent the packs of the sale since the game was started.</summary>
    public bool HasPacks => Packs is not null;

    /// <summary>Whether the player can buy the packs of the sale now.</summary>
    public bool IsRunning => Packs is [{ IsAvailable: true }, ..];

    /// <summary>Whether the dialog of the sale may open by itself.</summary>
    public bool CanPopup => HasPacks && !AreAllPacksBought;

    public bool AreAllPacksBought => Packs?.TrueForAll(static pack => pack.BuyStatus) == true;

    /// <summary>
    /// The index of the pack that the dialog shows first. This is the pack that the server has marked. If the player has already bought it, the dialog
    /// shows another one.
    /// </summary>
    public int TargetPackIndex
    {
        get
        {
            var marked = Packs?.FindLast(static pack => pack.Show)?.Tab ?? 0;
            var index = FindUnbought(marked, step: 1) ?? FindUnbought(marked - 1, step: -1);
            return index ?? PackCount - 1;
        }
    }

    /// <summary>The ids (<see cref="RepGiftData.GiftId"/>) of the present offers that the player has already bought.</summary>
    public IReadOnlyList<int> BoughtOfferIds => storedBoughtIds.Value;

    private static List<RepGiftData>? Packs => DataManager.ActivatyGiftData;

    public void Initilize() { }

    /// <summary>Called when the server has sent the packs of the sale. Stores when the sale ends.</summary>
    public void OnConfigGot()
    {
        var secondsLeft = Packs![0].Time;
        EndTime = XUtils.ToLocalDateTime(Stage.Clock.UtcNow.AddSeconds(secondsLeft));
    }

    public RepGiftData? FindPack(int index) => Packs?.Find(pack => pack.Tab == index);
    public bool IsPackPurchased(int index) => FindPack(index) is { BuyStatus: true };

    public void MarkAsBought(RepGiftData offer)
    {
        offer.BuyStatus = true;
        storedBoughtIds.Value = [.. storedBoughtIds.Value, offer.GiftId];
    }

    /// <summary>Marks the offers that the player has already bought, because the server may not know that yet. Deletes the stored ids of old offers.</summary>
    public void RestoreBoughtMarks(List<RepGiftData> offers)
    {
        foreach (var offer in offers) offer.BuyStatus |= BoughtOfferIds.Contains(offer.GiftId);
        var boughtIds = offers.Where(static offer => offer.BuyStatus).Select(static offer => offer.GiftId).ToArray();
        if (offers.Count > 0 && !boughtIds.SequenceEqual(BoughtOfferIds)) storedBoughtIds.Value = boughtIds;
    }

    /// <summary>Returns the index of the first pack that the player hasn't bought, or null if there is none.</summary>
    /// <param name="start">The index at which the search begins.</param>
    /// <param name="step">1 to search forwards, -1 to search backwards.</param>
    private int? FindUnbought(int start, int step)
    {
        for (var i = start; i is >= 0 and < PackCount; i += step)
            if (!IsPackPurchased(i)) return i;
        return null;
    }
}
