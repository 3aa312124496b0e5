using System.Text;
using System.Text.Json;

namespace Quillet.Engine;

/// <summary>The glyphs of a font. All lengths are in pixels of the font's distance field.</summary>
internal sealed class GlyphSet
{
    private readonly Lazy<Task<byte[]>> distanceField;
    private readonly Glyph[] glyphs;

    /// <summary>The index of each character's glyph; -1 if the font lacks the character and no replacement has been chosen yet.</summary>
    private readonly short[] glyphIndexes = new short[char.MaxValue + 1];

    private readonly float[][] kerning;

    private GlyphSet(Lazy<Task<byte[]>> distanceField, JsonElement json)
    {
        this.distanceField = distanceField;
        Size = json.GetProperty("size").GetSingle();
        Spread = json.GetProperty("spread").GetSingle();
        LineHeight = json.GetProperty("lineHeight").GetSingle();
        CapHeight = json.GetProperty("capHeight").GetSingle();

        Array.Fill(glyphIndexes, (short)-1);
        var glyphList = json.GetProperty("glyphs");
        glyphs = new Glyph[glyphList.GetPropertyCount()];
        short index = 0;
        foreach (var glyph in glyphList.EnumerateObject())
        {
            var characterCode = int.Parse(glyph.Name);
            glyphs[index] = Glyph.Read(glyph.Value);
            glyphIndexes[characterCode] = index;
            index++;
        }
        kerning = [.. json.GetProperty("kerning").EnumerateArray().Select(ReadKerningRow)];
    }

    /// <summary>The font's distance field: one byte per pixel, in rows as wide as a page of the atlas.</summary>
    public byte[] DistanceField => distanceField.Value.GetAwaiter().GetResult();

    /// <summary>The font size at which the distance field was made.</summary>
    public float Size { get; }

    /// <summary>The largest distance from a letter's outline that the distance field contains.</summary>
    public float Spread { get; }

    public float LineHeight { get; }
    public float CapHeight { get; }

    public ref readonly Glyph this[int index] => ref glyphs[index];

    /// <param name="path">Path of the font's .png and .json files, without the extension.</param>
    public static GlyphSet Read(string path)
    {
        // Decoding the distance field takes longest, so it starts now in the background. Without a window, the distance field isn't needed.
        var distanceField = new Lazy<Task<byte[]>>(() => Task.Run(() => PictureFile.ReadGrey(path + ".png")));
        if (!Stage.IsHeadless) _ = distanceField.Value;
        using var json = JsonDocument.Parse(File.ReadAllBytes(path + ".json"));
        return new GlyphSet(distanceField, json.RootElement);
    }

    /// <summary>
    /// Returns the index of a character's glyph. If the font lacks the character, returns the letter without its accent, or else a question mark.
    /// </summary>
    public int GetIndex(char character)
    {
        if (glyphIndexes[character] < 0) glyphIndexes[character] = FindReplacement(character);
        return glyphIndexes[character];
    }

    /// <summary>Returns how much closer together (negative) or further apart (positive) two neighbouring glyphs are than usual.</summary>
    public float GetKerning(int left, int right) => kerning[glyphs[left].Row][glyphs[right].Column];

    private static float[] ReadKerningRow(JsonElement row) => [.. row.EnumerateArray().Select(static value => value.GetSingle())];

    private short FindReplacement(char character)
    {
        var baseLetter = char.IsLetter(character) ? $"{character}".Normalize(NormalizationForm.FormD)[0] : '?';
        return glyphIndexes[baseLetter] >= 0 ? glyphIndexes[baseLetter] : glyphIndexes['?'];
    }
}

/// <summary>
/// A glyph's rectangle in the distance field, and the rectangle's offset from the writing position, with y pointing down. Advance is the distance to
/// the next letter. Row and Column are for the kerning table.
/// </summary>
internal readonly record struct Glyph(float X, float Y, float Width, float Height, float OffsetX, float OffsetY, float Advance, int Row, int Column)
{
    /// <param name="values">The values of a glyph in the font's .json file.</param>
    public static Glyph Read(JsonElement values) => new(
        X: values[0].GetSingle(), Y: values[1].GetSingle(), Width: values[2].GetSingle(), Height: values[3].GetSingle(),
        OffsetX: values[4].GetSingle(), OffsetY: values[5].GetSingle(), Advance: values[6].GetSingle(),
        Row: values[7].GetInt32(), Column: values[8].GetInt32());
}
