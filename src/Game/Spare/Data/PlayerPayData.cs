/*
 * Holds one payment as settable properties, which are empty or zero unless the constructor with
 * arguments fills them.
 */
namespace Quillet.Game;

/// <summary>A payment, for statistics.</summary>
public sealed class PlayerPayData
{
    public PlayerPayData() { }

    public PlayerPayData(string guid, string productId, int usCents, string payFrom, int orderState)
    {
        Guid = guid;
        ProductId = productId;
        UsCents = usCents;
        PayFrom = payFrom;
        OrderState = orderState;
        // Taken from the game's clock when the object is created, so create it at the time of
        // payment.
        PayTime = CUtils.DateTimeToString(Stage.Clock.Now, "yyyy-MM-dd HH:mm:ss");
    }

    public string Guid { get; set; } = "";
    public string ProductId { get; set; } = "";
    public string PayFrom { get; set; } = "";
    public int UsCents { get; set; }
    public string PayTime { get; set; } = "";
    public int OrderState { get; set; }
}
