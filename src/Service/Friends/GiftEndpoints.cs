namespace Quillet.Service;

/// <summary>Lets friends send each other coins. A gift stays in the receiver's inbox until the receiver's game takes it out.</summary>
internal sealed class GiftEndpoints
{
    private readonly GameService service;
    private readonly PlayerAccounts accounts;

    private GiftEndpoints(GameService service, PlayerAccounts accounts)
    {
        this.service = service;
        this.accounts = accounts;
    }

    public static void AddTo(GameService service, PlayerAccounts accounts)
    {
        var endpoints = new GiftEndpoints(service, accounts);
        service.AddEndpoint("POST", FriendPaths.TakeGifts,
            request => endpoints.Take(accounts.Get(request), service.Players.GetComputerId(request), request.ReadBody<GiftIds>()));
        service.AddEndpointWithTestPath("POST", "/sendGift",
            request => endpoints.Send(accounts.Get(request), request.ReadBody<SendGiftRequest>()));
    }

    private EmptyResponse Send(PlayerAccount player, SendGiftRequest request)
    {
        var receiverId = ServiceRequest.ValidateId(request.To);
        var isTest = receiverId == player.Id && service.IsInProcess;
        if (isTest) return SendTestGift(player, ServiceRequest.ValidateId(request.From));
        if (!player.IsFriend(receiverId)) throw new BadRequestException("The receiver isn't a friend", nameof(GiftStatus.NotFriends));
        if (GiftInbox.Count(service.Documents, receiverId) >= accounts.Plan.MaxInboxSize)
            throw new BadRequestException("The receiver's inbox is full", nameof(GiftStatus.InboxFull));
        // Count and store the gift in one transaction. If storing fails, the gift doesn't count towards today's limit.
        return service.Documents.RunInTransaction(documents =>
        {
            accounts.Update(documents, player.Id, account => CountSentGift(account, receiverId));
            var isRealPlayer = ComputerFriend.FindNumber(receiverId) is null;
            if (isRealPlayer) AddNewGift(documents, receiverId, player.CreateFriendItem());
            return new EmptyResponse();
        });
    }

    /// <exception cref="BadRequestException">The player has already sent the receiver as many gifts as are allowed per day.</exception>
    private PlayerAccount CountSentGift(PlayerAccount account, string receiverId)
    {
        var sentToday = account.SentGiftCounts.GetValueOrDefault(receiverId);
        var hasTooManyReceivers = sentToday == 0 && account.SentGiftCounts.Count >= PlayerAccount.MaxGiftReceivers;
        if (sentToday >= accounts.Plan.MaxGiftsPerDay || hasTooManyReceivers)
            throw new BadRequestException("The receiver got today's maximum already", nameof(GiftStatus.EnoughToday));
        account.SentGiftCounts[receiverId] = sentToday + 1;
        return account;
    }

    /// <summary>Lets testers send a gift to themselves. A friend or another player from the map is shown as the sender.</summary>
    private EmptyResponse SendTestGift(PlayerAccount player, string senderId)
    {
        var sender = accounts.FindFriend(player, senderId) ?? accounts.GetNearbyPlayers(player).FirstOrDefault(nearby => nearby.id == senderId);
        AddNewGift(service.Documents, player.Id, sender ?? player.CreateFriendItem());
        return new();
    }

    /// <summary>
    /// Deletes gifts from the inbox. Returns those that this computer may give to the player, because no other computer of the player has taken them.
    /// </summary>
    private GiftIds Take(PlayerAccount player, string computerId, GiftIds request)
    {
        var ids = (request.Ids ?? []).Select(ServiceRequest.ValidateId).Distinct().ToArray();
        if (ids.Length > GiftIds.MaxCount) throw new BadRequestException("There are too many ids");
        return service.Documents.RunInTransaction(documents =>
        {
            // Claim the gifts first. This locks the list of claims, so that the player's other computers can't remove the same gifts at the same time.
            var ownIds = RewardEndpoints.ClaimAll(documents, player.Id, computerId, RewardEndpoints.GiftKind, ids);
            foreach (var id in ids) GiftInbox.Remove(documents, player.Id, id);
            return new GiftIds(ownIds);
        });
    }

    private void AddNewGift(DocumentStore documents, string receiverId, FBFriendItem sender)
    {
        var now = service.Now.UtcDateTime;
        GiftInbox.Add(documents, receiverId, sender, $"{ServiceDay.GetNumber(now)}-{Guid.NewGuid():N}", now);
    }
}
