namespace Quillet.Game.SideGames;

// Full-screen ads between levels: by how many were ended since the last one, and by the time since then.
public sealed partial class AdditionalGameManager
{
    private const int FirstLevelForFree = 4, FirstLevel = 7;

    private static int Ended
    {
        get => UPlayerPrefs.GetInt(PrefKeys.TileGameInterCount);
        set => UPlayerPrefs.SetInt(PrefKeys.TileGameInterCount, value);
    }

    internal static void CountLevel() => Ended++;

    public bool NeedShowInter()
    {
        var last = UPlayerPrefs.GetLong(PrefKeys.TileGameInterTime, 0);
        var minutes = last == 0 ? 0 : (Now() - last) / 60;
        if (Data.BusinessData.PlayerTag is "user_free" or "campaign" && MaxReachLevel >= FirstLevelForFree) return Ended >= 1 || minutes >= 1;
        return MaxReachLevel >= FirstLevel && (Ended >= 2 || minutes >= 3);
    }

    /// <summary>One was shown.</summary>
    public void ShowAD()
    {
        Ended = 0;
        UPlayerPrefs.SetLong(PrefKeys.TileGameInterTime, Now());
    }

    /// <summary>Shows one if <see cref="NeedShowInter"/> said so. What follows a level waits for it.</summary>
    public IEnumerator<Wait> ShowDueAd(bool isDue)
    {
        if (!isDue || Data.PlayerData.IsRemoveAd) yield break;
        AppFacade.Instance.GetAdManager.ShowInterstitial("");
        ShowAD();
        // It comes in a moment. Behind it nobody would see what follows.
        yield return Wait.Seconds(1);
        yield return Wait.Until(static () => !TestAdLibrary.IsShowing);
    }

    private static long Now() => new DateTimeOffset(Activities.ServerTime).ToUnixTimeSeconds();
}
