using System.Globalization;

namespace Quillet.Engine;

/// <summary>Where a window stands, kept in a file for the next one.</summary>
/// <param name="Area">In the system's measure: points on a Mac, elsewhere pixels. It is counted from above.</param>
internal readonly record struct WindowPlace(Rect Area, bool IsMaximized)
{
    /// <summary>The share of a screen's height that the bars of the window and of the desktop leave.</summary>
    public const float UsableShare = 0.88f;

    public static readonly Vec2 MinSize = (270, 360);
    /// <summary>No system counts further.</summary>
    private const int Farthest = short.MaxValue;

    /// <summary>None where none was kept, or none that can be.</summary>
    public static WindowPlace? Read(string file)
    {
        try
        {
            var numbers = File.ReadAllText(file).Split(' ').Select(static number => int.Parse(number, CultureInfo.InvariantCulture)).ToArray();
            return numbers is [
                var x and > -Farthest and < Farthest, var y and > -Farthest and < Farthest,
                var width and < Farthest, var height and < Farthest, 0 or 1,
            ] && width >= MinSize.X && height >= MinSize.Y ? new(new(x, y, width, height), numbers[4] == 1) : null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or FormatException or OverflowException) { return null; }
    }

    public void Write(string file) => SafeFile.WriteAsync(file,
        string.Create(CultureInfo.InvariantCulture, $"{(int)Area.X} {(int)Area.Y} {(int)Area.Width} {(int)Area.Height} {(IsMaximized ? 1 : 0)}"));

    /// <summary>The same while all of it is seen; else as much of it as fits, on the screen that has most of it.</summary>
    public WindowPlace FitTo(params IReadOnlyCollection<Rect> screens)
    {
        var area = Area;
        if (screens.Count == 0) return this;
        // A screen that shows the same as another counts once.
        if (screens.Distinct().Sum(screen => Shared(screen, area)) >= area.Width * area.Height) return this;
        var best = screens.MaxBy(screen => Shared(screen, area));
        var room = new Rect(best.X, best.Y + best.Height * (1 - UsableShare) / 2, best.Width, best.Height * UsableShare);
        var size = new Vec2(Math.Min(area.Width, room.Width), Math.Min(area.Height, room.Height));
        return this with { Area = new((Within(area.X, room.X, room.Max.X - size.X), Within(area.Y, room.Y, room.Max.Y - size.Y)), size) };

        // Where it just fits, the two may differ by a hair, the wrong way round.
        static float Within(float at, float least, float most) => MathF.Max(MathF.Min(at, most), least);
    }

    private static float Shared(Rect a, Rect b) =>
        Math.Max(0, Math.Min(a.Max.X, b.Max.X) - Math.Max(a.X, b.X)) * Math.Max(0, Math.Min(a.Max.Y, b.Max.Y) - Math.Max(a.Y, b.Y));
}
