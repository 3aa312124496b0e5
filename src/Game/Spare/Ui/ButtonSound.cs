namespace Quillet.Game;

/// <summary>The sounds of a button. The index is the <see cref="Type"/>.</summary>
public sealed class ButtonSound : Component
{
    public enum Type { Default, Congratulation }

    public string[] Sounds { get; init; } = [];
}
