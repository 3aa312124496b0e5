namespace Quillet.Game;

/// <summary>Notes in the player's store which version of the game they have seen last: a later one can't find out what wasn't noted.</summary>
public static class Preload
{
    public static void Init()
    {
        CPlayerPrefs.SetString(PrefKeys.GiveUpdateReward_Version, PlatformUtil.GetVersionName());
        CPlayerPrefs.SetBool(PrefKeys.GiveUpdateReward, true);
    }
}
