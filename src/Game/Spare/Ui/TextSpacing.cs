namespace Quillet.Game;

/// <summary>Changes the letter spacing of its label.</summary>
public sealed class TextSpacing : Component
{
    public float LetterSpacing { get; init; } = 1;

    protected override void OnEnable()
    {
        if (Node is Label text) text.LetterSpacing = LetterSpacing;
        else Log.Error("Missing Text component");
    }
}
