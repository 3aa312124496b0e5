namespace Quillet.Game;

/// <summary>The sounds of a button. The index is the <see cref="Type"/>.</summary>
public sealed class ButtonSound : Component
{
    public enum Type { Def, Gratz }

    public string[] audioClips { get; init; } = [];
}
