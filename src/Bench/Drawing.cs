using System.Buffers.Text;
using System.Diagnostics;
using System.Numerics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Quillet.Bench;

/// <summary>
/// Compares the speed of the engine's renderer with direct calls of the library Raylib. Both draw the same moving sprites and labels in the same
/// order, from the same texture and with the same work in the shader. The measured time includes moving the sprites and submitting the draw calls.
/// </summary>
internal static unsafe class Drawing
{
    private const int SpriteCount = 5000;
    private const int LabelCount = 300;
    private const int FrameCount = 60;
    private const int WarmUpFrames = 60;
    private const float SpriteSize = 24, TextSize = 20;

    /// <summary>The centre of the window in pixels. The engine's coordinates start there.</summary>
    private const float CentreX = 360, CentreY = 640;

    private const string FragmentShader = """
        #version 330
        in vec2 fragTexCoord;
        in vec4 fragColor;
        uniform sampler2D texture0;
        // How sharp the edges of letters are drawn. The texture stores how far each point is from the edge of its letter, and this factor turns
        // these distances into sharp edges. 0 for sprites, which are drawn as they are.
        uniform float edgeSharpness;
        out vec4 result;
        void main() {
            vec4 texel = texture(texture0, fragTexCoord);
            float cover = clamp((texel.r - 0.5) * edgeSharpness + 0.5, 0.0, 1.0);
            result = fragColor * (edgeSharpness == 0.0 ? texel : vec4(cover));
        }
        """;

    private static readonly Panel[] Sprites = new Panel[SpriteCount];
    private static readonly Label[] Labels = new Label[LabelCount];

    public static void Measure()
    {
        using var dataFolder = new TemporaryFolder();
        Stage.Open(new StageOptions { DataFolder = dataFolder.Path, Seed = 1 });
        VirtualScreen.StartIfNeeded();
        using var window = new Window("Quillet", Canvas.WordGameSize);
        CreateNodes();
        MeasureFrames();
        Stage.Close();
    }

    private static void CreateNodes()
    {
        var canvas = Stage.World.Add(new Canvas());
        string[] pictures = ["ui/icon-star", "ui/icon-gift", "ui/icon-coin", "ui/icon-gem"];
        for (var i = 0; i < SpriteCount; i++)
            Sprites[i] = canvas.Add(new Panel { Picture = pictures[i * pictures.Length / SpriteCount], Size = (SpriteSize, SpriteSize) });
        for (var i = 0; i < LabelCount; i++)
            Labels[i] = canvas.Add(new Label { TextSize = TextSize, Position = GetLabelPosition(i) });
    }

    private static void MeasureFrames()
    {
        var engineTimes = new double[FrameCount];
        var raylibTimes = new double[FrameCount];
        long allocatedBytes = 0;
        using var raylib = new BareRaylib();
        for (var frame = -WarmUpFrames; frame < FrameCount; frame++)
        {
            var (engineTime, bytes) = DrawWithEngine(frame);
            var raylibTime = DrawWithRaylib(raylib, frame);
            if (frame < 0) continue;
            engineTimes[frame] = engineTime;
            raylibTimes[frame] = raylibTime;
            allocatedBytes += bytes;
        }
        var (engineMedian, raylibMedian) = (engineTimes.Median(), raylibTimes.Median());
        Console.WriteLine($"drawing            {engineMedian:0.00} ms, bare calls {raylibMedian:0.00} ms, ratio {engineMedian / raylibMedian:0.00}");
        Console.WriteLine($"steady frame       {allocatedBytes / FrameCount} bytes");
    }

    private static (double Milliseconds, long Bytes) DrawWithEngine(int frame)
    {
        var bytesBefore = GC.GetAllocatedBytesForCurrentThread();
        Raylib.BeginDrawing();
        var start = Stopwatch.GetTimestamp();
        for (var i = 0; i < SpriteCount; i++) Sprites[i].Position = GetSpritePosition(i, frame);
        for (var i = 0; i < LabelCount; i++) Labels[i].SetNumber(GetLabelNumber(i, frame));
        Stage.Update(HeadlessGame.FrameDuration);
        Renderer.Draw();
        var time = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        Stage.EndFrame();
        var bytes = GC.GetAllocatedBytesForCurrentThread() - bytesBefore;
        Raylib.EndDrawing();
        return (time, bytes);
    }

    private static double DrawWithRaylib(BareRaylib raylib, int frame)
    {
        Raylib.BeginDrawing();
        var start = Stopwatch.GetTimestamp();
        raylib.Draw(frame);
        var time = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        Raylib.EndDrawing();
        return time;
    }

    private static Vec2 GetSpritePosition(int i, int frame) => (MathF.Sin(i + frame * 0.01f) * 340, MathF.Cos(i * 1.3f + frame * 0.01f) * 600);
    private static Vec2 GetLabelPosition(int i) => (i % 10 * 70 - 315, i / 10 * 40 - 580);
    private static int GetLabelNumber(int i, int frame) => (frame + WarmUpFrames) * 1000 + i;

