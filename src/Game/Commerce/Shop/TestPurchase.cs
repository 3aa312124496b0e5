namespace Quillet.Game;

/// <summary>Stands in for a store's own page, and says so. While it is open nothing below it can be touched.</summary>
public sealed class TestPurchase(Action<bool> ended) : TestPage
{
    private readonly Backdrop backdrop = new();

    public static Node Create(IapItem item, Action<bool> ended)
    {
        var purchase = new TestPurchase(ended);
        var card = new Card("Test purchase", Theme.Blue)
        {
            Children = [
                new Panel { Picture = "ui/icon-cart", Size = (130, 130) },
                new Paragraph($"This is only a test: no money is charged. In a store this would cost {item.productPrice}."),
                new ButtonRow(
                    new Button(Theme.Blue, "Cancel") { Name = "Cancel", Click = () => purchase.End(bought: false) },
                    new Button(Theme.Green, "Buy") { Name = "Buy", Click = () => purchase.End(bought: true) }),
            ],
        };
        PopupAnimation.AddTo(card).Play("show");
        purchase.backdrop.Darken();
        return new Canvas(nameof(TestPurchase))
        {
            Order = 150,
            Children = [purchase.backdrop, card],
            Components = [purchase],
        };
    }

    protected override void Leave() => End(bought: false);

    private void End(bool bought)
    {
        if (!ActiveInHierarchy) return;
        // It is over, and only seen to go.
        DestroyNow();
        Node.TouchThrough = true;
        backdrop.Lighten();
        PopupAnimation.Hide(Node.FindDeep<Card>()!).Then(Node.Destroy);
        ended(bought);
    }
}
