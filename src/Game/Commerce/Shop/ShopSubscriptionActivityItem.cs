namespace Quillet.Game;

/// <summary>The door to a subscription that the map offers for some time, with its clock. Meanwhile the shop doesn't have it.</summary>
public sealed class ShopSubscriptionActivityItem : Component
{
    private readonly SideButton button = new("ui/icon-crown", "") { Name = "Premium", Active = false, Click = Open };

    public static bool IsOffered => OfferedItem is not null;

    public static IapItem? OfferedItem => Data.BusinessData.ConfigData.IapStore?.MapSlideShowSunscription();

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
        if (OfferedItem is { } item) StartCoroutine(Count(item));
    }

    /// <summary>Until its time is over, or it was bought.</summary>
    private IEnumerator<Wait> Count(IapItem item)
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
