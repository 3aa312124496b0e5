namespace Quillet.Game;

/// <summary>The jar at the side of the map: grey at first, coloured when it is well filled, and full.</summary>
public sealed class MapPiggyBankButton : Component
{
    private readonly SideButton door = new("ui/icon-jar-grey", "") { Name = "Jar" };

    private static PiggyBankData Jar => Data.PiggyBankData;

    public static Node Create()
    {
        var button = new MapPiggyBankButton();
        button.door.Click = OnClick;
        return button.door.WithController(button);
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

    private static void OnClick() => DialogController.instance?.ShowDialog(DialogType.ShopPiggyBankDialog, DialogShow.REPLACE_CURRENT);

    private void OnPurchaseSuccessful(IapItem item) => Refresh();

    private void Refresh()
    {
        door.Active = Jar is { IsActive: true, ShowingIapList.Count: > 0 };
        door.Caption = $"{Jar.CurrencyBalance:N0}";
        // That it is full its sign says. A call would stand there for days, until it is free again.
        door.BadgeText = Jar.CanClaimForFree ? "!" : "";
        door.DiscIcon = Jar.CurrentState switch
        {
            PiggyBankData.State.Full => "ui/icon-jar-full",
            PiggyBankData.State.AboveLimit => "ui/icon-jar",
            _ => "ui/icon-jar-grey",
        };
    }
}
