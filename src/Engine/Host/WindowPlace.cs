using System.Globalization;

namespace Quillet.Engine;

/// <summary>Position and size of the window. They are stored in a file, so that the window opens at the same place the next time.</summary>
/// <param name="Area">In points on macOS and in pixels on other systems. Y points down.</param>
internal readonly record struct WindowPlace(Rect Area, bool IsMaximized)
{
    /// <summary>The share of the screen's height that a window can use. The rest is for the title bar and the desktop's own bars.</summary>
    public const float UsableShare = 0.88f;

    public static readonly Vec2 MinSize = (270, 360);

    /// <summary>The largest coordinate that a window can have. No desktop is larger.</summary>
    private const int MaxCoordinate = short.MaxValue;

    /// <summary>Reads the stored place of the window. Returns null if the file is missing or contains impossible values.</summary>
    public static WindowPlace? Read(string file)
    {
        try
        {
            var numbers = File.ReadAllText(file).Split(' ').Select(static number => int.Parse(number, CultureInfo.InvariantCulture)).ToArray();
            if (numbers is not [var x, var y, var width, var height, var maximized and (0 or 1)]) return null;
            var hasValidPosition = x is > -MaxCoordinate and < MaxCoordinate && y is > -MaxCoordinate and < MaxCoordinate;
            var hasValidSize = width >= MinSize.X && width < MaxCoordinate && height >= MinSize.Y && height < MaxCoordinate;
            return hasValidPosition && hasValidSize ? new(new(x, y, width, height), IsMaximized: maximized == 1) : null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or FormatException or OverflowException) { return null; }
    }

    public void Write(string file) => SafeFile.WriteAsync(file,
        string.Create(CultureInfo.InvariantCulture, $"{(int)Area.X} {(int)Area.Y} {(int)Area.Width} {(int)Area.Height} {(IsMaximized ? 1 : 0)}"));

    /// <summary>
    /// Returns a place at which the whole window is visible. If this place isn't suitable, it is moved to the screen that shows most of the window,
    /// and shrunk if necessary.
    /// </summary>
    public WindowPlace FitTo(params IReadOnlyCollection<Rect> screens)
    {
        var area = Area;
        if (screens.Count == 0) return this;
        // Mirrored screens have the same area, so each area must only count once.
        var visibleArea = screens.Distinct().Sum(screen => GetSharedArea(screen, area));
        if (visibleArea >= area.Width * area.Height) return this;
        var best = screens.MaxBy(screen => GetSharedArea(screen, area));
        var usable = new Rect(best.X, best.Y + best.Height * (1 - UsableShare) / 2, best.Width, best.Height * UsableShare);
        var size = new Vec2(Math.Min(area.Width, usable.Width), Math.Min(area.Height, usable.Height));
        var x = Limit(area.X, usable.X, usable.Max.X - size.X);
        var y = Limit(area.Y, usable.Y, usable.Max.Y - size.Y);
        return this with { Area = new((x, y), size) };

        // Math.Clamp would throw an exception if rounding makes the maximum slightly smaller than the minimum.
        static float Limit(float value, float min, float max) => MathF.Max(MathF.Min(value, max), min);
    }

    private static float GetSharedArea(Rect a, Rect b)
    {
        var width = Math.Min(a.Max.X, b.Max.X) - Math.Max(a.X, b.X);
        var height = Math.Min(a.Max.Y, b.Max.Y) - Math.Max(a.Y, b.Y);
        return Math.Max(0, width) * Math.Max(0, height);
    }
}
