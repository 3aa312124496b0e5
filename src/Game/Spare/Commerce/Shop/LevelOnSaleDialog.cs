namespace Quillet.Game;

/// <summary>Offers a pack during a level: <c>DialogController.instance.Open(new LevelOnSaleDialog(pack))</c></summary>
public sealed class LevelOnSaleDialog(IapItem item) : ShopBaseDialog
{
    protected override Node CreateView() => new Card("Special offer", Theme.Purple)
    {
        Close = ClickClose,
        Children = [
            new RewardGrid([.. item.Contents.Select(static prize => (Reward)prize)]),
            new Button(Theme.Green, item.productPrice) { Name = "Buy", Click = () => Buy(item, PayType.promotionsale, Node) },
        ],
    };
}

/// <summary>The button for an offer with a time limit.</summary>
public sealed class ButtonLevelOnSale : MyButton
{
    private const float FadeDuration = 0.5f;

    /// <summary>Called when the offer has expired. Removes the button.</summary>
    public void OnClockComplete()
    {
        Node.Interactable = false;
        Node.ScaleTo(Vec2.Zero, FadeDuration);
        Node.FadeTo(0, FadeDuration);
        After(FadeDuration, Node.Destroy);
    }
}
