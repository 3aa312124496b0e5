namespace Quillet.Game.SideGames;

// Decides when a full-screen ad is shown between levels: by the levels played and the time passed since the last ad.
public sealed partial class AdditionalGameManager
{
    /// <summary>Ads begin once the player has reached this level. For players tagged "user_free" or "campaign" they begin earlier.</summary>
    private const int MinLevelForAds = 7, MinLevelForFreePlayers = 4;

    /// <summary>Seconds between the request for an ad and its appearance.</summary>
    private const float AdDelay = 1;

    private static int LevelsSinceAd
    {
        get => UPlayerPrefs.GetInt(PrefKeys.TileGameInterCount);
        set => UPlayerPrefs.SetInt(PrefKeys.TileGameInterCount, value);
    }

    internal static void CountLevel() => LevelsSinceAd++;

    /// <summary>Returns whether a full-screen ad is due.</summary>
    public bool NeedShowInter()
    {
        var lastAdTime = UPlayerPrefs.GetLong(PrefKeys.TileGameInterTime, 0);
        var minutesSinceAd = lastAdTime == 0 ? 0 : (GetServerSeconds() - lastAdTime) / 60;
        var isFreePlayer = Data.BusinessData.PlayerTag is "user_free" or "campaign";
        if (isFreePlayer && MaxReachLevel >= MinLevelForFreePlayers) return LevelsSinceAd >= 1 || minutesSinceAd >= 1;
        return MaxReachLevel >= MinLevelForAds && (LevelsSinceAd >= 2 || minutesSinceAd >= 3);
    }

    /// <summary>Records that an ad was shown. The count of levels and the time until the next ad start again.</summary>
    private static void RecordAd()
    {
        LevelsSinceAd = 0;
        UPlayerPrefs.SetLong(PrefKeys.TileGameInterTime, GetServerSeconds());
    }

    /// <summary>Shows an ad if one is due, and waits until it has closed.</summary>
    /// <param name="isDue">The result of <see cref="NeedShowInter"/>.</param>
    public IEnumerator<Wait> ShowDueAd(bool isDue)
    {
        if (!isDue || Data.PlayerData.IsRemoveAd) yield break;
        AppFacade.Instance.GetAdManager.ShowInterstitial("");
        RecordAd();
        // Wait until the ad has appeared, or the next page would open behind it.
        yield return Wait.Seconds(AdDelay);
        yield return Wait.Until(static () => !TestAdLibrary.IsShowing);
    }

    /// <summary>Returns the server's time in Unix seconds.</summary>
    private static long GetServerSeconds() => new DateTimeOffset(Activities.ServerTime).ToUnixTimeSeconds();
}
