namespace Quillet.Game;

/// <summary>A white check mark on a green disc, for what the player has done or already owns.</summary>
public sealed class CheckMark : Panel
{
    public CheckMark(float size)
    {
        Name = "Claimed";
        Picture = "ui/dot";
        Color = "#37b24d";
        Size = (size, size);
        Add(new Panel { Picture = "ui/check", Size = (size * 0.64f, size * 0.64f) });
    }
}
