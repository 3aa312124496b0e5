namespace Quillet.Game;

/// <summary>
/// Lets the player pay for items: <c>PurchaserManager.Buy(item)</c>. Then <see cref="PurchaseDelivery"/> gives the player the contents and raises
/// <see cref="GlobalEvents.PurchaseSuccessful"/> with the item. If the player hasn't paid, <see cref="GlobalEvents.PurchaseFailed"/> is raised.
/// </summary>
public sealed class PurchaserManager : Component
{
    // Values of IapServerPruduct.productType
    private const string Permanent = "1";
    private const string Subscription = "2";

    /// <summary>Whether a purchase is in progress. There can be only one at a time.</summary>
    public static bool IsBuying => Stage.Persistent.FindDeep<TestPurchase>() is not null;

    public static void Buy(IapItem item)
    {
        if (IsBuying) return;
        var dialogs = DialogController.Instance;
        Stage.Persistent.Add(TestPurchase.Create(item, OnEnded));

        void OnEnded(bool wasBought)
        {
            if (!wasBought)
            {
                EventDispatcher.TriggerEvent(GlobalEvents.PurchaseFailed);
                return;
            }
            PurchaseDelivery.Deliver(item);
            // Usually, the dialog that sold the item shows what was bought. That dialog is gone if the game has returned to the title screen during
            // the purchase, because the computer was asleep. Another dialog then opens and shows it.
            if (DialogController.Instance is { } current && current != dialogs)
                current.ShowDialog(DialogType.ShopSuccessDialog, DialogShow.STACK, new DialogData(0, item));
        }
    }

    /// <summary>
    /// Applies permanent purchases and subscriptions again. Needed if they were made on another computer, or if their effect wasn't stored.
    /// </summary>
    public static void RestorePurchases()
    {
        var player = Data.PlayerData;
        var hadAds = !player.IsRemoveAd;
        foreach (var product in Data.ShopData.PurchasedItems.Keys.Select(Data.ShopData.GetIapProduct))
        {
            if (product is { productType: Permanent }) player.IsRemoveAd = true;
            if (product is not { productType: Subscription } || player.IsSubscription) continue;
            player.IsSubscription = true;
            PurchaseDelivery.HalveSparklesPrice();
        }
        if (hadAds && player.IsRemoveAd) EventDispatcher.TriggerEvent(GlobalEvents.RemoveAd);
    }

    protected override void OnCreate()
    {
        EventDispatcher.AddEventListener(GlobalEvents.BusinessConfigDataRequestSuccess, OfferRefresh.Update);
        EventDispatcher.AddEventListener(GlobalEvents.BusinessConfigDataRequestFail, OfferRefresh.Update);
        EventDispatcher.AddEventListener(GlobalEvents.LoadServerJson, OfferRefresh.Update);
    }

    protected override void OnStart() => RestorePurchases();
}
