using System.Numerics;
using System.Text;
using Raylib_cs;

namespace Quillet.Engine;

/// <summary>The shader program that draws what a <see cref="Painter"/> has collected.</summary>
internal sealed unsafe class Shader
{
    /// <summary>How many nested masks the shader can apply. If there are more, the outermost masks only clip to a rectangle.</summary>
    private const int MaxMasks = 4;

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
    /// <param name="innermostMask">See <see cref="ClipRegions.Region"/>.</param>
    public void SetMasks(ClipRegions regions, int innermostMask)
    {
        var masks = stackalloc MaskData[MaxMasks];
        var count = 0;
        for (var region = innermostMask; region != ClipRegions.NoMask && count < MaxMasks; region = regions[region].OuterMask)
        {
            var shape = regions[region].Shape;
            masks[count] = new MaskData(shape);
            count++;
            Rlgl.ActiveTextureSlot(count);
            Rlgl.EnableTexture(shape.Picture?.Texture ?? 0);
        }
        Rlgl.ActiveTextureSlot(0);
        Rlgl.SetUniform(maskDataLocation, masks, (int)ShaderUniformDataType.Vec4, MaxMasks * sizeof(MaskData) / sizeof(Vector4));
        Rlgl.SetUniform(maskCountLocation, &count, (int)ShaderUniformDataType.Int, 1);
    }

    private int FindUniform(ReadOnlySpan<byte> name)
    {
        fixed (byte* text = name) return Rlgl.GetLocationUniform(Id, (sbyte*)text);
    }
}
