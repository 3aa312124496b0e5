using System.Numerics;
using System.Text;
using Raylib_cs;

namespace Quillet.Engine;

/// <summary>
/// The programs that draw solid things: their distance from the sun, which gives shadows and the darkness in gaps, then
/// their light and colour, then the line around what is touched.
/// </summary>
internal sealed unsafe class SolidShader : IDisposable
{
    private const string Corners = """
        #version 330
        layout(location = 0) in vec3 place;
        layout(location = 1) in vec4 across;
        layout(location = 2) in vec4 tint;
        uniform vec4 turn;
        uniform vec4 at;
        uniform vec4 eye[3];
        uniform vec3 rim;
        out vec3 world;
        out vec3 normal;
        out vec4 color;
        vec3 turned(vec3 v) { return v + 2.0 * cross(turn.xyz, cross(turn.xyz, v) + turn.w * v); }
        void main() {
            world = at.xyz + turned(place) * at.w;
            normal = turned(normalize(across.xyz));
            color = vec4(tint.rgb, across.w);
            vec4 w = vec4(world, 1.0);
            vec3 seen = vec3(dot(eye[0], w), dot(eye[1], w), dot(eye[2], w));
            vec2 out_ = vec2(dot(eye[0].xyz, normal) / length(eye[0].xyz), dot(eye[1].xyz, normal) / length(eye[1].xyz));
            gl_Position = vec4(seen + vec3(out_ * rim.xy, rim.z), 1.0);
        }
        """;

    private const string Nothing = "#version 330\nvoid main() { }";
    private const string Line = "#version 330\nuniform vec4 line;\nout vec4 result;\nvoid main() { result = line; }";

    // The sun's map tells what hides the sun (close by) and what hides the sky (further around).
    private const string Light = """
        #version 330
        in vec3 world;
        in vec3 normal;
        in vec4 color;
        uniform vec4 sun[3];
        uniform vec3 look;
        uniform vec2 reach;
        uniform sampler2D depths;
        out vec4 result;
        const vec3 toSun = vec3(-0.5127, 0.8269, 0.2315);
        const int Looks = 9;
        void main() {
            vec3 n = normalize(normal);
            if (dot(n, look) > 0.0) n = -n;
            vec4 w = vec4(world + n * 0.03, 1.0);
            vec3 s = vec3(dot(sun[0], w), dot(sun[1], w), dot(sun[2], w)) * 0.5 + 0.5;
            float spin = 6.2832 * fract(52.9829189 * fract(dot(floor(gl_FragCoord.xy), vec2(0.06711056, 0.00583715))));
            float open = 0.0, hidden = 0.0;
            for (int i = 0; i < Looks; i++) {
                float far = sqrt((float(i) + 0.5) / float(Looks)), a = float(i) * 2.39996 + spin;
                vec2 way = vec2(cos(a), sin(a)) * far * reach.x;
                open += step(s.z - 0.012 * reach.y, texture(depths, s.xy + way * 0.07).r);
                hidden += smoothstep(0.06, 0.75, (s.z - texture(depths, s.xy + way * 0.5).r) / reach.y);
            }
            float lit = max(dot(n, toSun), 0.0) * open / float(Looks);
            float sky = 1.0 - 0.85 * hidden / float(Looks);
            vec3 above = mix(vec3(0.86, 0.72, 0.72), vec3(0.84, 0.87, 1.0), clamp(n.y * 0.5 + 0.55, 0.0, 1.0));
            vec3 own = pow(color.rgb, vec3(2.2));
            float shine = max(dot(n, normalize(toSun - look)), 0.0);
            float gloss = color.a * (0.3 * pow(shine, 70.0) + 0.07 * pow(shine, 12.0)) * step(0.5, open / float(Looks));
            float edge = color.a * 0.2 * pow(1.0 + dot(n, look), 4.0) * sky;
            vec3 c = own * (lit * vec3(1.05, 0.98, 0.87) + above * sky + own * (1.0 - sky) * 0.35) * 0.74 + gloss + edge * above;
            c = mix(c, 1.0 - 0.3 * exp((0.7 - c) / 0.3), step(0.7, c));
            result = vec4(pow(c, vec3(1.0 / 2.2)), 1.0);
        }
        """;

    private static SolidShader? depth, light, line;

    private readonly uint id;
    private readonly Dictionary<string, int> places = [];

    private SolidShader(string points)
    {
        fixed (byte* corner = Encoding.ASCII.GetBytes(Corners + "\0"))
        fixed (byte* point = Encoding.ASCII.GetBytes(points + "\0")) id = Rlgl.LoadShaderCode((sbyte*)corner, (sbyte*)point);
        if (id == Rlgl.GetShaderIdDefault()) throw new InvalidOperationException("The graphics driver does not take the shader for solid things");
    }

    public static SolidShader ForDepth => depth ??= new(Nothing);
    public static SolidShader ForLight => light ??= new(Light);
    public static SolidShader ForLine => line ??= new(Line);

    public void Enable() => Rlgl.EnableShader(id);

    public void SetUniform(string name, params ReadOnlySpan<Vector4> values)
    {
        fixed (Vector4* data = values) Rlgl.SetUniform(Find(name), data, (int)ShaderUniformDataType.Vec4, values.Length);
    }

    public void SetUniform(string name, Vector3 value) => Rlgl.SetUniform(Find(name), &value, (int)ShaderUniformDataType.Vec3, 1);
    public void SetUniform(string name, Vector2 value) => Rlgl.SetUniform(Find(name), &value, (int)ShaderUniformDataType.Vec2, 1);

    public void Dispose() => Rlgl.UnloadShaderProgram(id);

    internal static void Close()
    {
        depth?.Dispose();
        light?.Dispose();
        line?.Dispose();
        depth = light = line = null;
        SolidBuffer.Close();
    }

    private int Find(string name)
    {
        if (places.TryGetValue(name, out var place)) return place;
        fixed (byte* text = Encoding.ASCII.GetBytes(name + "\0")) return places[name] = Rlgl.GetLocationUniform(id, (sbyte*)text);
    }
}
