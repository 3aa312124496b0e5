namespace Quillet.Game.SideGames;

// Stores how long the player has played a level.
public static partial class TileGameArchive
{
    /// <summary>Returns how long the player has played this level, in seconds.</summary>
    public static double GetTileGamePlayTime() => UPlayerPrefs.GetDouble(PrefKeys.TileGamePlayTime);

    public static void SetTileGamePlayTime(double playTime) => UPlayerPrefs.SetDouble(PrefKeys.TileGamePlayTime, playTime);
}
