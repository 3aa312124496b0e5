namespace Quillet.Service;

/// <summary>
/// Manages players who have signed in, and their friends. Two players become friends when one of them enters the other's friend code. Players can also
/// invite computer players. The player who sends a request is identified by the secret; ids in the request only name other players.
/// </summary>
internal sealed class FriendEndpoints
{
    /// <summary>Stored in <see cref="PlayerAccount.Friends"/> for a friendship that begins at once, and not on a certain day.</summary>
    private const int AtOnce = 0;

    private readonly GameService service;
    private readonly PlayerAccounts accounts;

    private FriendEndpoints(GameService service, PlayerAccounts accounts)
    {
        this.service = service;
        this.accounts = accounts;
    }

    private DocumentStore Documents => service.Documents;
    private ComputerFriendPlan Plan => accounts.Plan;

    public static void AddTo(GameService service, PlayerAccounts accounts)
    {
        var endpoints = new FriendEndpoints(service, accounts);
        service.AddEndpoint("POST", FriendPaths.SignIn, request => endpoints.SignIn(request, request.ReadBody<SignInRequest>()));
        service.AddEndpoint("POST", FriendPaths.GetProfile, request => accounts.Get(request).CreateProfile());
        AddForPlayer(FriendPaths.GetFriends, (player, _) => endpoints.GetFriends(player));
        AddForPlayer(FriendPaths.GetInvitablePlayers, (player, _) => new FriendListResponse([.. accounts.GetInvitablePlayers(player)]));
        AddForPlayer(FriendPaths.Invite, (player, request) => endpoints.Invite(player, request.ReadBody<InviteRequest>()));
        AddForPlayer(FriendPaths.AddFriend, (player, request) => endpoints.AddFriend(player, request.ReadBody<AddFriendRequest>()));
        AddForPlayer(FriendPaths.RemoveFriend, (player, request) => endpoints.RemoveFriend(player, request.ReadBody<RemoveFriendRequest>()));

        void AddForPlayer(string path, Func<PlayerAccount, ServiceRequest, object> handler) =>
            service.AddEndpoint("POST", path, request => handler(accounts.Get(request), request));
    }

    /// <summary>
    /// Merges two accounts of the same person. The remaining account receives the real friends, gifts and friend code of the other one. The other
    /// account is then deleted, because no computer can sign in to it any more.
    /// </summary>
    public static void MergePlayers(DocumentStore documents, PlayerAccount merged, PlayerAccount remaining)
    {
        foreach (var id in merged.Friends.Keys.Where(id => id != remaining.Id && ComputerFriend.FindNumber(id) is null))
        {
            if (PlayerAccount.Find(documents, id) is not { } friend) continue;
            // Always remove the merged account from the friend's list. Gifts that are sent to a deleted account are lost.
            var hadFriend = friend.Friends.Remove(merged.Id);
            var hadInvited = friend.Invited.Remove(merged.Id);
            // Without a limit, somebody could merge many accounts. Each request for the list of friends then reads thousands of accounts.
            if (remaining.Friends.ContainsKey(id) || remaining.Friends.Count < PlayerAccount.MaxMergedFriends)
            {
                if (hadFriend) friend.Friends.TryAdd(remaining.Id, AtOnce);
                if (hadInvited) friend.Invited.Add(remaining.Id);
                remaining.Friends.TryAdd(id, AtOnce);
                if (merged.Invited.Contains(id)) remaining.Invited.Add(id);
            }
            friend.Save(documents);
        }
        remaining.Friends.Remove(merged.Id);
        remaining.Invited.Remove(merged.Id);
        remaining.Save(documents);
        documents.Set(CodeKey(merged.Code), new CodeOwner(remaining.Id));
        PlayerAccount.Delete(documents, merged.Id);
        GiftInbox.MoveAll(documents, merged.Id, remaining.Id);
    }

    /// <summary>Returns the player's friends. If a friend's account is missing, only the id is returned.</summary>
    private FriendListResponse GetFriends(PlayerAccount player)
    {
        var friendIds = player.Friends.Keys.Where(player.IsFriend);
        return new([.. friendIds.Select(id => accounts.FindFriend(player, id) ?? new FBFriendItem { id = id, name = "" })]);
    }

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
            if (PlayerAccount.Find(documents, playerId) is not null)
                return accounts.Update(documents, playerId, existing => existing with { Name = name, Picture = picture });
            var account = new PlayerAccount(playerId, name, picture, ReadableCode.Create())
            {
                Level = Math.Clamp(signIn.Level, 1, Plan.LevelCount) - 1,
            };
            documents.Set(CodeKey(account.Code), new CodeOwner(playerId));
            account.Save(documents);
            Players.SignIn(documents, computerId, playerId);
            return accounts.StartNewDay(documents, playerId);
        });
        return signedIn.CreateProfile();
    }

    /// <summary>Invites computer players. They become friends on the next day.</summary>
    private InviteResponse Invite(PlayerAccount player, InviteRequest request)
    {
        // Get the plan only once, because each time the service checks whether its files have changed. A modified client can send thousands of ids.
        var computerPlayerCount = Plan.Leads.Length;
        var numbers = (request.Ids ?? []).Select(ComputerFriend.FindNumber).OfType<int>().Where(number => number < computerPlayerCount);
        var requestedIds = numbers.Select(ComputerFriend.GetId).Distinct().ToArray();
        string[] invitedIds = [];
        var isFull = false;
        accounts.Update(player.Id, account =>
        {
            var freePlaces = PlayerAccount.MaxFriends - account.Friends.Count;
            isFull = freePlaces <= 0;
            invitedIds = [.. requestedIds.Where(id => !account.Friends.ContainsKey(id)).Take(freePlaces)];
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
        var ownerId = code.Length == ReadableCode.Length ? Documents.Get<CodeOwner>(CodeKey(code))?.Id : null;
        if (ownerId is null) return new(AddFriendStatus.NoSuchCode);
        if (ownerId == player.Id) return new(AddFriendStatus.OwnCode);
        return Documents.RunInTransaction(documents =>
        {
            var account = PlayerAccount.Find(documents, player.Id)!;
            var owner = PlayerAccount.Find(documents, ownerId)!;
            if (account.Friends.ContainsKey(ownerId)) return new(AddFriendStatus.AlreadyFriends, owner.Name);
            var isFull = Math.Max(account.Friends.Count, owner.Friends.Count) >= PlayerAccount.MaxFriends;
            if (isFull) return new(AddFriendStatus.TooManyFriends);
            account.Friends[ownerId] = AtOnce;
            owner.Friends[player.Id] = AtOnce;
            owner.Invited.Add(player.Id);
            account.Save(documents);
            owner.Save(documents);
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
        if (PlayerAccount.Find(documents, playerId) is not { } account || !account.Friends.Remove(friendId)) return;
        account.Invited.Remove(friendId);
        account.Save(documents);
    }

    private static string CodeKey(string code) => $"code/{code}";

    /// <summary>The player to whom a friend code belongs. Stored as JSON, so the name of the parameter can't change.</summary>
    private sealed record CodeOwner(string Id);
}
