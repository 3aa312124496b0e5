namespace Quillet.Game.SideGames;

// Decides when to show a full-screen ad between two levels. This depends on the time and the number of levels since the last ad.
public sealed partial class AdditionalGameManager
{
    /// <summary>
    /// The player sees no ads before reaching level MinLevelForAds. Players with the tags "user_free" and "campaign" already see ads from level
    /// MinLevelForFreePlayers.
    /// </summary>
    private const int MinLevelForAds = 7, MinLevelForFreePlayers = 4;

    /// <summary>The delay between the request for an ad and its appearance, in seconds.</summary>
    private const float AdDelay = 1;

    private static int LevelsSinceAd
    {
        get => UPlayerPrefs.GetInt(PrefKeys.TileGameInterCount);
        set => UPlayerPrefs.SetInt(PrefKeys.TileGameInterCount, value);
    }

    internal static void CountLevel() => LevelsSinceAd++;

    /// <summary>Returns whether it is time for the next full-screen ad.</summary>
    public bool NeedShowInter()
    {
        var lastAdTime = UPlayerPrefs.GetLong(PrefKeys.TileGameInterTime, 0);
        var minutesSinceAd = lastAdTime == 0 ? 0 : (GetServerSeconds() - lastAdTime) / 60;
        var isFreePlayer = Data.BusinessData.PlayerTag is "user_free" or "campaign";
        if (isFreePlayer && MaxReachLevel >= MinLevelForFreePlayers) return LevelsSinceAd >= 1 || minutesSinceAd >= 1;
        return MaxReachLevel >= MinLevelForAds && (LevelsSinceAd >= 2 || minutesSinceAd >= 3);
    }

    /// <summary>Records that the player has seen an ad. The waiting time for the next one starts again.</summary>
    private static void RecordAd()
    {
        LevelsSinceAd = 0;
        UPlayerPrefs.SetLong(PrefKeys.TileGameInterTime, GetServerSeconds());
    }

    /// <summary>Shows a full-screen ad if it is time for one, and waits until the ad has closed.</summary>
    /// <param name="isDue">The result of <see cref="NeedShowInter"/>.</param>
    public IEnumerator<Wait> ShowDueAd(bool isDue)
    {
        if (!isDue || Data.PlayerData.IsRemoveAd) yield break;
        AppFacade.Instance.GetAdManager.ShowInterstitial("");
        RecordAd();
        // The ad appears after a delay. Without this wait, the next page would open first.
        yield return Wait.Seconds(AdDelay);
        yield return Wait.Until(static () => !TestAdLibrary.IsShowing);
    }

    /// <summary>Returns the server's time in Unix seconds.</summary>
    private static long GetServerSeconds() => new DateTimeOffset(Activities.ServerTime).ToUnixTimeSeconds();
}
