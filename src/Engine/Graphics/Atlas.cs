using Raylib_cs;

namespace Quillet.Engine;

/// <summary>Combines letters and small pictures in a few large textures, called pages. A whole screen then needs few draw calls.</summary>
internal sealed class Atlas : IDisposable
{
    public const int PageSize = 2048;

    /// <summary>Height of the upper part of the first page, which is reserved for letters.</summary>
    public const int GlyphsHeight = 864;

    /// <summary>The limits for pictures in the atlas. A larger picture gets its own texture.</summary>
    private const int MaxPictureArea = 512 * 512, MaxPictureSide = PageSize / 2 - 2 * Margin;

    private const int LastMipmapLevel = 3;

    /// <summary>The free space around each picture, in pixels. It keeps the smaller mipmap levels from mixing neighbouring pictures.</summary>
    private const int Margin = 1 << LastMipmapLevel;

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
        width * height <= MaxPictureArea && Math.Max(width, height) <= MaxPictureSide;

    /// <summary>Copies a picture to a free slot. Its colours must already be multiplied by alpha.</summary>
    public Slot Add(Pixels pixels)
    {
        var slot = Reserve(pixels.Width, pixels.Height);
        Upload(slot, pixels);
        return slot;
    }

    public static void Upload(Slot slot, Pixels pixels)
    {
        var mipmap = pixels.Padded(Margin, slot.Width, AddMargins(pixels.Height));
        Rlgl.EnableTexture(slot.Texture);
        for (var level = 0; level <= LastMipmapLevel; level++)
        {
            if (level > 0) mipmap = mipmap.Halved();
            OpenGl.UpdateTexture(level, slot.X >> level, slot.Row.Y >> level, mipmap.Width, mipmap.Height, mipmap.Rgba);
        }
        Rlgl.DisableTexture();
    }

    public static void Release(Slot slot) => slot.Area.Release(slot);

    public void Dispose()
    {
        foreach (var page in pages) Rlgl.UnloadTexture(page);
        pages.Clear();
        areas.Clear();
    }

    /// <summary>Adds the margins at both ends of a picture, and rounds up so that the length can be halved for each mipmap level.</summary>
    private static int AddMargins(int length)
    {
        var lengthWithMargins = length + 2 * Margin;
        return (lengthWithMargins + Margin - 1) / Margin * Margin;
    }

    private Slot Reserve(int pictureWidth, int pictureHeight)
    {
        var width = AddMargins(pictureWidth);
        var height = AddMargins(pictureHeight);
        while (true)
        {
            foreach (var area in areas)
                if (area.Reserve(width, height) is { } slot) return slot;
            AddPage();
        }
    }

    private void AddPage()
    {
        var page = OpenGl.CreateTexture(PageSize, PageSize, LastMipmapLevel + 1);
        Rlgl.DisableTexture();
        var top = pages.Count == 0 ? GlyphsHeight : 0;
        areas.Add(new Area(page, x: 0, y: top, width: PageSize, height: PageSize - top));
        pages.Add(page);
    }

    /// <summary>The place of a picture in the atlas, including its margin.</summary>
    internal sealed record Slot(Area Area, Row Row, int X, int Width)
    {
        public uint Texture => Area.Texture;

        /// <summary>The upper left corner of the picture in the texture, where (1, 1) is the size of the whole texture.</summary>
        public Vec2 UvStart => new((X + Margin) / (float)PageSize, (Row.Y + Margin) / (float)PageSize);
    }

    /// <summary>A row of the atlas. It holds pictures of similar height, side by side.</summary>
    internal sealed class Row(int y, int height, int x, int width)
    {
        public int Y => y;
        public int Height => height;

        /// <summary>The free parts of the row, from left to right.</summary>
        public List<(int X, int Width)> Gaps { get; } = [(x, width)];

        public bool IsEmpty => Gaps.Count == 1 && Gaps[0].Width == width;
    }

    /// <summary>A part of a page, filled row by row from the top.</summary>
    internal sealed class Area(uint texture, int x, int y, int width, int height)
    {
        private readonly List<Row> rows = [];

        public uint Texture => texture;
        private int NextRowY => rows.Count == 0 ? y : rows[^1].Y + rows[^1].Height;

        /// <summary>Returns a free slot of this size, or null if the area is full.</summary>
        public Slot? Reserve(int slotWidth, int slotHeight)
        {
            if (slotWidth > width) return null;
            // The best choice is a row that is at most a quarter too high, then a new row, then any row that is high enough.
            var maxGoodHeight = slotHeight + slotHeight / 4;
            if (FindSlot(slotWidth, slotHeight, maxGoodHeight) is { } slot) return slot;
            if (NextRowY + slotHeight <= y + height) rows.Add(new Row(NextRowY, slotHeight, x, width));
            return FindSlot(slotWidth, slotHeight, maxRowHeight: height);
        }

        /// <summary>Makes a slot free again. Empty rows at the end are removed, so that their space can be used for rows of another height.</summary>
        public void Release(Slot slot)
        {
            var gaps = slot.Row.Gaps;
            var index = gaps.FindIndex(gap => gap.X > slot.X);
            if (index < 0) index = gaps.Count;
            gaps.Insert(index, (slot.X, slot.Width));
            MergeWithNextIfAdjacent(gaps, index);
            if (index > 0) MergeWithNextIfAdjacent(gaps, index - 1);
            while (rows.Count > 0 && rows[^1].IsEmpty) rows.RemoveAt(rows.Count - 1);
        }

        private static void MergeWithNextIfAdjacent(List<(int X, int Width)> gaps, int index)
        {
            if (index + 1 == gaps.Count) return;
            var (gap, next) = (gaps[index], gaps[index + 1]);
            if (gap.X + gap.Width != next.X) return;
            gaps[index] = (gap.X, gap.Width + next.Width);
            gaps.RemoveAt(index + 1);
        }

        private Slot? FindSlot(int slotWidth, int slotHeight, int maxRowHeight)
        {
            foreach (var row in rows)
            {
                if (row.Height < slotHeight || row.Height > maxRowHeight) continue;
                var index = row.Gaps.FindIndex(gap => gap.Width >= slotWidth);
                if (index < 0) continue;
                var gap = row.Gaps[index];
                if (gap.Width == slotWidth) row.Gaps.RemoveAt(index);
                else row.Gaps[index] = (gap.X + slotWidth, gap.Width - slotWidth);
                return new Slot(this, row, gap.X, slotWidth);
            }
            return null;
        }
    }
}
