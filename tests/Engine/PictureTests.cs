/*
 * Checks the sizes read from picture files, the lines along which a nine-patch is divided, and how
 * an atlas hands out its space. The size test compares pictures with their files and writes a
 * small JPEG of its own. The atlas test reserves and releases random rectangles with a fixed seed,
 * and checks each new one against its own list of those in use.
 */
namespace Quillet.Tests;

public class PictureTests : StageTest
{
    [Fact]
    public void SizesAreKnownWithoutAWindow()
    {
        Picture card = "ui/card";
        var (width, height) = PictureFile.ReadSize(Path.Combine(Stage.Bundles.Root, "ui", "card.png"));
        // A picture measures half as many units as its file has pixels.
        Assert.Equal(new Vec2(width, height) / 2, card.Size);
        Assert.True(card.Borders.Left > 0);

        // Pictures from the web may be JPEGs.
        var photo = Path.Combine(DataFolder, "photo.jpg");
        File.WriteAllBytes(photo, Convert.FromBase64String(
            "/9j/4AAQSkZJRgABAQAAAQABAAD/2wBDAKBueIx4ZKCMgoy0qqC+8P//8Nzc8P////////////////////////////////////////////"
            + "//////////////wAALCAABAAIBAREA/8QAFAABAAAAAAAAAAAAAAAAAAAAAP/EABQQAQAAAAAAAAAAAAAAAAAAAAD/2gAIAQEAAD8AP//Z"));
        Assert.Equal((2, 1), PictureFile.ReadSize(photo));
        Assert.Equal(2, PictureFile.Read(photo).Width);
        // Puts two more 0xFF bytes after the start marker. JPEG allows such fill bytes ahead of a
        // marker, so the reader has to skip them.
        File.WriteAllBytes(photo, [0xFF, 0xD8, 0xFF, 0xFF, .. File.ReadAllBytes(photo).Skip(2)]);
        Assert.Equal((2, 1), PictureFile.ReadSize(photo));

        Assert.Equal(Vec2.Zero, ((Picture)"ui/no-such-picture").Size);
        // A path with ".." gives no size either. Both pictures together log two errors.
        Assert.Equal(Vec2.Zero, ((Picture)"../content/ui/card").Size);
        Assert.Equal(2, Errors.Count);
        Errors.Clear();
    }

    /// <summary>Borders that don't fit shrink by the same factor in both directions, so that round corners stay round.</summary>
    [Theory]
    [InlineData(200, 100, 1, new[] { 0f, 30, 170, 200 }, new[] { 0f, 20, 80, 100 })]
    [InlineData(200, 20, 0.5f, new[] { 0f, 15, 185, 200 }, new[] { 0f, 10, 10, 20 })]
    [InlineData(30, 100, 0.5f, new[] { 0f, 15, 15, 30 }, new[] { 0f, 10, 90, 100 })]
    public void BordersKeepTheirShape(float width, float height, float shrink, float[] x, float[] y)
    {
        var borders = new Borders(30, 20, 30, 20);
        var (to, from) = (new float[4], new float[4]);
        // The direction that is too small decides: at a height of 20 the borders need 20 + 20, so
        // the factor is 0.5, and the sides shrink from 30 to 15 too.
        Assert.Equal(shrink, NinePatchLayout.GetBorderScale(borders, (width, height)));
        NinePatchLayout.CalculateStops(to, 0, width, borders.Left * shrink, borders.Right * shrink);
        NinePatchLayout.CalculateStops(from, 0, 64, borders.Left, borders.Right);
        Assert.Equal(x, to);
        Assert.Equal([0, 30, 34, 64], from);
        NinePatchLayout.CalculateStops(to, 0, height, borders.Bottom * shrink, borders.Top * shrink);
        Assert.Equal(y, to);
    }

    /// <summary>Pictures in an atlas never overlap, and released space is used again.</summary>
    [Fact]
    public void AtlasSlotsDontOverlap()
    {
        var area = new Atlas.Area(1, 1024, 0, 1024, 1024);
        var random = new Random(3);
        var taken = new List<(Atlas.Slot Slot, int Height)>();
        for (var i = 0; i < 3000; i++)
        {
            var (width, height) = (8 * random.Next(2, 40), 8 * random.Next(2, 40));
            if (area.Reserve(width, height) is { } slot)
            {
                Assert.True(slot.X >= 1024 && slot.X + width <= 2048 && slot.Row.Y + height <= 1024);
                // Two rectangles overlap only if they do so in both directions. Touching edges are
                // allowed.
                Assert.DoesNotContain(taken, other => slot.X < other.Slot.X + other.Slot.Width && other.Slot.X < slot.X + width
                    && slot.Row.Y < other.Slot.Row.Y + other.Height && other.Slot.Row.Y < slot.Row.Y + height);
                taken.Add((slot, height));
            }
            else
            {
                // The list can't be empty here, since sizes end at 312 and an empty area has room
                // for that.
                var released = random.Next(taken.Count);
                area.Release(taken[released].Slot);
                taken.RemoveAt(released);
            }
        }
        foreach (var (slot, _) in taken) area.Release(slot);
        // Fits only if the released rows have become one free piece again.
        Assert.NotNull(area.Reserve(1024, 1024));
    }
}
