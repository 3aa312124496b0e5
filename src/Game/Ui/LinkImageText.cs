using System.Globalization;
using System.Text.RegularExpressions;

namespace Quillet.Game;

/// <summary>
/// A text with links and small pictures in its lines:
/// <c>&lt;a href=terms&gt;Terms&lt;/a&gt;</c> and <c>&lt;quad name=ui/icon-coin size=40 width=1 /&gt;</c>.
/// </summary>
public sealed partial class LinkImageText : Label, IPointerTarget
{
    private readonly List<(int First, int Count, string Name)> links = [];
    private readonly List<(int At, float Size, Picture Picture)> images = [];

    public LinkImageText() => Touchable = true;

    /// <summary>Told the name of a link that was clicked.</summary>
    public Action<string>? onHrefClick { get; set; }

    public string RichText
    {
        get;
        set
        {
            field = value;
            links.Clear();
            images.Clear();
            var letters = 0;
            Text = Parts().Replace(value, part =>
                part.Groups["href"].Success ? Link(part, ref letters) : part.Groups["name"].Success ? Image(part, ref letters) : Plain(part, ref letters));
        }
    } = "";

    void IPointerTarget.OnRelease(Vec2 screen, bool inside)
    {
        var at = Picking.ScreenToLocal(this, screen);
        foreach (var (first, count, name) in links)
        {
            if (!inside || !GetLetterRects(first, count).Any(place => place.Contains(at))) continue;
            onHrefClick?.Invoke(name);
            return;
        }
    }

    protected override void Draw(Painter to, Vec2 size)
    {
        base.Draw(to, size);
        foreach (var (at, side, picture) in images)
            foreach (var place in GetLetterRects(at, 1)) to.Picture(picture, new(place.Center - (side / 2, side / 2), (side, side)), Color.White);
    }

    private string Link(Match part, ref int letters)
    {
        var first = letters;
        var text = Parts().Replace(part.Groups["text"].Value, inner => Plain(inner, ref first));
        links.Add((letters, first - letters, part.Groups["href"].Value));
        letters = first;
        return $"<color=#2f8af2>{text}</color>";
    }

    /// <summary>An invisible letter, about as wide as it is high, keeps the picture's place.</summary>
    private string Image(Match part, ref int letters)
    {
        var side = part.Groups["size"].Value;
        images.Add((letters++, float.Parse(side, CultureInfo.InvariantCulture), part.Groups["name"].Value));
        return $"<color=#00000000><size={side}>W</size></color>";
    }

    /// <summary>A tag of the label, which has no letter, or a single character.</summary>
    private static string Plain(Match part, ref int letters)
    {
        if (part.Length == 1 && !char.IsWhiteSpace(part.Value[0])) letters++;
        return part.Value;
    }

    [GeneratedRegex("""
        <a\ href=(?<href>[^>\n\s]+)>(?<text>.*?)</a>
        |<quad\ name=(?<name>.+?)\ size=(?<size>\d*\.?\d+)%?\ width=\d*\.?\d+%?\ />
        |</?(?:color|size)\b[^>]*>
        |.
        """, RegexOptions.Singleline | RegexOptions.IgnorePatternWhitespace)]
    private static partial Regex Parts();
}
