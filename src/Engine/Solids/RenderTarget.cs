using Raylib_cs;

namespace Quillet.Engine;

/// <summary>
/// A texture to which solids are drawn instead of the screen. It always has a depth buffer, and a colour texture only if needed.
/// </summary>
internal sealed unsafe class RenderTarget : IDisposable
{
    // OpenGL's constants for the settings of a texture.
    private const int MinFilter = 0x2801, MagFilter = 0x2800, Linear = 0x2601;

    private uint framebuffer;
    private (int, int) size;

    public uint Texture { get; private set; }

    /// <summary>The buffer with the depth of each pixel. Shaders can only read it if there is no colour texture.</summary>
    public uint Depth { get; private set; }

    /// <summary>Clears the target and directs all drawing to it.</summary>
    public void Begin(int width, int height, bool hasColor)
    {
        if (size != (width, height)) Allocate(width, height, hasColor);
        Rlgl.EnableFramebuffer(framebuffer);
        Rlgl.Viewport(0, 0, width, height);
        Rlgl.ClearScreenBuffers();
    }

    public void Dispose()
    {
        if (framebuffer == 0) return;
        // Raylib releases the depth buffer together with the framebuffer.
        Rlgl.UnloadFramebuffer(framebuffer);
        if (Texture != 0) Rlgl.UnloadTexture(Texture);
        framebuffer = 0;
        Texture = 0;
        Depth = 0;
        size = default;
    }

    private void Allocate(int width, int height, bool hasColor)
    {
        Dispose();
        size = (width, height);
        framebuffer = Rlgl.LoadFramebuffer();
        Rlgl.EnableFramebuffer(framebuffer);
        if (!hasColor) OpenGl.DisableColorBuffers();
        Depth = Rlgl.LoadTextureDepth(width, height, useRenderBuffer: hasColor);
        Rlgl.FramebufferAttach(framebuffer, Depth, FramebufferAttachType.Depth,
            hasColor ? FramebufferAttachTextureType.Renderbuffer : FramebufferAttachTextureType.Texture2D, 0);
        if (!hasColor) return;
        Texture = Rlgl.LoadTexture(null, width, height, PixelFormat.UncompressedR8G8B8A8, 1);
        Rlgl.TextureParameters(Texture, MinFilter, Linear);
        Rlgl.TextureParameters(Texture, MagFilter, Linear);
        Rlgl.FramebufferAttach(framebuffer, Texture, FramebufferAttachType.ColorChannel0, FramebufferAttachTextureType.Texture2D, 0);
    }
}
