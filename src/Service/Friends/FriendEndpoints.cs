using System.Security.Cryptography;

namespace Quillet.Service;

/// <summary>
/// Players who have signed in, and their friends. A friend is who has entered the other's code, or somebody made up who was invited.
/// Who asks is known by their secret alone: ids that a call names only say whom it is about.
/// </summary>
internal sealed class FriendEndpoints
{
    private const string CodeLetters = "ABCDEFGHJKLMNPQRSTUVWXYZ23456789";
    private const int CodeLength = 12;

    private readonly GameService service;
    private readonly Func<NeighbourPlan> plan;

    private FriendEndpoints(GameService service)
    {
        this.service = service;
        plan = service.Made(() => NeighbourPlan.Read(service), NeighbourPlan.Source, NeighbourPlan.NameSource, NeighbourPlan.WorldSource);
    }

    private Documents Documents => service.Documents;
    private DateTime Now => service.Now.UtcDateTime;

    public static FriendEndpoints AddTo(GameService service)
    {
        var friends = new FriendEndpoints(service);
        service.Add("POST", FriendPaths.SignIn, call => Answer.Json(friends.SignIn(call, call.Json<SignIn>())));
        service.Add("POST", FriendPaths.Me, call => Answer.Json(Profile(friends.Asker(call))));
        service.Add("POST", FriendPaths.All, call => Answer.Json(friends.All(friends.Asker(call))));
        service.Add("POST", FriendPaths.Invitable, call => Answer.Json(friends.Invitable(friends.Asker(call))));
        service.Add("POST", FriendPaths.Invite, call => Answer.Json(friends.Invite(friends.Asker(call), call.Json<Invitation>())));
        service.Add("POST", FriendPaths.Meet, call => Answer.Json(friends.Meet(friends.Asker(call), call.Json<Meeting>())));
        service.Add("POST", FriendPaths.End, call => Answer.Json(friends.End(friends.Asker(call), call.Json<Parting>())));
        GiftEndpoints.AddTo(service, friends);
        RecordEndpoints.AddTo(service, friends);
        return friends;
    }

    public NeighbourPlan Plan => plan();

    /// <summary>Who asks, as of today.</summary>
    /// <exception cref="BadCallException">The player hasn't signed in.</exception>
    public Person Asker(Call call)
    {
        if (Documents.Get<Person>(Person.Key(service.Players.GetPlayerId(call))) is not { } known)
        {
            service.Players.ThrowIfSignedOut(call);
            throw new BadCallException("Who asks hasn't signed in");
        }
        if (known.Day == NeighbourPlan.Day(Now)) return known;
        try { return Change(known, static person => person); }
        // On a full disk friends can still be looked at.
        catch (NoRoomException) { return Plan.Wake(known, Now); }
    }

    /// <summary>Changes what is known of a player, who wakes to a new day first.</summary>
    public Person Change(Person who, Func<Person, Person> change) => Documents.RunInTransaction(documents => Change(documents, who.Id, change));

    /// <summary>The records of friends. One whose record can't be read has an id alone.</summary>
    public People All(Person me) => new([.. me.Friends.Keys.Where(me.IsFriend).Select(id => Find(me, id) ?? new FBFriendItem { id = id, name = "" })]);

    /// <summary>A friend's record, or the player's own; none for anybody else.</summary>
    public FBFriendItem? Find(Person me, string id)
    {
        if (id == me.Id) return me.Record();
        if (!me.IsFriend(id)) return null;
        return Neighbour.Number(id) is { } number ? Plan.Record(me, number, Now, id) : Documents.Get<Person>(Person.Key(id))?.Record();
    }

    /// <summary>Those who stand near the player without being invited.</summary>
    public IEnumerable<FBFriendItem> Near(Person me) => Waiting(me, Plan.Near, static (person, id) => !person.IsFriend(id));

    private People Invitable(Person me) => new([.. Waiting(me, Plan.Leads.Length, static (person, id) => !person.Friends.ContainsKey(id))]);

    private IEnumerable<FBFriendItem> Waiting(Person me, int count, Func<Person, string, bool> waits) =>
        Enumerable.Range(0, count).Where(number => waits(me, Neighbour.Id(number))).Select(number => Plan.Record(me, number, Now, Neighbour.LongId(number)));

    private Profile SignIn(Call call, SignIn asked)
    {
        var (id, computer) = (service.Players.GetPlayerId(call), service.Players.GetComputerId(call));
        var (name, picture) = (Look.Name(asked.Name), Look.Picture(Look.Number(asked.Picture) ?? 0));
        if (name == "") throw new BadCallException("Nobody is nameless");
        return Profile(Documents.RunInTransaction(documents =>
        {
            if (documents.Get<Person>(Person.Key(id)) is not null) return Change(documents, id, person => person with { Name = name, Picture = picture });
            var person = new Person(id, name, picture, RandomNumberGenerator.GetString(CodeLetters, CodeLength))
            {
                Level = Math.Clamp(asked.Level, 1, Plan.Levels) - 1,
            };
            documents.Set(CodeKey(person.Code), new CodeOwner(id));
            documents.Set(Person.Key(id), person);
            Players.SignIn(documents, computer, id);
            return Change(documents, id, static person => person);
        }));
    }

