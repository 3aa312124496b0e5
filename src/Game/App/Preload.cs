namespace Quillet.Game;

/// <summary>Stores the game's version at each start. After an update, the game can then find out which version the player used before.</summary>
public static class Preload
{
    public static void Init()
    {
        CPlayerPrefs.SetString(PrefKeys.GiveUpdateReward_Version, PlatformUtil.GetVersionName());
        CPlayerPrefs.SetBool(PrefKeys.GiveUpdateReward, true);
    }
}
