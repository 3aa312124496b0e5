namespace Quillet.Service;

/// <summary>Friends send each other coins. Each gift lies in the friend's inbox until it is taken out by its id.</summary>
internal sealed class GiftEndpoints
{
    /// <summary>Who was away for longer finds no more than those of so many days.</summary>
    private const int LongestAway = 7;

    private readonly GameService service;
    private readonly FriendEndpoints friends;

    private GiftEndpoints(GameService service, FriendEndpoints friends) => (this.service, this.friends) = (service, friends);

    public static void AddTo(GameService service, FriendEndpoints friends)
    {
        var gifts = new GiftEndpoints(service, friends);
        service.Add("POST", FriendPaths.TakeGifts,
            call => ServiceResponse.Json(gifts.Take(friends.GetAccount(call), service.Players.GetComputerId(call), call.ReadBody<GiftIds>())));
        // Test builds have an address of their own, and the same answers.
        foreach (var build in new[] { "", "Test" })
            service.Add("POST", "/sendGift" + build, call => ServiceResponse.Json(gifts.Send(friends.GetAccount(call), call.ReadBody<SendGiftRequest>())));
    }

    public static IEnumerable<Gift> GetInbox(DocumentStore documents, string id) => documents.GetByPrefix<Gift>(Folder(id)).Select(static gift => gift.Value);

    public static void Move(DocumentStore documents, string from, string to)
    {
        foreach (var (key, gift) in documents.GetByPrefix<Gift>(Folder(from)))
        {
            documents.Set(Folder(to) + gift.id, gift);
            documents.Delete(key);
        }
    }

    /// <summary>What the invited ones have sent since the player was here last.</summary>
    public static void BringGifts(DocumentStore documents, ComputerFriendPlan plan, PlayerAccount person, int last)
    {
        for (var day = Math.Max(last + 1, person.Day - LongestAway + 1); day <= person.Day; day++)
            foreach (var number in plan.GetGiftSenders(person, day))
            {
                var giver = plan.CreateFriendItem(person, number, DateTime.UnixEpoch.AddDays(day), ComputerFriend.Id(number));
                Put(documents, person.Id, giver, $"{day}-{giver.id}", DateTime.UnixEpoch.AddDays(day));
            }
    }

    /// <summary>The sender is who asks, whoever the question names.</summary>
    private EmptyResponse Send(PlayerAccount me, SendGiftRequest gift)
    {
        var to = ServiceRequest.ValidateId(gift.To);
        // A tester sends gifts to the own inbox, as if from a friend.
        if (to == me.Id && service.IsInProcess)
        {
            var giver = friends.Find(me, ServiceRequest.ValidateId(gift.From)) ?? friends.GetNearbyPlayers(me).FirstOrDefault(one => one.id == gift.From) ?? me.CreateFriendItem();
            return Put(service.Documents, giver);
        }
        if (!me.IsFriend(to)) throw new BadRequestException("Gifts are for friends", nameof(GiftStatus.NotFriends));
        if (service.Documents.Count(Folder(to), Folder(to) + char.MaxValue) >= friends.Plan.MostGifts)
            throw new BadRequestException("This inbox is full", nameof(GiftStatus.InboxFull));
        // It counts when it has arrived.
        return service.Documents.RunInTransaction(documents =>
        {
            friends.Change(documents, me.Id, person =>
            {
                var sent = person.Sent.GetValueOrDefault(to);
                if (sent >= friends.Plan.GiftsADay) throw new BadRequestException("This friend got enough for today", nameof(GiftStatus.EnoughToday));
                person.Sent[to] = sent + 1;
                return person;
            });
            return ComputerFriend.FindNumber(to) is null ? Put(documents, me.CreateFriendItem()) : new();
        });

        EmptyResponse Put(DocumentStore documents, FBFriendItem from)
        {
            GiftEndpoints.Put(documents, to, from, $"{ComputerFriendPlan.GetDayNumber(service.Now.UtcDateTime)}-{Guid.NewGuid():N}", service.Now.UtcDateTime);
            return new();
        }
    }

    /// <summary>What came meanwhile stays. Answers with those that another computer of the player hasn't taken before.</summary>
    private GiftIds Take(PlayerAccount me, string computer, GiftIds taken)
    {
        var ids = (taken.Ids ?? []).Select(ServiceRequest.ValidateId).Distinct().ToArray();
        if (ids.Length > RewardEndpoints.MaxClaims) throw new BadRequestException("Nobody has so many gifts");
        return service.Documents.RunInTransaction(documents =>
        {
            foreach (var id in ids) documents.Delete(Folder(me.Id) + id);
            return new GiftIds(RewardEndpoints.ClaimAll(documents, me.Id, computer, RewardEndpoints.Gift, ids));
        });
    }

    private static void Put(DocumentStore documents, string to, FBFriendItem from, string id, DateTime time) => documents.Set(Folder(to) + id, new Gift
    {
        id = id, title = "gift", type = Gift.Coins, des = "normal", count = "1", time = $"{new DateTimeOffset(time).ToUnixTimeSeconds()}",
        fromfbid = from.id, fromfbName = from.name, fromfbPhotoUrl = from.photoUrl,
    });

    private static string Folder(string id) => $"gift/{id}/";
}
