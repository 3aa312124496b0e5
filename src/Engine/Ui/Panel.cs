namespace Quillet.Engine;

/// <summary>How a picture fits its panel.</summary>
public enum PictureFit
{
    Stretch,

    /// <summary>Shows the whole picture without distorting it. There may be free space at two sides.</summary>
    Contain,

    /// <summary>Fills the panel without distorting the picture. Two sides of the picture may be cut off.</summary>
    Cover,
}

/// <summary>How a partly filled panel is filled: from one of its sides, or around its centre like a pie chart.</summary>
public enum FillFrom { Left, Right, Bottom, Top, Clockwise, CounterClockwise }

/// <summary>A rectangle that shows a picture or a plain colour.</summary>
public class Panel : Node
{
    public Panel() { }
    public Panel(string name) : base(name) { }

    /// <summary>The picture that the panel shows. If null, the panel is a rectangle in a plain colour.</summary>
    public Picture? Picture { get; set; }

    public PictureFit Fit { get; set; }

    /// <summary>How much of the panel is visible, from 0 to 1. Progress bars use this.</summary>
    public float Fill { get; set; } = 1;

    public FillFrom FillFrom { get; set; }

    private bool IsFilledAsSector => FillFrom is FillFrom.Clockwise or FillFrom.CounterClockwise;

    /// <summary>Whether the panel brightens what is behind it, like light, instead of covering it (additive blending).</summary>
    public bool IsAdditive { get; set; }

    /// <summary>Gives the panel the size of its picture.</summary>
    public void MatchPictureSize() => Size = Picture?.Size ?? Size;

    /// <summary>Returns the picture for the given size. Panels with several pictures override this.</summary>
    protected virtual Picture? GetPicture(Vec2 size) => Picture;

    protected internal override void Draw(Painter painter, Vec2 size)
    {
        if (IsInView(painter, size)) DrawPanel(painter, size, GetPicture(size), Color);
    }

    /// <summary>Whether any part of the panel has to be drawn.</summary>
    private protected bool IsInView(Painter painter, Vec2 size) => Fill > 0 && painter.IsVisible(GetRect(size));

    /// <summary>Draws the panel with the given picture and colour instead of its own.</summary>
    private protected virtual void DrawPanel(Painter painter, Vec2 size, Picture? picture, Color color)
    {
        var rect = GetRect(size);
        painter.IsAdditive = IsAdditive;
        if (Fill < 1 && IsFilledAsSector) painter.DrawSector(picture, rect, Fill, FillFrom == FillFrom.Clockwise, color);
        else if (picture is null) painter.DrawRectangle(GetFilledPart(rect), color);
        else if (picture.Borders != default) painter.DrawNinePatch(picture, rect, GetFilledPart(rect), color);
        else DrawPicture(painter, picture, rect, color);
    }

    private void DrawPicture(Painter painter, Picture picture, Rect target, Color color)
    {
        var source = new Rect(Vec2.Zero, picture.Size);
        if (Fit != PictureFit.Stretch && source is { Width: > 0, Height: > 0 })
        {
            var scaleX = target.Width / source.Width;
            var scaleY = target.Height / source.Height;
            if (Fit == PictureFit.Contain) target = GetMiddle(target, source.Size * Math.Min(scaleX, scaleY));
            else source = GetMiddle(source, target.Size / Math.Max(scaleX, scaleY));
        }
        if (Fill < 1) painter.DrawClippedPart(picture, source, target, GetFilledPart(target), color);
        else painter.DrawPart(picture, source, target, color);
    }

    /// <summary>Returns the visible part of a rectangle, for a panel that is filled from one of its sides.</summary>
    private Rect GetFilledPart(Rect rect) => Fill >= 1 ? rect : FillFrom switch
    {
        FillFrom.Left => rect with { Width = rect.Width * Fill },
        FillFrom.Right => rect with { X = rect.X + rect.Width * (1 - Fill), Width = rect.Width * Fill },
        FillFrom.Bottom => rect with { Height = rect.Height * Fill },
        FillFrom.Top => rect with { Y = rect.Y + rect.Height * (1 - Fill), Height = rect.Height * Fill },
        _ => rect,
    };

    /// <summary>Returns a rectangle of the given size in the middle of another one.</summary>
    private static Rect GetMiddle(Rect rect, Vec2 size) => new(rect.Center - size / 2, size);
}
