using System.Security.Cryptography;

namespace Quillet.Service;

/// <summary>
/// Manages players who have signed in, and their friends. Two players become friends when one of them enters the other's friend code. Players can also
/// invite computer players. The player who sends a request is identified by the secret; ids in the request only name other players.
/// </summary>
internal sealed class FriendEndpoints
{
    /// <summary>The characters that friend codes can have. Similar ones, such as O and 0, are left out.</summary>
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
    public ComputerFriendPlan Plan => getPlan();

    private DateTime Now => service.Now.UtcDateTime;

    public static FriendEndpoints AddTo(GameService service)
    {
        var endpoints = new FriendEndpoints(service);
        service.AddEndpoint("POST", FriendPaths.SignIn, request => endpoints.SignIn(request, request.ReadBody<SignInRequest>()));
        service.AddEndpoint("POST", FriendPaths.GetProfile, request => CreateProfile(endpoints.GetAccount(request)));
        service.AddEndpoint("POST", FriendPaths.GetFriends, request => endpoints.GetFriends(endpoints.GetAccount(request)));
        service.AddEndpoint("POST", FriendPaths.GetInvitablePlayers, request => endpoints.GetInvitablePlayers(endpoints.GetAccount(request)));
        service.AddEndpoint("POST", FriendPaths.Invite, request => endpoints.Invite(endpoints.GetAccount(request), request.ReadBody<InviteRequest>()));
        service.AddEndpoint("POST", FriendPaths.AddFriend,
            request => endpoints.AddFriend(endpoints.GetAccount(request), request.ReadBody<AddFriendRequest>()));
        service.AddEndpoint("POST", FriendPaths.RemoveFriend,
            request => endpoints.RemoveFriend(endpoints.GetAccount(request), request.ReadBody<RemoveFriendRequest>()));
        GiftEndpoints.AddTo(service, endpoints);
        RecordEndpoints.AddTo(service, endpoints);
        return endpoints;
    }

    /// <summary>Returns the account of the player who sends the request. The first request of a day also updates the account for that day.</summary>
    /// <exception cref="BadRequestException">The player hasn't signed in.</exception>
    public PlayerAccount GetAccount(ServiceRequest request)
    {
        if (Documents.Get<PlayerAccount>(PlayerAccount.Key(service.Players.GetPlayerId(request))) is not { } account)
        {
            service.Players.ThrowIfSignedOut(request);
            throw new BadRequestException("The player hasn't signed in");
        }
        if (account.Day == ComputerFriendPlan.GetDayNumber(Now)) return account;
        try { return UpdateAccount(account, static today => today); }
        // The update can't be stored on a full disk. Return it anyway, so that players can still read their data.
        catch (StorageFullException) { return Plan.StartNewDay(account, Now); }
    }

    /// <summary>
    /// Changes a player's account in the store, and returns the changed account. Before the first change of a day,
    /// <see cref="ComputerFriendPlan.StartNewDay"/> updates the account.
    /// </summary>
    public PlayerAccount UpdateAccount(PlayerAccount account, Func<PlayerAccount, PlayerAccount> change) =>
        Documents.RunInTransaction(documents => UpdateAccount(documents, account.Id, change));

    /// <summary>Changes a player's account as part of the caller's transaction.</summary>
    public PlayerAccount UpdateAccount(DocumentStore documents, string playerId, Func<PlayerAccount, PlayerAccount> change)
    {
        var stored = documents.Get<PlayerAccount>(PlayerAccount.Key(playerId))!;
        var account = Plan.StartNewDay(stored, Now);
        if (account != stored) GiftEndpoints.AddComputerGifts(documents, Plan, account, stored.Day);
        account = change(account);
        documents.Set(PlayerAccount.Key(playerId), account);
        return account;
    }

    /// <summary>Returns the player's friends. If a friend's account is missing, only the id is returned.</summary>
    public FriendListResponse GetFriends(PlayerAccount player) =>
        new([.. player.Friends.Keys.Where(player.IsFriend).Select(id => FindFriend(player, id) ?? new FBFriendItem { id = id, name = "" })]);

    /// <summary>Returns the data of a friend or of the player; null if the id belongs to anybody else.</summary>
    public FBFriendItem? FindFriend(PlayerAccount player, string id)
    {
        if (id == player.Id) return player.CreateFriendItem();
        if (!player.IsFriend(id)) return null;
        return ComputerFriend.FindNumber(id) is { } number
            ? Plan.CreateFriendItem(player, number, Now, id)
            : Documents.Get<PlayerAccount>(PlayerAccount.Key(id))?.CreateFriendItem();
    }

    /// <summary>Returns the computer players who appear on the player's map although they aren't friends.</summary>
    public IEnumerable<FBFriendItem> GetNearbyPlayers(PlayerAccount player) =>
        CreateInvitableItems(player, Enumerable.Range(0, Plan.NearbyCount).Where(number => !player.IsFriend(ComputerFriend.GetId(number))));

    public static Profile CreateProfile(PlayerAccount account) => new(account.Id, account.Name, account.Picture, account.Code);

