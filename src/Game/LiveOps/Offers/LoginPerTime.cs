namespace Quillet.Game;

/// <summary>Counts each start of the game.</summary>
public static class LoginPerTime
{
    public static void Init()
    {
        Data.PlayerData.PlaerOpenGameTimes++;
        Data.RankData.UpLoadInfos(false);
    }
}
