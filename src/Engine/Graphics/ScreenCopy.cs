using System.Runtime.InteropServices;
using Raylib_cs;

namespace Quillet.Engine;

/// <summary>Copies what has been drawn so far in a frame, and draws this copy again in later frames.</summary>
internal sealed unsafe partial class ScreenCopy : IDisposable
{
    // OpenGL's constants for the source and the target of a copy, and for copying colours.
    private const uint ReadFramebuffer = 0x8CA8, DrawFramebuffer = 0x8CA9;
    private const int ColorBufferBit = 0x4000;

    private uint framebuffer, texture;
    private Vec2 size;

    public void Capture()
    {
        if (size != Stage.Screen.Size) Allocate();
        Copy(Rlgl.GetActiveFramebuffer(), framebuffer);
    }

    public void Restore() => Copy(framebuffer, Rlgl.GetActiveFramebuffer());

    public void Dispose()
    {
        if (framebuffer == 0) return;
        Rlgl.UnloadFramebuffer(framebuffer);
        Rlgl.UnloadTexture(texture);
    }

    private void Allocate()
    {
        Dispose();
        size = Stage.Screen.Size;
        var active = Rlgl.GetActiveFramebuffer();
        texture = Rlgl.LoadTexture(null, (int)size.X, (int)size.Y, PixelFormat.UncompressedR8G8B8A8, 1);
        framebuffer = Rlgl.LoadFramebuffer();
        Rlgl.FramebufferAttach(framebuffer, texture, FramebufferAttachType.ColorChannel0, FramebufferAttachTextureType.Texture2D, 0);
        Rlgl.EnableFramebuffer(active);
    }

    private void Copy(uint from, uint to)
    {
        var active = Rlgl.GetActiveFramebuffer();
        var (width, height) = ((int)size.X, (int)size.Y);
        Rlgl.DisableScissorTest();
        Rlgl.BindFramebuffer(ReadFramebuffer, from);
        Rlgl.BindFramebuffer(DrawFramebuffer, to);
        BlitFramebuffer(0, 0, width, height, 0, 0, width, height, ColorBufferBit);
        Rlgl.EnableFramebuffer(active);
        Rlgl.EnableScissorTest();
    }

    /// <summary>Imported here because Raylib-cs declares this function without its parameters.</summary>
    [LibraryImport("raylib", EntryPoint = "rlBlitFramebuffer")]
    private static partial void BlitFramebuffer(int x, int y, int width, int height, int toX, int toY, int toWidth, int toHeight, int buffers);
}
