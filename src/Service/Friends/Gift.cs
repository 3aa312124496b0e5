namespace Quillet.Service;

/// <summary>An item in the inbox. The game and the service exchange all values as text.</summary>
public sealed class Gift
{
    /// <summary>The <see cref="type"/> of coins from a friend.</summary>
    public const string Coins = "1";

    public string? id, title, type, des, count, time, fromfbid, fromfbName, fromfbPhotoUrl;

    /// <summary>The kind and amount of a reward, separated by ":".</summary>
    public string? RankRewardGifts;
}
