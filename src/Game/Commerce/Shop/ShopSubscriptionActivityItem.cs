namespace Quillet.Game;

/// <summary>The button on the map that offers the subscription for a limited time. The shop doesn't sell it during that time.</summary>
public sealed class ShopSubscriptionActivityItem : Component
{
    private readonly SideButton button = new("ui/icon-crown", "") { Name = "Premium", Active = false, Click = Open };

    public static bool IsOffered => OfferedItem is not null;

    /// <summary>The subscription that the map offers now; null if there is none. Like other offers, it doesn't appear in the first levels.</summary>
    public static IapItem? OfferedItem =>
        Data.BusinessData.ConfigData.IapStore is { } store && store.HasReachedFirstOffer() ? store.MapSlideShowSunscription() : null;

    public static Node Create()
    {
        var offer = new ShopSubscriptionActivityItem();
        return new Column { Name = nameof(ShopSubscriptionActivityItem), FitWidth = true, FitHeight = true, Children = [offer.button], Components = [offer] };
    }

    public static void Open()
    {
        if (OfferedItem is { } item) SubscriptionDialog.Open(item, SubscriptionDialogOpenStype.e_activity);
    }

    protected override void OnStart()
    {
        if (OfferedItem is { } item) StartCoroutine(ShowTimeLeft(item));
    }

    /// <summary>Shows the button with the time left, until the offer ends or the player has a subscription.</summary>
    private IEnumerator<Wait> ShowTimeLeft(IapItem item)
    {
        button.Active = true;
        while (item.IsInTime && !Data.PlayerData.IsSubscription)
        {
            button.SecondsLeft = item.SecondsLeft;
            yield return Wait.Seconds(1);
        }
        button.Active = false;
    }
}
