namespace Quillet.Game;

/// <summary>The button on the map that opens the coin jar. Its icon shows whether the jar can be bought, and whether it is full.</summary>
public sealed class MapPiggyBankButton : Component
{
    private readonly SideButton button = new("ui/icon-jar-grey", "") { Name = "Jar" };

    private static PiggyBankData Jar => Data.PiggyBankData;

    public static Node Create()
    {
        var controller = new MapPiggyBankButton();
        controller.button.Click = OnClick;
        return controller.button.WithController(controller);
    }

    protected override void OnEnable()
    {
        EventDispatcher.AddEventListener<IapItem>(GlobalEvents.PurchaseSuccessful, OnPurchaseSuccessful);
        EventDispatcher.AddEventListener(GlobalEvents.PiggyBankClaim, Refresh);
        EventDispatcher.AddEventListener(GlobalEvents.PiggyBankClaimTimeChanged, Refresh);
        Refresh();
    }

    protected override void OnDisable()
    {
        EventDispatcher.RemoveEventListener<IapItem>(GlobalEvents.PurchaseSuccessful, OnPurchaseSuccessful);
        EventDispatcher.RemoveEventListener(GlobalEvents.PiggyBankClaim, Refresh);
        EventDispatcher.RemoveEventListener(GlobalEvents.PiggyBankClaimTimeChanged, Refresh);
    }

    private static void OnClick() =>
        DialogController.Instance?.ShowDialog(DialogType.ShopPiggyBankDialog, DialogShow.REPLACE_CURRENT);

    private void OnPurchaseSuccessful(IapItem item) => Refresh();

    private void Refresh()
    {
        button.Active = Jar is { IsActive: true, ShowingIapList.Count: > 0 };
        button.Caption = $"{Jar.CurrencyBalance:N0}";
        // The badge tells the player that the jar is free now. A full jar alone gets no badge, because it can be full for days before it is free.
        button.BadgeText = Jar.CanClaimForFree ? "!" : "";
        button.DiscIcon = Jar.CurrentState switch
        {
            PiggyBankData.State.Full => "ui/icon-jar-full",
            PiggyBankData.State.AboveLimit => "ui/icon-jar",
            _ => "ui/icon-jar-grey",
        };
    }
}
