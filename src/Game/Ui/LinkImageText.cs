using System.Globalization;
using System.Text.RegularExpressions;

namespace Quillet.Game;

/// <summary>
/// A text that can contain links and small pictures:
/// <c>&lt;a href=terms&gt;Terms&lt;/a&gt;</c> and <c>&lt;quad name=ui/icon-coin size=40 width=1 /&gt;</c>.
/// </summary>
public sealed partial class LinkImageText : Label, IPointerTarget
{
    /// <summary>The links in the text. Spaces and tags don't count as letters, like in <see cref="Label.GetLetterRects"/>.</summary>
    private readonly List<(int FirstLetter, int LetterCount, string Name)> links = [];

    /// <summary>The pictures in the text. Each picture is drawn over an invisible letter, whose number is stored here.</summary>
    private readonly List<(int Letter, float Size, Picture Picture)> images = [];

    /// <summary>The number of letters that <see cref="ConvertPart"/> has converted so far.</summary>
    private int letterCount;

    public LinkImageText() => Touchable = true;

    /// <summary>Called with a link's href when the player clicks it.</summary>
    public Action<string>? onHrefClick { get; set; }

    /// <summary>The text with its tags for links and pictures. Setting this also sets <see cref="Label.Text"/>.</summary>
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

    /// <summary>Converts one part of the rich text to text for a label: a link, a picture, another tag or a single character.</summary>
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

    /// <summary>
    /// Returns an invisible letter of the picture's size, which keeps the space for the picture free. The letter is a W, which is about as wide as it
    /// is high.
    /// </summary>
    private string ConvertImage(Match part)
    {
        var size = part.Groups["size"].Value;
        images.Add((letterCount, float.Parse(size, CultureInfo.InvariantCulture), part.Groups["name"].Value));
        letterCount++;
        return $"<color=#00000000><size={size}>W</size></color>";
    }

    /// <summary>Returns a character or tag unchanged, and counts it if it is a letter. Tags and spaces don't count.</summary>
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
