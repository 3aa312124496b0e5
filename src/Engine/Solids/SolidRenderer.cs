using System.Numerics;
using Raylib_cs;

namespace Quillet.Engine;

/// <summary>Draws all 3D models of a camera to a texture. The texture is only drawn again when something has changed.</summary>
internal sealed class SolidRenderer : IDisposable
{
    /// <summary>Width and height of the shadow map in pixels.</summary>
    private const int ShadowMapSize = 1024;

    /// <summary>The part of the world for which shadows are calculated, in units: its extent from the centre to each side, and its depth.</summary>
    private const float ShadowRadius = 4.6f, ShadowDepth = 24;

    /// <summary>Solids that are farther from the centre of the world than this aren't drawn. In units, along the view direction.</summary>
    private const float ViewDistance = 100;

    /// <summary>The width of the outlines, in pixels of a screen of 720 by 1280.</summary>
    private const float OutlineWidth = 5;

    /// <summary>Direction towards the sun. The shader contains the same direction as a constant.</summary>
    private static readonly Vector3 ToSun = Vector3.Normalize(new(-0.62f, 1, 0.28f));

    private readonly List<Solid> visibleSolids = [];
    private readonly RenderTarget shadowMap = new();
    private readonly RenderTarget picture = new();

    /// <summary>What the texture shows at the moment. If any of these values changes, the texture is drawn again.</summary>
    private (int ChangeCount, Matrix3x2 View, Vec2 ScreenSize, int Resolution) drawnState;

    public uint Texture => picture.Texture;

    /// <summary>The part of the screen that contains all solids.</summary>
    public Rect ScreenArea { get; private set; }

    /// <summary>The width of the outlines, in pixels of the current screen.</summary>
    private static float ScaledOutlineWidth => OutlineWidth * Math.Min(Stage.Screen.Size.X / 720, Stage.Screen.Size.Y / 1280);

    /// <summary>Draws the texture again if anything has changed.</summary>
    /// <param name="changeCount">A number that increases with every visible change of a solid.</param>
    public void Draw(TiltedCamera camera, int changeCount)
    {
        // Twice the resolution makes edges smooth. Without a GPU this is slow, so it is only done when nothing moves any more.
        var resolution = !OpenGl.IsSoftware || changeCount == drawnState.ChangeCount ? 2 : 1;
        var wantedState = (changeCount, camera.Projection, Stage.Screen.Size, resolution);
        if (wantedState == drawnState) return;
        drawnState = wantedState;
        OpenGl.TextureChangeCount++;
        FindVisibleSolids(camera);

        var activeFramebuffer = Rlgl.GetActiveFramebuffer();
        EnableDepth();
        var sunView = GetSunView();
        DrawShadowMap(sunView);
        DrawPicture(camera, sunView, resolution);
        RestoreState(activeFramebuffer);
    }

    public void Dispose()
    {
        // If the window is already closed, the memory was released with it.
        if (!Raylib.IsWindowReady()) return;
        shadowMap.Dispose();
        picture.Dispose();
    }

    private void FindVisibleSolids(TiltedCamera camera)
    {
        visibleSolids.Clear();
        foreach (var solid in camera.Solids)
            if (!solid.IsHidden) visibleSolids.Add(solid);
        // The nearest solids are drawn first. What they cover then costs little time.
        var viewDirection = camera.ViewDirection;
        visibleSolids.Sort((a, b) => Vector3.Dot(a.Position, viewDirection).CompareTo(Vector3.Dot(b.Position, viewDirection)));

        var (min, max) = (Stage.Screen.Size, Vec2.Zero);
        foreach (var solid in visibleSolids)
        {
            var center = camera.ToScreen(solid.Position);
            var radius = Vec2.One * (solid.Model.BoundingRadius * solid.Scale * camera.Projection.M11 + 2 * ScaledOutlineWidth);
            (min, max) = (Vector2.Min(min, center - radius), Vector2.Max(max, center + radius));
        }
        (min, max) = (Vector2.Max(min, Vec2.Zero), Vector2.Min(max, Stage.Screen.Size));
        ScreenArea = new(min, Vector2.Max(max - min, Vec2.Zero));
    }

    private static void EnableDepth()
    {
        Rlgl.DrawRenderBatchActive();
        Rlgl.DisableColorBlend();
        Rlgl.EnableDepthTest();
        Rlgl.EnableDepthMask();
        Rlgl.DisableScissorTest();
        Rlgl.DisableBackfaceCulling();
        Rlgl.ClearColor(0, 0, 0, 0);
    }

