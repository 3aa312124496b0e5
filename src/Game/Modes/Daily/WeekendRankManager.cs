namespace Quillet.Game;

public sealed class WeekendRankManager : Component
{
    /// <summary>The tournament's own scene in place of the play scene while one of its levels is played.</summary>
    public string DynamicChangeScene(string sceneName) => sceneName;

    /// <summary>Asks for the tournament's configuration.</summary>
    public void OnStartApp() { }
    public void OnActivityConfigLoaded(WeekendRank? config) { }
}
