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

    /// <summary>Far more of a kind than can still be asked for.</summary>
    private const int Most = 300;
    /// <summary>By which a player's few computers differ.</summary>
    private const int Letters = 8;

    public static void AddTo(GameService service) => service.Add("POST", Winning.Take, call =>
    {
        var (player, computer, asked) = (service.Players.Of(call), service.Players.Computer(call), call.Json<Winning>());
        if (asked.Kind is not (Winning.Ladder or Winning.Ranking)) throw new BadCallException("Nobody wins that here");
        var name = Call.Id(asked.Name);
        return Answer.Json(service.Documents.Together(documents => new Won(IsFor(documents, player, computer, asked.Kind, name))));
    });

    /// <summary>Whether it is that computer's.</summary>
    public static bool IsFor(Documents documents, string player, string computer, string kind, string name)
    {
        var (key, by) = ($"won/{player}/{kind}", computer[..Letters]);
        var given = documents.Get<List<string>>(key) ?? [];
        if (given.Find(one => one.StartsWith(name + " ", StringComparison.Ordinal)) is { } known) return known.EndsWith(by, StringComparison.Ordinal);
        documents.Set(key, given.Append($"{name} {by}").TakeLast(Most));
        return true;
    }
}
