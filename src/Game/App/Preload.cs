namespace Quillet.Game;

/// <summary>Stores the game's version at each start, so that later versions can find out from which one the player comes.</summary>
public static class Preload
{
    public static void Init()
    {
        CPlayerPrefs.SetString(PrefKeys.GiveUpdateReward_Version, PlatformUtil.GetVersionName());
        CPlayerPrefs.SetBool(PrefKeys.GiveUpdateReward, true);
    }
}
