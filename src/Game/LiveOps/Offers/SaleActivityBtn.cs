namespace Quillet.Game;

/// <summary>The door to the sale at the side of the map, with what is left of its time. It is there as long as the sale is.</summary>
public sealed class SaleActivityBtn : Component
{
    private const float BetweenClicks = 1;

    private readonly SideButton content = new("ui/icon-shop", "") { Name = "Sale", Active = false };
    private bool canClick = true;

    private static SaleActivityData Sale => Data.SaleActivityData;

    public static Node Create()
    {
        var button = new SaleActivityBtn();
        button.content.Click = button.OnClick;
        return button.content.WithController(button);
    }

    /// <summary>Opens the sale, or says that it is over.</summary>
    public static void Open()
    {
        if (Sale.IsRunning) DialogController.instance?.ShowDialog(DialogType.SaleActivityDetailDialog);
        else Toast.instance?.ShowMessage(OfferDialog.EndedMessage);
    }

    public void UpdateState()
    {
        content.Active = Sale.IsRunning;
        if (content.Active) content.SecondsLeft = Sale.RemainSeconds;
    }

    public void OnClick()
    {
        if (!canClick) return;
        canClick = false;
        After(BetweenClicks, () => canClick = true);
        Open();
        UpdateState();
    }

    protected override void OnStart()
    {
        EventDispatcher.AddEventListener(GlobalEvents.GiftDataRev, UpdateState);
        TimersManager.SetLoopableTimer(this, 1, UpdateState);
        UpdateState();
    }
}
