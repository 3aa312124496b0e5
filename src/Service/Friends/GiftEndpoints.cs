namespace Quillet.Service;

/// <summary>Lets friends send each other coins. A gift stays in the receiver's inbox until the receiver's game takes it out.</summary>
internal sealed class GiftEndpoints
{
    /// <summary>The maximum number of days for which a player receives gifts from computer players after a long absence.</summary>
    private const int MaxDaysOfGifts = 7;

    private readonly GameService service;
    private readonly FriendEndpoints friends;

    private GiftEndpoints(GameService service, FriendEndpoints friends)
    {
        this.service = service;
        this.friends = friends;
    }

    public static void AddTo(GameService service, FriendEndpoints friends)
    {
        var endpoints = new GiftEndpoints(service, friends);
        service.AddEndpoint("POST", FriendPaths.TakeGifts,
            request => endpoints.Take(friends.GetAccount(request), service.Players.GetComputerId(request), request.ReadBody<GiftIds>()));
        service.AddEndpointWithTestPath("POST", "/sendGift",
            request => endpoints.Send(friends.GetAccount(request), request.ReadBody<SendGiftRequest>()));
    }

    public static IEnumerable<Gift> GetInbox(DocumentStore documents, string playerId) =>
        documents.GetByPrefix<Gift>(InboxKeyPrefix(playerId)).Select(static document => document.Value);

    /// <summary>Moves all gifts from one player's inbox to that of another player.</summary>
    public static void MoveInbox(DocumentStore documents, string fromId, string toId)
    {
        foreach (var (key, gift) in documents.GetByPrefix<Gift>(InboxKeyPrefix(fromId)))
        {
            documents.Set(InboxKeyPrefix(toId) + gift.id, gift);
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
                SaveGift(documents, account.Id, sender, $"{day}-{sender.id}", time);
            }
        }
    }

    private EmptyResponse Send(PlayerAccount player, SendGiftRequest request)
    {
        var receiverId = ServiceRequest.ValidateId(request.To);
        var isTest = receiverId == player.Id && service.IsInProcess;
        if (isTest)
        {
            SaveNewGift(service.Documents, receiverId, FindTestSender(player, ServiceRequest.ValidateId(request.From)));
            return new();
        }
        if (!player.IsFriend(receiverId)) throw new BadRequestException("The receiver isn't a friend", nameof(GiftStatus.NotFriends));
        if (service.Documents.Count(InboxKeyPrefix(receiverId), InboxKeyPrefix(receiverId) + char.MaxValue) >= friends.Plan.MaxInboxSize)
            throw new BadRequestException("The receiver's inbox is full", nameof(GiftStatus.InboxFull));
        // Count and store the gift in one transaction. If storing fails, the gift doesn't count towards today's limit.
        return service.Documents.RunInTransaction(documents =>
        {
            friends.UpdateAccount(documents, player.Id, account => CountSentGift(account, receiverId));
            var isRealPlayer = ComputerFriend.FindNumber(receiverId) is null;
            if (isRealPlayer) SaveNewGift(documents, receiverId, player.CreateFriendItem());
            return new EmptyResponse();
        });
    }

    /// <exception cref="BadRequestException">The player has already sent the receiver as many gifts as are allowed per day.</exception>
    private PlayerAccount CountSentGift(PlayerAccount account, string receiverId)
    {
        var sentToday = account.SentGiftCounts.GetValueOrDefault(receiverId);
        if (sentToday >= friends.Plan.MaxGiftsPerDay)
            throw new BadRequestException("The receiver got today's maximum already", nameof(GiftStatus.EnoughToday));
        account.SentGiftCounts[receiverId] = sentToday + 1;
        return account;
    }

    /// <summary>Returns the player who is shown as the sender when testers send a gift to themselves.</summary>
    private FBFriendItem FindTestSender(PlayerAccount player, string senderId) =>
        friends.FindFriend(player, senderId) ?? friends.GetNearbyPlayers(player).FirstOrDefault(nearby => nearby.id == senderId) ?? player.CreateFriendItem();

    /// <summary>
    /// Deletes gifts from the inbox. Returns those that this computer may give to the player, because no other computer of the player has taken them.
    /// </summary>
    private GiftIds Take(PlayerAccount player, string computerId, GiftIds request)
    {
        var ids = (request.Ids ?? []).Select(ServiceRequest.ValidateId).Distinct().ToArray();
        if (ids.Length > RewardEndpoints.MaxClaims) throw new BadRequestException("There are too many ids");
        return service.Documents.RunInTransaction(documents =>
        {
            foreach (var id in ids) documents.Delete(InboxKeyPrefix(player.Id) + id);
            return new GiftIds(RewardEndpoints.ClaimAll(documents, player.Id, computerId, RewardEndpoints.GiftKind, ids));
        });
    }

    private void SaveNewGift(DocumentStore documents, string receiverId, FBFriendItem sender)
    {
        var now = service.Now.UtcDateTime;
        SaveGift(documents, receiverId, sender, $"{ComputerFriendPlan.GetDayNumber(now)}-{Guid.NewGuid():N}", now);
    }

    private static void SaveGift(DocumentStore documents, string receiverId, FBFriendItem sender, string id, DateTime time) =>
        documents.Set(InboxKeyPrefix(receiverId) + id, new Gift
        {
            id = id, title = "gift", type = Gift.Coins, des = "normal", count = "1", time = $"{new DateTimeOffset(time).ToUnixTimeSeconds()}",
            fromfbid = sender.id, fromfbName = sender.name, fromfbPhotoUrl = sender.photoUrl,
        });

    private static string InboxKeyPrefix(string playerId) => $"gift/{playerId}/";
}
