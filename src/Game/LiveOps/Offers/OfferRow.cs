namespace Quillet.Game;

/// <summary>An offer on the events panel, with what is left of its time. It goes when that is over.</summary>
public abstract class OfferRow : EventRow
{
    protected OfferRow(string title, Tone tone, Picture picture, Func<int> left, Action open)
        : base(title, tone, picture, "View", () => Go(open)) => ShowCountdown(left);

    private static void Go(Action open)
    {
        SceneComponents.Find<MapSidebar>()?.HidePanel();
        open();
    }
}

/// <summary>The sale of three packs.</summary>
public sealed class SaleActivityItem() : OfferRow("Big sale", Theme.Purple, "shop/pack-3", static () => Sale.RemainSeconds, SaleActivityBtn.Open)
{
    private static SaleActivityData Sale => Data.SaleActivityData;

    /// <summary>None while it isn't on.</summary>
    public static Node? Create() => Sale.IsRunning ? new SaleActivityItem() : null;
}

/// <summary>The packages of some days.</summary>
public sealed class GiftPackagePanelItem(IapItem item) : OfferRow("Gift days", Theme.Coral, "shop/pack-2", () => item.SecondsLeft, GiftPackageActivity.Open)
{
    /// <summary>None while there is none left to buy.</summary>
    public static Node? Create() => GiftPackageActivity.GetActiveItem() is { } item ? new GiftPackagePanelItem(item) : null;
}

/// <summary>The limited sale.</summary>
public sealed class LimitSaleRow() : OfferRow("Quick sale", Theme.Gold, "ui/icon-stopwatch", static () => PromoteController.Instance.limitSaleRemainingTime,
    static () => DialogController.instance?.ShowDialog(DialogType.LimitSale, DialogShow.REPLACE_CURRENT))
{
    /// <summary>None while it isn't on.</summary>
    public static Node? Create() => Data.ShopData.LimitSaleIsActive && PromoteController.Instance.limitSaleRemainingTime > 0 ? new LimitSaleRow() : null;
}

/// <summary>The subscription, while the map offers it.</summary>
public sealed class SubscriptionRow(IapItem item)
    : OfferRow("Premium", Theme.Purple, "ui/icon-crown", () => item.SecondsLeft, ShopSubscriptionActivityItem.Open)
{
    /// <summary>None while it isn't on.</summary>
    public static Node? Create() => ShopSubscriptionActivityItem.OfferedItem is { } item ? new SubscriptionRow(item) : null;
}
