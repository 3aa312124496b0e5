using System.Numerics;
using Raylib_cs;

namespace Quillet.Engine;

/// <summary>
/// Draws the world as the cameras see it, one camera after the other. Nodes are drawn in the order of the tree,
/// those with an <see cref="Node.Order"/> after (or, below 0, before) all of lower order. <see cref="Picking"/>
/// goes the same way back.
/// </summary>
public static class Renderer
{
    private static readonly List<Camera> Cameras = [];
    private static Painter painter = new();

    /// <summary>What is seen where nothing is drawn.</summary>
    public static Color Background { get; set; } = Color.Black;

    /// <summary>Draws a frame. The window calls this between the beginning and the end of its drawing.</summary>
    public static void Draw()
    {
        Submit();
        Stage.Pictures.Update();
    }

    /// <summary>Saves what has been drawn in this frame as a PNG file.</summary>
    public static unsafe void Capture(string path)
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
        try { File.WriteAllBytes(path, Png(image)); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { Log.Error($"The picture '{path}' could not be written", error); }
        Raylib.UnloadImage(image);
    }

    /// <summary>
    /// A picture of the world as it stands now, to lie behind a dialog for instance. The blur is given in pixels.
    /// </summary>
    public static Picture Snapshot(float blur = 0)
    {
        if (Stage.Headless) return Pictures.Create(1, 1, [0, 0, 0, 255]);
        var pixels = DrawAside();
        // Half the size makes half the radius, and a soft picture needs few pixels.
        for (; blur > 4 && pixels.Width > 64; blur /= 2) pixels = pixels.Halved();
        if (blur >= 1) pixels = pixels.Blurred((int)blur).Blurred((int)blur);
        return Pictures.Create(pixels.Width, pixels.Height, pixels.Rgba);
    }

    /// <summary>A part of the screen as it stands now, as a PNG file of this size. Its corners are points of the screen.</summary>
    public static unsafe byte[] CaptureArea(Vec2 from, Vec2 to, int width, int height)
    {
        if (Stage.Headless) return [];
        var all = DrawAside();
        fixed (byte* data = all.Rgba)
        {
            var screen = new Image { Data = data, Width = all.Width, Height = all.Height, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8 };
            // Whole pixels, and no edge that was only touched.
            var (x, y) = (MathF.Min(from.X, to.X), all.Height - MathF.Max(from.Y, to.Y));
            var part = Raylib.ImageFromImage(screen,
                new(MathF.Ceiling(x), MathF.Ceiling(y), MathF.Floor(MathF.Abs(to.X - from.X)), MathF.Floor(MathF.Abs(to.Y - from.Y))));
            Raylib.ImageResize(ref part, width, height);
            Raylib.ImageFormat(ref part, PixelFormat.UncompressedR8G8B8);
            var file = Png(part);
            Raylib.UnloadImage(part);
            return file;
        }
    }

    /// <summary>Not written by the library, which takes the names of files for those of the system's own letters.</summary>
    private static unsafe byte[] Png(Image image)
    {
        int size;
        fixed (byte* type = ".png\0"u8)
        {
            var file = Raylib.ExportImageToMemory(image, (sbyte*)type, &size);
            var bytes = new ReadOnlySpan<byte>(file, size).ToArray();
            Raylib.MemFree(file);
            return bytes;
        }
    }

    private static unsafe Pixels DrawAside()
    {
        var (width, height) = ((int)Stage.Screen.Size.X, (int)Stage.Screen.Size.Y);
        var texture = Rlgl.LoadTexture(null, width, height, PixelFormat.UncompressedR8G8B8A8, 1);
        var frame = Rlgl.LoadFramebuffer();
        Rlgl.FramebufferAttach(frame, texture, FramebufferAttachType.ColorChannel0, FramebufferAttachTextureType.Texture2D, 0);
        Rlgl.EnableFramebuffer(frame);
        Submit();
        Rlgl.DisableFramebuffer();

        var data = Rlgl.ReadTexturePixels(texture, width, height, PixelFormat.UncompressedR8G8B8A8);
        var rgba = new byte[width * height * 4];
        // Its rows begin at the bottom.
        for (var y = 0; y < height; y++) new ReadOnlySpan<byte>((byte*)data + (height - 1 - y) * width * 4, width * 4).CopyTo(rgba.AsSpan(y * width * 4));
        Raylib.MemFree(data);
        Rlgl.UnloadFramebuffer(frame);
        Rlgl.UnloadTexture(texture);
        return new Pixels(width, height, rgba);
    }

