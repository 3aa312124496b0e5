namespace Quillet.Game;

/// <summary>Sells one pack in the middle of a level: <c>DialogController.instance.Open(new LevelOnSaleDialog(pack))</c></summary>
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

/// <summary>On the button of an offer that ends.</summary>
public sealed class ButtonLevelOnSale : MyButton
{
    private const float FadeTime = 0.5f;

    /// <summary>Its time is over.</summary>
    public void OnClockComplete()
    {
        Node.Interactable = false;
        Node.ScaleTo(Vec2.Zero, FadeTime);
        Node.FadeTo(0, FadeTime);
        After(FadeTime, Node.Destroy);
    }
}
