using System.Runtime.InteropServices;
using Raylib_cs;

namespace Quillet.Engine;

/// <summary>The few OpenGL 1.1 functions that Raylib doesn't expose, loaded from the system's OpenGL library.</summary>
internal static unsafe partial class OpenGl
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

    /// <summary>Stands for the OpenGL library, whose file has another name on each system; see <see cref="FindLibrary"/>.</summary>
    private const string Library = "OpenGL";

    private static bool? isSoftware;

    static OpenGl() => NativeLibrary.SetDllImportResolver(typeof(OpenGl).Assembly, static (name, _, _) => name == Library ? FindLibrary() : 0);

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
            TexImage(Texture2D, level, Rgba8, levelWidth, levelHeight, border: 0, Rgba, UnsignedByte, data: null);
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
    public static void DrawShortTriangles(int count) => DrawElements(Triangles, count, UnsignedShort, firstIndex: null);

    private static nint FindLibrary()
    {
        if (OperatingSystem.IsWindows()) return NativeLibrary.Load("opengl32.dll");
        if (OperatingSystem.IsMacOS()) return NativeLibrary.Load("/System/Library/Frameworks/OpenGL.framework/OpenGL");
        return NativeLibrary.Load("libGL.so.1");
    }

    private static bool HasSoftwareRenderer()
    {
        var name = new string(GetString(Renderer));
        return name.Contains("llvmpipe") || name.Contains("softpipe") || name.Contains("SwiftShader");
    }

    [LibraryImport(Library, EntryPoint = "glGenTextures")]
    private static partial void GenTextures(int count, uint* textures);

    [LibraryImport(Library, EntryPoint = "glTexImage2D")]
    private static partial void TexImage(
        int target, int level, int storedFormat, int width, int height, int border, int format, int type, void* data);

    [LibraryImport(Library, EntryPoint = "glTexSubImage2D")]
    private static partial void TexSubImage(int target, int level, int x, int y, int width, int height, int format, int type, void* data);

    [LibraryImport(Library, EntryPoint = "glTexParameteri")]
    private static partial void TexParameter(int target, int parameter, int value);

    [LibraryImport(Library, EntryPoint = "glDrawElements")]
    private static partial void DrawElements(int mode, int count, int indexType, void* firstIndex);

    [LibraryImport(Library, EntryPoint = "glDrawBuffer")]
    private static partial void DrawBuffer(int buffer);

    [LibraryImport(Library, EntryPoint = "glReadBuffer")]
    private static partial void ReadBuffer(int buffer);

    [LibraryImport(Library, EntryPoint = "glGetString")]
    private static partial sbyte* GetString(int name);
}
