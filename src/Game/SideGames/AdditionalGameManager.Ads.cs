namespace Quillet.Game.SideGames;

// Decides when a full-screen ad is shown between levels: by the levels played and the time passed since the last ad.
public sealed partial class AdditionalGameManager
{
    /// <summary>Ads begin once the player has reached this level; for players tagged "user_free" or "campaign" they begin earlier.</summary>
    private const int MinLevel = 7, MinLevelForFreePlayers = 4;

    private static int LevelsSinceAd
    {
        get => UPlayerPrefs.GetInt(PrefKeys.TileGameInterCount);
        set => UPlayerPrefs.SetInt(PrefKeys.TileGameInterCount, value);
    }

    internal static void CountLevel() => LevelsSinceAd++;

    public bool NeedShowInter()
    {
        var lastAdTime = UPlayerPrefs.GetLong(PrefKeys.TileGameInterTime, 0);
        var minutesSinceAd = lastAdTime == 0 ? 0 : (Now() - lastAdTime) / 60;
        var isFreePlayer = Data.BusinessData.PlayerTag is "user_free" or "campaign";
        if (isFreePlayer && MaxReachLevel >= MinLevelForFreePlayers) return LevelsSinceAd >= 1 || minutesSinceAd >= 1;
        return MaxReachLevel >= MinLevel && (LevelsSinceAd >= 2 || minutesSinceAd >= 3);
    }

    /// <summary>Records that an ad was shown, which restarts both counts.</summary>
    public void RecordAd()
    {
        LevelsSinceAd = 0;
        UPlayerPrefs.SetLong(PrefKeys.TileGameInterTime, Now());
    }

    /// <summary>Shows an ad if one is due, and waits until it has closed.</summary>
    /// <param name="isDue">The result of <see cref="NeedShowInter"/>.</param>
    public IEnumerator<Wait> ShowDueAd(bool isDue)
    {
        if (!isDue || Data.PlayerData.IsRemoveAd) yield break;
        AppFacade.Instance.GetAdManager.ShowInterstitial("");
        RecordAd();
        // The ad appears with a short delay. Wait for it first, or the next page would open behind the ad.
        yield return Wait.Seconds(1);
        yield return Wait.Until(static () => !TestAdLibrary.IsShowing);
    }

    /// <summary>Returns the server's time in Unix seconds.</summary>
    private static long Now() => new DateTimeOffset(Activities.ServerTime).ToUnixTimeSeconds();
}
