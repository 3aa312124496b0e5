namespace Quillet.Game.Blocks;

/// <summary>Light that sweeps along a line that goes, in the colour of the piece that completed it.</summary>
public sealed class UIEraseEffect : Panel
{
    private const float Thick = 125, Seconds = 0.45f;

    public UIEraseEffect(int colorId)
    {
        (Name, Picture, Size) = ("Sweep", "ui/glow", (Chessboard.CellStep * ChessboardData.CHESSBOARD_SIZE * 1.5f, Thick * 2.2f));
        SetColor(colorId);
    }

    public void SetColor(int colorId) => Color = CellData.GetCellColor(colorId);

    public void Play()
    {
        (Scale, Alpha) = ((0.2f, 1), 1);
        new Sequence(this).Insert(0, this.ScaleTo((1.2f, 1), Seconds)).Insert(Seconds * 0.4f, this.FadeTo(0, Seconds * 0.6f)).Then(Destroy);
    }
}
