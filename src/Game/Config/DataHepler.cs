namespace Quillet.Game;

/// <summary>Tables that came with the game, and two questions about the player on which prices depend.</summary>
public static class DataHepler
{
    private static readonly DateTime NewPrices = new(2018, 9, 29);

    /// <summary>None when there is no such bundle or nothing of that name in it.</summary>
    public static T? LoadLocalAsset<T>(string abname, string assetname) where T : class =>
        AppFacade.Instance.GetResourceManager.LoadLocalAsset<T>(abname, assetname);

    /// <summary>Whether the player keeps the prices of old.</summary>
    public static bool IsOldHintPlayer()
    {
        try
        {
            if (CPlayerPrefs.HasKey(PrefKeys.PlayerHintDouble)) return true;
            // Whoever was given today's prices keeps them. On the first day the clock may have been wrong by years.
            if (UPlayerPrefs.GetBool(PrefKeys.EconomicIsAready, false)) return false;
            return UPlayerPrefs.GetBool(PrefKeys.EconomicVersion2, false)
                || (CPlayerPrefs.HasKey(PrefKeys.Player_Install_Day) && Data.PlayerData.InstallAppTime < NewPrices);
        }
        catch (Exception error)
        {
            KeelLog.Log.Exception(error);
            return true;
        }
    }

    public static bool IsNewPlayer() => Data.LevelData.CurrentAbsUnlockLevel < 2;
}
