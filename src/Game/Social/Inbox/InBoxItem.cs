using Quillet.Service;
using static Quillet.Engine.Anchor;

namespace Quillet.Game;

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
