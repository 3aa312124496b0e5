using System.Globalization;
using System.Text.RegularExpressions;

namespace Quillet.Game;

/// <summary>
/// A text that can contain links and small pictures:
/// <c>&lt;a href=terms&gt;Terms&lt;/a&gt;</c> and <c>&lt;quad name=ui/icon-coin size=40 width=1 /&gt;</c>.
/// </summary>
public sealed partial class LinkImageText : Label, IPointerTarget
{
    /// <summary>The links in the text. Letters are counted without spaces and tags, as <see cref="Label.GetLetterRects"/> expects it.</summary>
    private readonly List<(int FirstLetter, int LetterCount, string Name)> links = [];

    /// <summary>The pictures in the text. Each one covers an invisible letter.</summary>
    private readonly List<(int Letter, float Size, Picture Picture)> images = [];

    /// <summary>The number of letters that <see cref="ConvertPart"/> has converted so far.</summary>
    private int letterCount;

    public LinkImageText() => Touchable = true;

    /// <summary>Called with a link's href when the player clicks it.</summary>
    public Action<string>? onHrefClick { get; set; }

    /// <summary>The text with links and pictures. <see cref="Label.Text"/> is set from this.</summary>
    public string RichText
    {
        get;
        set
        {
            field = value;
            links.Clear();
            images.Clear();
            letterCount = 0;
            Text = PartPattern().Replace(value, ConvertPart);
        }
    } = "";

    void IPointerTarget.OnRelease(Vec2 screenPosition, bool isInside)
    {
        if (!isInside) return;
        var position = Picking.ScreenToLocal(this, screenPosition);
        foreach (var (firstLetter, length, name) in links)
        {
            if (!GetLetterRects(firstLetter, length).Any(rect => rect.Contains(position))) continue;
            onHrefClick?.Invoke(name);
            return;
        }
    }

    protected override void Draw(Painter painter, Vec2 size)
    {
        base.Draw(painter, size);
        foreach (var (letter, imageSize, picture) in images)
        {
            foreach (var rect in GetLetterRects(letter, 1))
                painter.DrawPicture(picture, new(rect.Center - (imageSize / 2, imageSize / 2), (imageSize, imageSize)), Color.White);
        }
    }

    /// <summary>Converts a link, a picture, a tag or a single character of the rich text to the text of a label.</summary>
    private string ConvertPart(Match part)
    {
        if (part.Groups["href"].Success) return ConvertLink(part);
        if (part.Groups["name"].Success) return ConvertImage(part);
        return CountLetter(part);
    }

    private string ConvertLink(Match part)
    {
        var firstLetter = letterCount;
        var text = PartPattern().Replace(part.Groups["text"].Value, CountLetter);
        links.Add((firstLetter, letterCount - firstLetter, part.Groups["href"].Value));
        return $"<color=#2f8af2>{text}</color>";
    }

    /// <summary>Returns an invisible letter that is about as wide as it is high, which keeps the picture's place free.</summary>
    private string ConvertImage(Match part)
    {
        var size = part.Groups["size"].Value;
        images.Add((letterCount, float.Parse(size, CultureInfo.InvariantCulture), part.Groups["name"].Value));
        letterCount++;
        return $"<color=#00000000><size={size}>W</size></color>";
    }

    /// <summary>Keeps a single character, or a tag that the label understands. Tags and spaces don't count as letters.</summary>
    private string CountLetter(Match part)
    {
        if (part.Length == 1 && !char.IsWhiteSpace(part.Value[0])) letterCount++;
        return part.Value;
    }

    [GeneratedRegex("""
        <a\ href=(?<href>[^>\n\s]+)>(?<text>.*?)</a>
        |<quad\ name=(?<name>.+?)\ size=(?<size>\d*\.?\d+)%?\ width=\d*\.?\d+%?\ />
        |</?(?:color|size)\b[^>]*>
        |.
        """, RegexOptions.Singleline | RegexOptions.IgnorePatternWhitespace)]
    private static partial Regex PartPattern();
}
