namespace Quillet.Engine;

/// <summary>A dot for each page; the one that is shown is longer.</summary>
public class PageDots : Node
{
    private const float Dot = 16, Long = 40, Gap = 12;

    public PageDots() => Size = (0, Dot);

    public Pager? Pager { get; set; }
    public Picture Picture { get; set; } = "ui/pill";

    protected internal override void Draw(Painter to, Vec2 size)
    {
        if (!Pager.Exists() || Pager.Pages.Count < 2) return;
        var count = Pager.Pages.Count;
        var at = Math.Clamp(Pager.ScrollProgress, 0, 1) * (count - 1);
        var x = GetRect(size).Center.X - (count * (Dot + Gap) - Gap + Long - Dot) / 2;
        for (var i = 0; i < count; i++)
        {
            var near = Math.Max(1 - Math.Abs(at - i), 0);
            var rect = new Rect(x, GetRect(size).Center.Y - Dot / 2, Dot + (Long - Dot) * near, Dot);
            to.NinePatch(Picture, rect, rect, Color.Fade(0.4f + 0.6f * near));
            x += rect.Width + Gap;
        }
    }
}
