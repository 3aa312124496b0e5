/*
 * Compiles the shader programs on first use and passes values to them. Each program joins the
 * shared vertex code with its own fragment code. Callers take a program from a static property,
 * call Enable and then set uniforms, because these go to the program that is enabled at that
 * moment. Close releases the programs and also the model buffers.
 */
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
    private static SolidShader? depthShader, lightShader, outlineShader;

    private readonly uint id;
    /// <summary>
    /// A name can have a different location in each program, so each instance keeps its own.
    /// </summary>
    private readonly Dictionary<string, int> uniformLocations = [];

    private SolidShader(string fragmentShader)
    {
        fixed (byte* vertexCode = Encoding.ASCII.GetBytes(SolidShaderCode.Vertex + "\0"))
        fixed (byte* fragmentCode = Encoding.ASCII.GetBytes(fragmentShader + "\0"))
            id = Rlgl.LoadShaderCode((sbyte*)vertexCode, (sbyte*)fragmentCode);
        // Raylib returns its default shader when compiling or linking fails, so this id signals an
        // error.
        if (id == Rlgl.GetShaderIdDefault()) throw new InvalidOperationException("The graphics driver can't compile the shader for solids");
    }

    public static SolidShader ForDepth => depthShader ??= new(SolidShaderCode.DepthFragment);
    public static SolidShader ForLight => lightShader ??= new(SolidShaderCode.LightFragment);
    public static SolidShader ForOutline => outlineShader ??= new(SolidShaderCode.OutlineFragment);

    public void Enable() => Rlgl.EnableShader(id);

    /// <summary>
    /// The number of values is passed on as the array length: 3 for the rows of a view matrix, 1
    /// for a single colour.
    /// </summary>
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
        // With null here, the next use compiles a new program instead of enabling a released one.
        depthShader = null;
        lightShader = null;
        outlineShader = null;
        SolidBuffer.Close();
    }

    private int FindUniform(string name)
    {
        // Names that the program doesn't have are cached too, with location -1, which OpenGL
        // ignores.
        if (uniformLocations.TryGetValue(name, out var location)) return location;
        fixed (byte* text = Encoding.ASCII.GetBytes(name + "\0")) location = Rlgl.GetLocationUniform(id, (sbyte*)text);
        uniformLocations[name] = location;
        return location;
    }
}
