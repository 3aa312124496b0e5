namespace Quillet.Game;

/// <summary>Appears instead of a store's payment page, and tells the player that it is only a test. Blocks clicks on everything below it.</summary>
public sealed class TestPurchase(Action<bool> onEnded) : TestPage
{
    private readonly Backdrop backdrop = new();

    public static Node Create(IapItem item, Action<bool> onEnded)
    {
        var purchase = new TestPurchase(onEnded);
        var card = new Card("Test purchase", Theme.Blue)
        {
            Children = [
                new Panel { Picture = "ui/icon-cart", Size = (130, 130) },
                new Paragraph($"This is only a test: no money is charged. In a store this would cost {item.productPrice}."),
                new ButtonRow(
                    new Button(Theme.Blue, "Cancel") { Name = "Cancel", Click = () => purchase.End(wasBought: false) },
                    new Button(Theme.Green, "Buy") { Name = "Buy", Click = () => purchase.End(wasBought: true) }),
            ],
        };
        PopupAnimation.AddTo(card).Play("show");
        purchase.backdrop.Darken();
        return new Canvas(nameof(TestPurchase))
        {
            DrawOrder = 150,
            Children = [purchase.backdrop, card],
            Components = [purchase],
        };
    }

    protected override void Cancel() => End(wasBought: false);

    private void End(bool wasBought)
    {
        if (!ActiveInHierarchy) return;
        // Destroys only this component. The page itself stays until its animation has ended, but no longer blocks clicks.
        DestroyNow();
        Node.IgnoresPointer = true;
        backdrop.Lighten();
        PopupAnimation.Hide(Node.FindDeep<Card>()!).Then(Node.Destroy);
        onEnded(wasBought);
    }
}
