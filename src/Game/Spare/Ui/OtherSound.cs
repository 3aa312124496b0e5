namespace Quillet.Game;

/// <summary>Sounds that a piece of the screen brings along, by their kinds.</summary>
public sealed class OtherSound : Component
{
    public enum Type { CoinCollected }

    public string[] audioClips { get; init; } = [];
}
