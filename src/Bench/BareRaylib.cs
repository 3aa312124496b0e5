/*
 * Draws one frame of the moving scene with plain Raylib calls, as the yardstick for the engine's
 * renderer. The constructor loads the shader and builds a font from the engine's glyphs, so a
 * window must be open by then. Draw takes the positions and numbers from MovingScene, and draws
 * the sprites first and the labels on top. Both go through one shader, whose edgeSharpness is
 * switched in between. The textures stay the engine's: they are only referred to by their ids.
 */
using System.Buffers.Text;
using System.Numerics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Quillet.Bench;

/// <summary>Draws the same sprites and labels as the engine, but directly with Raylib.</summary>
internal sealed unsafe class BareRaylib : IDisposable
{
    /// <summary>The centre of the window in pixels.</summary>
    private const float CentreX = 360, CentreY = 640;

    /// <summary>
    /// With a factor of 8, a stored distance of 0.5 gives a cover of 0.5, while 0.4375 and less
    /// give 0, and 0.5625 and more give 1. The cover multiplies all four channels of the colour,
    /// which suits the premultiplied blending in Draw.
    /// </summary>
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

    /// <summary>The values of <c>edgeSharpness</c> in the shader, for sprites and for letters.</summary>
    private const float SpriteSharpness = 0, LetterSharpness = 8;

    /// <summary>
    /// Null selects Raylib's default vertex shader. Field initialisers run before the body of the
    /// constructor, which needs the loaded shader.
    /// </summary>
    private readonly Raylib_cs.Shader shader = Raylib.LoadShaderFromMemory(null, FragmentShader);

    /// <summary>The location of the variable <c>edgeSharpness</c> in the shader, which is needed to set it.</summary>
    private readonly int edgeSharpnessLocation;

    /// <summary>The engine's sprites. Their pictures are drawn here too.</summary>
    private readonly Panel[] sprites;

    /// <summary>
    /// Not readonly, because Draw sets its texture.
    /// </summary>
    private Raylib_cs.Font font = CreateFont();

    public BareRaylib(Panel[] sprites)
    {
        this.sprites = sprites;
        edgeSharpnessLocation = Raylib.GetShaderLocation(shader, "edgeSharpness");
    }

    /// <summary>Lets Raylib use the engine's font, with the position of each printable ASCII character in the font's texture.</summary>
    private static Raylib_cs.Font CreateFont()
    {
        // The characters from 32, the space, to 126, the tilde.
        const int firstCharacter = 32, characterCount = 95;
        var engineGlyphs = Engine.Font.Bold.Glyphs;
        // Raylib's font holds raw pointers, so the arrays lie in unmanaged memory, where the
        // garbage collector can't move them. Dispose frees them. Zeroing leaves the fields that
        // aren't set below empty.
        var glyphs = (GlyphInfo*)NativeMemory.AllocZeroed(characterCount, (nuint)sizeof(GlyphInfo));
        var rectangles = (Rectangle*)NativeMemory.AllocZeroed(characterCount, (nuint)sizeof(Rectangle));
        for (var i = 0; i < characterCount; i++)
        {
            ref readonly var glyph = ref engineGlyphs[engineGlyphs.GetIndex((char)(firstCharacter + i))];
            // The casts cut off fractions, so an advance of 7.8 becomes 7. Raylib counts OffsetY
            // downwards from the top of the line, hence the added font size.
            glyphs[i] = new GlyphInfo
            {
                Value = firstCharacter + i,
                AdvanceX = (int)glyph.Advance,
                OffsetX = (int)glyph.OffsetX,
                OffsetY = (int)(glyph.OffsetY + engineGlyphs.Size),
            };
            rectangles[i] = new Rectangle(glyph.X, glyph.Y, glyph.Width, glyph.Height);
        }
        return new Raylib_cs.Font { BaseSize = (int)engineGlyphs.Size, GlyphCount = characterCount, Glyphs = glyphs, Recs = rectangles };
    }

