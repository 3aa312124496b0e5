namespace Quillet.Engine;

/// <summary>How a picture fits its panel.</summary>
public enum PictureFit { Stretch, Contain, Cover }

/// <summary>From where a partly filled panel grows.</summary>
public enum FillFrom { Left, Right, Bottom, Top, Clockwise, CounterClockwise }

/// <summary>A rectangle with a picture, a nine-patch or a plain colour.</summary>
public class Panel : Node
{
    public Panel() { }
    public Panel(string name) : base(name) { }

    /// <summary>Null for a plain rectangle in the panel's colour.</summary>
    public Picture? Picture { get; set; }
    public PictureFit Fit { get; set; }

    /// <summary>The share that is shown, 0 to 1.</summary>
    public float Fill { get; set; } = 1;
    public FillFrom FillFrom { get; set; }

    /// <summary>Light instead of paint: it covers nothing, and only makes brighter what lies below.</summary>
    public bool IsAdditive { get; set; }

    /// <summary>Takes on the picture's own size.</summary>
    public void TakePictureSize() => Size = Picture?.Size ?? Size;

    /// <summary>The picture that is drawn at this size, for panels that have more than one.</summary>
    protected virtual Picture? PictureFor(Vec2 size) => Picture;

    protected internal override void Draw(Painter to, Vec2 size)
    {
        var rect = GetRect(size);
        if (Fill <= 0 || !to.IsVisible(rect)) return;
        var picture = PictureFor(size);
        to.IsAdditive = IsAdditive;
        if (Fill < 1 && FillFrom >= FillFrom.Clockwise) to.Sector(picture, rect, Fill, FillFrom == FillFrom.Clockwise, Color);
        else if (picture is null) to.Box(Filled(rect), Color);
        else if (picture.Borders != default) to.NinePatch(picture, rect, Filled(rect), Color);
        else Whole(to, picture, rect);
    }

    private void Whole(Painter to, Picture picture, Rect rect)
    {
        var from = new Rect(Vec2.Zero, picture.Size);
        if (Fit != PictureFit.Stretch && from is { Width: > 0, Height: > 0 })
        {
            var (x, y) = (rect.Width / from.Width, rect.Height / from.Height);
            if (Fit == PictureFit.Contain) rect = Middle(rect, from.Size * Math.Min(x, y));
            else from = Middle(from, rect.Size / Math.Max(x, y));
        }
        if (Fill < 1) to.ClippedPart(picture, from, rect, Filled(rect), Color);
        else to.Part(picture, from, rect, Color);
    }

    /// <summary>The part that is shown when the panel fills in a straight line.</summary>
    private Rect Filled(Rect all) => Fill >= 1 ? all : FillFrom switch
    {
        FillFrom.Left => all with { Width = all.Width * Fill },
        FillFrom.Right => all with { X = all.X + all.Width * (1 - Fill), Width = all.Width * Fill },
        FillFrom.Bottom => all with { Height = all.Height * Fill },
        _ => all with { Y = all.Y + all.Height * (1 - Fill), Height = all.Height * Fill },
    };

    private static Rect Middle(Rect of, Vec2 size) => new(of.Center - size / 2, size);
}
