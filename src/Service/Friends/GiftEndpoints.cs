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
            call => Answer.Json(gifts.Take(friends.Asker(call), service.Players.GetComputerId(call), call.Json<TakenGifts>())));
        // Test builds have an address of their own, and the same answers.
        foreach (var build in new[] { "", "Test" })
            service.Add("POST", "/sendGift" + build, call => Answer.Json(gifts.Send(friends.Asker(call), call.Json<GiftSending>())));
    }

    public static IEnumerable<Gift> Waiting(Documents documents, string id) => documents.All<Gift>(Folder(id)).Select(static gift => gift.Value);

    public static void Move(Documents documents, string from, string to)
    {
        foreach (var (key, gift) in documents.All<Gift>(Folder(from)))
        {
            documents.Set(Folder(to) + gift.id, gift);
            documents.Delete(key);
        }
    }

    /// <summary>What the invited ones have sent since the player was here last.</summary>
    public static void BringGifts(Documents documents, NeighbourPlan plan, Person person, int last)
    {
        for (var day = Math.Max(last + 1, person.Day - LongestAway + 1); day <= person.Day; day++)
            foreach (var number in plan.Givers(person, day))
            {
                var giver = plan.Record(person, number, DateTime.UnixEpoch.AddDays(day), Neighbour.Id(number));
                Put(documents, person.Id, giver, $"{day}-{giver.id}", DateTime.UnixEpoch.AddDays(day));
            }
    }

    /// <summary>The sender is who asks, whoever the question names.</summary>
    private Done Send(Person me, GiftSending gift)
    {
        var to = Call.Id(gift.To);
        // A tester sends gifts to the own inbox, as if from a friend.
        if (to == me.Id && service.IsAlone)
        {
            var giver = friends.Find(me, Call.Id(gift.From)) ?? friends.Near(me).FirstOrDefault(one => one.id == gift.From) ?? me.Record();
            return Put(service.Documents, giver);
        }
        if (!me.IsFriend(to)) throw new BadCallException("Gifts are for friends", nameof(GiftCode.NotFriends));
        if (service.Documents.Count(Folder(to), Folder(to) + char.MaxValue) >= friends.Plan.MostGifts)
            throw new BadCallException("This inbox is full", nameof(GiftCode.InboxFull));
        // It counts when it has arrived.
        return service.Documents.RunInTransaction(documents =>
        {
            friends.Change(documents, me.Id, person =>
            {
                var sent = person.Sent.GetValueOrDefault(to);
                if (sent >= friends.Plan.GiftsADay) throw new BadCallException("This friend got enough for today", nameof(GiftCode.EnoughToday));
                person.Sent[to] = sent + 1;
                return person;
            });
            return Neighbour.Number(to) is null ? Put(documents, me.Record()) : new();
        });

        Done Put(Documents documents, FBFriendItem from)
        {
            GiftEndpoints.Put(documents, to, from, $"{NeighbourPlan.Day(service.Now.UtcDateTime)}-{Guid.NewGuid():N}", service.Now.UtcDateTime);
            return new();
        }
    }

    /// <summary>What came meanwhile stays. Answers with those that another computer of the player hasn't taken before.</summary>
    private TakenGifts Take(Person me, string computer, TakenGifts taken)
    {
        var ids = (taken.Ids ?? []).Select(Call.Id).Distinct().ToArray();
        if (ids.Length > Winnings.Most) throw new BadCallException("Nobody has so many gifts");
        return service.Documents.RunInTransaction(documents =>
        {
            foreach (var id in ids) documents.Delete(Folder(me.Id) + id);
            return new TakenGifts(Winnings.For(documents, me.Id, computer, Winnings.Gift, ids));
        });
    }

    private static void Put(Documents documents, string to, FBFriendItem from, string id, DateTime time) => documents.Set(Folder(to) + id, new Gift
    {
        id = id, title = "gift", type = Gift.Coins, des = "normal", count = "1", time = $"{new DateTimeOffset(time).ToUnixTimeSeconds()}",
        fromfbid = from.id, fromfbName = from.name, fromfbPhotoUrl = from.photoUrl,
    });

    private static string Folder(string id) => $"gift/{id}/";
}
