namespace Quillet.Game.Tiles;

/// <summary>Leaves more room to a board that needs it.</summary>
public static class SmallTray
{
    private const float shrinkScale = 0.8f;

    /// <summary>The tray keeps its lower edge, and what was taken back its place above it.</summary>
    public static void ShrinkSelectAndRecalArea(MoveRoot tray, Node recall)
    {
        var above = (recall.Y - tray.Y) * shrinkScale;
        tray.Scale = recall.Scale = (shrinkScale, shrinkScale);
        tray.Y -= tray.Find("Frame")!.Height * (1 - shrinkScale) / 2;
        recall.Y = tray.Y + above;
    }
}
