using Raylib_cs;

namespace Quillet.Engine;

/// <summary>
/// Draws all nodes, for one camera after the other. Nodes are drawn in the order of the tree, but those with a higher <see cref="Node.DrawOrder"/> are
/// drawn later, and so appear in front. <see cref="Picking"/> relies on the same order.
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
        Stage.Pictures.Memory.Update();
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
        var (red, green, blue, _) = BackgroundColor;
        Rlgl.ClearColor((byte)(red * 255), (byte)(green * 255), (byte)(blue * 255), 255);
        Rlgl.ClearScreenBuffers();
    }

    /// <summary>Draws everything that the cameras see to the active framebuffer.</summary>
    internal static void DrawScene()
    {
        ClearScreen();
        CollectCameras(screenPainter);
        // Pictures that weren't in GPU memory yet were left out. They are loaded now, and then everything is collected again.
        if (Stage.Pictures.Memory.LoadRequested()) CollectCameras(screenPainter);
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
            DrawTree(painter, Stage.Root, new ParentState(NodePlace.CreateOutermost(painter.ViewMatrix), Alpha: 1, ClipRegion: 0), camera.LayerMask);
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
        var place = parent.Place.GetChildPlace(node);
        if (place.IsOnLayer(layerMask))
        {
            painter.BeginNode(place.Matrix, alpha, place.DrawOrder, parent.ClipRegion);
            DrawNode(painter, node, place.Size);
        }
        var children = node.ChildList;
        if (children.Count == 0) return;

        var clipRegion = node.GetChildClipRegion(painter.ClipRegions, parent.ClipRegion, place.Matrix, place.Size);
        var hidesChildren = clipRegion != parent.ClipRegion && painter.ClipRegions.GetBounds(clipRegion) is { Width: <= 0 } or { Height: <= 0 };
        if (hidesChildren) return;
        var state = new ParentState(place, alpha, clipRegion);
        for (var i = 0; i < children.Count; i++) DrawTree(painter, children[i], state, layerMask);
    }

    private static void DrawNode(Painter painter, Node node, Vec2 size)
    {
        try { node.Draw(painter, size); }
        catch (Exception error) { Log.Error($"{node} could not be drawn: {error.Message}", error); }
    }

    /// <summary>What a node inherits from its parent.</summary>
    private readonly record struct ParentState(NodePlace Place, float Alpha, int ClipRegion);
}
