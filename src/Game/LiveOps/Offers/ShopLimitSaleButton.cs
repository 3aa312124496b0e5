namespace Quillet.Game;

/// <summary>The door to the limited sale, with its clock. It is there while <see cref="PurchaseData.LimitSaleIsActive"/> says so.</summary>
public sealed class ShopLimitSaleButton : Component
{
    private readonly SideButton button = new("ui/icon-stopwatch", "") { Name = "LimitSale", Active = false };

    public static Node Create()
    {
        var sale = new ShopLimitSaleButton();
        sale.button.Click = static () => DialogController.instance?.ShowDialog(DialogType.LimitSale, DialogShow.REPLACE_CURRENT);
        return sale.button.WithController(sale);
    }

    protected override void OnStart()
    {
        PromoteController.Instance.onClockProgress += ShowClock;
        EventDispatcher.AddEventListener<IapItem>(GlobalEvents.PurchaseSuccessful, OnBought);
        EventDispatcher.AddEventListener(GlobalEvents.LimitSaleStart, Begin);
        EventDispatcher.AddEventListener(GlobalEvents.LimitSaleEnd, End);
        EventDispatcher.AddEventListener(GlobalEvents.LimitSaleTagChange, End);
        // Last, since the clock speaks at once.
        if (Data.ShopData.LimitSaleIsActive) Begin();
    }

    protected override void OnDestroy() => PromoteController.Instance.onClockProgress -= ShowClock;

    private void Begin()
    {
        button.Active = true;
        // One that is over by now ends at once.
        PromoteController.Instance.StartUpdateLimitSaleClock();
    }

    private void End() => button.Active = Data.ShopData.LimitSaleIsActive = false;

    private void OnBought(IapItem item)
    {
        if (item.Type != IapType.e_LimitSale) return;
        End();
        PromoteController.Instance.AddPopupProgress();
    }

    private void ShowClock(int seconds) => button.SecondsLeft = seconds;
}