    public static Profile Profile(Person me) => new(me.Id, me.Name, me.Picture, me.Code);

    /// <summary>Those who are made up become friends on the next day.</summary>
    private Invited Invite(Person me, Invitation asked)
    {
        var ids = (asked.Ids ?? []).Select(Neighbour.Number).OfType<int>().Where(number => number < Plan.Leads.Length)
            .Select(Neighbour.Id).Distinct().ToArray();
        var isFull = false;
        Change(me, person =>
        {
            isFull = person.Friends.Count >= Person.MostFriends;
            ids = [.. ids.Where(id => !person.Friends.ContainsKey(id)).Take(Person.MostFriends - person.Friends.Count)];
            foreach (var id in ids)
            {
                person.Friends[id] = person.Day + 1;
                person.Invited.Add(id);
            }
            return person;
        });
        return new(string.Join(",", ids), isFull);
    }

    /// <summary>Whose code was entered becomes a friend, and has invited the other one.</summary>
    private MeetingResult Meet(Person me, Meeting asked)
    {
        var code = string.Concat((asked.Code ?? "").Where(char.IsAsciiLetterOrDigit)).ToUpperInvariant();
        if (code.Length != CodeLength || Documents.Get<CodeOwner>(CodeKey(code))?.Id is not { } id) return new(Met.NoSuchCode);
        if (id == me.Id) return new(Met.OwnCode);
        return Documents.RunInTransaction(documents =>
        {
            var (mine, other) = (documents.Get<Person>(Person.Key(me.Id))!, documents.Get<Person>(Person.Key(id))!);
            if (mine.Friends.ContainsKey(id)) return new(Met.AlreadyFriends, other.Name);
            if (Math.Max(mine.Friends.Count, other.Friends.Count) >= Person.MostFriends) return new(Met.TooManyFriends);
            mine.Friends[id] = other.Friends[me.Id] = 0;
            other.Invited.Add(me.Id);
            documents.Set(Person.Key(me.Id), mine);
            documents.Set(Person.Key(id), other);
            return new MeetingResult(Met.Friends, other.Name);
        });
    }

    /// <summary>Either can end it, for both.</summary>
    private Done End(Person me, Parting asked)
    {
        var id = Call.Id(asked.Id);
        return Documents.RunInTransaction(documents =>
        {
            Leave(documents, me.Id, id);
            Leave(documents, id, me.Id);
            return new Done();
        });
    }

    /// <summary>
    /// A player turns out to be another one, too, whom no words let in again:
    /// what friends they made there, and what waits from them, comes along.
    /// </summary>
    public static void Unite(Documents documents, Person other, Person me)
    {
        foreach (var id in other.Friends.Keys.Where(id => id != me.Id && Neighbour.Number(id) is null))
        {
            if (documents.Get<Person>(Person.Key(id)) is not { } friend) continue;
            if (friend.Friends.Remove(other.Id)) friend.Friends.TryAdd(me.Id, 0);
            if (friend.Invited.Remove(other.Id)) friend.Invited.Add(me.Id);
            me.Friends.TryAdd(id, 0);
            if (other.Invited.Contains(id)) me.Invited.Add(id);
            documents.Set(Person.Key(id), friend);
        }
        me.Friends.Remove(other.Id);
        me.Invited.Remove(other.Id);
        documents.Set(Person.Key(me.Id), me);
        documents.Set(CodeKey(other.Code), new CodeOwner(me.Id));
        documents.Delete(Person.Key(other.Id));
        GiftEndpoints.Move(documents, other.Id, me.Id);
    }

    private static void Leave(Documents documents, string who, string friend)
    {
        if (documents.Get<Person>(Person.Key(who)) is not { } person || !person.Friends.Remove(friend)) return;
        person.Invited.Remove(friend);
        documents.Set(Person.Key(who), person);
    }

    /// <summary>The same together with other changes.</summary>
    public Person Change(Documents documents, string id, Func<Person, Person> change)
    {
        var known = documents.Get<Person>(Person.Key(id))!;
        var person = Plan.Wake(known, Now);
        if (person != known) GiftEndpoints.BringGifts(documents, Plan, person, known.Day);
        person = change(person);
        documents.Set(Person.Key(id), person);
        return person;
    }

    private static string CodeKey(string code) => $"code/{code}";

    private sealed record CodeOwner(string Id);
}
