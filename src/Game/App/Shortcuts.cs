namespace Quillet.Game;

/// <summary>What every file of the game can name without a type before it.</summary>
public static class Shortcuts
{
    /// <summary>All that is known of the player, the levels and the configuration. None before the start has made it.</summary>
    public static DataManager Data => AppFacade.Instance.GetDataManager;
}
