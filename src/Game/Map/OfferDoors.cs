namespace Quillet.Game;

/// <summary>One door for all offers: of those that are on, it is that of the first to end. The others are rows of the events panel.</summary>
public sealed class OfferDoors : Component
{
    private static readonly IReadOnlyList<Func<Node>> Makers = [SaleActivityBtn.Make, ShopLimitSaleButton.Make, ShopSubscriptionActivityItem.Make];

    private readonly List<(Node Place, SideEntry Door)> doors = [];

    public static Node Make()
    {
        var offers = new OfferDoors();
        var column = new Column { Name = "Offers", FitWidth = true, FitHeight = true };
        foreach (var make in Makers)
        {
            var place = column.Add(make());
            offers.doors.Add((place, place.FindDeep<SideEntry>(hidden: true)!));
        }
        column.AddComponent(offers);
        return column;
    }

    protected override void OnUpdate()
    {
        var first = -1;
        for (var i = 0; i < doors.Count; i++)
            if (doors[i].Door.Active && (first < 0 || doors[i].Door.Left < doors[first].Door.Left)) first = i;
        for (var i = 0; i < doors.Count; i++)
        {
            var place = doors[i].Place;
            place.OutOfLayout = place.TouchThrough = i != first;
            place.Alpha = i == first ? 1 : 0;
        }
    }
}
