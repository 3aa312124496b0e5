using System.Runtime.InteropServices;
using Raylib_cs;

namespace Quillet.Engine;

/// <summary>The few OpenGL 1.1 functions that Raylib doesn't expose, loaded from the system's OpenGL library.</summary>
internal static unsafe class Gl
{
    // OpenGL's constants for kinds of objects and data.
    private const int None = 0;
    private const int Triangles = 4;
    private const int Texture2D = 0x0DE1;
    private const int UnsignedByte = 0x1401;
    private const int UnsignedShort = 0x1403;
    private const int UnsignedInt = 0x1405;
    private const int Rgba = 0x1908;
    private const int Rgba8 = 0x8058;
    private const int Renderer = 0x1F01;

    // OpenGL's constants for the settings of a texture.
    private const int MagFilter = 0x2800;
    private const int MinFilter = 0x2801;
    private const int Linear = 0x2601;
    private const int LinearMipmapNearest = 0x2701;
    private const int LinearMipmapLinear = 0x2703;
    private const int MaxLevel = 0x813D;
    private const int WrapS = 0x2802;
    private const int WrapT = 0x2803;
    private const int ClampToEdge = 0x812F;

    private static readonly nint Library = NativeLibrary.Load(LibraryName);

    private static readonly delegate* unmanaged<int, uint*, void> GenTextures = (delegate* unmanaged<int, uint*, void>)Load("glGenTextures");
    private static readonly delegate* unmanaged<int, int, int, int, int, int, int, int, void*, void> TexImage =
        (delegate* unmanaged<int, int, int, int, int, int, int, int, void*, void>)Load("glTexImage2D");
    private static readonly delegate* unmanaged<int, int, int, int, int, int, int, int, void*, void> TexSubImage =
        (delegate* unmanaged<int, int, int, int, int, int, int, int, void*, void>)Load("glTexSubImage2D");
    private static readonly delegate* unmanaged<int, int, int, void> TexParameter = (delegate* unmanaged<int, int, int, void>)Load("glTexParameteri");
    private static readonly delegate* unmanaged<int, int, int, void*, void> DrawElements =
        (delegate* unmanaged<int, int, int, void*, void>)Load("glDrawElements");
    private static readonly delegate* unmanaged<int, void> DrawBuffer = (delegate* unmanaged<int, void>)Load("glDrawBuffer");
    private static readonly delegate* unmanaged<int, void> ReadBuffer = (delegate* unmanaged<int, void>)Load("glReadBuffer");
    private static readonly delegate* unmanaged<int, sbyte*> GetString = (delegate* unmanaged<int, sbyte*>)Load("glGetString");

    private static bool? isSoftware;

    private static string LibraryName
    {
        get
        {
            if (OperatingSystem.IsWindows()) return "opengl32.dll";
            if (OperatingSystem.IsMacOS()) return "/System/Library/Frameworks/OpenGL.framework/OpenGL";
            return "libGL.so.1";
        }
    }

    /// <summary>Whether the CPU draws everything because there is no GPU.</summary>
    public static bool IsSoftware => isSoftware ??= HasSoftwareRenderer();

    /// <summary>Counts the changes to the content of all textures.</summary>
    public static int TextureChangeCount { get; set; }

    /// <summary>
    /// Creates an empty texture and binds it. The number of mipmap levels is set before the levels are allocated. Raylib's own function sets the number
    /// afterwards, which makes drivers allocate all levels twice.
    /// </summary>
    public static uint CreateTexture(int width, int height, int levels)
    {
        uint texture;
        GenTextures(1, &texture);
        Rlgl.EnableTexture(texture);
        TexParameter(Texture2D, MaxLevel, levels - 1);
        var minFilter = Linear;
        // Without a GPU, blending two mipmap levels would take a fifth of the frame time.
        if (levels > 1) minFilter = IsSoftware ? LinearMipmapNearest : LinearMipmapLinear;
        TexParameter(Texture2D, MinFilter, minFilter);
        TexParameter(Texture2D, MagFilter, Linear);
        TexParameter(Texture2D, WrapS, ClampToEdge);
        TexParameter(Texture2D, WrapT, ClampToEdge);
        for (var level = 0; level < levels; level++)
        {
            var levelWidth = Math.Max(width >> level, 1);
            var levelHeight = Math.Max(height >> level, 1);
            TexImage(Texture2D, level, Rgba8, levelWidth, levelHeight, 0, Rgba, UnsignedByte, null);
        }
        return texture;
    }

    /// <summary>Replaces a part of one mipmap level of the bound texture.</summary>
    public static void UpdateTexture(int level, int x, int y, int width, int height, ReadOnlySpan<byte> rgba)
    {
        TextureChangeCount++;
        fixed (byte* data = rgba) TexSubImage(Texture2D, level, x, y, width, height, Rgba, UnsignedByte, data);
    }

    /// <summary>Tells OpenGL that the active framebuffer has no colour buffer. Otherwise, strict drivers draw nothing at all.</summary>
    public static void DisableColorBuffers()
    {
        DrawBuffer(None);
        ReadBuffer(None);
    }

    /// <summary>Draws triangles of the bound vertex array, which has 32-bit indexes.</summary>
    public static void DrawTriangles(int firstIndex, int count) =>
        DrawElements(Triangles, count, UnsignedInt, (void*)(firstIndex * sizeof(uint)));

    /// <summary>Draws the first triangles of the bound vertex array, which has 16-bit indexes.</summary>
    public static void DrawShortTriangles(int count) => DrawElements(Triangles, count, UnsignedShort, null);

    private static nint Load(string function) => NativeLibrary.GetExport(Library, function);

    private static bool HasSoftwareRenderer()
    {
        var name = new string(GetString(Renderer));
        return name.Contains("llvmpipe") || name.Contains("softpipe") || name.Contains("SwiftShader");
    }
}
