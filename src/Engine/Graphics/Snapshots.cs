using Raylib_cs;

namespace Quillet.Engine;

/// <summary>Takes pictures of the screen.</summary>
public static unsafe class Snapshots
{
    /// <summary>Saves what has been drawn in this frame as a PNG file.</summary>
    public static void Save(string path)
    {
        var (width, height) = ((int)Stage.Screen.Size.X, (int)Stage.Screen.Size.Y);
        var image = PictureFile.CreateImage(Rlgl.ReadScreenPixels(width, height), width, height);
        if (Path.GetDirectoryName(Path.GetFullPath(path)) is { } folder) Directory.CreateDirectory(folder);
        try { File.WriteAllBytes(path, EncodePng(image)); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"The picture '{path}' could not be written", error);
        }
        Raylib.UnloadImage(image);
    }

    /// <summary>Returns a picture of everything that the cameras see now, for example to show it behind a dialog.</summary>
    /// <param name="blur">Radius in pixels.</param>
    public static Picture Take(float blur = 0)
    {
        if (Stage.IsHeadless) return Pictures.Create(1, 1, [0, 0, 0, 255]);
        var pixels = DrawToMemory();
        // A blurred picture needs few pixels. At half the size, half the radius has the same effect.
        while (blur > 4 && pixels.Width > 64)
        {
            pixels = pixels.Halved();
            blur /= 2;
        }
        // A single pass would turn bright points into squares. The second pass softens these.
        if (blur >= 1) pixels = pixels.Blurred((int)blur).Blurred((int)blur);
        return Pictures.Create(pixels.Width, pixels.Height, pixels.Rgba);
    }

    /// <summary>Draws the scene as it is now, and returns a part of the screen as a PNG file of the given size.</summary>
    /// <param name="from">A corner of the part, in pixels of the screen.</param>
    /// <param name="to">The opposite corner.</param>
    public static byte[] CaptureArea(Vec2 from, Vec2 to, int width, int height)
    {
        if (Stage.IsHeadless) return [];
        var pixels = DrawToMemory();
        // Pixels that are only partly inside the area are left out.
        var left = MathF.Ceiling(MathF.Min(from.X, to.X));
        var top = MathF.Ceiling(pixels.Height - MathF.Max(from.Y, to.Y));
        var areaWidth = MathF.Floor(MathF.Abs(to.X - from.X));
        var areaHeight = MathF.Floor(MathF.Abs(to.Y - from.Y));
        fixed (byte* data = pixels.Rgba)
        {
            var screen = PictureFile.CreateImage(data, pixels.Width, pixels.Height);
            var part = Raylib.ImageFromImage(screen, new(left, top, areaWidth, areaHeight));
            Raylib.ImageResize(ref part, width, height);
            Raylib.ImageFormat(ref part, PixelFormat.UncompressedR8G8B8);
            var file = EncodePng(part);
            Raylib.UnloadImage(part);
            return file;
        }
    }

    /// <summary>
    /// Encodes a picture as a PNG file in memory, because Raylib can't write to paths with characters outside the system's code page.
    /// </summary>
    private static byte[] EncodePng(Image image)
    {
        int size;
        fixed (byte* extension = ".png\0"u8)
        {
            var file = Raylib.ExportImageToMemory(image, (sbyte*)extension, &size);
            var bytes = new ReadOnlySpan<byte>(file, size).ToArray();
            Raylib.MemFree(file);
            return bytes;
        }
    }

    /// <summary>Draws the world to a texture instead of the screen and returns its pixels.</summary>
    private static Pixels DrawToMemory()
    {
        var (width, height) = ((int)Stage.Screen.Size.X, (int)Stage.Screen.Size.Y);
        var texture = Rlgl.LoadTexture(null, width, height, PixelFormat.UncompressedR8G8B8A8, 1);
        var framebuffer = Rlgl.LoadFramebuffer();
        Rlgl.FramebufferAttach(framebuffer, texture, FramebufferAttachType.ColorChannel0, FramebufferAttachTextureType.Texture2D, 0);
        Rlgl.EnableFramebuffer(framebuffer);
        Renderer.DrawScene();
        Rlgl.DisableFramebuffer();

        var data = (byte*)Rlgl.ReadTexturePixels(texture, width, height, PixelFormat.UncompressedR8G8B8A8);
        var bytesPerRow = width * 4;
        var rgba = new byte[height * bytesPerRow];
        for (var y = 0; y < height; y++)
        {
            // OpenGL returns the rows from bottom to top.
            var row = new ReadOnlySpan<byte>(data + (height - 1 - y) * bytesPerRow, bytesPerRow);
            row.CopyTo(rgba.AsSpan(y * bytesPerRow));
        }
        Raylib.MemFree(data);
        Rlgl.UnloadFramebuffer(framebuffer);
        Rlgl.UnloadTexture(texture);
        return new Pixels(width, height, rgba);
    }
}
