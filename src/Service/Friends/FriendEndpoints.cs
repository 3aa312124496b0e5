using System.Security.Cryptography;

namespace Quillet.Service;

/// <summary>
/// Players who have signed in, and their friends. Two players become friends when one enters the other's friend code; computer players can
/// be invited. The player who sends a request is identified by the secret alone. Ids in the body only say whom the request is about.
/// </summary>
internal sealed class FriendEndpoints
{
    /// <summary>Without letters and digits that are easily confused.</summary>
    private const string CodeLetters = "ABCDEFGHJKLMNPQRSTUVWXYZ23456789";

    private const int CodeLength = 12;

    private readonly GameService service;
    private readonly Func<ComputerFriendPlan> getPlan;

    private FriendEndpoints(GameService service)
    {
        this.service = service;
        getPlan = service.CacheUntilChanged(
            () => ComputerFriendPlan.Read(service), ComputerFriendPlan.FileName, ComputerFriendPlan.NamesFileName, ComputerFriendPlan.WorldsFileName);
    }

    private DocumentStore Documents => service.Documents;
    private DateTime Now => service.Now.UtcDateTime;

    public static FriendEndpoints AddTo(GameService service)
    {
        var friends = new FriendEndpoints(service);
        service.AddEndpoint("POST", FriendPaths.SignIn, call => ServiceResponse.Json(friends.SignIn(call, call.ReadBody<SignInRequest>())));
        service.AddEndpoint("POST", FriendPaths.Me, call => ServiceResponse.Json(CreateProfile(friends.GetAccount(call))));
        service.AddEndpoint("POST", FriendPaths.List, call => ServiceResponse.Json(friends.GetFriends(friends.GetAccount(call))));
        service.AddEndpoint("POST", FriendPaths.Invitable, call => ServiceResponse.Json(friends.GetInvitablePlayers(friends.GetAccount(call))));
        service.AddEndpoint("POST", FriendPaths.Invite, call => ServiceResponse.Json(friends.Invite(friends.GetAccount(call), call.ReadBody<InviteRequest>())));
        service.AddEndpoint("POST", FriendPaths.AddFriend,
            call => ServiceResponse.Json(friends.AddFriend(friends.GetAccount(call), call.ReadBody<AddFriendRequest>())));
        service.AddEndpoint("POST", FriendPaths.RemoveFriend,
            call => ServiceResponse.Json(friends.RemoveFriend(friends.GetAccount(call), call.ReadBody<RemoveFriendRequest>())));
        GiftEndpoints.AddTo(service, friends);
        RecordEndpoints.AddTo(service, friends);
        return friends;
    }

    public ComputerFriendPlan Plan => getPlan();

    /// <summary>Returns the account of the player who sends the request, as of today.</summary>
    /// <exception cref="BadRequestException">The player hasn't signed in.</exception>
    public PlayerAccount GetAccount(ServiceRequest call)
    {
        if (Documents.Get<PlayerAccount>(PlayerAccount.Key(service.Players.GetPlayerId(call))) is not { } account)
        {
            service.Players.ThrowIfSignedOut(call);
            throw new BadRequestException("The player hasn't signed in");
        }
        if (account.Day == ComputerFriendPlan.GetDayNumber(Now)) return account;
        try { return UpdateAccount(account, static today => today); }
        // On a full disk, requests that only read still work.
        catch (StorageFullException) { return Plan.StartNewDay(account, Now); }
    }

    /// <summary>Changes the stored account. If this is the first change of the day, the new day is started before.</summary>
    public PlayerAccount UpdateAccount(PlayerAccount account, Func<PlayerAccount, PlayerAccount> change) =>
        Documents.RunInTransaction(documents => UpdateAccount(documents, account.Id, change));

    /// <summary>Returns the records of all friends. If a friend's account is missing, the record only has the id.</summary>
    public FriendListResponse GetFriends(PlayerAccount me) =>
        new([.. me.Friends.Keys.Where(me.IsFriend).Select(id => FindFriend(me, id) ?? new FBFriendItem { id = id, name = "" })]);

    /// <summary>Returns the record of a friend or of the player; null for anybody else.</summary>
    public FBFriendItem? FindFriend(PlayerAccount me, string id)
    {
        if (id == me.Id) return me.CreateFriendItem();
        if (!me.IsFriend(id)) return null;
        return ComputerFriend.FindNumber(id) is { } number
            ? Plan.CreateFriendItem(me, number, Now, id)
            : Documents.Get<PlayerAccount>(PlayerAccount.Key(id))?.CreateFriendItem();
    }

    /// <summary>Returns the computer players who appear on the player's map without being friends.</summary>
    public IEnumerable<FBFriendItem> GetNearbyPlayers(PlayerAccount me) =>
        CreateInvitableItems(me, Enumerable.Range(0, Plan.Near).Where(number => !me.IsFriend(ComputerFriend.GetId(number))));

    /// <summary>Returns the computer players who are neither friends nor invited.</summary>
    private FriendListResponse GetInvitablePlayers(PlayerAccount me) =>
        new([.. CreateInvitableItems(me, Enumerable.Range(0, Plan.Leads.Length).Where(number => !me.Friends.ContainsKey(ComputerFriend.GetId(number))))]);

    private IEnumerable<FBFriendItem> CreateInvitableItems(PlayerAccount me, IEnumerable<int> numbers) =>
        numbers.Select(number => Plan.CreateFriendItem(me, number, Now, ComputerFriend.GetInvitableId(number)));

