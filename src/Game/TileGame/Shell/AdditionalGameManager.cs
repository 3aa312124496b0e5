namespace Quillet.Game;

public sealed class AdditionalGameManager : Component
{
    /// <summary>Which event the tile scene was entered for.</summary>
    public int EventId { get; set; }

    public void Init() { }
}
