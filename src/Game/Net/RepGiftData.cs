namespace Quillet.Game;

/// <summary>A gift or sale that the server offers.</summary>
public sealed class RepGiftData
{
    public int GiftId;
    /// <summary>What kind of offer it is, and for which players and shop.</summary>
    public int Type;
    public string Belong = "", StoreId = "";
    /// <summary>What is in it.</summary>
    public object? Config;
    /// <summary>Seconds that it still lasts.</summary>
    public int Time;
}
