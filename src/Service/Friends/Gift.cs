namespace Quillet.Service;

/// <summary>What lies in an inbox. All of it is text, under just these names.</summary>
public sealed class Gift
{
    /// <summary>A friend's coins.</summary>
    public const string Coins = "1";

    public string? id, title, type, des, count, time, fromfbid, fromfbName, fromfbPhotoUrl;
    /// <summary>A reward's kind and amount, joined by ":".</summary>
    public string? RankRewardGifts;
}
