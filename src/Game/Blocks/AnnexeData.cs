namespace Quillet.Game.Blocks;

/// <summary>A gem on a piece, with its position.</summary>
public sealed class AnnexeData(CellAnnexe annexe, int x, int y)
{
    public CellAnnexe AnnexeID => annexe;
    public (int X, int Y) OriginalPosition { get; } = (x, y);
    public int PositionX { get; private set; } = x;
    public int PositionY { get; private set; } = y;
    public bool IsRotated => (PositionX, PositionY) != OriginalPosition;

    public void ResetRotation() => (PositionX, PositionY) = OriginalPosition;

    /// <summary>Updates the gem's position when its piece is rotated by 90° clockwise.</summary>
    /// <param name="width">The width of the piece before the rotation.</param>
    /// <param name="height">The height of the piece before the rotation.</param>
    public void Rotate(int width, int height)
    {
        if (PositionX < width && PositionY < height) (PositionX, PositionY) = (height - 1 - PositionY, PositionX);
    }
}
