using System.Numerics;
using System.Text;
using Raylib_cs;

namespace Quillet.Engine;

/// <summary>The shader program that draws what a <see cref="Painter"/> has collected.</summary>
internal sealed unsafe class Shader
{
    /// <summary>How many nested masks the shader can apply. If there are more, the outermost masks only clip to a rectangle.</summary>
    private const int MaxMasks = 4;

    private const int VectorsPerMask = 5;

    private readonly int screenSizeLocation;
    private readonly int maskDataLocation;
    private readonly int maskCountLocation;

    public Shader(ShaderVariant variant)
    {
        fixed (byte* vertexShader = Encoding.ASCII.GetBytes(ShaderCode.Vertex + "\0"))
        fixed (byte* fragmentShader = Encoding.ASCII.GetBytes(ShaderCode.GetFragment(variant) + "\0"))
            Id = Rlgl.LoadShaderCode((sbyte*)vertexShader, (sbyte*)fragmentShader);
        if (Id == Rlgl.GetShaderIdDefault()) throw new InvalidOperationException("The graphics driver can't compile the shader");
        screenSizeLocation = FindUniform("screenSize\0"u8);
        if (variant != ShaderVariant.Masked) return;
        maskDataLocation = FindUniform("maskData\0"u8);
        maskCountLocation = FindUniform("maskCount\0"u8);
        Rlgl.EnableShader(Id);
        for (var i = 0; i < MaxMasks; i++)
        {
            // Texture slot 0 is for the picture that is drawn, so the masks begin at slot 1.
            var slot = i + 1;
            Rlgl.SetUniform(FindUniform([.. "mask"u8, (byte)('0' + i), 0]), &slot, (int)ShaderUniformDataType.Int, 1);
        }
        Rlgl.DisableShader();
    }

    public uint Id { get; }

    public void Enable(Vec2 screenSize)
    {
        Rlgl.EnableShader(Id);
        Rlgl.SetUniform(screenSizeLocation, &screenSize, (int)ShaderUniformDataType.Vec2, 1);
    }

    /// <summary>Applies masks to what is drawn from now on.</summary>
    /// <param name="firstMask">See <see cref="ClipRegions.Region"/>.</param>
    public void SetMasks(ClipRegions regions, int firstMask)
    {
        var data = stackalloc Vector4[MaxMasks * VectorsPerMask];
        var count = 0;
        for (var region = firstMask; region >= 0 && count < MaxMasks; region = regions[region].NextMask)
        {
            var texture = WriteMaskData(regions[region].Shape, data + count * VectorsPerMask);
            count++;
            Rlgl.ActiveTextureSlot(count);
            Rlgl.EnableTexture(texture);
        }
        Rlgl.ActiveTextureSlot(0);
        Rlgl.SetUniform(maskDataLocation, data, (int)ShaderUniformDataType.Vec4, MaxMasks * VectorsPerMask);
        Rlgl.SetUniform(maskCountLocation, &count, (int)ShaderUniformDataType.Int, 1);
    }

    /// <summary>
    /// Writes the data of a mask for the shader, and returns the mask's texture. Lengths are in units of the mask's picture, counted from its upper
    /// left corner.
    /// </summary>
    private static uint WriteMaskData(in ClipRegions.Shape shape, Vector4* data)
    {
        var picture = shape.Picture is { Texture: not 0 } loaded ? loaded : null;
        var rect = shape.Rect;
        var borders = picture?.Borders ?? default;
        var borderScale = NinePatchLayout.GetBorderScale(borders, rect.Size);
        Matrix3x2.Invert(shape.Matrix, out var fromPixels);
        fromPixels *= new Matrix3x2(1, 0, 0, -1, -rect.X, rect.Y + rect.Height);
        fromPixels *= Matrix3x2.CreateScale(1 / borderScale);

        data[0] = new(fromPixels.M11, fromPixels.M12, fromPixels.M21, fromPixels.M22);
        data[1] = new(fromPixels.M31, fromPixels.M32, rect.Width / borderScale, rect.Height / borderScale);
        data[2] = new(borders.Left, borders.Top, borders.Right, borders.Bottom);
        data[3] = picture is null ? default : new(picture.UvStart.X, picture.UvStart.Y, picture.UvPerUnit.X, picture.UvPerUnit.Y);
        // A width of 0 tells the shader that the mask has no picture. The mask's shape is then the whole rectangle.
        var pictureSize = picture?.Size ?? Vec2.Zero;
        var pixelsPerUnit = MathF.Sqrt(MathF.Abs(shape.Matrix.GetDeterminant())) * borderScale;
        data[4] = new(pictureSize.X, pictureSize.Y, pixelsPerUnit, shape.IsHole ? 1 : 0);
        return picture?.Texture ?? 0;
    }

    private int FindUniform(ReadOnlySpan<byte> name)
    {
        fixed (byte* text = name) return Rlgl.GetLocationUniform(Id, (sbyte*)text);
    }
}
