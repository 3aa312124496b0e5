using System.Globalization;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// Collects the coins that friends have sent. The coins of a gift are credited when the service confirms that it has removed the gift. Until then, the
/// gift is also stored here, so that it isn't lost after a failure.
/// </summary>
public sealed class FriendGifts
{
    /// <summary>
    /// The ids of credited gifts are stored, so that no gift is credited twice if a response arrives late. This is the maximum number of stored ids.
    /// It is far higher than the number of gifts that a late response could contain.
    /// </summary>
    private const int MaxStoredIds = 1500;

    private const int DefaultCoinsPerGift = 5;

    /// <summary>Gifts that the service was asked to remove, but whose removal it hasn't confirmed yet.</summary>
    private readonly ObjectPrefData<List<Gift>> unconfirmedGifts = new(PrefKeys.GiftsBeingCollected, []);

    private readonly ObjectPrefData<List<string>> creditedIds = new(PrefKeys.GiftsPaid, []);

    /// <summary>The ids of gifts that are being collected right now.</summary>
    private readonly HashSet<string> requestedIds = [];

    public static int CoinsPerGift
    {
        get
        {
            var text = Data.SourceData?.FileInit?.FaceBookSendCoin;
            return int.TryParse(text, CultureInfo.InvariantCulture, out var coins) ? Math.Max(coins, 1) : DefaultCoinsPerGift;
        }
    }

    /// <summary>The gifts that the player can collect, oldest first.</summary>
    public List<Gift> Unclaimed
    {
        get
        {
            var claimedIds = creditedIds.Value.Concat(requestedIds).ToHashSet();
            var gifts = Data.FireBaseData.Gifts.Concat(unconfirmedGifts.Value);
            return [.. gifts.Where(IsUnclaimed).DistinctBy(static gift => gift.id)];

            bool IsUnclaimed(Gift gift) => gift is { type: Gift.Coins, id: { } id } && !claimedIds.Contains(id);
        }
    }

    /// <summary>Collects gifts and credits their coins.</summary>
    /// <param name="onResponse">
    /// Called with the number of coins, or null if the service didn't respond. The node that called this method may no longer exist by then.
    /// </param>
    public void Claim(IReadOnlyList<Gift> gifts, Action<int?> onResponse)
    {
        // Skips gifts that are already being collected. After a lost response, there can be more gifts than the service accepts in one request: those
        // that are stored here, and the next ones of the inbox. The player can collect the rest afterwards.
        var ids = gifts.Select(static gift => gift.id!).Except(requestedIds).Take(GiftIds.MaxCount).ToArray();
        if (ids.Length == 0) return;
        requestedIds.UnionWith(ids);
        unconfirmedGifts.Value = [.. unconfirmedGifts.Value.Concat(gifts.IntersectBy(ids, static gift => gift.id)).DistinctBy(static gift => gift.id)];
        AppFacade.Instance.GetFireBaseManager.UpdateGifts(ids, taken =>
        {
            requestedIds.ExceptWith(ids);
            if (taken is null)
            {
                onResponse(null);
                return;
            }
            var count = ids.Intersect(taken).Count();
            onResponse(Credit(ids, count));
        });
    }

    /// <summary>Credits the coins for gifts and removes the gifts. Returns the number of coins.</summary>
    /// <param name="count">The number of gifts that the player hasn't already collected on another computer.</param>
    private int Credit(string[] ids, int count)
    {
        var coins = CoinsPerGift * count;
        creditedIds.Value = [.. creditedIds.Value.Concat(ids).TakeLast(MaxStoredIds)];
        unconfirmedGifts.Value = unconfirmedGifts.Value.FindAll(gift => !ids.Contains(gift.id));
        Data.FireBaseData.Gifts.RemoveAll(gift => ids.Contains(gift.id));
        if (coins > 0) Prize.Give(PropStatisticsData.RewardLocation.activity_ranksend, new Prize(PrizeKind.Coins, coins));
        return coins;
    }
}
