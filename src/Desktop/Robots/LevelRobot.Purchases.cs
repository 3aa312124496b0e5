namespace Quillet.Desktop.Robots;

// Buys products.
internal abstract partial class LevelRobot
{
    /// <summary>Buys a product directly, without opening the shop.</summary>
    protected IEnumerator<Wait> Buy(string productId)
    {
        PurchaserManager.Buy(Player.BusinessData.ConfigData.IapStore!.GetIapItemById(productId)!);
        var confirmButton = FindConfirmPurchaseButton();
        while (PurchaserManager.IsBuying) yield return Wait.For(Tap(confirmButton));
    }

    /// <summary>Waits for the dialog that asks the player to confirm a purchase, and confirms it.</summary>
    protected IEnumerator<Wait> ConfirmPurchase()
    {
        yield return Wait.For(Expect("the purchase dialog", static () => PurchaserManager.IsBuying));
        yield return Wait.Seconds(0.5f);
        yield return Wait.For(Tap(FindConfirmPurchaseButton()));
    }

    private static Node FindConfirmPurchaseButton() => Stage.Persistent.FindDeep(nameof(TestPurchase))!.FindDeep("Buy")!;
}
