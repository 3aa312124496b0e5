namespace Quillet.Game;

// Offers for players who have removed ads.
public sealed partial class IapStore
{
    /// <summary>Returns the first item of an <see cref="IapType"/> that the player can still buy. For players who have removed ads.</summary>
    public IapItem? GetPromoteAttatchItemsByIapType(int type)
    {
        var items = (IapType)type == LimitedSale ? GetIapItems() : GetIapItems().ConvertAll(static item => item.attacthItem ?? item);
        return FindAvailable(items, (IapType)type);
    }
}