    /// <summary>Creates the player's account, or changes its name and picture.</summary>
    private Profile SignIn(ServiceRequest call, SignInRequest request)
    {
        var playerId = service.Players.GetPlayerId(call);
        var computerId = service.Players.GetComputerId(call);
        var name = PlayerAppearance.CleanName(request.Name);
        var picture = PlayerAppearance.GetPictureName(PlayerAppearance.FindPictureNumber(request.Picture) ?? 0);
        if (name == "") throw new BadRequestException("The name is empty");
        return CreateProfile(Documents.RunInTransaction(documents =>
        {
            if (documents.Get<PlayerAccount>(PlayerAccount.Key(playerId)) is not null)
                return UpdateAccount(documents, playerId, existing => existing with { Name = name, Picture = picture });
            var account = new PlayerAccount(playerId, name, picture, RandomNumberGenerator.GetString(CodeLetters, CodeLength))
            {
                Level = Math.Clamp(request.Level, 1, Plan.Levels) - 1,
            };
            documents.Set(CodeKey(account.Code), new CodeOwner(playerId));
            documents.Set(PlayerAccount.Key(playerId), account);
            Players.SignIn(documents, computerId, playerId);
            return UpdateAccount(documents, playerId, static today => today);
        }));
    }

    public static Profile CreateProfile(PlayerAccount me) => new(me.Id, me.Name, me.Picture, me.Code);

    /// <summary>Invites computer players. They become friends on the next day.</summary>
    private InviteResponse Invite(PlayerAccount me, InviteRequest request)
    {
        var invitedIds = (request.Ids ?? []).Select(ComputerFriend.FindNumber).OfType<int>().Where(number => number < Plan.Leads.Length)
            .Select(ComputerFriend.GetId).Distinct().ToArray();
        var isFull = false;
        UpdateAccount(me, account =>
        {
            isFull = account.Friends.Count >= PlayerAccount.MaxFriends;
            invitedIds = [.. invitedIds.Where(id => !account.Friends.ContainsKey(id)).Take(PlayerAccount.MaxFriends - account.Friends.Count)];
            foreach (var id in invitedIds)
            {
                account.Friends[id] = account.Day + 1;
                account.Invited.Add(id);
            }
            return account;
        });
        return new(string.Join(",", invitedIds), isFull);
    }

    /// <summary>Makes the player and the owner of the entered code friends. The owner counts as the one who has invited the player.</summary>
    private AddFriendResponse AddFriend(PlayerAccount me, AddFriendRequest request)
    {
        var code = string.Concat((request.Code ?? "").Where(char.IsAsciiLetterOrDigit)).ToUpperInvariant();
        if (code.Length != CodeLength || Documents.Get<CodeOwner>(CodeKey(code))?.Id is not { } ownerId) return new(AddFriendStatus.NoSuchCode);
        if (ownerId == me.Id) return new(AddFriendStatus.OwnCode);
        return Documents.RunInTransaction(documents =>
        {
            var account = documents.Get<PlayerAccount>(PlayerAccount.Key(me.Id))!;
            var owner = documents.Get<PlayerAccount>(PlayerAccount.Key(ownerId))!;
            if (account.Friends.ContainsKey(ownerId)) return new(AddFriendStatus.AlreadyFriends, owner.Name);
            if (Math.Max(account.Friends.Count, owner.Friends.Count) >= PlayerAccount.MaxFriends) return new(AddFriendStatus.TooManyFriends);
            account.Friends[ownerId] = 0;
            owner.Friends[me.Id] = 0;
            owner.Invited.Add(me.Id);
            documents.Set(PlayerAccount.Key(me.Id), account);
            documents.Set(PlayerAccount.Key(ownerId), owner);
            return new AddFriendResponse(AddFriendStatus.Friends, owner.Name);
        });
    }

    /// <summary>Ends a friendship for both players.</summary>
    private EmptyResponse RemoveFriend(PlayerAccount me, RemoveFriendRequest request)
    {
        var friendId = ServiceRequest.ValidateId(request.Id);
        return Documents.RunInTransaction(documents =>
        {
            RemoveFriend(documents, me.Id, friendId);
            RemoveFriend(documents, friendId, me.Id);
            return new EmptyResponse();
        });
    }

    private static void RemoveFriend(DocumentStore documents, string playerId, string friendId)
    {
        if (documents.Get<PlayerAccount>(PlayerAccount.Key(playerId)) is not { } account || !account.Friends.Remove(friendId)) return;
        account.Invited.Remove(friendId);
        documents.Set(PlayerAccount.Key(playerId), account);
    }

    /// <summary>
    /// Merges two accounts of the same person. The remaining account gets the real friends, the gifts and the friend code of the other one,
    /// which is deleted, because no computer can sign in to it any more.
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
        GiftEndpoints.MoveInbox(documents, other.Id, me.Id);
    }

    /// <summary>Changes the stored account as part of a transaction.</summary>
    public PlayerAccount UpdateAccount(DocumentStore documents, string playerId, Func<PlayerAccount, PlayerAccount> change)
    {
        var stored = documents.Get<PlayerAccount>(PlayerAccount.Key(playerId))!;
        var account = Plan.StartNewDay(stored, Now);
        if (account != stored) GiftEndpoints.AddComputerGifts(documents, Plan, account, stored.Day);
        account = change(account);
        documents.Set(PlayerAccount.Key(playerId), account);
        return account;
    }

    private static string CodeKey(string code) => $"code/{code}";

    /// <summary>A document in the store. Its JSON has the name of the parameter, so that can't change.</summary>
    private sealed record CodeOwner(string Id);
}
