namespace Quillet.Service;

/// <summary>Asks whether something that a player wins once is theirs here, or was taken on another of their computers.</summary>
/// <param name="Kind">The ladder for invited friends, or the week of a ranking.</param>
/// <param name="Name">Which of them.</param>
public sealed record Winning(string? Kind, string? Name)
{
    public const string Take = "/api/won/take";
    public const string Ladder = "ladder", Ranking = "ranking";
}

public sealed record Won(bool IsYours);

/// <summary>
/// What a player gets once, on however many computers they play. It belongs to the one that asks first, which may ask again: the answer
/// can have been lost.
/// </summary>
internal static class Winnings
{
    public const string Tournament = "tournament", Gift = "gift";

    /// <summary>Of a kind, and more than can still be asked for: an inbox holds half as many gifts.</summary>
    public const int Most = 1000;

    /// <summary>By which a player's few computers differ.</summary>
    private const int Letters = 8;

    public static void AddTo(GameService service) => service.Add("POST", Winning.Take, call =>
    {
        var (player, computer, asked) = (service.Players.GetPlayerId(call), service.Players.GetComputerId(call), call.Json<Winning>());
        if (asked.Kind is not (Winning.Ladder or Winning.Ranking)) throw new BadCallException("Nobody wins that here");
        var name = Call.Id(asked.Name);
        return Answer.Json(service.Documents.RunInTransaction(documents => new Won(IsFor(documents, player, computer, asked.Kind, name))));
    });

    /// <summary>Whether it is that computer's.</summary>
    public static bool IsFor(Documents documents, string player, string computer, string kind, string name) =>
        For(documents, player, computer, kind, name).Count > 0;

    /// <summary>Which of them are that computer's.</summary>
    public static List<string> For(Documents documents, string player, string computer, string kind, params string[] names)
    {
        var (key, by) = ($"won/{player}/{kind}", computer[..Letters]);
        var given = documents.Get<List<string>>(key) ?? [];
        var known = given.Select(static one => one.Split(' ')).ToDictionary(static one => one[0], static one => one[1]);
        var news = names.Where(name => known.TryAdd(name, by)).ToList();
        if (news.Count > 0) documents.Set(key, given.Concat(news.Select(name => $"{name} {by}")).TakeLast(Most));
        return [.. names.Where(name => known[name] == by)];
    }
}
