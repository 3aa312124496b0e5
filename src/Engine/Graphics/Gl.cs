using System.Runtime.InteropServices;

namespace Quillet.Engine;

/// <summary>The few calls of OpenGL 1.1 that Raylib keeps to itself. Every computer's own library has them.</summary>
internal static unsafe class Gl
{
    private const int Texture2D = 0x0DE1, Rgba = 0x1908, UnsignedByte = 0x1401, UnsignedShort = 0x1403, UnsignedInt = 0x1405, Renderer = 0x1F01, Triangles = 4, MaxLevel = 0x813D;

    private static readonly nint Library = NativeLibrary.Load(
        OperatingSystem.IsWindows() ? "opengl32.dll"
        : OperatingSystem.IsMacOS() ? "/System/Library/Frameworks/OpenGL.framework/OpenGL" : "libGL.so.1");

    private static readonly delegate* unmanaged<int, int, int, int, int, int, int, int, void*, void> TexSubImage =
        (delegate* unmanaged<int, int, int, int, int, int, int, int, void*, void>)NativeLibrary.GetExport(Library, "glTexSubImage2D");
    private static readonly delegate* unmanaged<int, int, int, void> TexParameter =
        (delegate* unmanaged<int, int, int, void>)NativeLibrary.GetExport(Library, "glTexParameteri");
    private static readonly delegate* unmanaged<int, int, int, void*, void> DrawElements =
        (delegate* unmanaged<int, int, int, void*, void>)NativeLibrary.GetExport(Library, "glDrawElements");

    private static readonly delegate* unmanaged<int, sbyte*> GetString = (delegate* unmanaged<int, sbyte*>)NativeLibrary.GetExport(Library, "glGetString");

    private static bool? software;

    /// <summary>Whether there is no graphics card, so that the processor draws everything.</summary>
    public static bool IsSoftware =>
        software ??= new string(GetString(Renderer)) is var name && (name.Contains("llvmpipe") || name.Contains("softpipe") || name.Contains("SwiftShader"));

    /// <summary>Replaces a part of one mipmap level of the bound texture.</summary>
    public static void Update(int level, int x, int y, int width, int height, ReadOnlySpan<byte> rgba)
    {
        fixed (byte* data = rgba) TexSubImage(Texture2D, level, x, y, width, height, Rgba, UnsignedByte, data);
    }

    /// <summary>The smallest mipmap level that the bound texture has.</summary>
    public static void LimitLevels(int last) => TexParameter(Texture2D, MaxLevel, last);

    /// <summary>Draws triangles of the bound vertex array, with indexes of 32 bits.</summary>
    public static void DrawTriangles(int firstIndex, int count) =>
        DrawElements(Triangles, count, UnsignedInt, (void*)(firstIndex * sizeof(uint)));

    /// <summary>Draws the first triangles of the bound vertex array, with indexes of 16 bits.</summary>
    public static void DrawShortTriangles(int count) => DrawElements(Triangles, count, UnsignedShort, null);
}
