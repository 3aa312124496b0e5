namespace Quillet.Service;

/// <summary>Stores the gifts that players have received but not taken yet.</summary>
internal static class GiftInbox
{
    /// <summary>The maximum number of days for which a player receives gifts from computer players after a long absence.</summary>
    private const int MaxDaysOfGifts = 7;

    /// <summary>
    /// Returns the oldest gifts, as many as a game can take out with one request. An inbox can contain more, because merged accounts and gifts from
    /// computer players have no limit.
    /// </summary>
    public static IEnumerable<Gift> GetOldest(DocumentStore documents, string playerId) =>
        documents.GetFirstByPrefix<Gift>(KeyPrefix(playerId), GiftIds.MaxCount).Select(static document => document.Value);

    public static int Count(DocumentStore documents, string playerId) =>
        documents.Count(KeyPrefix(playerId), KeyPrefix(playerId) + char.MaxValue);

    /// <summary>Adds a gift of coins.</summary>
    /// <param name="sender">The friend who is shown as the sender.</param>
    /// <param name="id">The id of the gift. A gift with the same id is replaced.</param>
    public static void Add(DocumentStore documents, string receiverId, FBFriendItem sender, string id, DateTime time) =>
        documents.Set(KeyPrefix(receiverId) + id, new Gift
        {
            id = id,
            title = "gift",
            type = Gift.Coins,
            des = "normal",
            count = "1",
            time = $"{new DateTimeOffset(time).ToUnixTimeSeconds()}",
            fromfbid = sender.id,
            fromfbName = sender.name,
            fromfbPhotoUrl = sender.photoUrl,
        });

    /// <summary>
    /// Removes a gift. Uses a range that contains only this gift, because <see cref="DocumentStore.Delete"/> would lock its key until the transaction ends.
    /// PostgreSQL runs out of memory for locks if several players remove a thousand gifts each.
    /// </summary>
    public static void Remove(DocumentStore documents, string playerId, string giftId)
    {
        var key = KeyPrefix(playerId) + giftId;
        documents.DeleteRange(key, key + ' ');
    }

    /// <summary>Moves all gifts from one player's inbox to that of another player.</summary>
    public static void MoveAll(DocumentStore documents, string fromId, string toId)
    {
        foreach (var (key, gift) in documents.GetByPrefix<Gift>(KeyPrefix(fromId)))
        {
            documents.Set(KeyPrefix(toId) + gift.id, gift);
            documents.Delete(key);
        }
    }

    /// <summary>Adds the gifts from computer players for all days since the player last used the service.</summary>
    public static void AddComputerGifts(DocumentStore documents, ComputerFriendPlan plan, PlayerAccount account, int lastDay)
    {
        var firstDay = Math.Max(lastDay + 1, account.Day - MaxDaysOfGifts + 1);
        for (var day = firstDay; day <= account.Day; day++)
        {
            var time = DateTime.UnixEpoch.AddDays(day);
            foreach (var number in plan.GetGiftSenders(account, day))
            {
                var sender = plan.CreateFriendItem(account, number, time, ComputerFriend.GetId(number));
                Add(documents, account.Id, sender, $"{day}-{sender.id}", time);
            }
        }
    }

    private static string KeyPrefix(string playerId) => $"gift/{playerId}/";
}
