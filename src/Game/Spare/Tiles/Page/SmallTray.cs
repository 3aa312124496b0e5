namespace Quillet.Game.Tiles;

/// <summary>Shrinks the tray, to make room for a large board.</summary>
public static class SmallTray
{
    private const float ShrunkScale = 0.8f;

    /// <summary>Shrinks the tray without moving its lower edge, and keeps the area for recalled tiles above it.</summary>
    public static void Shrink(MoveRoot tray, Node recallArea)
    {
        var distance = (recallArea.Y - tray.Y) * ShrunkScale;
        tray.Scale = recallArea.Scale = (ShrunkScale, ShrunkScale);
        tray.Y -= tray.Find("Frame")!.Height * (1 - ShrunkScale) / 2;
        recallArea.Y = tray.Y + distance;
    }
}
