namespace Quillet.Service;

/// <summary>A row of the tournament's table, as the service sends it and as it is stored.</summary>
public sealed class RankPlayer
{
    public string? UserName;
    /// <summary>Which avatar, counted round if there are fewer.</summary>
    public int HeadIndex;
    /// <summary>The name of a picture in place of that avatar.</summary>
    public string? HeadUrl;
    public int Star;
    /// <summary>From 1 on, by the row's place in the list.</summary>
    public int Rank;
    /// <summary>Only in the player's own row.</summary>
    public string? DeviceID;
    public int RewardCoin;
    /// <summary>What a large tournament gives on top.</summary>
    public int RewardCoinV2;
    public bool IsComputer;

    /// <summary>Rows as they can be shown. Other players had a hand in them.</summary>
    public static List<RankPlayer> Sanitize(IEnumerable<RankPlayer?>? rows)
    {
        List<RankPlayer> sound = [.. (rows ?? []).OfType<RankPlayer>()];
        foreach (var row in sound)
        {
            row.UserName = string.Concat((row.UserName ?? "").Where(PlayerAppearance.IsAllowedInName));
            row.HeadIndex = Math.Max(0, row.HeadIndex);
            if (PlayerAppearance.FindPictureNumber(row.HeadUrl) is null) row.HeadUrl = "";
        }
        return sound;
    }

    public RankPlayer Clone() => new()
    {
        UserName = UserName ?? "", HeadIndex = HeadIndex, HeadUrl = HeadUrl ?? "", Star = Star, Rank = Rank, DeviceID = DeviceID ?? "",
        RewardCoin = RewardCoin, RewardCoinV2 = RewardCoinV2, IsComputer = IsComputer,
    };
}
