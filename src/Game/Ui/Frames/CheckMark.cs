namespace Quillet.Game;

/// <summary>A white check on green: this is done, or yours already.</summary>
public sealed class CheckMark : Panel
{
    public CheckMark(float size)
    {
        (Name, Picture, Color, Size) = ("Claimed", "ui/dot", "#37b24d", (size, size));
        Add(new Panel { Picture = "ui/check", Size = (size * 0.64f, size * 0.64f) });
    }
}
