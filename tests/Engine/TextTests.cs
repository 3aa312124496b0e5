/*
 * Checks how text is split into lines, tinted and scaled by tags, replaced where a font lacks
 * letters, and shrunk to fit a label. Some tests lay out text directly with LayOut and look at its
 * glyphs and lines, others go through a Label and compare its extent. The base class sets the
 * invariant culture, on which the formatted numbers depend.
 */
namespace Quillet.Tests;

public class TextTests : StageTest
{
    [Theory]
    [InlineData("one two three", 1000, new[] { "one two three" })]
    [InlineData("one two three", 140, new[] { "one two", "three" })]
    [InlineData("one two three", 70, new[] { "one", "two", "thre", "e" })]
    [InlineData("one\ntwo  three", 1000, new[] { "one", "two  three" })]
    [InlineData("one\n\ntwo", 1000, new[] { "one", "", "two" })]
    [InlineData("a <color=#ff0000>wrapped tag</color> b", 150, new[] { "a wrapped", "tag b" })]
    public void TextWrapsAtWords(string text, float width, string[] lines)
    {
        var layout = LayOut(text, width);
        // Spaces have no glyphs, so a line is compared by its other characters: "one two" stands
        // for 6 glyphs. In a width of 70, even "three" is too long and is broken after "thre".
        Assert.Equal(lines.Select(line => line.Count(c => c != ' ')), layout.Lines.ToArray().Select(line => line.End - line.First));
        foreach (var line in layout.Lines) Assert.True(line.Width <= width + 0.1f);
        Assert.Equal(layout.Lines.ToArray().Max(line => line.Width), layout.Extent.X);
    }

    [Fact]
    public void ATextFitsIntoItsOwnExtent()
    {
        var label = new Label { Text = "Averages of Ty and Wa", TextSize = 37, LetterSpacing = 1.3f };
        // The text has pairs such as "Ty" and "Wa" that fonts often move together, and a
        // fractional letter spacing. Rounding must not make the last word wrap when the label is
        // exactly as wide as its text.
        label.Size = label.TextExtent;
        label.Wrap = true;
        Assert.Equal(label.Size, label.TextExtent);
    }

    [Fact]
    public void BalancedLinesHaveSimilarLengths()
    {
        var label = new Label { Text = "Watch a short video and get 25 coins", Wrap = true, Size = (500, 200) };
        var (wide, height) = (label.TextExtent.X, label.TextExtent.Y);
        label.BalanceLines = true;
        // The same height means the same number of lines, so the text may only become narrower by
        // moving words between them.
        Assert.Equal(height, label.TextExtent.Y);
        Assert.True(label.TextExtent.X < 0.7f * wide, $"{label.TextExtent.X} of {wide}");
    }

    [Fact]
    public void TagsCanBeNestedAndInvalidTagsAreText()
    {
        var glyphs = LayOut("a<color=#ff0000>b<size=64>c<color=\"#0000ff\">d</color></size>e</color>f").Glyphs.ToArray();
        // Tags have no glyphs, so the six letters remain. A closing tag restores the tint around
        // it: "e" is red again after the blue "d". The scale is relative to the layout's size, 64
        // / 32 = 2.
        Assert.Equal([null, "#ff0000", "#ff0000", "#0000ff", "#ff0000", null], glyphs.Select(mark => mark.HasTint ? mark.Tint : default(Color?)));
        Assert.Equal([1, 1, 2, 2, 1, 1], glyphs.Select(mark => mark.Scale / glyphs[0].Scale));

        foreach (var text in new[] { "<b>", "1<2", "</color>", "<color=red>", "<size=>", "<" })
            Assert.Equal(text.Length, LayOut(text).Glyphs.Length);
    }

    [Theory]
    [InlineData("Nguyễn", "Nguyen")]
    [InlineData("Ольга 😀", "????? ?")]
    public void MissingLettersAreShownWithoutTheirAccent(string text, string shown) =>
        Assert.Equal(LayOut(shown).Glyphs.ToArray(), LayOut(text).Glyphs.ToArray());

    [Fact]
    public void FontsHaveTheLettersOfEuropeanNames()
    {
        // A missing letter would share the glyph of "?" or of its base letter, both of which are
        // in the list, and lower the number of distinct glyphs.
        const string letters = "?ŽZžzŁLłlŠSȘŞĞGğgŐOőoŰUųuİIıiȚTţtĐDđdŘRěęeťŵw";
        foreach (var font in new[] { Font.Regular, Font.Medium, Font.Bold })
            Assert.Equal(letters.Length, letters.Select(font.Glyphs.GetIndex).Distinct().Count());
    }

    [Fact]
    public void CapitalLettersAreCentredVertically()
    {
        var font = Font.Bold.Glyphs;
        var layout = LayOut("HEH\nHEH");
        // The top of the first line's capitals, with their height scaled from the font's own size
        // to 32. The middle between it and the last baseline must be the middle of the extent.
        var top = layout.Lines[0].Baseline + font.CapHeight / font.Size * 32;
        Assert.Equal(-layout.Extent.Y / 2, (top + layout.Lines[1].Baseline) / 2, 0.01f);
    }

    [Theory]
    [InlineData(false, "Congratulations")]
    [InlineData(true, "Congratulations, you have found all of the words")]
    public void TextShrinksToFit(bool wrap, string text)
    {
        var label = new Label { Text = text, TextSize = 60, Size = (200, 70), Wrap = wrap, MinTextSize = 5 };
        var extent = label.TextExtent;
        Assert.InRange(extent.X, 120, 200.1f);
        Assert.InRange(extent.Y, 15, 100);

        // The text may not get smaller than this, so it sticks out of the label instead.
        label.MinTextSize = 50;
        Assert.True(label.TextExtent.Y > 60);
        label.SetText("Hi");
        Assert.Equal("Hi", label.Text);
        // A shorter text gets the full size of 60 back, as if the label had never shrunk.
        Assert.Equal(new Label { Text = "Hi", TextSize = 60 }.TextExtent, label.TextExtent);
    }

    [Fact]
    public void CountersAllocateNothing()
    {
        var label = new Label { TextSize = 30 };
        label.SetNumber(-1234567, "N0");
        Assert.Equal("-1,234,567", label.Text);

        var width = 0f;
        Allocations.AssertNone(() => width += SetNumbers(label, 1000));
        Assert.True(width > 0);
    }

    private static float SetNumbers(Label label, int times)
    {
        var width = 0f;
        for (var i = 0; i < times; i++)
        {
            // The number differs each time, so the label can't reuse its last layout. The texts
            // have nine characters like "1,000,000", fewer than the one set before the
            // measurement, so they need no more room.
            label.SetNumber(1000000 + i, "N0");
            width += label.TextExtent.X;
        }
        return width;
    }

    private static TextLayout LayOut(string text, float width = float.MaxValue)
    {
        var layout = new TextLayout();
        layout.SetText(text, new(Font.Bold, 32, 0, 1), width);
        return layout;
    }
}
