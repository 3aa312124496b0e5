namespace Quillet.Game;

/// <summary>The button that opens the limited sale and shows the time left. It is only visible during such a sale.</summary>
public sealed class ShopLimitSaleButton : Component
{
    private readonly SideButton button = new("ui/icon-stopwatch", "") { Name = "LimitSale", Active = false };

    public static Node Create()
    {
        var controller = new ShopLimitSaleButton();
        controller.button.Click = static () => DialogController.Instance?.ShowDialog(DialogType.LimitSale, DialogShow.REPLACE_CURRENT);
        return controller.button.WithController(controller);
    }

    protected override void OnStart()
    {
        PromoteController.Instance.onClockProgress += ShowClock;
        EventDispatcher.AddEventListener<IapItem>(GlobalEvents.PurchaseSuccessful, OnBought);
        EventDispatcher.AddEventListener(GlobalEvents.LimitSaleStart, Begin);
        EventDispatcher.AddEventListener(GlobalEvents.LimitSaleEnd, End);
        EventDispatcher.AddEventListener(GlobalEvents.LimitSaleTagChange, End);
        // The countdown calls its handlers as soon as it starts. Therefore it only starts here, after ShowClock was added to them.
        if (Data.ShopData.LimitSaleIsActive) Begin();
    }

    protected override void OnDestroy() => PromoteController.Instance.onClockProgress -= ShowClock;

    private void Begin()
    {
        button.Active = true;
        PromoteController.Instance.StartUpdateLimitSaleClock();
    }

    private void End()
    {
        Data.ShopData.LimitSaleIsActive = false;
        button.Active = false;
    }

    private void OnBought(IapItem item)
    {
        if (item.Type != IapType.e_LimitSale) return;
        End();
        PromoteController.Instance.AddPopupProgress();
    }

    private void ShowClock(int seconds) => button.SecondsLeft = seconds;
}
