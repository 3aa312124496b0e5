using System.Numerics;
using Raylib_cs;

namespace Quillet.Engine;

/// <summary>What a tilted camera sees, kept as a texture until something changes.</summary>
internal sealed unsafe class SolidRenderer : IDisposable
{
    private const int ShadowSide = 1024, MinFilter = 0x2801, MagFilter = 0x2800, Linear = 0x2601;
    /// <summary>How far from the middle the sun's map reaches, and how deep it is, in units.</summary>
    private const float Around = 4.6f, Deep = 24, FromEye = 100;
    /// <summary>The width of a rim, in 720ths of the screen's width.</summary>
    private const float RimWidth = 5;

    private static readonly Vector3 ToSun = Vector3.Normalize(new(-0.62f, 1, 0.28f));

    private readonly List<Solid> seen = [];
    private readonly Target shadow = new();
    private readonly Target colors = new();
    private (int Version, Matrix3x2 View, Vec2 Size, int Sharp) drawn;

    public uint Texture => colors.Texture;
    /// <summary>The part of the screen in which there is anything.</summary>
    public Rect Filled { get; private set; }

    /// <summary>In pixels.</summary>
    private static float Rim => RimWidth * Math.Min(Stage.Screen.Size.X / 720, Stage.Screen.Size.Y / 1280) * 2;

    /// <summary>Where nothing but the processor draws, edges are smoothed only once all lies still.</summary>
    public void Draw(TiltedCamera camera, int version)
    {
        var sharp = !Gl.IsSoftware || version == drawn.Version ? 2 : 1;
        var wanted = (version, camera.Projection, Stage.Screen.Size, sharp);
        if (wanted == drawn) return;
        drawn = wanted;
        Gl.TextureChangeCount++;
        Collect(camera);

        var active = Rlgl.GetActiveFramebuffer();
        Rlgl.DrawRenderBatchActive();
        Rlgl.DisableColorBlend();
        Rlgl.EnableDepthTest();
        Rlgl.EnableDepthMask();
        Rlgl.DisableScissorTest();
        Rlgl.DisableBackfaceCulling();
        Rlgl.ClearColor(0, 0, 0, 0);

        var sun = SunRows();
        shadow.Begin(ShadowSide, ShadowSide, hasColor: false);
        DrawAll(SolidShader.ForDepth, sun);

        var size = Stage.Screen.Size;
        colors.Begin((int)size.X * sharp, (int)size.Y * sharp, hasColor: true);
        var eye = EyeRows(camera);
        DrawRims(eye, size);
        var light = SolidShader.ForLight;
        light.Enable();
        light.SetUniform("sun", sun);
        light.SetUniform("look", camera.ViewDirection);
        light.SetUniform("reach", new Vector2(0.5f / Around, 1 / Deep));
        Rlgl.EnableTexture(shadow.Depth);
        DrawAll(light, eye);

        Rlgl.DisableTexture();
        Rlgl.DisableShader();
        Rlgl.DisableVertexArray();
        Rlgl.DisableDepthTest();
        Rlgl.EnableColorBlend();
        if (active == 0) Rlgl.DisableFramebuffer();
        else Rlgl.EnableFramebuffer(active);
        Rlgl.Viewport(0, 0, (int)size.X, (int)size.Y);
    }

    public void Dispose()
    {
        if (!Raylib.IsWindowReady()) return;
        shadow.Dispose();
        colors.Dispose();
    }

    /// <summary>The nearest first, so that what they hide costs little.</summary>
    private void Collect(TiltedCamera camera)
    {
        seen.Clear();
        foreach (var solid in camera.Solids)
            if (!solid.Hidden) seen.Add(solid);
        var look = camera.ViewDirection;
        seen.Sort((a, b) => Vector3.Dot(a.Position, look).CompareTo(Vector3.Dot(b.Position, look)));

        var (min, max) = (Stage.Screen.Size, Vec2.Zero);
        foreach (var solid in seen)
        {
            var (place, reach) = (camera.ToScreen(solid.Position), Vec2.One * (solid.Model.BoundingRadius * solid.Scale * camera.Projection.M11 + Rim));
            (min, max) = (Vector2.Min(min, place - reach), Vector2.Max(max, place + reach));
        }
        (min, max) = (Vector2.Max(min, Vec2.Zero), Vector2.Min(max, Stage.Screen.Size));
        Filled = new(min, Vector2.Max(max - min, Vec2.Zero));
    }

