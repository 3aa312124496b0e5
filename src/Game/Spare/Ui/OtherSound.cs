namespace Quillet.Game;

/// <summary>The sounds of a part of the user interface. The index is the <see cref="Type"/>.</summary>
public sealed class OtherSound : Component
{
    public enum Type { CoinCollected }

    public string[] Sounds { get; init; } = [];
}
