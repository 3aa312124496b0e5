namespace Quillet.Game.SideGames;

/// <summary>The time in which the tile games are open.</summary>
public sealed class TileGameActivity(TileOpenConfig_Data inConfig) : IActivity
{
    public int Id => inConfig.Id;
}

/// <summary>From when to when, in universal time.</summary>
public sealed class TileOpenConfig_Data : SheetRow
{
    public int Id;
    public string OpenTime = "";
    public string EndTime = "";
}
