namespace Quillet.Game;

/// <summary>Shows one of the map's buttons for special offers: the one whose offer ends first. The events panel lists the other offers.</summary>
public sealed class OffersButton : Component
{
    private static readonly IReadOnlyList<Func<Node>> Factories =
        [SaleActivityBtn.Create, ShopLimitSaleButton.Create, ShopSubscriptionActivityItem.Create];

    /// <summary>The node and the button of each offer. The button is inactive while there is no such offer.</summary>
    private readonly List<(Node Node, SideButton Button)> offers = [];

    public static Node Create()
    {
        var controller = new OffersButton();
        var column = new Column { Name = "Offers", FitWidth = true, FitHeight = true };
        foreach (var create in Factories)
        {
            var node = column.Add(create());
            controller.offers.Add((node, node.FindDeep<SideButton>(includeInactive: true)!));
        }
        column.AddComponent(controller);
        return column;
    }

    protected override void OnUpdate()
    {
        var shown = FindFirstToEnd();
        for (var i = 0; i < offers.Count; i++)
        {
            var isShown = i == shown;
            var node = offers[i].Node;
            // Hide the other buttons without deactivating them, because each of them checks when its offer starts or ends.
            node.IgnoresLayout = !isShown;
            node.IgnoresPointer = !isShown;
            node.Alpha = isShown ? 1 : 0;
        }
    }

    /// <summary>Returns the index of the offer that ends first; -1 if no offer is active.</summary>
    private int FindFirstToEnd()
    {
        var first = -1;
        for (var i = 0; i < offers.Count; i++)
        {
            var button = offers[i].Button;
            if (button.Active && (first < 0 || button.SecondsLeft < offers[first].Button.SecondsLeft)) first = i;
        }
        return first;
    }
}
