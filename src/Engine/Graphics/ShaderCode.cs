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

/// <summary>The source code of the shaders for everything that a <see cref="Painter"/> draws, in the language GLSL.</summary>
internal static class ShaderCode
{
    private const string Version = "#version 330\n";

    public const string Vertex = Version + """
        layout(location = 0) in vec2 vertexPosition;
        layout(location = 1) in vec2 vertexUv;
        layout(location = 2) in vec4 vertexColor;
        layout(location = 3) in vec4 vertexChannel;
        layout(location = 4) in vec2 vertexEdgeAndSharpness;
        uniform vec2 screenSize;
        out vec2 uv;
        out vec4 color;
        flat out vec4 channel;
        flat out vec2 edgeAndSharpness;
        void main() {
            uv = vertexUv;
            color = vertexColor;
            channel = vertexChannel;
            edgeAndSharpness = vertexEdgeAndSharpness;
            gl_Position = vec4(vertexPosition * 2.0 / screenSize - 1.0, 0.0, 1.0);
        }
        """;

    /// <summary>
    /// Draws pictures, letters and shapes. Letters are always read from the largest mipmap level, because <see cref="GlyphSheet"/> fills no other one.
    /// Even small letters look smooth that way, because they are stored as distance fields.
    /// </summary>
    private const string Fragment = """
        in vec2 uv;
        in vec4 color;
        flat in vec4 channel;
        flat in vec2 edgeAndSharpness;
        uniform sampler2D picture;
        out vec4 result;
        void main() {
            float edge = edgeAndSharpness.x, sharpness = edgeAndSharpness.y;
            // Shapes have a negative sharpness, pictures 0, and letters a positive one; see the struct Vertex.
            bool isShape = sharpness < 0.0;
            bool isPicture = sharpness == 0.0;
            float mipmapBias = isPicture ? -0.5 : -9.0;
            vec4 texel = texture(picture, uv, mipmapBias);
            float field = isShape ? 1.0 - length(uv) : dot(texel, channel);
            float coverage = clamp((field - edge) * abs(sharpness) + 0.5, 0.0, 1.0);
            result = color * (isPicture ? texel : vec4(coverage));
            APPLY_MASKS
        }
        """;

    private const string ShapeFragment = Version + """
        in vec2 uv;
        in vec4 color;
        flat in vec2 edgeAndSharpness;
        out vec4 result;
        void main() {
            float edge = edgeAndSharpness.x, sharpness = edgeAndSharpness.y;
            result = color * clamp((1.0 - length(uv) - edge) * abs(sharpness) + 0.5, 0.0, 1.0);
        }
        """;

    /// <summary>Calculates how much of a pixel a mask shows. The values that describe a mask are those of <see cref="MaskData"/>.</summary>
    private const string MaskFunction = """
        // Four masks, with five vectors for each.
        uniform vec4 maskData[20];
        uniform sampler2D mask0;
        uniform sampler2D mask1;
        uniform sampler2D mask2;
        uniform sampler2D mask3;
        uniform int maskCount;
        float getVisibility(sampler2D mask, int firstVector) {
            vec4 axes = maskData[firstVector];
            vec2 origin = maskData[firstVector + 1].xy, size = maskData[firstVector + 1].zw;
            vec2 lowBorders = maskData[firstVector + 2].xy, highBorders = maskData[firstVector + 2].zw;
            vec2 uvStart = maskData[firstVector + 3].xy, uvPerUnit = maskData[firstVector + 3].zw;
            vec2 pictureSize = maskData[firstVector + 4].xy;
            float pixelsPerUnit = maskData[firstVector + 4].z, isHole = maskData[firstVector + 4].w;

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

    public static string GetFragment(ShaderVariant variant) => variant switch
    {
        ShaderVariant.ShapesOnly => ShapeFragment,
        ShaderVariant.Masked => Version + MaskFunction + Fragment.Replace("APPLY_MASKS", ApplyMasks),
        _ => Version + Fragment.Replace("APPLY_MASKS", ""),
    };
}
