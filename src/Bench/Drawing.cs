using System.Buffers.Text;
using System.Diagnostics;
using System.Numerics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Quillet.Bench;

/// <summary>
/// Moving sprites and changing labels, drawn by the engine and by bare Raylib calls: the same pictures and letters
/// from the same texture, the same work for each point, the same order. Timed from the first thing that moves up to the end
/// of submitting.
/// </summary>
internal static unsafe class Drawing
{
    private const int Sprites = 5000;
    private const int Labels = 300;
    private const int Frames = 60;
    private const int WarmUp = 60;

    private const string Points = """
        #version 330
        in vec2 fragTexCoord;
        in vec4 fragColor;
        uniform sampler2D texture0;
        uniform float letters;
        out vec4 result;
        void main() {
            vec4 texel = texture(texture0, fragTexCoord);
            float cover = clamp((texel.r - 0.5) * letters + 0.5, 0.0, 1.0);
            result = fragColor * (letters == 0.0 ? texel : vec4(cover));
        }
        """;

    private static readonly Panel[] Panels = new Panel[Sprites];
    private static readonly Label[] Numbers = new Label[Labels];

    public static void Measure()
    {
        var data = Directory.CreateTempSubdirectory("quillet-bench-").FullName;
        Stage.Open(new StageOptions { DataFolder = data, Seed = 1 });
        VirtualScreen.StartIfNeeded();
        using (var window = new Window("Quillet", Canvas.WordGameSize))
        {
            Build();
            Compare();
            Stage.Close();
        }
        Directory.Delete(data, recursive: true);
    }

    private static void Build()
    {
        var canvas = Stage.World.Add(new Canvas());
        string[] pictures = ["ui/icon-star", "ui/icon-gift", "ui/icon-coin", "ui/icon-gem"];
        for (var i = 0; i < Sprites; i++)
            canvas.Add(Panels[i] = new Panel { Picture = pictures[i * pictures.Length / Sprites], Size = (24, 24) });
        for (var i = 0; i < Labels; i++)
            canvas.Add(Numbers[i] = new Label { TextSize = 20, Position = LabelPlace(i) });
    }

    private static void Compare()
    {
        var (engine, bare) = (new double[Frames], new double[Frames]);
        long bytes = 0;
        using var raylib = new BareRaylib();
        for (var frame = -WarmUp; frame < Frames; frame++)
        {
            var allocated = GC.GetAllocatedBytesForCurrentThread();
            Raylib.BeginDrawing();
            var start = Stopwatch.GetTimestamp();
            for (var i = 0; i < Sprites; i++) Panels[i].Position = SpritePlace(i, frame);
            for (var i = 0; i < Labels; i++) Numbers[i].SetNumber(LabelNumber(i, frame));
            Stage.Update(1 / 60f);
            Renderer.Draw();
            var time = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            Stage.EndFrame();
            allocated = GC.GetAllocatedBytesForCurrentThread() - allocated;
            Raylib.EndDrawing();

            Raylib.BeginDrawing();
            start = Stopwatch.GetTimestamp();
            raylib.Draw(frame);
            var bareTime = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            Raylib.EndDrawing();

            if (frame < 0) continue;
            (engine[frame], bare[frame]) = (time, bareTime);
            bytes += allocated;
        }
        var (own, other) = (engine.Median(), bare.Median());
        Console.WriteLine($"drawing            {own:0.00} ms, bare calls {other:0.00} ms, ratio {own / other:0.00}");
        Console.WriteLine($"steady frame       {bytes / Frames} bytes");
    }

    private static Vec2 SpritePlace(int i, int frame) => (MathF.Sin(i + frame * 0.01f) * 340, MathF.Cos(i * 1.3f + frame * 0.01f) * 600);
    private static Vec2 LabelPlace(int i) => (i % 10 * 70 - 315, i / 10 * 40 - 580);
    private static int LabelNumber(int i, int frame) => (frame + WarmUp) * 1000 + i;

    /// <summary>The same picture with nothing but Raylib's own calls.</summary>
    private sealed class BareRaylib : IDisposable
    {
        private readonly Raylib_cs.Shader shader = Raylib.LoadShaderFromMemory(null, Points);
        private readonly int letters;
        private readonly GlyphInfo* glyphs;
        private readonly Rectangle* places;
        private Raylib_cs.Font font;

        public BareRaylib()
        {
            letters = Raylib.GetShaderLocation(shader, "letters");
            // The printable letters of the engine's font, where they lie in its texture.
            const int first = 32, count = 95;
            var own = Engine.Font.Bold.Glyphs;
            glyphs = (GlyphInfo*)NativeMemory.AllocZeroed(count, (nuint)sizeof(GlyphInfo));
            places = (Rectangle*)NativeMemory.AllocZeroed(count, (nuint)sizeof(Rectangle));
            for (var i = 0; i < count; i++)
            {
                ref readonly var letter = ref own[own.GetIndex((char)(first + i))];
                glyphs[i] = new GlyphInfo
                {
                    Value = first + i, AdvanceX = (int)letter.Advance,
                    OffsetX = (int)letter.OffsetX, OffsetY = (int)(letter.OffsetY + own.Size),
                };
                places[i] = new Rectangle(letter.X, letter.Y, letter.Width, letter.Height);
            }
            font = new Raylib_cs.Font { BaseSize = (int)own.Size, GlyphCount = count, Glyphs = glyphs, Recs = places };
        }

        public void Draw(int frame)
        {
            font.Texture = Sheet(Stage.Pictures.Atlas.GlyphTexture);
            Raylib.ClearBackground(Raylib_cs.Color.Black);
            Raylib.BeginBlendMode(BlendMode.AlphaPremultiply);
            Raylib.BeginShaderMode(shader);
            Raylib.SetShaderValue(shader, letters, 0f, ShaderUniformDataType.Float);
            for (var i = 0; i < Sprites; i++)
            {
                var picture = Panels[i].Picture!;
                var from = picture.UvStart * Atlas.PageSize;
                var size = picture.Size * picture.UvPerUnit * Atlas.PageSize;
                var at = SpritePlace(i, frame);
                Raylib.DrawTexturePro(Sheet(picture.Texture), new(from.X, from.Y, size.X, size.Y), new(360 + at.X, 640 - at.Y, 24, 24),
                    new(12, 12), 0, Raylib_cs.Color.White);
            }
            Rlgl.DrawRenderBatchActive();
            Raylib.SetShaderValue(shader, letters, 8f, ShaderUniformDataType.Float);
            var text = stackalloc byte[16];
            for (var i = 0; i < Labels; i++)
            {
                Utf8Formatter.TryFormat(LabelNumber(i, frame), new Span<byte>(text, 15), out var length);
                text[length] = 0;
                var at = LabelPlace(i);
                Raylib.DrawTextEx(font, (sbyte*)text, new Vector2(330 + at.X, 630 - at.Y), 20, 0, Raylib_cs.Color.White);
            }
            Raylib.EndShaderMode();
            Raylib.EndBlendMode();
            Rlgl.DrawRenderBatchActive();
        }

        public void Dispose()
        {
            Raylib.UnloadShader(shader);
            NativeMemory.Free(glyphs);
            NativeMemory.Free(places);
        }

        private static Texture2D Sheet(uint id) =>
            new() { Id = id, Width = Atlas.PageSize, Height = Atlas.PageSize, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8 };
    }
}
