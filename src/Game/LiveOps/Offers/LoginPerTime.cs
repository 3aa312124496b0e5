namespace Quillet.Game;

/// <summary>Counts the starts of the game, and sends the player's data to the ranking.</summary>
public static class LoginPerTime
{
    public static void Init()
    {
        Data.PlayerData.PlaerOpenGameTimes++;
        Data.RankData.UpLoadInfos(false);
    }
}
