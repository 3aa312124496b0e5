/*
 * Checks where a saved window place ends up on the screens that exist now, and that a place
 * survives being written to a file and read again, while unusable text gives null.
 */
namespace Quillet.Tests;

/// <summary>The window reopens at its last position, moved and resized if it wouldn't be visible there.</summary>
public sealed class WindowPlaceTests
{
    /// <summary>
    /// The left screen ends where the main one begins, at x = 0, so a window can span both.
    /// </summary>
    private static readonly Rect Left = new(-1920, 0, 1920, 1080), Main = new(0, 0, 2560, 1440);

    [Theory]
    [InlineData("where it was", 300, 120, 720, 1280, 300, 120, 720, 1280)]
    [InlineData("over two screens", -400, 100, 800, 600, -400, 100, 800, 600)]
    [InlineData("half outside", 2200, 200, 720, 1000, 1840, 200, 720, 1000)]
    [InlineData("on a screen that is gone", 5000, -3000, 720, 1000, 1840, 86, 720, 1000)]
    [InlineData("larger than all that is left", 3000, 0, 3840, 2000, 0, 86, 2560, 1267)]
    public void TheWindowIsAlwaysVisible(string description, int x, int y, int width, int height, int newX, int newY, int newWidth, int newHeight)
    {
        // A window too far right moves to 2560 - 720 = 1840. One moved or shrunk vertically leaves
        // about 86 units free at both ends, but a visible window may stay closer to the edge: the
        // first case ends at 1400 of 1440.
        var area = new WindowPlace(new(x, y, width, height), false).FitTo(Main, Left).Area;
        var rounded = new Rect((int)area.X, (int)area.Y, (int)area.Width, (int)area.Height);
        Assert.True(new Rect(newX, newY, newWidth, newHeight) == rounded, $"{description}: {area}");
    }

    [Fact]
    public void InvalidWindowPlaceIsIgnored()
    {
        var file = Path.GetTempFileName();
        var place = new WindowPlace(new(-1900, 40, 720, 900), true);
        place.Write(file);
        // Write returns before the file is complete, so reading without this wait could find the
        // old content.
        SafeFile.WaitForWrites();
        Assert.Equal(place, WindowPlace.Read(file));
        // This window was maximised while part of it was outside its screen.
        new WindowPlace(new(-1900, 40, 720, 900), true).FitTo(Main).Write(file);
        SafeFile.WaitForWrites();
        Assert.True(WindowPlace.Read(file) is { IsMaximized: true });
        // In turn: no text, too few values, no numbers, too small, a wrong last value, a height
        // beyond the range of int, and a position far outside.
        foreach (var text in new[] { "", "1 2 3", "a b c d e", "0 0 5 5 0", "0 0 720 900 7", "0 0 720 99999999999 0", "99999 0 720 900 0" })
        {
            File.WriteAllText(file, text);
            Assert.Null(WindowPlace.Read(file));
        }
        File.Delete(file);
        Assert.Null(WindowPlace.Read(file));
    }
}