    private void DrawAll(SolidShader shader, Vector4[] eye)
    {
        shader.Enable();
        shader.SetUniform("eye", eye);
        shader.SetUniform("rim", Vector3.Zero);
        foreach (var solid in seen) Draw(shader, solid);
    }

    /// <summary>Each one larger, in one colour, and behind all of itself.</summary>
    private void DrawRims(Vector4[] eye, Vec2 size)
    {
        var shader = SolidShader.ForLine;
        shader.Enable();
        shader.SetUniform("eye", eye);
        foreach (var solid in seen)
        {
            if (solid.OutlineColor is not { } color) continue;
            shader.SetUniform("rim", new Vector3(Rim / size.X, Rim / size.Y, solid.Model.BoundingRadius * solid.Scale * 1.05f / FromEye));
            shader.SetUniform("line", new Vector4(color.R, color.G, color.B, 1));
            Draw(shader, solid);
        }
    }

    private static void Draw(SolidShader shader, Solid solid)
    {
        shader.SetUniform("turn", new Vector4(solid.Rotation.X, solid.Rotation.Y, solid.Rotation.Z, solid.Rotation.W));
        shader.SetUniform("at", new Vector4(solid.Position, solid.Scale));
        SolidBuffer.For(solid.Model).Draw();
    }

    private static Vector4[] SunRows()
    {
        var right = Vector3.Normalize(Vector3.Cross(Vector3.UnitY, ToSun));
        var up = Vector3.Cross(ToSun, right);
        return [new(right / Around, 0), new(up / Around, 0), new(-ToSun * 2 / Deep, 0)];
    }

    private static Vector4[] EyeRows(TiltedCamera camera)
    {
        var view = camera.Projection;
        var size = Stage.Screen.Size;
        return
        [
            new(view.M11 * 2 / size.X, 0, 0, view.M31 * 2 / size.X - 1),
            new(camera.Up * (view.M22 * 2 / size.Y), view.M32 * 2 / size.Y - 1),
            new(camera.ViewDirection / FromEye, 0),
        ];
    }

    /// <summary>Something to draw on that isn't the screen.</summary>
    private sealed class Target : IDisposable
    {
        private uint frame;
        private (int, int) size;

        public uint Texture { get; private set; }
        public uint Depth { get; private set; }

        public void Begin(int width, int height, bool hasColor)
        {
            if (size != (width, height)) Make(width, height, hasColor);
            Rlgl.EnableFramebuffer(frame);
            Rlgl.Viewport(0, 0, width, height);
            Rlgl.ClearScreenBuffers();
        }

        public void Dispose()
        {
            if (frame == 0) return;
            // Takes the depth along.
            Rlgl.UnloadFramebuffer(frame);
            if (Texture != 0) Rlgl.UnloadTexture(Texture);
            (frame, Texture, Depth, size) = (0, 0, 0, default);
        }

        private void Make(int width, int height, bool hasColor)
        {
            Dispose();
            size = (width, height);
            frame = Rlgl.LoadFramebuffer();
            Rlgl.EnableFramebuffer(frame);
            if (!hasColor) Gl.DisableColorBuffers();
            Depth = Rlgl.LoadTextureDepth(width, height, hasColor);
            Rlgl.FramebufferAttach(frame, Depth, FramebufferAttachType.Depth,
                hasColor ? FramebufferAttachTextureType.Renderbuffer : FramebufferAttachTextureType.Texture2D, 0);
            if (!hasColor) return;
            Texture = Rlgl.LoadTexture(null, width, height, PixelFormat.UncompressedR8G8B8A8, 1);
            Rlgl.TextureParameters(Texture, MinFilter, Linear);
            Rlgl.TextureParameters(Texture, MagFilter, Linear);
            Rlgl.FramebufferAttach(frame, Texture, FramebufferAttachType.ColorChannel0, FramebufferAttachTextureType.Texture2D, 0);
        }
    }
}
