using Quillet.Service;
using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>Base class for the rows of the inbox. Each row has a button that collects its gifts or its reward.</summary>
public abstract class InboxCard : Panel
{
    protected static readonly Color AmountColor = "#94500a";

    /// <summary>The position of the prize's icon, measured from the left edge of the row.</summary>
    protected static readonly Vec2 PrizePosition = (146, -22);

    protected InboxCard(string title, float height)
    {
        Picture = "ui/row";
        Color = "#fff0d2";
        Size = (TallCard.InnerWidth, height);
        Button = Add(new Button
        {
            Name = "Collect", Picture = Theme.Green.Small, Size = (152, 76), Anchor = Right, X = -84,
            Children = [new Caption("Collect", Theme.Small + 4, Theme.Green) { Y = 2 }],
        });
        Add(new Label
        {
            Text = title, TextSize = Theme.Body, Color = Theme.Ink, Align = Align.Left,
            Anchor = Left, Pivot = (0, 0.5f), Position = (130, 20), Size = (270, 44), MinTextSize = 20,
        });
    }

    protected Button Button { get; }

    protected void ShowPrize(Prize prize, string text)
    {
        Add(new Panel { Picture = prize.Icon, Size = (32, 32), Anchor = Left, Position = PrizePosition });
        Add(new Label
        {
            Text = text, TextSize = Theme.Small + 2, Color = AmountColor, Align = Align.Left,
            Anchor = Left, Pivot = (0, 0.5f), Position = PrizePosition + (22, 0),
        });
    }
}

/// <summary>A row of the inbox with all gifts from one friend.</summary>
public sealed class InBoxItem : InboxCard
{
    private const float CardHeight = 118;

    /// <param name="gifts">The gifts of one friend. There must be at least one.</param>
    public InBoxItem(IReadOnlyList<Gift> gifts, Action<InBoxItem> collect) : base(PlayerAppearance.CleanName(gifts[0].fromfbName), CardHeight)
    {
        Gifts = gifts;
        Name = nameof(InBoxItem);
        var senderId = gifts[0].fromfbid ?? "";
        // If the sender is no longer a friend, the gift still contains their picture.
        var sender = Data.FireBaseData.Friends.GetValueOrDefault(senderId) ?? new() { id = senderId, photoUrl = gifts[0].fromfbPhotoUrl ?? "" };
        Add(new Panel { Picture = "ui/stamp", Size = (100, 100), Anchor = Left, X = 66, Children = [new Photo(sender, 66) { Picture = null }] });
        var coins = FriendGifts.CoinsPerGift * gifts.Count;
        ShowPrize(new(PrizeKind.Coins, coins), $"{coins:N0} coins for you");
        Button.Click = () => collect(this);
    }

    public IReadOnlyList<Gift> Gifts { get; }
}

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
        ReportDataManager.GiveGift(RankRewardStep.ShownInInbox);
    }
}
