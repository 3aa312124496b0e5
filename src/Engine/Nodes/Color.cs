using System.Globalization;

namespace Quillet.Engine;

/// <summary>Red, green, blue and alpha, 0 to 1. Written as a text: <c>Color = "#ff5f6d"</c>.</summary>
public readonly record struct Color(float R, float G, float B, float A = 1)
{
    public static readonly Color White = new(1, 1, 1);
    public static readonly Color Black = new(0, 0, 0);
    public static readonly Color Clear = new(1, 1, 1, 0);

    public Color Fade(float alpha) => this with { A = A * alpha };

    public static Color Lerp(Color a, Color b, float t) =>
        new(a.R + (b.R - a.R) * t, a.G + (b.G - a.G) * t, a.B + (b.B - a.B) * t, a.A + (b.A - a.A) * t);

    public static Color operator *(Color a, Color b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    public static implicit operator Color(string hex) =>
        TryParse(hex, out var color) ? color : throw new FormatException($"'{hex}' is no colour");

    /// <summary>"#rrggbb" or "#rrggbbaa", the sign may be missing.</summary>
    public static bool TryParse(ReadOnlySpan<char> hex, out Color color)
    {
        color = White;
        if (hex.StartsWith("#")) hex = hex[1..];
        if (hex.Length is not (6 or 8) || !uint.TryParse(hex, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var n)) return false;
        if (hex.Length == 6) n = n << 8 | 0xff;
        color = new((n >> 24) / 255f, (n >> 16 & 255) / 255f, (n >> 8 & 255) / 255f, (n & 255) / 255f);
        return true;
    }
}
