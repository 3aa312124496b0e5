namespace Quillet.Game;

/// <summary>
/// Base class of the rows that show offers on the events panel. Each row shows the time that is left, and disappears when its offer ends.
/// </summary>
public abstract class OfferRow : EventRow
{
    protected OfferRow(string title, Tone tone, Picture picture, Func<int> getSecondsLeft, Action open)
        : base(title, tone, picture, "View", () => HidePanelAndOpen(open)) => ShowCountdown(getSecondsLeft);

    private static void HidePanelAndOpen(Action open)
    {
        SceneComponents.Find<MapSidebar>()?.HidePanel();
        open();
    }
}

/// <summary>The events panel's row for the sale of three packs.</summary>
public sealed class SaleActivityItem() : OfferRow("Big sale", Theme.Purple, "shop/pack-3", static () => Sale.RemainSeconds, SaleActivityBtn.Open)
{
    private static SaleActivityData Sale => Data.SaleActivityData;

    /// <summary>Creates the row, or returns null if there is no sale at present.</summary>
    public static Node? Create() => Sale.IsRunning ? new SaleActivityItem() : null;
}

/// <summary>The events panel's row for the packs in a <see cref="GiftPackageActivity"/>.</summary>
public sealed class GiftPackagePanelItem(IapItem item) : OfferRow("Gift days", Theme.Coral, "shop/pack-2", () => item.SecondsLeft, GiftPackageActivity.Open)
{
    /// <summary>Creates the row, or returns null if there is no pack to buy at present.</summary>
    public static Node? Create() => GiftPackageActivity.GetActiveItem() is { } item ? new GiftPackagePanelItem(item) : null;
}

/// <summary>The events panel's row for the limited sale. A click opens the <see cref="LimitSaleDialog"/>.</summary>
public sealed class LimitSaleRow() : OfferRow("Quick sale", Theme.Gold, "ui/icon-stopwatch", static () => PromoteController.Instance.limitSaleRemainingTime,
    static () => DialogController.Instance?.ShowDialog(DialogType.LimitSale, DialogShow.REPLACE_CURRENT))
{
    /// <summary>Creates the row, or returns null if there is no limited sale at present.</summary>
    public static Node? Create() =>
        Data.ShopData.LimitSaleIsActive && PromoteController.Instance.limitSaleRemainingTime > 0 ? new LimitSaleRow() : null;
}

/// <summary>The events panel's row for the subscription.</summary>
public sealed class SubscriptionRow(IapItem item)
    : OfferRow("Premium", Theme.Purple, "ui/icon-crown", () => item.SecondsLeft, ShopSubscriptionActivityItem.Open)
{
    /// <summary>Creates the row, or returns null if the subscription isn't offered on the map at present.</summary>
    public static Node? Create() => ShopSubscriptionActivityItem.OfferedItem is { } item ? new SubscriptionRow(item) : null;
}
