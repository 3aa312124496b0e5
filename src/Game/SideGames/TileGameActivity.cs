namespace Quillet.Game.SideGames;

/// <summary>The event during which one of the puzzle games is open.</summary>
public sealed class TileGameActivity(TileOpenConfig_Data inConfig) : IActivity
{
    public TileOpenConfig_Data TileOpenConfig => inConfig;
    public int Id => inConfig.Id;
    public int MapType => inConfig.MapType;
    public int PlayMode => inConfig.PlayMode;
    public int AutoFinish => inConfig.AutoFinish;
    public int UseProp => inConfig.UseProp;
}
