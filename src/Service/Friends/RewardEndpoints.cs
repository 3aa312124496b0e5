namespace Quillet.Service;

/// <summary>
/// Ensures that players get each reward only once, even if they play on several computers. The first computer that claims a reward may give it to the
/// player. That computer can claim the reward again, in case the response was lost.
/// </summary>
internal static class RewardEndpoints
{
    public const string TournamentKind = "tournament", GiftKind = "gift";

    /// <summary>
    /// The maximum number of gifts whose claims are stored. Older claims are deleted. Friends can fill an inbox only with half as many gifts, so the
    /// claim for a gift is hardly ever deleted too early.
    /// </summary>
    public const int MaxClaims = 1000;

    /// <summary>
    /// The maximum number of claims that are stored for each other kind of reward. Players get these at most once a week, or a few times in all.
    /// </summary>
    private const int MaxRareClaims = 200;

    /// <summary>How many characters of a computer's id are stored. These are enough to distinguish the few computers of a player.</summary>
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

    /// <summary>Claims a reward for a computer. Returns false if another computer of the player has already claimed it.</summary>
    public static bool TryClaim(DocumentStore documents, string playerId, string computerId, string kind, string name) =>
        ClaimAll(documents, playerId, computerId, kind, name).Count > 0;

    /// <summary>Claims rewards for a computer. Returns the names of those that no other computer of the player has claimed.</summary>
    public static List<string> ClaimAll(DocumentStore documents, string playerId, string computerId, string kind, params string[] names)
    {
        var key = $"won/{playerId}/{kind}";
        var shortId = computerId[..ShortIdLength];
        // A claim is stored as the name of the reward and the short id of the computer, separated by a space.
        var storedClaims = documents.Get<List<string>>(key) ?? [];
        var ownersByName = storedClaims.Select(static claim => claim.Split(' ')).ToDictionary(static claim => claim[0], static claim => claim[1]);
        var newNames = names.Where(name => ownersByName.TryAdd(name, shortId)).ToList();
        var maxCount = kind == GiftKind ? MaxClaims : MaxRareClaims;
        if (newNames.Count > 0) documents.Set(key, storedClaims.Concat(newNames.Select(name => $"{name} {shortId}")).TakeLast(maxCount));
        return [.. names.Where(name => ownersByName[name] == shortId)];
    }
}
