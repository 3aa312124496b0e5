namespace Quillet.Game;

/// <summary>The button on the map that opens the sale and shows the time left. It is only visible during a sale.</summary>
public sealed class SaleActivityBtn : Component
{
    /// <summary>Further clicks within this number of seconds are ignored.</summary>
    private const float MinClickInterval = 1;

    private readonly SideButton button = new("ui/icon-shop", "") { Name = "Sale", Active = false };
    private bool canClick = true;

    private static SaleActivityData Sale => Data.SaleActivityData;

    public static Node Create()
    {
        var controller = new SaleActivityBtn();
        controller.button.Click = controller.OnClick;
        return controller.button.WithController(controller);
    }

    /// <summary>Opens the dialog of the sale, or tells the player that the sale is over.</summary>
    public static void Open()
    {
        if (Sale.IsRunning) DialogController.Instance?.ShowDialog(DialogType.SaleActivityDetailDialog);
        else Toast.Instance?.ShowMessage(OfferDialog.EndedMessage);
    }

    protected override void OnStart()
    {
        EventDispatcher.AddEventListener(GlobalEvents.GiftDataRev, UpdateState);
        TimersManager.SetLoopableTimer(this, 1, UpdateState);
        UpdateState();
    }

    private void UpdateState()
    {
        button.Active = Sale.IsRunning;
        if (button.Active) button.SecondsLeft = Sale.RemainSeconds;
    }

    private void OnClick()
    {
        if (!canClick) return;
        canClick = false;
        After(MinClickInterval, () => canClick = true);
        Open();
        UpdateState();
    }
}