    private static void RestoreState(uint framebuffer)
    {
        Rlgl.DisableTexture();
        Rlgl.DisableShader();
        Rlgl.DisableVertexArray();
        Rlgl.DisableDepthTest();
        Rlgl.EnableColorBlend();
        if (framebuffer == 0) Rlgl.DisableFramebuffer();
        else Rlgl.EnableFramebuffer(framebuffer);
        Rlgl.Viewport(0, 0, (int)Stage.Screen.Size.X, (int)Stage.Screen.Size.Y);
    }

    private void DrawShadowMap(Vector4[] sunView)
    {
        shadowMap.Begin(ShadowMapSize, ShadowMapSize, hasColor: false);
        DrawSolids(SolidShader.ForDepth, sunView);
    }

    /// <summary>Draws the outlines first, and then the solids with light and shadows in front of them.</summary>
    private void DrawPicture(TiltedCamera camera, Vector4[] sunView, int resolution)
    {
        var size = Stage.Screen.Size;
        picture.Begin((int)size.X * resolution, (int)size.Y * resolution, hasColor: true);
        var cameraView = GetCameraView(camera);
        DrawOutlines(cameraView, size);
        var shader = SolidShader.ForLight;
        shader.Enable();
        shader.SetUniform("sunView", sunView);
        shader.SetUniform("viewDirection", camera.ViewDirection);
        shader.SetUniform("shadowScale", new Vector2(0.5f / ShadowRadius, 1 / ShadowDepth));
        Rlgl.EnableTexture(shadowMap.Depth);
        DrawSolids(shader, cameraView);
    }

    private void DrawSolids(SolidShader shader, Vector4[] view)
    {
        shader.Enable();
        shader.SetUniform("view", view);
        shader.SetUniform("outline", Vector3.Zero);
        foreach (var solid in visibleSolids) Draw(shader, solid);
    }

    /// <summary>Draws the outline of each solid as an enlarged copy in a single colour, behind the solid itself.</summary>
    private void DrawOutlines(Vector4[] view, Vec2 size)
    {
        // In clip space, the visible area goes from -1 to 1, so it is two units wide and high.
        var width = 2 * ScaledOutlineWidth / size.X;
        var height = 2 * ScaledOutlineWidth / size.Y;
        var shader = SolidShader.ForOutline;
        shader.Enable();
        shader.SetUniform("view", view);
        foreach (var solid in visibleSolids)
        {
            if (solid.OutlineColor is not { } color) continue;
            var depth = solid.Model.BoundingRadius * solid.Scale * 1.05f / ViewDistance;
            shader.SetUniform("outline", new Vector3(width, height, depth));
            shader.SetUniform("outlineColor", new Vector4(color.R, color.G, color.B, 1));
            Draw(shader, solid);
        }
    }

    private static void Draw(SolidShader shader, Solid solid)
    {
        shader.SetUniform("rotation", new Vector4(solid.Rotation.X, solid.Rotation.Y, solid.Rotation.Z, solid.Rotation.W));
        shader.SetUniform("positionAndScale", new Vector4(solid.Position, solid.Scale));
        SolidBuffer.Get(solid.Model).Draw();
    }

    /// <summary>Returns the matrix for the shadow map: it converts positions to how the sun sees them. Each vector is a row of the matrix.</summary>
    private static Vector4[] GetSunView()
    {
        var right = Vector3.Normalize(Vector3.Cross(Vector3.UnitY, ToSun));
        var up = Vector3.Cross(ToSun, right);
        return [new(right / ShadowRadius, 0), new(up / ShadowRadius, 0), new(-ToSun * 2 / ShadowDepth, 0)];
    }

    /// <summary>Returns the matrix that converts positions to how the camera sees them. Each vector is a row of the matrix.</summary>
    private static Vector4[] GetCameraView(TiltedCamera camera)
    {
        var projection = camera.Projection;
        var size = Stage.Screen.Size;
        return
        [
            new(projection.M11 * 2 / size.X, 0, 0, projection.M31 * 2 / size.X - 1),
            new(camera.Up * (projection.M22 * 2 / size.Y), projection.M32 * 2 / size.Y - 1),
            new(camera.ViewDirection / ViewDistance, 0),
        ];
    }
}
