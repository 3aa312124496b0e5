namespace Quillet.Game.SideGames;

public sealed class AdditionalGameManager : Component
{
    /// <summary>Which event the tile scene was entered for.</summary>
    public int EventId { get; set; }
    public int PlayingLevel { get; private set; }
    /// <summary>The number of the game that is open.</summary>
    public int PlayMode => 0;

    /// <summary>Whether the tile games are open to the player now.</summary>
    public bool CanJoinActivity => false;

    public void Init() { }
}
