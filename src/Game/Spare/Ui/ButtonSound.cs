namespace Quillet.Game;

/// <summary>Sounds that a button brings along, by their kinds.</summary>
public sealed class ButtonSound : Component
{
    public enum Type { Def, Gratz }

    public string[] audioClips { get; init; } = [];
}
