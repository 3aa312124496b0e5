namespace Quillet.Game;

/// <summary>What counts each start.</summary>
public static class LoginPerTime
{
    public static void Init()
    {
        Data.PlayerData.PlaerOpenGameTimes++;
        Data.RankData.UpLoadInfos(false);
    }
}
