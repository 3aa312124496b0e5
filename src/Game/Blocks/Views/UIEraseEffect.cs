namespace Quillet.Game.Blocks;

/// <summary>A glow along a cleared line. It has the colour of the piece that has completed the line.</summary>
public sealed class UIEraseEffect : Panel
{
    private const float Thickness = 275, DurationSeconds = 0.45f;

    public UIEraseEffect(int colorId)
    {
        Name = "Sweep";
        Picture = "ui/glow";
        Size = (Chessboard.CellStep * ChessboardData.CHESSBOARD_SIZE * 1.5f, Thickness);
        SetColor(colorId);
    }

    public void SetColor(int colorId) => Color = CellData.GetCellColor(colorId);

    public void Play()
    {
        Scale = (0.2f, 1);
        Alpha = 1;
        new Sequence(this)
            .Insert(0, this.ScaleTo((1.2f, 1), DurationSeconds))
            .Insert(DurationSeconds * 0.4f, this.FadeTo(0, DurationSeconds * 0.6f))
            .Then(Destroy);
    }
}
