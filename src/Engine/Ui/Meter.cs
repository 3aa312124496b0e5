namespace Quillet.Engine;

/// <summary>A progress bar that fills from the left, with round ends.</summary>
public class Meter : Panel
{
    public Meter()
    {
        Picture = "ui/track";
        BarPicture = "ui/fill-green";
        Size = (400, 34);
    }

    /// <summary>How full the bar is, from 0 (empty) to 1 (full).</summary>
    public float Value { get; set; }

    public Picture BarPicture { get; set; }
    public Color BarColor { get; set; } = Color.White;

    protected internal override void Draw(Painter painter, Vec2 size)
    {
        base.Draw(painter, size);
        if (Value <= 0) return;
        // The bar is never narrower than it is high. Otherwise, its round ends would be distorted.
        var minWidth = Math.Min(size.X, size.Y);
        var rect = GetRect(size) with { Width = float.Lerp(minWidth, size.X, Math.Min(Value, 1)) };
        painter.DrawNinePatch(BarPicture, rect, rect, BarColor);
    }
}
