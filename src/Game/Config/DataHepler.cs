namespace Quillet.Game;

/// <summary>Loads assets that ship with the game, and determines which prices apply to the player.</summary>
public static class DataHepler
{
    private static readonly DateTime NewPricesDate = new(2018, 9, 29);

    /// <summary>Loads an asset from a bundle. Returns null if the bundle or the asset doesn't exist.</summary>
    public static T? LoadLocalAsset<T>(string bundleName, string assetName) where T : class =>
        AppFacade.Instance.GetResourceManager.LoadLocalAsset<T>(bundleName, assetName);

    /// <summary>Whether the player still has the prices of early versions of the game.</summary>
    public static bool IsOldHintPlayer()
    {
        try
        {
            if (CPlayerPrefs.HasKey(PrefKeys.PlayerHintDouble)) return true;
            // Players who have the new prices keep them, even if their stored installation date is wrong because of a wrong clock.
            if (UPlayerPrefs.GetBool(PrefKeys.EconomicIsAready, false)) return false;
            return UPlayerPrefs.GetBool(PrefKeys.EconomicVersion2, false)
                || (CPlayerPrefs.HasKey(PrefKeys.Player_Install_Day) && Data.PlayerData.InstallAppTime < NewPricesDate);
        }
        catch (Exception error)
        {
            KeelLog.Log.Exception(error);
            return true;
        }
    }

    public static bool IsNewPlayer() => Data.LevelData.CurrentAbsUnlockLevel < 2;
}
