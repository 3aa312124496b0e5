using Raylib_cs;

namespace Quillet.Engine;

/// <summary>
/// Large textures that letters and small pictures share, so that a whole screen of them is drawn in one go. Each
/// picture is framed widely enough for the mipmap levels that the pages have.
/// </summary>
internal sealed class Atlas : IDisposable
{
    public const int PageSize = 2048;
    /// <summary>The upper part of the first page belongs to the letters.</summary>
    public const int GlyphsHeight = 864;
    /// <summary>Larger pictures get a texture of their own.</summary>
    private const int LargestArea = 512 * 512, LongestSide = PageSize / 2 - 2 * Frame;
    private const int LastLevel = 3;
    private const int Frame = 1 << LastLevel;

    private readonly List<uint> pages = [];
    private readonly List<Area> areas = [];

    /// <summary>The texture that holds the letters.</summary>
    public uint GlyphTexture
    {
        get
        {
            if (pages.Count == 0) AddPage();
            return pages[0];
        }
    }

    public static bool CanFit(int width, int height) =>
        width * height <= LargestArea && Math.Max(width, height) <= LongestSide;

    /// <summary>Finds room for a picture and fills it with colours that are already multiplied by alpha.</summary>
    public Slot Add(Pixels pixels)
    {
        var slot = Reserve(pixels.Width, pixels.Height);
        Fill(slot, pixels);
        return slot;
    }

    public static void Fill(Slot slot, Pixels pixels)
    {
        var level = pixels.Padded(Frame, slot.Width, Framed(pixels.Height));
        Rlgl.EnableTexture(slot.Texture);
        for (var i = 0; i <= LastLevel; i++)
        {
            if (i > 0) level = level.Halved();
            Gl.UpdateTexture(i, slot.X >> i, slot.Row.Y >> i, level.Width, level.Height, level.Rgba);
        }
        Rlgl.DisableTexture();
    }

    public static void Free(Slot slot) => slot.Area.Release(slot);

    public void Dispose()
    {
        foreach (var page in pages) Rlgl.UnloadTexture(page);
        pages.Clear();
        areas.Clear();
    }

    private static int Framed(int length) => (length + 3 * Frame - 1) / Frame * Frame;

    private Slot Reserve(int width, int height)
    {
        var (w, h) = (Framed(width), Framed(height));
        while (true)
        {
            foreach (var area in areas)
                if (area.Reserve(w, h) is { } slot) return slot;
            AddPage();
        }
    }

    private void AddPage()
    {
        var page = Gl.CreateTexture(PageSize, PageSize, LastLevel + 1);
        Rlgl.DisableTexture();
        var top = pages.Count == 0 ? GlyphsHeight : 0;
        areas.Add(new(page, 0, top, PageSize, PageSize - top));
        pages.Add(page);
    }

    /// <summary>A place that a picture has with its frame.</summary>
    internal sealed record Slot(Area Area, Row Row, int X, int Width)
    {
        public uint Texture => Area.Texture;
        /// <summary>Where the picture itself begins, as fractions of the page.</summary>
        public Vec2 UvStart => new((X + Frame) / (float)PageSize, (Row.Y + Frame) / (float)PageSize);
    }

    /// <summary>Pictures of like height, side by side.</summary>
    internal sealed class Row(int y, int height, int x, int width)
    {
        public int Y => y;
        public int Height => height;
        /// <summary>The free stretches from left to right.</summary>
        public List<(int X, int Width)> Gaps { get; } = [(x, width)];
        public bool Empty => Gaps.Count == 1 && Gaps[0].Width == width;
    }

    /// <summary>A part of a page, filled row by row.</summary>
    internal sealed class Area(uint texture, int x, int y, int width, int height)
    {
        private readonly List<Row> rows = [];

        public uint Texture => texture;
        private int Free => rows.Count == 0 ? y : rows[^1].Y + rows[^1].Height;

        public Slot? Reserve(int w, int h)
        {
            if (w > width) return null;
            // A row that wastes little, else a new row, else any row that is high enough.
            if (Fit(w, h, h + h / 4) is { } tight) return tight;
            if (Free + h <= y + height) rows.Add(new Row(Free, h, x, width));
            return Fit(w, h, height);
        }

        public void Release(Slot slot)
        {
            var gaps = slot.Row.Gaps;
            var at = gaps.FindIndex(gap => gap.X > slot.X);
            if (at < 0) at = gaps.Count;
            gaps.Insert(at, (slot.X, slot.Width));
            if (at + 1 < gaps.Count && slot.X + slot.Width == gaps[at + 1].X) Join(gaps, at);
            if (at > 0 && gaps[at - 1].X + gaps[at - 1].Width == slot.X) Join(gaps, at - 1);
            while (rows.Count > 0 && rows[^1].Empty) rows.RemoveAt(rows.Count - 1);
        }

        private static void Join(List<(int X, int Width)> gaps, int at)
        {
            gaps[at] = (gaps[at].X, gaps[at].Width + gaps[at + 1].Width);
            gaps.RemoveAt(at + 1);
        }

        private Slot? Fit(int w, int h, int highest)
        {
            foreach (var row in rows)
            {
                if (row.Height < h || row.Height > highest) continue;
                var at = row.Gaps.FindIndex(gap => gap.Width >= w);
                if (at < 0) continue;
                var (left, free) = row.Gaps[at];
                if (free == w) row.Gaps.RemoveAt(at);
                else row.Gaps[at] = (left + w, free - w);
                return new Slot(this, row, left, w);
            }
            return null;
        }
    }
}
