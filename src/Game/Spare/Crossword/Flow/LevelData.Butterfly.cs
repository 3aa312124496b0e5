/*
 * Passes three butterfly values straight to and from UPlayerPrefs, keeping no copy in a field.
 */
namespace Quillet.Game;

// Other stored values about the gardens.
public sealed partial class LevelData
{
    /// <summary>
    /// Reads as -1 while nothing is stored, so a stored index 0 stays distinguishable.
    /// </summary>
    public int ButterflyClaimedBoxIndex
    {
        get => UPlayerPrefs.GetInt(PrefKeys.ButterFlyClaimedBoxIndex, -1);
        set => UPlayerPrefs.SetInt(PrefKeys.ButterFlyClaimedBoxIndex, value);
    }

    public string LastButterflyActivityId
    {
        get => UPlayerPrefs.GetString(PrefKeys.ButterFlyLastID);
        set => UPlayerPrefs.SetString(PrefKeys.ButterFlyLastID, value);
    }

    /// <summary>
    /// Starts at 1, not 0, while nothing is stored.
    /// </summary>
    public int ButterflyActivityLibraryIndex
    {
        get => UPlayerPrefs.GetInt(PrefKeys.ButterFlyWordLibIndex, 1);
        set => UPlayerPrefs.SetInt(PrefKeys.ButterFlyWordLibIndex, value);
    }
}
