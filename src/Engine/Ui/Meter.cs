namespace Quillet.Engine;

/// <summary>A bar that fills from the left, with a round end.</summary>
public class Meter : Panel
{
    public Meter() => (Picture, Bar, Size) = ("ui/track", "ui/fill-green", (400, 34));

    /// <summary>How full it is, 0 to 1.</summary>
    public float Value { get; set; }
    public Picture Bar { get; set; }
    public Color BarColor { get; set; } = Color.White;

    protected internal override void Draw(Painter to, Vec2 size)
    {
        base.Draw(to, size);
        if (Value <= 0) return;
        // Never narrower than its own round ends.
        var rect = GetRect(size) with { Width = float.Lerp(Math.Min(size.X, size.Y), size.X, Math.Min(Value, 1)) };
        to.NinePatch(Bar, rect, rect, BarColor);
    }
}
