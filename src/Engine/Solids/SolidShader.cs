using System.Numerics;
using System.Text;
using Raylib_cs;

namespace Quillet.Engine;

/// <summary>
/// The three shader programs for solids. The first draws the shadow map, which is the depth of the solids as seen from the sun. The second draws the
/// solids with light and shadows, and the third their outlines.
/// </summary>
internal sealed unsafe class SolidShader : IDisposable
{
    private const string VertexShader = """
        #version 330
        layout(location = 0) in vec3 vertexPosition;
        layout(location = 1) in vec4 vertexNormalAndGloss;
        layout(location = 2) in vec4 vertexColor;
        uniform vec4 rotation;
        uniform vec4 positionAndScale;
        uniform vec4 view[3];
        // How far the vertices are moved outwards (X, Y) and back (Z) in clip space.
        uniform vec3 outline;
        out vec3 worldPosition;
        out vec3 worldNormal;
        out vec4 colorAndGloss;
        vec3 rotate(vec3 v) { return v + 2.0 * cross(rotation.xyz, cross(rotation.xyz, v) + rotation.w * v); }
        void main() {
            worldPosition = positionAndScale.xyz + rotate(vertexPosition) * positionAndScale.w;
            worldNormal = rotate(normalize(vertexNormalAndGloss.xyz));
            colorAndGloss = vec4(vertexColor.rgb, vertexNormalAndGloss.w);
            vec4 position = vec4(worldPosition, 1.0);
            vec3 clipPosition = vec3(dot(view[0], position), dot(view[1], position), dot(view[2], position));
            vec2 outwards = vec2(dot(view[0].xyz, worldNormal) / length(view[0].xyz), dot(view[1].xyz, worldNormal) / length(view[1].xyz));
            gl_Position = vec4(clipPosition + vec3(outwards * outline.xy, outline.z), 1.0);
        }
        """;

    private const string DepthFragmentShader = "#version 330\nvoid main() { }";

    private const string OutlineFragmentShader = """
        #version 330
        uniform vec4 outlineColor;
        out vec4 result;
        void main() { result = outlineColor; }
        """;

    /// <summary>
    /// Calculates light and shadow. For each pixel, it checks points around it in the shadow map. Near points show how much of the sun is covered,
    /// and points farther away how much of the sky.
    /// </summary>
    private const string LightFragmentShader = """
        #version 330
        in vec3 worldPosition;
        in vec3 worldNormal;
        in vec4 colorAndGloss;
        uniform vec4 sunView[3];
        uniform vec3 viewDirection;
        // Converts units to shares of the shadow map's width (X) and depth (Y).
        uniform vec2 shadowScale;
        uniform sampler2D shadowMap;
        out vec4 result;
        const vec3 toSun = vec3(-0.5127, 0.8269, 0.2315);
        const int SampleCount = 9;
        // How far the samples lie around a pixel, in units.
        const float SunSampleRadius = 0.07, SkySampleRadius = 0.5;
        // In units. Without these distances, rounding errors would let a surface cast shadows on itself.
        const float SurfaceOffset = 0.03, DepthTolerance = 0.012;
        void main() {
            vec3 normal = normalize(worldNormal);
            if (dot(normal, viewDirection) > 0.0) normal = -normal;
            vec4 position = vec4(worldPosition + normal * SurfaceOffset, 1.0);
            vec3 shadowPosition = vec3(dot(sunView[0], position), dot(sunView[1], position), dot(sunView[2], position)) * 0.5 + 0.5;

            // The points lie on a spiral, which is rotated differently for each pixel so that no pattern shows.
            float pixelAngle = 6.2832 * fract(52.9829189 * fract(dot(floor(gl_FragCoord.xy), vec2(0.06711056, 0.00583715))));
            float sunSamples = 0.0, coveredSky = 0.0;
            for (int i = 0; i < SampleCount; i++) {
                float radius = sqrt((float(i) + 0.5) / float(SampleCount)), angle = float(i) * 2.39996 + pixelAngle;
                vec2 offset = vec2(cos(angle), sin(angle)) * radius * shadowScale.x;
                sunSamples += step(shadowPosition.z - DepthTolerance * shadowScale.y, texture(shadowMap, shadowPosition.xy + offset * SunSampleRadius).r);
                float skyDepth = texture(shadowMap, shadowPosition.xy + offset * SkySampleRadius).r;
                coveredSky += smoothstep(0.06, 0.75, (shadowPosition.z - skyDepth) / shadowScale.y);
            }
            float sunLight = max(dot(normal, toSun), 0.0) * sunSamples / float(SampleCount);
            float skyLight = 1.0 - 0.85 * coveredSky / float(SampleCount);
            vec3 skyColor = mix(vec3(0.86, 0.72, 0.72), vec3(0.84, 0.87, 1.0), clamp(normal.y * 0.5 + 0.55, 0.0, 1.0));

            // Light is added in linear colours, and converted back at the end.
            vec3 color = pow(colorAndGloss.rgb, vec3(2.2));
            float gloss = colorAndGloss.a;
            float reflection = max(dot(normal, normalize(toSun - viewDirection)), 0.0);
            // A small, bright highlight with a wide, weak one around it, where most of the sun is visible.
            float highlight = gloss * (0.3 * pow(reflection, 70.0) + 0.07 * pow(reflection, 12.0)) * step(0.5, sunSamples / float(SampleCount));
            float edgeLight = gloss * 0.2 * pow(1.0 + dot(normal, viewDirection), 4.0) * skyLight;
            vec3 diffuse = color * (sunLight * vec3(1.05, 0.98, 0.87) + skyColor * skyLight + color * (1.0 - skyLight) * 0.35) * 0.74;
            vec3 light = diffuse + highlight + edgeLight * skyColor;
            // Very bright colours approach white instead of being cut off.
            light = mix(light, 1.0 - 0.3 * exp((0.7 - light) / 0.3), step(0.7, light));
            result = vec4(pow(light, vec3(1.0 / 2.2)), 1.0);
        }
        """;

