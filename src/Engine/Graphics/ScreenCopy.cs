using System.Runtime.InteropServices;
using Raylib_cs;

namespace Quillet.Engine;

/// <summary>A copy of what has been drawn so far.</summary>
internal sealed unsafe partial class ScreenCopy : IDisposable
{
    private const uint ReadFrom = 0x8CA8, DrawTo = 0x8CA9;
    private const int Colors = 0x4000;

    private uint frame, texture;
    private Vec2 size;

    public void Capture()
    {
        if (size != Stage.Screen.Size) Open();
        Copy(Rlgl.GetActiveFramebuffer(), frame);
    }

    public void Restore() => Copy(frame, Rlgl.GetActiveFramebuffer());

    public void Dispose()
    {
        if (frame == 0) return;
        Rlgl.UnloadFramebuffer(frame);
        Rlgl.UnloadTexture(texture);
    }

    private void Open()
    {
        Dispose();
        size = Stage.Screen.Size;
        var active = Rlgl.GetActiveFramebuffer();
        texture = Rlgl.LoadTexture(null, (int)size.X, (int)size.Y, PixelFormat.UncompressedR8G8B8A8, 1);
        frame = Rlgl.LoadFramebuffer();
        Rlgl.FramebufferAttach(frame, texture, FramebufferAttachType.ColorChannel0, FramebufferAttachTextureType.Texture2D, 0);
        Rlgl.EnableFramebuffer(active);
    }

    private void Copy(uint from, uint to)
    {
        var (active, width, height) = (Rlgl.GetActiveFramebuffer(), (int)size.X, (int)size.Y);
        Rlgl.DisableScissorTest();
        Rlgl.BindFramebuffer(ReadFrom, from);
        Rlgl.BindFramebuffer(DrawTo, to);
        Blit(0, 0, width, height, 0, 0, width, height, Colors);
        Rlgl.EnableFramebuffer(active);
        Rlgl.EnableScissorTest();
    }

    /// <summary>Raylib-cs has forgotten what it takes.</summary>
    [LibraryImport("raylib", EntryPoint = "rlBlitFramebuffer")]
    private static partial void Blit(int x, int y, int width, int height, int toX, int toY, int toWidth, int toHeight, int what);
}
