namespace Quillet.Game;

/// <summary>Counts the starts of the game, and uploads new points to the ranking.</summary>
public static class LoginPerTime
{
    public static void Init()
    {
        Data.PlayerData.PlaerOpenGameTimes++;
        Data.RankData.UpLoadInfos(false);
    }
}
