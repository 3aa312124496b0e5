namespace Quillet.Service;

/// <summary>Asks whether this computer may give the player a reward. Only the first of the player's computers that asks may do so.</summary>
/// <param name="Kind"><see cref="LadderKind"/> or <see cref="RankingKind"/>.</param>
/// <param name="Name">Which reward of this kind: that for a certain number of invited friends, or for a certain week of the ranking.</param>
public sealed record ClaimRewardRequest(string? Kind, string? Name)
{
    public const string Path = "/api/won/take";

    /// <summary>Rewards for invited friends.</summary>
    public const string LadderKind = "ladder";

    public const string RankingKind = "ranking";
}

public sealed record ClaimRewardResponse(bool IsYours);

/// <summary>
/// Rewards that a player gets once, on however many computers they play. The first computer that claims a reward gets it. It may claim the
/// reward again, in case the response was lost.
/// </summary>
internal static class RewardEndpoints
{
    public const string TournamentKind = "tournament", GiftKind = "gift";

    /// <summary>How many claims of a kind are stored. An inbox holds half as many gifts, so the claim of a gift isn't forgotten too early.</summary>
    public const int MaxClaims = 1000;

    /// <summary>The beginning of a computer's id is enough to distinguish a player's few computers.</summary>
    private const int ShortIdLength = 8;

    public static void AddTo(GameService service) => service.AddEndpoint("POST", ClaimRewardRequest.Path, request =>
    {
        var playerId = service.Players.GetPlayerId(request);
        var computerId = service.Players.GetComputerId(request);
        var claim = request.ReadBody<ClaimRewardRequest>();
        if (claim.Kind is not (ClaimRewardRequest.LadderKind or ClaimRewardRequest.RankingKind)) throw new BadRequestException("The kind of reward is unknown");
        var name = ServiceRequest.ValidateId(claim.Name);
        var isOwn = service.Documents.RunInTransaction(documents => TryClaim(documents, playerId, computerId, claim.Kind, name));
        return new ClaimRewardResponse(isOwn);
    });

    /// <summary>Claims a reward for a computer. Returns false if another computer has claimed it before.</summary>
    public static bool TryClaim(DocumentStore documents, string playerId, string computerId, string kind, string name) =>
        ClaimAll(documents, playerId, computerId, kind, name).Count > 0;

    /// <summary>Claims several rewards for a computer. Returns the names of those that no other computer has claimed before.</summary>
    public static List<string> ClaimAll(DocumentStore documents, string playerId, string computerId, string kind, params string[] names)
    {
        var key = $"won/{playerId}/{kind}";
        var shortId = computerId[..ShortIdLength];
        // Each stored claim is the name of the reward and the computer's short id, separated by a blank.
        var storedClaims = documents.Get<List<string>>(key) ?? [];
        var ownersByName = storedClaims.Select(static claim => claim.Split(' ')).ToDictionary(static claim => claim[0], static claim => claim[1]);
        var newNames = names.Where(name => ownersByName.TryAdd(name, shortId)).ToList();
        if (newNames.Count > 0) documents.Set(key, storedClaims.Concat(newNames.Select(name => $"{name} {shortId}")).TakeLast(MaxClaims));
        return [.. names.Where(name => ownersByName[name] == shortId)];
    }
}
