namespace Quillet.Engine;

/// <summary>A font whose letters are stored as signed distance fields, which keep them crisp at any size.</summary>
public sealed class Font(string name)
{
    public static readonly Font Regular = new("fredoka-500");
    public static readonly Font Medium = new("fredoka-600");
    public static readonly Font Bold = new("fredoka-700");

    private readonly Lazy<GlyphSet> glyphs = new(() => GlyphSet.Read(Path.Combine(Stage.Bundles.Root, "fonts", name)));

    public string Name => name;

    /// <summary>Whether the font can show a letter, at least without its accent.</summary>
    public bool CanShow(char letter) => letter == '?' || Glyphs.GetIndex(letter) != Glyphs.GetIndex('?');

    internal GlyphSet Glyphs => glyphs.Value;

    /// <summary>Reads the font's glyphs, unless that has been done.</summary>
    internal void Load() => _ = glyphs.Value;
}