    private static SolidShader? depthShader, lightShader, outlineShader;

    private readonly uint id;
    private readonly Dictionary<string, int> uniformLocations = [];

    private SolidShader(string fragmentShader)
    {
        fixed (byte* vertexCode = Encoding.ASCII.GetBytes(VertexShader + "\0"))
        fixed (byte* fragmentCode = Encoding.ASCII.GetBytes(fragmentShader + "\0"))
            id = Rlgl.LoadShaderCode((sbyte*)vertexCode, (sbyte*)fragmentCode);
        if (id == Rlgl.GetShaderIdDefault()) throw new InvalidOperationException("The graphics driver can't compile the shader for solids");
    }

    public static SolidShader ForDepth => depthShader ??= new(DepthFragmentShader);
    public static SolidShader ForLight => lightShader ??= new(LightFragmentShader);
    public static SolidShader ForOutline => outlineShader ??= new(OutlineFragmentShader);

    public void Enable() => Rlgl.EnableShader(id);

    public void SetUniform(string name, params ReadOnlySpan<Vector4> values)
    {
        fixed (Vector4* data = values) Rlgl.SetUniform(FindUniform(name), data, (int)ShaderUniformDataType.Vec4, values.Length);
    }

    public void SetUniform(string name, Vector3 value) => Rlgl.SetUniform(FindUniform(name), &value, (int)ShaderUniformDataType.Vec3, 1);
    public void SetUniform(string name, Vector2 value) => Rlgl.SetUniform(FindUniform(name), &value, (int)ShaderUniformDataType.Vec2, 1);

    public void Dispose() => Rlgl.UnloadShaderProgram(id);

    internal static void Close()
    {
        depthShader?.Dispose();
        lightShader?.Dispose();
        outlineShader?.Dispose();
        depthShader = null;
        lightShader = null;
        outlineShader = null;
        SolidBuffer.Close();
    }

    private int FindUniform(string name)
    {
        if (uniformLocations.TryGetValue(name, out var location)) return location;
        fixed (byte* text = Encoding.ASCII.GetBytes(name + "\0")) location = Rlgl.GetLocationUniform(id, (sbyte*)text);
        uniformLocations[name] = location;
        return location;
    }
}
