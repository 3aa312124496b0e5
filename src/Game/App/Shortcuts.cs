namespace Quillet.Game;

/// <summary>Members that all files can use without the name of this class, because of a global <c>using static</c>.</summary>
public static class Shortcuts
{
    /// <summary>The manager of the player's data, the levels and the configuration. Null until <see cref="AppSDK.Init"/> has created it.</summary>
    public static DataManager Data => AppFacade.Instance.GetDataManager;
}
