namespace Quillet.Game;

/// <summary>One reward with its amount.</summary>
public sealed class GiftItem : Component
{
    public void SetText(string text)
    {
        if (Node.FindIn<Label>() is { } label) label.Text = text;
    }
}
