namespace Quillet.Service;

/// <summary>Asks whether this computer may give the player a reward. Only one of the player's computers may do so.</summary>
/// <param name="Kind"><see cref="LadderKind"/> or <see cref="RankingKind"/>.</param>
/// <param name="Name">Identifies the reward among those of its kind, by the number of invited friends or the week of the ranking.</param>
public sealed record ClaimRewardRequest(string? Kind, string? Name)
{
    public const string Path = "/api/won/take";

    /// <summary>The kind of rewards that players get for inviting friends.</summary>
    public const string LadderKind = "ladder";

    public const string RankingKind = "ranking";
}

public sealed record ClaimRewardResponse(bool IsYours);
