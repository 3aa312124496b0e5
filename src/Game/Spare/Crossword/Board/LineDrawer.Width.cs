namespace Quillet.Game;

// The width of the line between linked letters.
public sealed partial class LineDrawer
{
    /// <summary>Sets the width of the line, in world units. The next swipe resets it.</summary>
    public void SetLineWidth(float width) => Line.Thickness = width / Node.WorldScale.X;
}
