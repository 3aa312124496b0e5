namespace Quillet.Game;

/// <summary>
/// Stores the friends to whom the player has sent coins. Each friend can receive coins once per period of six hours, which begins with the first gift.
/// </summary>
public static class SentGifts
{
    private const int PeriodHours = 6;

    /// <summary>The start of the period, and the friends who have received coins in it. Stored as "start!id,id".</summary>
    private static (DateTime Since, string[] Ids) StoredPeriod
    {
        get
        {
            if (CPlayerPrefs.GetString(PrefKeys.PlayerSendGift).Split('!') is not [var since, var ids]) return (DateTime.MinValue, []);
            return (CUtils.ConvertTime(since, DateTime.MinValue), ids.Split(',', StringSplitOptions.RemoveEmptyEntries));
        }
    }

    /// <summary>The time until coins can be sent to the same friends again.</summary>
    public static TimeSpan TimeUntilNext => TimeSpan.FromHours(PeriodHours) - XUtils.GetTimeSince(StoredPeriod.Since);

    /// <summary>The friends who have received coins in the current period.</summary>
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
