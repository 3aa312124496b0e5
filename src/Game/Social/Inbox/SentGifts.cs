namespace Quillet.Game;

/// <summary>
/// Stores to which friends the player has sent coins. The first gift starts a period of six hours. During this period, each friend can receive coins
/// only once.
/// </summary>
public static class SentGifts
{
    private const int PeriodHours = 6;

    /// <summary>When the current period of six hours began, and which friends have received coins since then. Stored as "start!,id,id".</summary>
    private static (DateTime Since, string[] Ids) StoredPeriod
    {
        get
        {
            if (CPlayerPrefs.GetString(PrefKeys.PlayerSendGift).Split('!') is not [var since, var ids]) return (DateTime.MinValue, []);
            return (CUtils.ConvertTime(since, DateTime.MinValue), ids.Split(',', StringSplitOptions.RemoveEmptyEntries));
        }
    }

    /// <summary>The time until the player can send coins to the same friends again.</summary>
    public static TimeSpan TimeUntilNext => TimeSpan.FromHours(PeriodHours) - XUtils.GetTimeSince(StoredPeriod.Since);

    /// <summary>The ids of friends who have already received coins and can't receive more yet.</summary>
    public static HashSet<string> RecipientIds =>
        TimeUntilNext > TimeSpan.Zero && TimeUntilNext.TotalHours <= PeriodHours ? [.. StoredPeriod.Ids] : [];

    public static void Add(string friendId)
    {
        var recipientIds = RecipientIds;
        var since = recipientIds.Count == 0 ? Stage.Clock.Now : StoredPeriod.Since;
        recipientIds.Add(friendId);
        CPlayerPrefs.SetString(PrefKeys.PlayerSendGift, $"{UPlayerPrefs.ToInvariantString(since)}!,{string.Join(',', recipientIds)}");
    }
}