    /// <summary>Draws the same sprites and labels as the engine, but directly with Raylib.</summary>
    private sealed class BareRaylib : IDisposable
    {
        /// <summary>The values of <c>edgeSharpness</c> in the shader, for sprites and for letters.</summary>
        private const float SpriteSharpness = 0, LetterSharpness = 8;

        private readonly Raylib_cs.Shader shader = Raylib.LoadShaderFromMemory(null, FragmentShader);

        /// <summary>The location of the variable <c>edgeSharpness</c> in the shader, which is needed to set it.</summary>
        private readonly int edgeSharpnessLocation;

        private readonly GlyphInfo* glyphs;
        private readonly Rectangle* glyphRectangles;
        private Raylib_cs.Font font;

        public BareRaylib()
        {
            edgeSharpnessLocation = Raylib.GetShaderLocation(shader, "edgeSharpness");
            // Let Raylib use the engine's font: pass it the position of each printable ASCII character in the font's texture.
            const int firstCharacter = 32, characterCount = 95;
            var engineGlyphs = Engine.Font.Bold.Glyphs;
            glyphs = (GlyphInfo*)NativeMemory.AllocZeroed(characterCount, (nuint)sizeof(GlyphInfo));
            glyphRectangles = (Rectangle*)NativeMemory.AllocZeroed(characterCount, (nuint)sizeof(Rectangle));
            for (var i = 0; i < characterCount; i++)
            {
                ref readonly var glyph = ref engineGlyphs[engineGlyphs.GetIndex((char)(firstCharacter + i))];
                glyphs[i] = new GlyphInfo
                {
                    Value = firstCharacter + i, AdvanceX = (int)glyph.Advance,
                    OffsetX = (int)glyph.OffsetX, OffsetY = (int)(glyph.OffsetY + engineGlyphs.Size),
                };
                glyphRectangles[i] = new Rectangle(glyph.X, glyph.Y, glyph.Width, glyph.Height);
            }
            font = new Raylib_cs.Font { BaseSize = (int)engineGlyphs.Size, GlyphCount = characterCount, Glyphs = glyphs, Recs = glyphRectangles };
        }

        public void Draw(int frame)
        {
            font.Texture = CreateTexture(Stage.Pictures.Atlas.GlyphTexture);
            Raylib.ClearBackground(Raylib_cs.Color.Black);
            Raylib.BeginBlendMode(BlendMode.AlphaPremultiply);
            Raylib.BeginShaderMode(shader);
            Raylib.SetShaderValue(shader, edgeSharpnessLocation, SpriteSharpness, ShaderUniformDataType.Float);
            DrawSprites(frame);
            Rlgl.DrawRenderBatchActive();
            Raylib.SetShaderValue(shader, edgeSharpnessLocation, LetterSharpness, ShaderUniformDataType.Float);
            DrawLabels(frame);
            Raylib.EndShaderMode();
            Raylib.EndBlendMode();
            Rlgl.DrawRenderBatchActive();
        }

        private static void DrawSprites(int frame)
        {
            for (var i = 0; i < SpriteCount; i++)
            {
                var picture = Sprites[i].Picture!;
                var sourcePosition = picture.UvStart * Atlas.PageSize;
                var sourceSize = picture.Size * picture.UvPerUnit * Atlas.PageSize;
                var source = new Rectangle(sourcePosition.X, sourcePosition.Y, sourceSize.X, sourceSize.Y);
                var position = GetSpritePosition(i, frame);
                var target = new Rectangle(CentreX + position.X, CentreY - position.Y, SpriteSize, SpriteSize);
                Raylib.DrawTexturePro(CreateTexture(picture.Texture), source, target, new(SpriteSize / 2, SpriteSize / 2), 0, Raylib_cs.Color.White);
            }
        }

        private void DrawLabels(int frame)
        {
            var text = stackalloc byte[16];
            for (var i = 0; i < LabelCount; i++)
            {
                Utf8Formatter.TryFormat(GetLabelNumber(i, frame), new Span<byte>(text, 15), out var length);
                text[length] = 0;
                var position = GetLabelPosition(i);
                Raylib.DrawTextEx(font, (sbyte*)text, new Vector2(CentreX - 30 + position.X, CentreY - 10 - position.Y), TextSize, 0, Raylib_cs.Color.White);
            }
        }

        public void Dispose()
        {
            Raylib.UnloadShader(shader);
            NativeMemory.Free(glyphs);
            NativeMemory.Free(glyphRectangles);
        }

        private static Texture2D CreateTexture(uint id) =>
            new() { Id = id, Width = Atlas.PageSize, Height = Atlas.PageSize, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8 };
    }
}
