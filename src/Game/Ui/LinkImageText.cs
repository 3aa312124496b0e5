using System.Globalization;
using System.Text;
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
            Text = Parse(value);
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

    /// <summary>Finds the links and pictures in a text with tags. Returns the text for the label.</summary>
    private string Parse(string richText)
    {
        links.Clear();
        images.Clear();
        var text = new StringBuilder();
        var letterCount = 0;
        foreach (Match part in PartPattern().Matches(richText))
        {
            if (part.Groups["href"].Success)
            {
                var linkText = part.Groups["text"].Value;
                var linkLength = PartPattern().Matches(linkText).Count(IsLetter);
                links.Add((letterCount, linkLength, part.Groups["href"].Value));
                letterCount += linkLength;
                text.Append($"<color=#2f8af2>{linkText}</color>");
            }
            else if (part.Groups["name"].Success)
            {
                var size = part.Groups["size"].Value;
                images.Add((letterCount, float.Parse(size, CultureInfo.InvariantCulture), part.Groups["name"].Value));
                letterCount++;
                // An invisible letter keeps the space for the picture free. A W is about as wide as it is high.
                text.Append($"<color=#00000000><size={size}>W</size></color>");
            }
            else
            {
                if (IsLetter(part)) letterCount++;
                text.Append(part.Value);
            }
        }
        return text.ToString();
    }

    /// <summary>Whether a part of the text is a single character that counts as a letter. Tags and spaces don't count.</summary>
    private static bool IsLetter(Match part) => part.Length == 1 && !char.IsWhiteSpace(part.Value[0]);

    /// <summary>Matches a link, a picture, another tag or a single character.</summary>
    [GeneratedRegex("""
        <a\ href=(?<href>[^>\n\s]+)>(?<text>.*?)</a>
        |<quad\ name=(?<name>.+?)\ size=(?<size>\d*\.?\d+)%?\ width=\d*\.?\d+%?\ />
        |</?(?:color|size)\b[^>]*>
        |.
        """, RegexOptions.Singleline | RegexOptions.IgnorePatternWhitespace)]
    private static partial Regex PartPattern();
}
