using System.Text;
using System.Text.Json;

namespace Quillet.Engine;

/// <summary>
/// A set of letters, kept as fields of distances to their outlines, so that they are crisp at any size.
/// </summary>
public sealed class Font(string name)
{
    public static readonly Font Regular = new("fredoka-500");
    public static readonly Font Medium = new("fredoka-600");
    public static readonly Font Bold = new("fredoka-700");

    private readonly Lazy<GlyphSet> letters = new(() => GlyphSet.Read(Path.Combine(Stage.Bundles.Root, "fonts", name)));

    public string Name => name;

    /// <summary>Whether a letter can be read, if need be without its accent.</summary>
    public bool Has(char letter) => letter == '?' || Glyphs.GetIndex(letter) != Glyphs.GetIndex('?');

    internal GlyphSet Glyphs => letters.Value;
}

/// <summary>The measures of a font's letters, in pixels of its picture at the size at which it was made.</summary>
internal sealed class GlyphSet
{
    private readonly Lazy<Task<byte[]>> picture;
    private readonly Glyph[] all;
    private readonly short[] byCode;
    private readonly float[][] kerning;

    private GlyphSet(Lazy<Task<byte[]>> picture, JsonElement json)
    {
        this.picture = picture;
        Size = json.GetProperty("size").GetSingle();
        Spread = json.GetProperty("spread").GetSingle();
        LineHeight = json.GetProperty("lineHeight").GetSingle();
        CapHeight = json.GetProperty("capHeight").GetSingle();

        var glyphs = json.GetProperty("glyphs");
        all = new Glyph[glyphs.GetPropertyCount()];
        byCode = new short[char.MaxValue + 1];
        var next = 0;
        foreach (var glyph in glyphs.EnumerateObject())
        {
            var v = glyph.Value;
            all[next] = new(v[0].GetSingle(), v[1].GetSingle(), v[2].GetSingle(), v[3].GetSingle(), v[4].GetSingle(), v[5].GetSingle(),
                v[6].GetSingle(), v[7].GetInt32(), v[8].GetInt32());
            byCode[int.Parse(glyph.Name)] = (short)++next;
        }
        kerning = [.. json.GetProperty("kerning").EnumerateArray().Select(row => row.EnumerateArray().Select(value => value.GetSingle()).ToArray())];
    }

    /// <summary>The field of distances: a byte a pixel, in rows as wide as the atlas.</summary>
    public byte[] DistanceField => picture.Value.GetAwaiter().GetResult();
    public float Size { get; }
    /// <summary>How far from the outline the field reaches.</summary>
    public float Spread { get; }
    public float LineHeight { get; }
    public float CapHeight { get; }

    public ref readonly Glyph this[int index] => ref all[index];

    /// <param name="files">The path that its two files share, without their endings.</param>
    public static GlyphSet Read(string files)
    {
        // The picture takes longest, and is needed only where something is shown.
        var picture = new Lazy<Task<byte[]>>(() => Task.Run(() => Pixels.ReadGrey(files + ".png")));
        if (!Stage.Headless) _ = picture.Value;
        using var json = JsonDocument.Parse(File.ReadAllBytes(files + ".json"));
        return new GlyphSet(picture, json.RootElement);
    }

    /// <summary>The letter's index. One that the font lacks goes without its accent, or else as a question mark.</summary>
    public int GetIndex(char code) => (byCode[code] is var index and > 0 ? index : byCode[code] = InPlaceOf(code)) - 1;

    public float GetKerning(int left, int right) => kerning[all[left].Row][all[right].Column];

    private short InPlaceOf(char code)
    {
        var plain = char.IsLetter(code) ? $"{code}".Normalize(NormalizationForm.FormD)[0] : '?';
        return byCode[plain] is var index and > 0 ? index : byCode['?'];
    }
}

/// <summary>Where a letter lies in the font's picture, where that piece is put seen from the pen, y down, and its row and column in the kerning.</summary>
internal readonly record struct Glyph(float X, float Y, float Width, float Height, float OffsetX, float OffsetY, float Advance, int Row, int Column);
