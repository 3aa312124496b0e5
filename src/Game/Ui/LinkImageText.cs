using System.Globalization;
using System.Text.RegularExpressions;

namespace Quillet.Game;

/// <summary>
/// A text that can contain links and small pictures:
/// <c>&lt;a href=terms&gt;Terms&lt;/a&gt;</c> and <c>&lt;quad name=ui/icon-coin size=40 width=1 /&gt;</c>.
/// </summary>
public sealed partial class LinkImageText : Label, IPointerTarget
{
    /// <summary>The indexes are those of <see cref="Label.GetLetterRects"/>: spaces and tags don't count.</summary>
    private readonly List<(int FirstLetter, int LetterCount, string Name)> links = [];

    /// <summary>Each picture covers an invisible letter.</summary>
    private readonly List<(int Letter, float Size, Picture Picture)> images = [];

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
            var letterCount = 0;
            Text = PartPattern().Replace(value, part => ConvertPart(part, ref letterCount));
        }
    } = "";

    void IPointerTarget.OnRelease(Vec2 screen, bool isInside)
    {
        if (!isInside) return;
        var position = Picking.ScreenToLocal(this, screen);
        foreach (var (firstLetter, letterCount, name) in links)
        {
            if (!GetLetterRects(firstLetter, letterCount).Any(rect => rect.Contains(position))) continue;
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

    /// <summary>Converts a part of the rich text to a label's text.</summary>
    /// <param name="letterCount">The number of letters before the part. The letters of the part are added.</param>
    private string ConvertPart(Match part, ref int letterCount)
    {
        if (part.Groups["href"].Success) return ConvertLink(part, ref letterCount);
        if (part.Groups["name"].Success) return ConvertImage(part, ref letterCount);
        return CountLetter(part, ref letterCount);
    }

    private string ConvertLink(Match part, ref int letterCount)
    {
        var firstLetter = letterCount;
        var end = firstLetter;
        var text = PartPattern().Replace(part.Groups["text"].Value, inner => CountLetter(inner, ref end));
        links.Add((firstLetter, end - firstLetter, part.Groups["href"].Value));
        letterCount = end;
        return $"<color=#2f8af2>{text}</color>";
    }

    /// <summary>Returns an invisible letter that is about as wide as it is high, which keeps the picture's place free.</summary>
    private string ConvertImage(Match part, ref int letterCount)
    {
        var size = part.Groups["size"].Value;
        images.Add((letterCount, float.Parse(size, CultureInfo.InvariantCulture), part.Groups["name"].Value));
        letterCount++;
        return $"<color=#00000000><size={size}>W</size></color>";
    }

    /// <summary>Keeps a single character, or a tag that the label understands. Only characters are counted, and no spaces.</summary>
    private static string CountLetter(Match part, ref int letterCount)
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
