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
    private readonly Func<ComputerFriendPlan> plan;

    private FriendEndpoints(GameService service)
    {
        this.service = service;
        plan = service.CacheUntilChanged(() => ComputerFriendPlan.Read(service), ComputerFriendPlan.FileName, ComputerFriendPlan.NamesFileName, ComputerFriendPlan.WorldsFileName);
    }

    private DocumentStore Documents => service.Documents;
    private DateTime Now => service.Now.UtcDateTime;

    public static FriendEndpoints AddTo(GameService service)
    {
        var friends = new FriendEndpoints(service);
        service.Add("POST", FriendPaths.SignIn, call => ServiceResponse.Json(friends.SignIn(call, call.ReadBody<SignInRequest>())));
        service.Add("POST", FriendPaths.Me, call => ServiceResponse.Json(CreateProfile(friends.GetAccount(call))));
        service.Add("POST", FriendPaths.List, call => ServiceResponse.Json(friends.GetFriends(friends.GetAccount(call))));
        service.Add("POST", FriendPaths.Invitable, call => ServiceResponse.Json(friends.Invitable(friends.GetAccount(call))));
        service.Add("POST", FriendPaths.Invite, call => ServiceResponse.Json(friends.Invite(friends.GetAccount(call), call.ReadBody<InviteRequest>())));
        service.Add("POST", FriendPaths.AddFriend, call => ServiceResponse.Json(friends.Meet(friends.GetAccount(call), call.ReadBody<AddFriendRequest>())));
        service.Add("POST", FriendPaths.RemoveFriend, call => ServiceResponse.Json(friends.End(friends.GetAccount(call), call.ReadBody<RemoveFriendRequest>())));
        GiftEndpoints.AddTo(service, friends);
        RecordEndpoints.AddTo(service, friends);
        return friends;
    }

    public ComputerFriendPlan Plan => plan();

    /// <summary>Who asks, as of today.</summary>
    /// <exception cref="BadRequestException">The player hasn't signed in.</exception>
    public PlayerAccount GetAccount(ServiceRequest call)
    {
        if (Documents.Get<PlayerAccount>(PlayerAccount.Key(service.Players.GetPlayerId(call))) is not { } known)
        {
            service.Players.ThrowIfSignedOut(call);
            throw new BadRequestException("Who asks hasn't signed in");
        }
        if (known.Day == ComputerFriendPlan.GetDayNumber(Now)) return known;
        try { return Change(known, static person => person); }
        // On a full disk friends can still be looked at.
        catch (StorageFullException) { return Plan.StartNewDay(known, Now); }
    }

    /// <summary>Changes what is known of a player, who wakes to a new day first.</summary>
    public PlayerAccount Change(PlayerAccount who, Func<PlayerAccount, PlayerAccount> change) => Documents.RunInTransaction(documents => Change(documents, who.Id, change));

    /// <summary>The records of friends. One whose record can't be read has an id alone.</summary>
    public FriendListResponse GetFriends(PlayerAccount me) => new([.. me.Friends.Keys.Where(me.IsFriend).Select(id => Find(me, id) ?? new FBFriendItem { id = id, name = "" })]);

    /// <summary>A friend's record, or the player's own; none for anybody else.</summary>
    public FBFriendItem? Find(PlayerAccount me, string id)
    {
        if (id == me.Id) return me.CreateFriendItem();
        if (!me.IsFriend(id)) return null;
        return ComputerFriend.FindNumber(id) is { } number ? Plan.CreateFriendItem(me, number, Now, id) : Documents.Get<PlayerAccount>(PlayerAccount.Key(id))?.CreateFriendItem();
    }

    /// <summary>Those who stand near the player without being invited.</summary>
    public IEnumerable<FBFriendItem> GetNearbyPlayers(PlayerAccount me) => Waiting(me, Plan.Near, static (person, id) => !person.IsFriend(id));

    private FriendListResponse Invitable(PlayerAccount me) => new([.. Waiting(me, Plan.Leads.Length, static (person, id) => !person.Friends.ContainsKey(id))]);

    private IEnumerable<FBFriendItem> Waiting(PlayerAccount me, int count, Func<PlayerAccount, string, bool> waits) =>
        Enumerable.Range(0, count).Where(number => waits(me, ComputerFriend.Id(number))).Select(number => Plan.CreateFriendItem(me, number, Now, ComputerFriend.InvitableId(number)));

    private Profile SignIn(ServiceRequest call, SignInRequest asked)
    {
        var (id, computer) = (service.Players.GetPlayerId(call), service.Players.GetComputerId(call));
        var (name, picture) = (PlayerAppearance.CleanName(asked.Name), PlayerAppearance.GetPictureName(PlayerAppearance.FindPictureNumber(asked.Picture) ?? 0));
        if (name == "") throw new BadRequestException("Nobody is nameless");
        return CreateProfile(Documents.RunInTransaction(documents =>
        {
            if (documents.Get<PlayerAccount>(PlayerAccount.Key(id)) is not null) return Change(documents, id, person => person with { Name = name, Picture = picture });
            var person = new PlayerAccount(id, name, picture, RandomNumberGenerator.GetString(CodeLetters, CodeLength))
            {
                Level = Math.Clamp(asked.Level, 1, Plan.Levels) - 1,
            };
            documents.Set(CodeKey(person.Code), new CodeOwner(id));
            documents.Set(PlayerAccount.Key(id), person);
            Players.SignIn(documents, computer, id);
            return Change(documents, id, static person => person);
        }));
    }

    public static Profile CreateProfile(PlayerAccount me) => new(me.Id, me.Name, me.Picture, me.Code);

    /// <summary>Those who are made up become friends on the next day.</summary>
    private InviteResponse Invite(PlayerAccount me, InviteRequest asked)
    {
        var ids = (asked.Ids ?? []).Select(ComputerFriend.FindNumber).OfType<int>().Where(number => number < Plan.Leads.Length)
            .Select(ComputerFriend.Id).Distinct().ToArray();
        var isFull = false;
        Change(me, person =>
        {
            isFull = person.Friends.Count >= PlayerAccount.MaxFriends;
            ids = [.. ids.Where(id => !person.Friends.ContainsKey(id)).Take(PlayerAccount.MaxFriends - person.Friends.Count)];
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
    private AddFriendResponse Meet(PlayerAccount me, AddFriendRequest asked)
    {
        var code = string.Concat((asked.Code ?? "").Where(char.IsAsciiLetterOrDigit)).ToUpperInvariant();
        if (code.Length != CodeLength || Documents.Get<CodeOwner>(CodeKey(code))?.Id is not { } id) return new(AddFriendStatus.NoSuchCode);
        if (id == me.Id) return new(AddFriendStatus.OwnCode);
        return Documents.RunInTransaction(documents =>
        {
            var (mine, other) = (documents.Get<PlayerAccount>(PlayerAccount.Key(me.Id))!, documents.Get<PlayerAccount>(PlayerAccount.Key(id))!);
            if (mine.Friends.ContainsKey(id)) return new(AddFriendStatus.AlreadyFriends, other.Name);
            if (Math.Max(mine.Friends.Count, other.Friends.Count) >= PlayerAccount.MaxFriends) return new(AddFriendStatus.TooManyFriends);
            mine.Friends[id] = other.Friends[me.Id] = 0;
            other.Invited.Add(me.Id);
            documents.Set(PlayerAccount.Key(me.Id), mine);
            documents.Set(PlayerAccount.Key(id), other);
            return new AddFriendResponse(AddFriendStatus.Friends, other.Name);
        });
    }

    /// <summary>Either can end it, for both.</summary>
    private EmptyResponse End(PlayerAccount me, RemoveFriendRequest asked)
    {
        var id = ServiceRequest.ValidateId(asked.Id);
        return Documents.RunInTransaction(documents =>
        {
            Leave(documents, me.Id, id);
            Leave(documents, id, me.Id);
            return new EmptyResponse();
        });
    }

    /// <summary>
    /// A player turns out to be another one, too, whom no words let in again:
    /// what friends they made there, and what waits from them, comes along.
    /// </summary>
    public static void MergePlayers(DocumentStore documents, PlayerAccount other, PlayerAccount me)
    {
        foreach (var id in other.Friends.Keys.Where(id => id != me.Id && ComputerFriend.FindNumber(id) is null))
        {
            if (documents.Get<PlayerAccount>(PlayerAccount.Key(id)) is not { } friend) continue;
            if (friend.Friends.Remove(other.Id)) friend.Friends.TryAdd(me.Id, 0);
            if (friend.Invited.Remove(other.Id)) friend.Invited.Add(me.Id);
            me.Friends.TryAdd(id, 0);
            if (other.Invited.Contains(id)) me.Invited.Add(id);
            documents.Set(PlayerAccount.Key(id), friend);
        }
        me.Friends.Remove(other.Id);
        me.Invited.Remove(other.Id);
        documents.Set(PlayerAccount.Key(me.Id), me);
        documents.Set(CodeKey(other.Code), new CodeOwner(me.Id));
        documents.Delete(PlayerAccount.Key(other.Id));
        GiftEndpoints.Move(documents, other.Id, me.Id);
    }

    private static void Leave(DocumentStore documents, string who, string friend)
    {
        if (documents.Get<PlayerAccount>(PlayerAccount.Key(who)) is not { } person || !person.Friends.Remove(friend)) return;
        person.Invited.Remove(friend);
        documents.Set(PlayerAccount.Key(who), person);
    }

    /// <summary>The same together with other changes.</summary>
    public PlayerAccount Change(DocumentStore documents, string id, Func<PlayerAccount, PlayerAccount> change)
    {
        var known = documents.Get<PlayerAccount>(PlayerAccount.Key(id))!;
        var person = Plan.StartNewDay(known, Now);
        if (person != known) GiftEndpoints.BringGifts(documents, Plan, person, known.Day);
        person = change(person);
        documents.Set(PlayerAccount.Key(id), person);
        return person;
    }

    private static string CodeKey(string code) => $"code/{code}";

    private sealed record CodeOwner(string Id);
}
