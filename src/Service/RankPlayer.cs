namespace Quillet.Service;

/// <summary>A row in the table of a tournament, as it is sent to the game and stored there.</summary>
public sealed class RankPlayer
{
    public string? UserName;

    /// <summary>The number of the avatar. Numbers that are too high start again at the first avatar.</summary>
    public int HeadIndex;

    /// <summary>The name of a picture that replaces the avatar.</summary>
    public string? HeadUrl;

    public int Star;

    /// <summary>The position in the table, from 1 on.</summary>
    public int Rank;

    /// <summary>The id of the player's device. Only set in the player's own row.</summary>
    public string? DeviceID;

    public int RewardCoin;

    /// <summary>The additional reward in large tournaments.</summary>
    public int RewardCoinV2;

    public bool IsComputer;

    /// <summary>Returns the rows with names and pictures that are safe to show. Both come from other players.</summary>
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
