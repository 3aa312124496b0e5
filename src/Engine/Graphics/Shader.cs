using System.Numerics;
using System.Text;
using Raylib_cs;

namespace Quillet.Engine;

internal enum ShaderVariant
{
    /// <summary>Draws pictures, letters and shapes.</summary>
    Plain,

    /// <summary>Draws the same as <see cref="Plain"/>, and applies masks.</summary>
    Masked,

    /// <summary>Only draws shapes. Without a GPU, this is faster than <see cref="Plain"/>.</summary>
    ShapesOnly,
}

/// <summary>The shader program that draws what a <see cref="Painter"/> has collected.</summary>
internal sealed unsafe class Shader
{
    /// <summary>How many nested masks the shader can apply. If there are more, the outermost masks only clip to a rectangle.</summary>
    private const int MaxMasks = 4;

    private const int VectorsPerMask = 5;

    private const string Version = "#version 330\n";

    private const string VertexShader = Version + """
        layout(location = 0) in vec2 vertexPosition;
        layout(location = 1) in vec2 vertexUv;
        layout(location = 2) in vec4 vertexColor;
        layout(location = 3) in vec4 vertexChannel;
        layout(location = 4) in vec2 vertexEdge;
        uniform vec2 screenSize;
        out vec2 uv;
        out vec4 color;
        flat out vec4 channel;
        // The fields Edge and Sharpness of the vertex.
        flat out vec2 edge;
        void main() {
            uv = vertexUv;
            color = vertexColor;
            channel = vertexChannel;
            edge = vertexEdge;
            gl_Position = vec4(vertexPosition * 2.0 / screenSize - 1.0, 0.0, 1.0);
        }
        """;

    /// <summary>
    /// Draws pictures, letters and shapes. Letters are always read from the largest mipmap level, because <see cref="GlyphSheet"/> fills no other one.
    /// Even small letters look smooth that way, because they are stored as distance fields.
    /// </summary>
    private const string FragmentShader = """
        in vec2 uv;
        in vec4 color;
        flat in vec4 channel;
        flat in vec2 edge;
        uniform sampler2D picture;
        out vec4 result;
        void main() {
            bool isPicture = edge.y == 0.0;
            bool isShape = edge.y < 0.0;
            vec4 texel = texture(picture, uv, isPicture ? -0.5 : -9.0);
            float field = isShape ? 1.0 - length(uv) : dot(texel, channel);
            float coverage = clamp((field - edge.x) * abs(edge.y) + 0.5, 0.0, 1.0);
            result = color * (isPicture ? texel : vec4(coverage));
            APPLY_MASKS
        }
        """;

    private const string ShapeFragmentShader = Version + """
        in vec2 uv;
        in vec4 color;
        flat in vec2 edge;
        out vec4 result;
        void main() { result = color * clamp((1.0 - length(uv) - edge.x) * abs(edge.y) + 0.5, 0.0, 1.0); }
        """;

    /// <summary>Calculates how much of a pixel a mask shows. <see cref="WriteMaskData"/> fills the vectors that describe the masks.</summary>
    private const string MaskFunction = """
        // Five vectors for each of the four masks.
        uniform vec4 maskData[20];
        uniform sampler2D mask0;
        uniform sampler2D mask1;
        uniform sampler2D mask2;
        uniform sampler2D mask3;
        uniform int maskCount;
        float getVisibility(sampler2D mask, int i) {
            vec4 axes = maskData[i];
            vec2 origin = maskData[i + 1].xy, size = maskData[i + 1].zw;
            vec2 lowBorders = maskData[i + 2].xy, highBorders = maskData[i + 2].zw;
            vec2 uvStart = maskData[i + 3].xy, uvPerUnit = maskData[i + 3].zw;
            vec2 pictureSize = maskData[i + 4].xy;
            float pixelsPerUnit = maskData[i + 4].z, isHole = maskData[i + 4].w;

            vec2 position = axes.xy * gl_FragCoord.x + axes.zw * gl_FragCoord.y + origin;
            vec2 edgeDistance = min(position, size - position) * pixelsPerUnit + 0.5;
            float coverage = clamp(min(edgeDistance.x, edgeDistance.y), 0.0, 1.0);

            // The borders keep their shape, while the middle is stretched.
            vec2 middle = size - lowBorders - highBorders;
            vec2 fromMiddle = clamp(position - lowBorders, vec2(0.0), middle) / max(middle, vec2(0.001)) * (pictureSize - lowBorders - highBorders);
            vec2 fromHighBorders = clamp(position - size + highBorders, vec2(0.0), highBorders);
            vec2 picturePosition = clamp(position, vec2(0.0), lowBorders) + fromMiddle + fromHighBorders;
            if (pictureSize.x > 0.0) coverage *= texture(mask, uvStart + picturePosition * uvPerUnit).a;
            return abs(isHole - coverage);
        }

        """;

    private const string ApplyMasks = """
        result *= getVisibility(mask0, 0);
        if (maskCount > 1) result *= getVisibility(mask1, 5);
        if (maskCount > 2) result *= getVisibility(mask2, 10);
        if (maskCount > 3) result *= getVisibility(mask3, 15);
        """;

    private readonly int screenSizeLocation;
    private readonly int maskDataLocation;
    private readonly int maskCountLocation;

    public Shader(ShaderVariant variant)
    {
        fixed (byte* vertexShader = Encoding.ASCII.GetBytes(VertexShader + "\0"))
        fixed (byte* fragmentShader = Encoding.ASCII.GetBytes(GetFragmentShader(variant) + "\0"))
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

    private static string GetFragmentShader(ShaderVariant variant) => variant switch
    {
        ShaderVariant.ShapesOnly => ShapeFragmentShader,
        ShaderVariant.Masked => Version + MaskFunction + FragmentShader.Replace("APPLY_MASKS", ApplyMasks),
        _ => Version + FragmentShader.Replace("APPLY_MASKS", ""),
    };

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
