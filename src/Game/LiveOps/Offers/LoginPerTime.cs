namespace Quillet.Game;

/// <summary>Counts how often the game was started, and uploads the player's new points to the ranking.</summary>
public static class LoginPerTime
{
    public static void Init()
    {
        Data.PlayerData.PlaerOpenGameTimes++;
        Data.RankData.UpLoadInfos(false);
    }
}
