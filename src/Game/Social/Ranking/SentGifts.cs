namespace Quillet.Game;

/// <summary>To whom the player has sent coins. Each friend gets them once in six hours, which begin with the first one.</summary>
public static class SentGifts
{
    private const int Hours = 6;

    private static (DateTime Since, string[] Ids) Log => CPlayerPrefs.GetString(PrefKeys.PlayerSendGift).Split('!') is [var since, var ids]
        ? (CUtils.ConvertTime(since, DateTime.MinValue), ids.Split(',', StringSplitOptions.RemoveEmptyEntries)) : (DateTime.MinValue, []);

    /// <summary>Until the next gifts.</summary>
    public static TimeSpan TimeUntilNext => TimeSpan.FromHours(Hours) - XUtils.GetTimeSince(Log.Since);

    public static HashSet<string> RecipientIds => TimeUntilNext > TimeSpan.Zero && TimeUntilNext.TotalHours <= Hours ? [.. Log.Ids] : [];

    public static void Add(string friend)
    {
        var known = RecipientIds;
        var since = known.Count == 0 ? Stage.Clock.Now : Log.Since;
        known.Add(friend);
        CPlayerPrefs.SetString(PrefKeys.PlayerSendGift, $"{UPlayerPrefs.ToInvariantString(since)}!,{string.Join(',', known)}");
    }
}
