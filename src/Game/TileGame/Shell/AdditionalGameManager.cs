namespace Quillet.Game;

public sealed class AdditionalGameManager : Component
{
    /// <summary>Which event the tile scene was entered for.</summary>
    public int EventId { get; set; }
    public int PlayingLevel { get; private set; }

    /// <summary>Whether the tile games are open to the player now.</summary>
    public bool CanJoinActivity => false;

    public void Init() { }
}
