namespace Quillet.Engine;

/// <summary>Shows a dot for each page of a pager. The dot of the current page is longer and brighter.</summary>
public class PageDots : Node
{
    private const float DotSize = 16, CurrentDotWidth = 40, Gap = 12;

    public PageDots() => Size = (0, DotSize);

    public Pager? Pager { get; set; }
    public Picture Picture { get; set; } = "ui/pill";

    protected internal override void Draw(Painter painter, Vec2 size)
    {
        if (!Pager.Exists() || Pager.Pages.Count < 2) return;
        var count = Pager.Pages.Count;
        // This isn't a whole number while the pager moves from one page to the next.
        var currentPage = Math.Clamp(Pager.ScrollProgress, 0, 1) * (count - 1);
        var totalWidth = count * (DotSize + Gap) - Gap + CurrentDotWidth - DotSize;
        var x = GetRect(size).Center.X - totalWidth / 2;
        for (var i = 0; i < count; i++)
        {
            var highlight = Math.Max(1 - Math.Abs(currentPage - i), 0);
            var rect = new Rect(x, GetRect(size).Center.Y - DotSize / 2, DotSize + (CurrentDotWidth - DotSize) * highlight, DotSize);
            painter.DrawNinePatch(Picture, rect, rect, Color.Fade(0.4f + 0.6f * highlight));
            x += rect.Width + Gap;
        }
    }
}