    public void Draw(int frame)
    {
        // The id is read again in each frame, so that the font follows the texture which the atlas
        // uses at that time.
        font.Texture = CreateTexture(Stage.Pictures.Atlas.GlyphTexture);
        Raylib.ClearBackground(Raylib_cs.Color.Black);
        Raylib.BeginBlendMode(BlendMode.AlphaPremultiply);
        Raylib.BeginShaderMode(shader);
        Raylib.SetShaderValue(shader, edgeSharpnessLocation, SpriteSharpness, ShaderUniformDataType.Float);
        DrawSprites(frame);
        // Raylib collects draw calls in a batch, but sets shader values at once. Without drawing
        // the batch here, waiting sprites would be drawn with the sharpness of letters.
        Rlgl.DrawRenderBatchActive();
        Raylib.SetShaderValue(shader, edgeSharpnessLocation, LetterSharpness, ShaderUniformDataType.Float);
        DrawLabels(frame);
        Raylib.EndShaderMode();
        Raylib.EndBlendMode();
        // Leaves nothing waiting in the batch, so that all submitting falls into the time which
        // the caller measures.
        Rlgl.DrawRenderBatchActive();
    }

    private void DrawSprites(int frame)
    {
        const float size = MovingScene.SpriteSize;
        var spriteCenter = new Vector2(size / 2, size / 2);
        for (var i = 0; i < MovingScene.SpriteCount; i++)
        {
            var picture = sprites[i].Picture!;
            // Texture coordinates are fractions of a page, and Raylib wants pixels: on a page of
            // 1000 pixels, 0.25 becomes 250.
            var sourcePosition = picture.UvStart * Atlas.PageSize;
            var sourceSize = picture.Size * picture.UvPerUnit * Atlas.PageSize;
            var source = new Rectangle(sourcePosition.X, sourcePosition.Y, sourceSize.X, sourceSize.Y);
            var position = MovingScene.GetSpritePosition(i, frame);
            // The scene counts from the centre with y upwards, the window from its upper left
            // corner with y downwards. Position (10, 20) thus lands at (370, 620). Since
            // spriteCenter is passed as the origin, this point is the middle of the sprite.
            var target = new Rectangle(CentreX + position.X, CentreY - position.Y, size, size);
            Raylib.DrawTexturePro(CreateTexture(picture.Texture), source, target, spriteCenter, rotation: 0, Raylib_cs.Color.White);
        }
    }

    private void DrawLabels(int frame)
    {
        // Raylib places a text by its upper left corner, and the engine by its centre. This is about half the size of a label.
        const float halfWidth = 30, halfHeight = 10;
        // Allocated once outside the loop, because stack memory is only released when the method
        // returns. The formatter may fill 15 bytes, which leaves room for the zero that ends a C
        // string.
        var text = stackalloc byte[16];
        for (var i = 0; i < MovingScene.LabelCount; i++)
        {
            Utf8Formatter.TryFormat(MovingScene.GetLabelNumber(i, frame), new Span<byte>(text, 15), out var length);
            text[length] = 0;
            var position = MovingScene.GetLabelPosition(i);
            var corner = new Vector2(CentreX - halfWidth + position.X, CentreY - halfHeight - position.Y);
            Raylib.DrawTextEx(font, (sbyte*)text, corner, MovingScene.TextSize, spacing: 0, Raylib_cs.Color.White);
        }
    }

    public void Dispose()
    {
        // Raylib.UnloadFont isn't used for the font, because it would also unload the texture,
        // which belongs to the engine. The window must still be open for unloading the shader.
        Raylib.UnloadShader(shader);
        NativeMemory.Free(font.Glyphs);
        NativeMemory.Free(font.Recs);
    }

    private static Texture2D CreateTexture(uint id) =>
        new() { Id = id, Width = Atlas.PageSize, Height = Atlas.PageSize, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8 };
}
