namespace Quillet.Service;

/// <summary>A player's row in the table of a tournament. The game stores these rows, too.</summary>
public sealed class RankPlayer
{
    public string? UserName;

    /// <summary>The number of the player's avatar. Numbers above the last avatar start again at the first one.</summary>
    public int HeadIndex;

    /// <summary>The name of a picture that is shown instead of the avatar.</summary>
    public string? HeadUrl;

    public int Star;

    /// <summary>The player's place in the table, counted from 1.</summary>
    public int Rank;

    /// <summary>The id of the player's device. It is only sent to the player who owns the device.</summary>
    public string? DeviceID;

    public int RewardCoin;

    /// <summary>Additional coins that the player wins in a large tournament.</summary>
    public int RewardCoinV2;

    public bool IsComputer;

    /// <summary>Makes names and pictures safe to show, because other players have chosen them.</summary>
    public static List<RankPlayer> Sanitize(IEnumerable<RankPlayer?>? rows)
    {
        List<RankPlayer> validRows = [.. (rows ?? []).OfType<RankPlayer>()];
        foreach (var row in validRows)
        {
            row.UserName = string.Concat((row.UserName ?? "").Where(PlayerAppearance.IsAllowedInName));
            row.HeadIndex = Math.Max(0, row.HeadIndex);
            if (PlayerAppearance.FindPictureNumber(row.HeadUrl) is null) row.HeadUrl = "";
        }
        return validRows;
    }

    public RankPlayer Clone() => new()
    {
        UserName = UserName ?? "", HeadIndex = HeadIndex, HeadUrl = HeadUrl ?? "", Star = Star, Rank = Rank, DeviceID = DeviceID ?? "",
        RewardCoin = RewardCoin, RewardCoinV2 = RewardCoinV2, IsComputer = IsComputer,
    };
}
