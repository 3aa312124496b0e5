/*
 * Builds the tab's picture, name and mark once from the pack, so a later purchase doesn't change
 * the mark of an existing tab. A click only runs the given callback; the look and IsSelected
 * change when Select is called.
 */
using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>The tab of a pack in an <see cref="OfferDialog"/>. Bought and recommended packs have a mark.</summary>
public sealed class SaleActivityPackBtn : Button
{
    private const float SelectedScale = 1.28f;

    private readonly Tone tone;
    private readonly Panel picture;
    private readonly Caption nameLabel;

    public SaleActivityPackBtn(Pack pack, Tone tone, Action select)
    {
        this.tone = tone;
        Name = pack.Name;
        Picture = "ui/box-28";
        Size = (142, 116);
        Click = select;
        picture = Add(new Panel { Picture = pack.Picture, Size = (98, 65), Y = 16 });
        nameLabel = Add(new Caption(pack.Name, Theme.Small, tone) { Size = (126, 30), MinTextSize = 16, Y = -38 });
        // A bought pack gets only the check mark, even if it is also recommended. The
        // recommendation is text, and only "1" counts.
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

    public bool IsSelected { get; private set; }

    public void Select(bool isSelected)
    {
        IsSelected = isSelected;
        Color = isSelected ? tone.Color : "#e9e2f8";
        nameLabel.Color = isSelected ? Color.White : Theme.Ink;
        nameLabel.OutlineColor = isSelected ? tone.Dark : Color.Clear;
        // Enlarged by 1.28, the picture of 98 by 65 measures about 125 by 83, which is still
        // smaller than the tab's 142 by 116.
        picture.Scale = isSelected ? (SelectedScale, SelectedScale) : Vec2.One;
    }
}
