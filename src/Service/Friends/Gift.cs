namespace Quillet.Service;

/// <summary>A gift in the player's inbox. All values are sent as text.</summary>
public sealed class Gift
{
    /// <summary>The value of <see cref="type"/> for coins from a friend.</summary>
    public const string Coins = "1";

    public string? id, title, type, des, count, time, fromfbid, fromfbName, fromfbPhotoUrl;

    /// <summary>The kind of a reward and its amount, separated by ":".</summary>
    public string? RankRewardGifts;
}
