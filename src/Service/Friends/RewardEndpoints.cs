namespace Quillet.Service;

/// <summary>Asks whether something that a player wins once is theirs here, or was taken on another of their computers.</summary>
/// <param name="Kind">The ladder for invited friends, or the week of a ranking.</param>
/// <param name="Name">Which of them.</param>
public sealed record ClaimRewardRequest(string? Kind, string? Name)
{
    public const string Path = "/api/won/take";
    public const string Ladder = "ladder", Ranking = "ranking";
}

public sealed record ClaimRewardResponse(bool IsYours);

/// <summary>
/// What a player gets once, on however many computers they play. It belongs to the one that asks first, which may ask again: the answer
/// can have been lost.
/// </summary>
internal static class RewardEndpoints
{
    public const string Tournament = "tournament", Gift = "gift";

    /// <summary>Of a kind, and more than can still be asked for: an inbox holds half as many gifts.</summary>
    public const int MaxClaims = 1000;

    /// <summary>By which a player's few computers differ.</summary>
    private const int Letters = 8;

    public static void AddTo(GameService service) => service.Add("POST", ClaimRewardRequest.Path, call =>
    {
        var (player, computer, asked) = (service.Players.GetPlayerId(call), service.Players.GetComputerId(call), call.ReadBody<ClaimRewardRequest>());
        if (asked.Kind is not (ClaimRewardRequest.Ladder or ClaimRewardRequest.Ranking)) throw new BadRequestException("Nobody wins that here");
        var name = ServiceRequest.ValidateId(asked.Name);
        return ServiceResponse.Json(service.Documents.RunInTransaction(documents => new ClaimRewardResponse(TryClaim(documents, player, computer, asked.Kind, name))));
    });

    /// <summary>Whether it is that computer's.</summary>
    public static bool TryClaim(DocumentStore documents, string player, string computer, string kind, string name) =>
        ClaimAll(documents, player, computer, kind, name).Count > 0;

    /// <summary>Which of them are that computer's.</summary>
    public static List<string> ClaimAll(DocumentStore documents, string player, string computer, string kind, params string[] names)
    {
        var (key, by) = ($"won/{player}/{kind}", computer[..Letters]);
        var given = documents.Get<List<string>>(key) ?? [];
        var known = given.Select(static one => one.Split(' ')).ToDictionary(static one => one[0], static one => one[1]);
        var news = names.Where(name => known.TryAdd(name, by)).ToList();
        if (news.Count > 0) documents.Set(key, given.Concat(news.Select(name => $"{name} {by}")).TakeLast(MaxClaims));
        return [.. names.Where(name => known[name] == by)];
    }
}
