using System.Numerics;
using System.Text;
using Raylib_cs;

namespace Quillet.Engine;

/// <summary>The one program that draws pictures, letters and shapes, with or without masks; and what is left of it where there are only shapes.</summary>
internal sealed unsafe class Shader
{
    /// <summary>How many masks can lie in each other; further ones, counted outwards, only cut at their bounds.</summary>
    public const int MaxMasks = 4;
    private const int VectorsPerMask = 5;

    private const string Corners = """
        #version 330
        layout(location = 0) in vec2 place;
        layout(location = 1) in vec2 at;
        layout(location = 2) in vec4 tint;
        layout(location = 3) in vec4 channels;
        layout(location = 4) in vec2 field;
        uniform vec2 screen;
        out vec2 uv;
        out vec4 color;
        flat out vec4 channel;
        flat out vec2 edge;
        void main() {
            uv = at;
            color = tint;
            channel = channels;
            edge = field;
            gl_Position = vec4(place * 2.0 / screen - 1.0, 0.0, 1.0);
        }
        """;

    // A letter's field is smooth, so that it is read at full size however small the letter is.
    private const string Points = """
        in vec2 uv;
        in vec4 color;
        flat in vec4 channel;
        flat in vec2 edge;
        uniform sampler2D picture;
        out vec4 result;
        void main() {
            vec4 texel = texture(picture, uv, edge.y == 0.0 ? -0.5 : -9.0);
            float field = edge.y < 0.0 ? 1.0 - length(uv) : dot(texel, channel);
            float cover = clamp((field - edge.x) * abs(edge.y) + 0.5, 0.0, 1.0);
            result = color * (edge.y == 0.0 ? texel : vec4(cover));
            MASKS
        }
        """;

    private const string OnlyShapes = """
        #version 330
        in vec2 uv;
        in vec4 color;
        flat in vec2 edge;
        out vec4 result;
        void main() { result = color * clamp((1.0 - length(uv) - edge.x) * abs(edge.y) + 0.5, 0.0, 1.0); }
        """;

    // Each mask, in units of its picture: how to get there from the screen, its size there, the picture's borders
    // (left, top, right, bottom), its place in its texture, and its own size, sharpness and sense.
    private const string Masks = """
        uniform vec4 shapes[20];
        uniform sampler2D shape0;
        uniform sampler2D shape1;
        uniform sampler2D shape2;
        uniform sampler2D shape3;
        uniform int masks;
        float seen(sampler2D shape, int i) {
            vec4 axes = shapes[i], frame = shapes[i + 1], border = shapes[i + 2], place = shapes[i + 3], own = shapes[i + 4];
            vec2 at = axes.xy * gl_FragCoord.x + axes.zw * gl_FragCoord.y + frame.xy;
            vec2 near = min(at, frame.zw - at) * own.z + 0.5;
            float cover = clamp(min(near.x, near.y), 0.0, 1.0);
            vec2 middle = frame.zw - border.xy - border.zw;
            vec2 inner = clamp(at - border.xy, vec2(0.0), middle) / max(middle, vec2(0.001)) * (own.xy - border.xy - border.zw);
            vec2 from = clamp(at, vec2(0.0), border.xy) + inner + clamp(at - frame.zw + border.zw, vec2(0.0), border.zw);
            if (own.x > 0.0) cover *= texture(shape, place.xy + from * place.zw).a;
            return abs(own.w - cover);
        }
        """;

    private readonly int screen;
    private readonly int shapes;
    private readonly int count;

    public Shader(int masks = 0, bool pictures = true)
    {
        var points = !pictures ? OnlyShapes : "#version 330\n" + (masks == 0 ? Points.Replace("MASKS", "") : Masks + "\n" + Points.Replace("MASKS", """
            result *= seen(shape0, 0);
            if (masks > 1) result *= seen(shape1, 5);
            if (masks > 2) result *= seen(shape2, 10);
            if (masks > 3) result *= seen(shape3, 15);
            """));
        fixed (byte* corner = Encoding.ASCII.GetBytes(Corners + "\0"))
        fixed (byte* point = Encoding.ASCII.GetBytes(points + "\0")) Id = Rlgl.LoadShaderCode((sbyte*)corner, (sbyte*)point);
        if (Id == Rlgl.GetShaderIdDefault()) throw new InvalidOperationException("The graphics driver does not take the shader");
        screen = Find("screen\0"u8);
        if (masks == 0) return;
        (shapes, count) = (Find("shapes\0"u8), Find("masks\0"u8));
        Rlgl.EnableShader(Id);
        for (var i = 0; i < masks; i++)
        {
            var unit = i + 1;
            Rlgl.SetUniform(Find([.. "shape"u8, (byte)('0' + i), 0]), &unit, (int)ShaderUniformDataType.Int, 1);
        }
        Rlgl.DisableShader();
    }

    public uint Id { get; }

    public void Enable(Vec2 size)
    {
        Rlgl.EnableShader(Id);
        Rlgl.SetUniform(screen, &size, (int)ShaderUniformDataType.Vec2, 1);
    }

    /// <summary>Sets a mask and those around it.</summary>
    public void SetMasks(ClipRegions regions, int innermost)
    {
        var vectors = stackalloc Vector4[MaxMasks * VectorsPerMask];
        var number = 0;
        for (var region = innermost; region >= 0 && number < MaxMasks; region = regions[region].OuterMask, number++)
        {
            var texture = Describe(regions[region].Shape, vectors + number * VectorsPerMask);
            Rlgl.ActiveTextureSlot(number + 1);
            Rlgl.EnableTexture(texture);
        }
        Rlgl.ActiveTextureSlot(0);
        Rlgl.SetUniform(shapes, vectors, (int)ShaderUniformDataType.Vec4, MaxMasks * VectorsPerMask);
        Rlgl.SetUniform(count, &number, (int)ShaderUniformDataType.Int, 1);
    }

    private static uint Describe(in ClipRegions.Shape shape, Vector4* to)
    {
        var picture = shape.Picture is { Texture: not 0 } p ? p : null;
        var (size, rect) = (picture?.Size ?? shape.Rect.Size, shape.Rect);
        // From the screen to the rectangle's upper left corner, y down.
        Matrix3x2.Invert(shape.Matrix, out var back);
        back *= new Matrix3x2(1, 0, 0, -1, -rect.X, rect.Y + rect.Height);
        var borders = picture?.Borders ?? default;
        var shrink = NinePatchLayout.GetBorderScale(borders, rect.Size);
        back *= Matrix3x2.CreateScale(1 / shrink);

        to[0] = new(back.M11, back.M12, back.M21, back.M22);
        to[1] = new(back.M31, back.M32, rect.Width / shrink, rect.Height / shrink);
        to[2] = new(borders.Left, borders.Top, borders.Right, borders.Bottom);
        to[3] = picture is null ? default : new(picture.UvStart.X, picture.UvStart.Y, picture.UvPerUnit.X, picture.UvPerUnit.Y);
        var pixels = MathF.Sqrt(MathF.Abs(shape.Matrix.GetDeterminant())) * shrink;
        to[4] = new(picture is null ? 0 : size.X, size.Y, pixels, shape.IsHole ? 1 : 0);
        return picture?.Texture ?? 0;
    }

    private int Find(ReadOnlySpan<byte> name)
    {
        fixed (byte* text = name) return Rlgl.GetLocationUniform(Id, (sbyte*)text);
    }
}
