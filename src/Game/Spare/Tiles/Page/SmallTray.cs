namespace Quillet.Game.Tiles;

/// <summary>Shrinks the tray, to make room for a large board.</summary>
public static class SmallTray
{
    private const float shrinkScale = 0.8f;

    /// <summary>Shrinks the tray without moving its lower edge, and keeps the area for recalled tiles above it.</summary>
    public static void ShrinkSelectAndRecalArea(MoveRoot tray, Node recall)
    {
        var distance = (recall.Y - tray.Y) * shrinkScale;
        tray.Scale = recall.Scale = (shrinkScale, shrinkScale);
        tray.Y -= tray.Find("Frame")!.Height * (1 - shrinkScale) / 2;
        recall.Y = tray.Y + distance;
    }
}
