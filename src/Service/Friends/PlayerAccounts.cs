namespace Quillet.Service;

/// <summary>
/// Reads and updates the accounts of players who have signed in, and finds the players whom they can see. The first request of a day also updates the
/// account for that day, see <see cref="ComputerFriendPlan.StartNewDay"/>.
/// </summary>
internal sealed class PlayerAccounts
{
    private readonly GameService service;
    private readonly Func<ComputerFriendPlan> getPlan;

    public PlayerAccounts(GameService service)
    {
        this.service = service;
        getPlan = service.Content.CacheUntilChanged(
            () => ComputerFriendPlan.Read(service), ComputerFriendPlan.FileName, ComputerPlayerNames.FileName, OpenLevels.FileName);
    }

    public ComputerFriendPlan Plan => getPlan();

    private DocumentStore Documents => service.Documents;
    private DateTime Now => service.Now.UtcDateTime;

    /// <summary>Returns the account of the player who sends the request.</summary>
    /// <exception cref="BadRequestException">The player hasn't signed in.</exception>
    public PlayerAccount Get(ServiceRequest request)
    {
        if (PlayerAccount.Find(Documents, service.Players.GetPlayerId(request)) is not { } account)
        {
            service.Players.ThrowIfSignedOut(request);
            throw new BadRequestException("The player hasn't signed in");
        }
        if (account.Day == ServiceDay.GetNumber(Now)) return account;
        try { return Documents.RunInTransaction(documents => StartNewDay(documents, account.Id)); }
        // The update can't be stored on a full disk. Return it anyway, so that players can still read their data.
        catch (StorageFullException) { return Plan.StartNewDay(account, Now); }
    }

    /// <summary>Changes a player's account in the store, and returns the changed account.</summary>
    public PlayerAccount Update(string playerId, Func<PlayerAccount, PlayerAccount> change) =>
        Documents.RunInTransaction(documents => Update(documents, playerId, change));

    /// <summary>Changes a player's account as part of the caller's transaction. The account is first updated for the current day.</summary>
    public PlayerAccount Update(DocumentStore documents, string playerId, Func<PlayerAccount, PlayerAccount> change)
    {
        var stored = PlayerAccount.Find(documents, playerId)!;
        var account = Plan.StartNewDay(stored, Now);
        if (account != stored) GiftInbox.AddComputerGifts(documents, Plan, account, stored.Day);
        account = change(account);
        account.Save(documents);
        return account;
    }

    /// <summary>Updates a player's account for the current day, as part of the caller's transaction.</summary>
    public PlayerAccount StartNewDay(DocumentStore documents, string playerId) => Update(documents, playerId, static account => account);

    /// <summary>Returns the data of a friend or of the player. Null if the id belongs to anybody else, or if the friend no longer exists.</summary>
    public FBFriendItem? FindFriend(PlayerAccount player, string id)
    {
        if (id == player.Id) return player.CreateFriendItem();
        if (!player.IsFriend(id)) return null;
        if (ComputerFriend.FindNumber(id) is not { } number) return PlayerAccount.Find(Documents, id)?.CreateFriendItem();
        // Players keep computer players as friends that were later removed from "friends.json".
        return number < Plan.Leads.Length ? Plan.CreateFriendItem(player, number, Now, id) : null;
    }

    /// <summary>Returns the computer players who appear on the player's map although they aren't friends.</summary>
    public IEnumerable<FBFriendItem> GetNearbyPlayers(PlayerAccount player)
    {
        var numbers = Enumerable.Range(0, Plan.NearbyCount).Where(number => !player.IsFriend(ComputerFriend.GetId(number)));
        return CreateInvitableItems(player, numbers);
    }

    /// <summary>Returns the computer players whom the player can still invite.</summary>
    public IEnumerable<FBFriendItem> GetInvitablePlayers(PlayerAccount player)
    {
        var numbers = Enumerable.Range(0, Plan.Leads.Length).Where(number => !player.Friends.ContainsKey(ComputerFriend.GetId(number)));
        return CreateInvitableItems(player, numbers);
    }

    private IEnumerable<FBFriendItem> CreateInvitableItems(PlayerAccount player, IEnumerable<int> numbers)
    {
        var plan = Plan;
        return numbers.Select(number => plan.CreateFriendItem(player, number, Now, ComputerFriend.GetInvitableId(number)));
    }
}
