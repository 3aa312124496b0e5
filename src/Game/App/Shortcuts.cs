namespace Quillet.Game;

/// <summary>Members that every file of the game can use without naming this class, through a global <c>using static</c>.</summary>
public static class Shortcuts
{
    /// <summary>The player's data, the levels and the configuration. Null until <see cref="AppSDK.Init"/> has created the manager.</summary>
    public static DataManager Data => AppFacade.Instance.GetDataManager;
}
