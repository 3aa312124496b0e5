using System.Numerics;
using Raylib_cs;

namespace Quillet.Engine;

/// <summary>
/// Draws all nodes, for one camera after the other. Nodes are drawn in the order of the tree, but those with a higher <see cref="Node.DrawOrder"/> are
/// drawn later, and so appear in front. <see cref="Picking"/> visits the nodes in the opposite order.
/// </summary>
public static class Renderer
{
    /// <summary>Nodes with a lower opacity aren't drawn.</summary>
    private const float MinAlpha = 0.002f;

    /// <summary>The cameras of the current frame, sorted by their order.</summary>
    private static readonly List<Camera> Cameras = [];

    private static Painter screenPainter = new();

    /// <summary>The colour of the screen where nothing is drawn.</summary>
    public static Color BackgroundColor { get; set; } = Color.Black;

    /// <summary>Draws a frame. The window calls this between Raylib's BeginDrawing and EndDrawing.</summary>
    public static void Draw()
    {
        DrawScene();
        Stage.Pictures.Update();
    }

    /// <summary>Saves what has been drawn in this frame as a PNG file.</summary>
    public static unsafe void SaveScreenshot(string path)
    {
        var (width, height) = ((int)Stage.Screen.Size.X, (int)Stage.Screen.Size.Y);
        var image = new Image
        {
            Data = Rlgl.ReadScreenPixels(width, height),
            Width = width,
            Height = height,
            Mipmaps = 1,
            Format = PixelFormat.UncompressedR8G8B8A8,
        };
        if (Path.GetDirectoryName(Path.GetFullPath(path)) is { } folder) Directory.CreateDirectory(folder);
        try { File.WriteAllBytes(path, EncodePng(image)); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { Log.Error($"The picture '{path}' could not be written", error); }
        Raylib.UnloadImage(image);
    }

    /// <summary>Returns a picture of everything that the cameras see now, for example to show it behind a dialog.</summary>
    /// <param name="blur">Radius in pixels.</param>
    public static Picture TakeSnapshot(float blur = 0)
    {
        if (Stage.IsHeadless) return Pictures.Create(1, 1, [0, 0, 0, 255]);
        var pixels = DrawToMemory();
        // A blurred picture needs few pixels. At half the size, half the radius has the same effect.
        while (blur > 4 && pixels.Width > 64)
        {
            pixels = pixels.Halved();
            blur /= 2;
        }
        if (blur >= 1) pixels = pixels.Blurred((int)blur).Blurred((int)blur);
        return Pictures.Create(pixels.Width, pixels.Height, pixels.Rgba);
    }

    /// <summary>Draws the scene as it is now, and returns a part of the screen as a PNG file of the given size.</summary>
    /// <param name="from">A corner of the part, in pixels of the screen.</param>
    /// <param name="to">The opposite corner.</param>
    public static unsafe byte[] CaptureArea(Vec2 from, Vec2 to, int width, int height)
    {
        if (Stage.IsHeadless) return [];
        var pixels = DrawToMemory();
        fixed (byte* data = pixels.Rgba)
        {
            var screen = new Image { Data = data, Width = pixels.Width, Height = pixels.Height, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8 };
            // Pixels that are only partly inside the area are left out.
            var x = MathF.Ceiling(MathF.Min(from.X, to.X));
            var y = MathF.Ceiling(pixels.Height - MathF.Max(from.Y, to.Y));
            var part = Raylib.ImageFromImage(screen, new(x, y, MathF.Floor(MathF.Abs(to.X - from.X)), MathF.Floor(MathF.Abs(to.Y - from.Y))));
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
    private static unsafe byte[] EncodePng(Image image)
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
    private static unsafe Pixels DrawToMemory()
    {
        var (width, height) = ((int)Stage.Screen.Size.X, (int)Stage.Screen.Size.Y);
        var texture = Rlgl.LoadTexture(null, width, height, PixelFormat.UncompressedR8G8B8A8, 1);
        var framebuffer = Rlgl.LoadFramebuffer();
        Rlgl.FramebufferAttach(framebuffer, texture, FramebufferAttachType.ColorChannel0, FramebufferAttachTextureType.Texture2D, 0);
        Rlgl.EnableFramebuffer(framebuffer);
        DrawScene();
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

    /// <summary>Releases the GPU memory. If the window is already closed, the memory was released with it.</summary>
    internal static void Close()
    {
        if (Stage.IsHeadless) return;
        if (Raylib.IsWindowReady())
        {
            screenPainter.Dispose();
            SolidShader.Close();
            Stage.Pictures.Dispose();
        }
        screenPainter = new();
    }

    private static void ClearScreen()
    {
        Rlgl.Viewport(0, 0, (int)Stage.Screen.Size.X, (int)Stage.Screen.Size.Y);
        var c = BackgroundColor;
        Rlgl.ClearColor((byte)(c.R * 255), (byte)(c.G * 255), (byte)(c.B * 255), 255);
        Rlgl.ClearScreenBuffers();
    }

    private static void DrawScene()
    {
        ClearScreen();
        CollectCameras(screenPainter);
        // Pictures that weren't in GPU memory yet were left out. They are loaded now, and then everything is collected again.
        if (Stage.Pictures.LoadRequested()) CollectCameras(screenPainter);
        screenPainter.Flush();
    }

    /// <summary>Collects everything that the cameras see. It only appears on the screen with <see cref="Painter.Flush"/>.</summary>
    internal static void CollectCameras(Painter painter)
    {
        painter.Clear();
        SortCameras();
        var firstBatch = 0;
        foreach (var camera in Cameras)
        {
            painter.ViewMatrix = camera.Projection;
            camera.DrawWorld(painter);
            var rootState = new ParentState(painter.ViewMatrix, Size: Vec2.Zero, Pivot: Vec2.Half, Alpha: 1, Layer: 0, DrawOrder: 0, ClipRegion: 0);
            DrawTree(painter, Stage.Root, rootState, camera.LayerMask);
            firstBatch = painter.EndCamera(firstBatch);
        }
    }

    /// <summary>Sorts the cameras by their order. Cameras of the same order keep their sequence.</summary>
    private static void SortCameras()
    {
        Cameras.Clear();
        foreach (var camera in Stage.Cameras)
        {
            var index = Cameras.Count;
            while (index > 0 && Cameras[index - 1].DrawOrder > camera.DrawOrder) index--;
            Cameras.Insert(index, camera);
        }
    }

    /// <summary>Draws a node and its descendants, if they are on a layer that the camera sees.</summary>
    private static void DrawTree(Painter painter, Node node, in ParentState parent, uint layerMask)
    {
        var alpha = parent.Alpha * node.Alpha;
        if (!node.Active || alpha < MinAlpha) return;
        var layer = node.Layer >= 0 ? node.Layer : parent.Layer;
        var drawOrder = node.DrawOrder != 0 ? node.DrawOrder : parent.DrawOrder;
        var size = node.GetRealSize(parent.Size);
        var matrix = node.GetLocalMatrix(node.GetAnchorPoint(parent.Size, parent.Pivot) + node.Position) * parent.Matrix;

        var isOnVisibleLayer = (layerMask >> layer & 1) != 0;
        if (isOnVisibleLayer)
        {
            painter.BeginNode(matrix, alpha, drawOrder, parent.ClipRegion);
            DrawNode(painter, node, size);
        }
        var children = node.ChildList;
        if (children.Count == 0) return;

        var clipRegion = node.GetChildClipRegion(painter.ClipRegions, parent.ClipRegion, matrix, size);
        if (clipRegion != parent.ClipRegion && painter.ClipRegions.GetBounds(clipRegion) is { Width: <= 0 } or { Height: <= 0 }) return;
        var state = new ParentState(matrix, size, node.Pivot, alpha, layer, drawOrder, clipRegion);
        for (var i = 0; i < children.Count; i++) DrawTree(painter, children[i], state, layerMask);
    }

    private static void DrawNode(Painter painter, Node node, Vec2 size)
    {
        try { node.Draw(painter, size); }
        catch (Exception error) { Log.Error($"{node} could not be drawn: {error.Message}", error); }
    }

    /// <summary>What a node inherits from its parent.</summary>
    private readonly record struct ParentState(Matrix3x2 Matrix, Vec2 Size, Vec2 Pivot, float Alpha, int Layer, int DrawOrder, int ClipRegion);
}
