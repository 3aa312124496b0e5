namespace Quillet.Game.SideGames;

/// <summary>The event during which one of the puzzle games is open, usually for a week.</summary>
public sealed class TileGameActivity(TileOpenConfig_Data row) : IActivity
{
    public TileOpenConfig_Data TileOpenConfig => row;
    public int Id => row.Id;
    public int MapType => row.MapType;
    public int PlayMode => row.PlayMode;
    public int AutoFinish => row.AutoFinish;
    public int UseProp => row.UseProp;
}