    /// <summary>
    /// Merges two accounts of the same person. The remaining account receives the real friends, gifts and friend code of the other one. The other
    /// account is then deleted, because no computer can sign in to it any more.
    /// </summary>
    public static void MergePlayers(DocumentStore documents, PlayerAccount merged, PlayerAccount remaining)
    {
        foreach (var id in merged.Friends.Keys.Where(id => id != remaining.Id && ComputerFriend.FindNumber(id) is null))
        {
            if (documents.Get<PlayerAccount>(PlayerAccount.Key(id)) is not { } friend) continue;
            if (friend.Friends.Remove(merged.Id)) friend.Friends.TryAdd(remaining.Id, 0);
            if (friend.Invited.Remove(merged.Id)) friend.Invited.Add(remaining.Id);
            remaining.Friends.TryAdd(id, 0);
            if (merged.Invited.Contains(id)) remaining.Invited.Add(id);
            documents.Set(PlayerAccount.Key(id), friend);
        }
        remaining.Friends.Remove(merged.Id);
        remaining.Invited.Remove(merged.Id);
        documents.Set(PlayerAccount.Key(remaining.Id), remaining);
        documents.Set(CodeKey(merged.Code), new CodeOwner(remaining.Id));
        documents.Delete(PlayerAccount.Key(merged.Id));
        GiftEndpoints.MoveInbox(documents, merged.Id, remaining.Id);
    }

    /// <summary>Returns the computer players whom the player can still invite.</summary>
    private FriendListResponse GetInvitablePlayers(PlayerAccount player)
    {
        var numbers = Enumerable.Range(0, Plan.Leads.Length).Where(number => !player.Friends.ContainsKey(ComputerFriend.GetId(number)));
        return new([.. CreateInvitableItems(player, numbers)]);
    }

    private IEnumerable<FBFriendItem> CreateInvitableItems(PlayerAccount player, IEnumerable<int> numbers) =>
        numbers.Select(number => Plan.CreateFriendItem(player, number, Now, ComputerFriend.GetInvitableId(number)));

    /// <summary>Creates an account for the player. If there already is one, changes its name and picture.</summary>
    private Profile SignIn(ServiceRequest request, SignInRequest signIn)
    {
        var playerId = service.Players.GetPlayerId(request);
        var computerId = service.Players.GetComputerId(request);
        var name = PlayerAppearance.CleanName(signIn.Name);
        var picture = PlayerAppearance.GetPictureName(PlayerAppearance.FindPictureNumber(signIn.Picture) ?? 0);
        if (name == "") throw new BadRequestException("The name is empty");
        var signedIn = Documents.RunInTransaction(documents =>
        {
            if (documents.Get<PlayerAccount>(PlayerAccount.Key(playerId)) is not null)
                return UpdateAccount(documents, playerId, existing => existing with { Name = name, Picture = picture });
            var account = new PlayerAccount(playerId, name, picture, RandomNumberGenerator.GetString(CodeLetters, CodeLength))
            {
                Level = Math.Clamp(signIn.Level, 1, Plan.LevelCount) - 1,
            };
            documents.Set(CodeKey(account.Code), new CodeOwner(playerId));
            documents.Set(PlayerAccount.Key(playerId), account);
            Players.SignIn(documents, computerId, playerId);
            return UpdateAccount(documents, playerId, static today => today);
        });
        return CreateProfile(signedIn);
    }

    /// <summary>Invites computer players. They become friends on the next day.</summary>
    private InviteResponse Invite(PlayerAccount player, InviteRequest request)
    {
        var invitedIds = (request.Ids ?? []).Select(ComputerFriend.FindNumber).OfType<int>().Where(number => number < Plan.Leads.Length)
            .Select(ComputerFriend.GetId).Distinct().ToArray();
        var isFull = false;
        UpdateAccount(player, account =>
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

    /// <summary>Adds the player who owns the entered friend code as a friend. That player counts as the one who sent the invitation.</summary>
    private AddFriendResponse AddFriend(PlayerAccount player, AddFriendRequest request)
    {
        var code = string.Concat((request.Code ?? "").Where(char.IsAsciiLetterOrDigit)).ToUpperInvariant();
        if (code.Length != CodeLength || Documents.Get<CodeOwner>(CodeKey(code))?.Id is not { } ownerId) return new(AddFriendStatus.NoSuchCode);
        if (ownerId == player.Id) return new(AddFriendStatus.OwnCode);
        return Documents.RunInTransaction(documents =>
        {
            var account = documents.Get<PlayerAccount>(PlayerAccount.Key(player.Id))!;
            var owner = documents.Get<PlayerAccount>(PlayerAccount.Key(ownerId))!;
            if (account.Friends.ContainsKey(ownerId)) return new(AddFriendStatus.AlreadyFriends, owner.Name);
            if (Math.Max(account.Friends.Count, owner.Friends.Count) >= PlayerAccount.MaxFriends) return new(AddFriendStatus.TooManyFriends);
            account.Friends[ownerId] = 0;
            owner.Friends[player.Id] = 0;
            owner.Invited.Add(player.Id);
            documents.Set(PlayerAccount.Key(player.Id), account);
            documents.Set(PlayerAccount.Key(ownerId), owner);
            return new AddFriendResponse(AddFriendStatus.Friends, owner.Name);
        });
    }

    /// <summary>Removes a friend. The player also disappears from that friend's list.</summary>
    private EmptyResponse RemoveFriend(PlayerAccount player, RemoveFriendRequest request)
    {
        var friendId = ServiceRequest.ValidateId(request.Id);
        return Documents.RunInTransaction(documents =>
        {
            RemoveFriend(documents, player.Id, friendId);
            RemoveFriend(documents, friendId, player.Id);
            return new EmptyResponse();
        });
    }

    private static void RemoveFriend(DocumentStore documents, string playerId, string friendId)
    {
        if (documents.Get<PlayerAccount>(PlayerAccount.Key(playerId)) is not { } account || !account.Friends.Remove(friendId)) return;
        account.Invited.Remove(friendId);
        documents.Set(PlayerAccount.Key(playerId), account);
    }

    private static string CodeKey(string code) => $"code/{code}";

    /// <summary>The player to whom a friend code belongs. Stored as JSON, so the name of the parameter can't change.</summary>
    private sealed record CodeOwner(string Id);
}
