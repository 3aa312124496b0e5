using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>The tab of a pack. The picture of the chosen one is larger; one that was bought has a mark, and so has the one that the shop recommends.</summary>
public sealed class SaleActivityPackBtn : Button
{
    private const float Chosen = 1.28f;

    private readonly Tone tone;
    private readonly Panel content;
    private readonly Caption nameText;

    public SaleActivityPackBtn(Pack pack, Tone tone, Action select)
    {
        this.tone = tone;
        (Name, Picture, Size, Click) = (pack.Name, "ui/box-28", (142, 116), select);
        content = Add(new Panel { Picture = pack.Picture, Size = (98, 65), Y = 16 });
        nameText = Add(new Caption(pack.Name, Theme.Small, tone) { Size = (126, 30), MinTextSize = 16, Y = -38 });
        if (pack.IsBought)
        {
            Add(new Panel("Bought")
            {
                Picture = Theme.Green.Round, Size = (54, 54), Anchor = TopRight, Position = (-12, -12),
                Children = [new Panel { Picture = "ui/check", Size = (26, 26), Y = 2 }],
            });
        }
        else if (pack.Item.isActivePackage == "1") Add(new Badge("Our pick") { Anchor = Top, Position = (0, 8) });
    }

    public bool isSelected { get; private set; }

    public void Select(bool selected)
    {
        isSelected = selected;
        (Color, nameText.Color, nameText.Outline) = selected ? (tone.Color, Color.White, tone.Dark) : ("#e9e2f8", Theme.Ink, Color.Clear);
        content.Scale = selected ? (Chosen, Chosen) : Vec2.One;
    }
}
