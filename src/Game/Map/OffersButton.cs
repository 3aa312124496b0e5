namespace Quillet.Game;

/// <summary>One door for all offers: of those that are on, it is that of the first to end. The others are rows of the events panel.</summary>
public sealed class OffersButton : Component
{
    private static readonly IReadOnlyList<Func<Node>> Makers = [SaleActivityBtn.Create, ShopLimitSaleButton.Create, ShopSubscriptionActivityItem.Create];

    private readonly List<(Node Place, SideButton Door)> doors = [];

    public static Node Create()
    {
        var offers = new OffersButton();
        var column = new Column { Name = "Offers", FitWidth = true, FitHeight = true };
        foreach (var make in Makers)
        {
            var place = column.Add(make());
            offers.doors.Add((place, place.FindDeep<SideButton>(hidden: true)!));
        }
        column.AddComponent(offers);
        return column;
    }

    protected override void OnUpdate()
    {
        var first = -1;
        for (var i = 0; i < doors.Count; i++)
            if (doors[i].Door.Active && (first < 0 || doors[i].Door.SecondsLeft < doors[first].Door.SecondsLeft)) first = i;
        for (var i = 0; i < doors.Count; i++)
        {
            var place = doors[i].Place;
            place.OutOfLayout = place.TouchThrough = i != first;
            place.Alpha = i == first ? 1 : 0;
        }
    }
}
