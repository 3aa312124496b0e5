using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>A golden row of the inbox with a reward from the weekly ranking.</summary>
public sealed class InboxRankPanelItem : InboxCard
{
    private const float CardHeight = 138;

    public InboxRankPanelItem(Prize prize, Action collect) : base("Ranking reward", CardHeight)
    {
        Name = nameof(InboxRankPanelItem);
        Color = "#ffd768";
        Add(new Panel { Picture = "ui/icon-trophy", Size = (88, 88), Anchor = Left, X = 66 });
        // The icon needs a light background, because some icons are as golden as the row.
        Add(new Panel { Picture = "ui/dot", Color = "#fff6dc", Size = (38, 38), Anchor = Left, Position = PrizePosition });
        ShowPrize(prize, prize.Text);
        Button.Click = collect;
    }
}
