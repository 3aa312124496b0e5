using System.Numerics;
using System.Runtime.InteropServices;

namespace Quillet.Engine;

/// <summary>
/// A mask in the layout that the shader reads; see <see cref="ShaderCode"/>. Lengths are in units of the mask's picture, counted from its upper left
/// corner.
/// </summary>
[StructLayout(LayoutKind.Sequential)]
internal readonly struct MaskData
{
    /// <summary>How far one pixel to the right (X, Y) and one pixel up (Z, W) lead in the mask.</summary>
    public readonly Vector4 Axes;

    /// <summary>The position in the mask of the screen's lower left corner.</summary>
    public readonly Vec2 Origin;

    public readonly Vec2 Size;

    /// <summary>The widths of the left and the upper border.</summary>
    public readonly Vec2 LowBorders;

    /// <summary>The widths of the right and the lower border.</summary>
    public readonly Vec2 HighBorders;

    public readonly Vec2 UvStart, UvPerUnit;

    /// <summary>The size of the mask's picture. Zero if the mask has no picture; its shape is then the whole rectangle.</summary>
    public readonly Vec2 PictureSize;

    public readonly float PixelsPerUnit;

    /// <summary>1 if the mask hides what is inside the shape, and 0 if it hides what is outside.</summary>
    public readonly float IsHole;

    public MaskData(in ClipRegions.Shape shape)
    {
        var rect = shape.Rect;
        var picture = shape.Picture is { Texture: not 0 } loaded ? loaded : null;
        var borders = picture?.Borders ?? default;
        var borderScale = NinePatchLayout.GetBorderScale(borders, rect.Size);
        Matrix3x2.Invert(shape.Matrix, out var fromPixels);
        fromPixels *= new Matrix3x2(1, 0, 0, -1, -rect.X, rect.Y + rect.Height);
        fromPixels *= Matrix3x2.CreateScale(1 / borderScale);

        Axes = new(fromPixels.M11, fromPixels.M12, fromPixels.M21, fromPixels.M22);
        Origin = new(fromPixels.M31, fromPixels.M32);
        Size = rect.Size / borderScale;
        LowBorders = new(borders.Left, borders.Top);
        HighBorders = new(borders.Right, borders.Bottom);
        PixelsPerUnit = MathF.Sqrt(MathF.Abs(shape.Matrix.GetDeterminant())) * borderScale;
        IsHole = shape.IsHole ? 1 : 0;
        if (picture is null) return;
        UvStart = picture.UvStart;
        UvPerUnit = picture.UvPerUnit;
        PictureSize = picture.Size;
    }
}
