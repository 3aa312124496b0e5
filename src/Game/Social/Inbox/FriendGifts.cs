using System.Globalization;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// The way of friends' gifts from the service into the purse. A gift pays in the frame in which the service has said that it was taken
/// out, once, by its id; until then it is kept here too, and after a failure it lies in the inbox again.
/// </summary>
public sealed class FriendGifts
{
    /// <summary>Far more than can still come back in a late answer.</summary>
    private const int Remembered = 1500;

    private readonly ObjectPrefData<List<Gift>> begun = new(PrefKeys.GiftsBeingCollected, []);
    private readonly ObjectPrefData<List<string>> paid = new(PrefKeys.GiftsPaid, []);
    private readonly HashSet<string> asking = [];

    /// <summary>What each is worth.</summary>
    public static int CoinsPerGift => int.TryParse(Data.SourceData?.FileInit?.FaceBookSendCoin, CultureInfo.InvariantCulture, out var coins) ? Math.Max(coins, 1) : 5;

    /// <summary>Those that wait for the player, the oldest first.</summary>
    public List<Gift> Uncollected
    {
        get
        {
            var gone = paid.Value.Concat(asking).ToHashSet();
            return [.. Data.FireBaseData.Gifts.Concat(begun.Value).Where(gift => gift is { type: Gift.Coins, id: { } id } && gone.Add(id))];
        }
    }

    /// <param name="answered">Gets the coins that they brought; none if the service didn't answer. It can come after whoever asked has gone.</param>
    public void Collect(IReadOnlyList<Gift> gifts, Action<int?> answered)
    {
        var ids = gifts.Select(static gift => gift.id!).Where(asking.Add).ToArray();
        if (ids.Length == 0) return;
        begun.Value = [.. begun.Value.Concat(gifts).DistinctBy(static gift => gift.id)];
        AppFacade.Instance.GetFireBaseManager.UpdateGifts(ids, taken =>
        {
            asking.ExceptWith(ids);
            answered(taken is null ? null : Pay(ids, ids.Intersect(taken).Count()));
        });
    }

    /// <param name="count">How many of them weren't taken on another computer.</param>
    private int Pay(string[] ids, int count)
    {
        var coins = CoinsPerGift * count;
        paid.Value = [.. paid.Value.Concat(ids).TakeLast(Remembered)];
        begun.Value = begun.Value.FindAll(gift => !ids.Contains(gift.id));
        Data.FireBaseData.Gifts.RemoveAll(gift => ids.Contains(gift.id));
        if (coins > 0) Prize.Give(PropStatisticsData.RewardLocation.activity_ranksend, new Prize(PrizeKind.Coins, coins));
        return coins;
    }
}