    /// <summary>Gives back the graphics memory. A window that has gone before took it along.</summary>
    internal static void Close()
    {
        if (Stage.Headless) return;
        if (Raylib.IsWindowReady())
        {
            painter.Dispose();
            SolidShader.Close();
            Stage.Pictures.Dispose();
        }
        painter = new();
    }

    private static void Clear()
    {
        Rlgl.Viewport(0, 0, (int)Stage.Screen.Size.X, (int)Stage.Screen.Size.Y);
        var c = Background;
        Rlgl.ClearColor((byte)(c.R * 255), (byte)(c.G * 255), (byte)(c.B * 255), 255);
        Rlgl.ClearScreenBuffers();
    }

    private static void Submit()
    {
        Clear();
        DrawCameras(painter);
        if (Stage.Pictures.LoadRequested()) DrawCameras(painter);
        painter.End();
    }

    /// <summary>Collects what all cameras see.</summary>
    internal static void DrawCameras(Painter to)
    {
        to.Begin();
        Cameras.Clear();
        foreach (var camera in Stage.Cameras)
        {
            var at = Cameras.Count;
            while (at > 0 && Cameras[at - 1].Order > camera.Order) at--;
            Cameras.Insert(at, camera);
        }
        var first = 0;
        foreach (var camera in Cameras)
        {
            to.ViewMatrix = camera.Projection;
            camera.DrawWorld(to);
            var root = Stage.World.Parent!;
            Visit(to, root, new Place(to.ViewMatrix, Vec2.Zero, Vec2.Half, 1, 0, 0, 0), camera.LayerMask);
            first = to.EndCamera(first);
        }
    }

    /// <summary>What a node takes over from its parent.</summary>
    private readonly record struct Place(Matrix3x2 Matrix, Vec2 Size, Vec2 Pivot, float Alpha, int Layer, int Order, int ClipRegion);

    private static void Visit(Painter to, Node node, in Place parent, uint layers)
    {
        var alpha = parent.Alpha * node.Alpha;
        if (!node.Active || alpha < 0.002f) return;
        var layer = node.Layer >= 0 ? node.Layer : parent.Layer;
        var order = node.Order != 0 ? node.Order : parent.Order;
        var anchor = node.Anchor;
        var size = anchor.Min == anchor.Max ? node.Size : parent.Size * (anchor.Max - anchor.Min) + node.Size;
        var matrix = node.LocalMatrix(node.AnchorPoint(parent.Size, parent.Pivot) + node.Position) * parent.Matrix;

        if ((layers >> layer & 1) != 0)
        {
            to.BeginNode(matrix, alpha, order, parent.ClipRegion);
            Draw(to, node, size);
        }
        var children = node.ChildList;
        if (children.Count == 0) return;

        var clipRegion = node.ClipChildren(to.ClipRegions, parent.ClipRegion, matrix, size);
        if (clipRegion != parent.ClipRegion && to.ClipRegions.Bounds(clipRegion) is { Width: <= 0 } or { Height: <= 0 }) return;
        var place = new Place(matrix, size, node.Pivot, alpha, layer, order, clipRegion);
        for (var i = 0; i < children.Count; i++) Visit(to, children[i], place, layers);
    }

    private static void Draw(Painter to, Node node, Vec2 size)
    {
        try { node.Draw(to, size); }
        catch (Exception error) { Log.Error($"{node} could not be drawn: {error.Message}", error); }
    }
}
