using Newtonsoft.Json;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>What the server offers now: a gift pack, the packs of a sale, or nothing.</summary>
public sealed class RepGiftPacket : SerializablePacket
{
    public int code;
    public List<RepGiftData>? data;
}

/// <summary>A gift pack, or one of the packs of a sale.</summary>
public sealed class RepGiftData
{
    public const int GiftPack = 2, Sale = 4;

    private DateTimeOffset end;

    // It shows itself from this level on, so many times a day at most, and after every so many levels that were won that day.
    public int FPL, PN, PL;
    public int PT;
    public int GiftId, Type;
    public string Belong = "", StoreId = "", Name = "";
    /// <summary>Its place in a sale.</summary>
    public int Tab;
    /// <summary>Whether the sale opens with it.</summary>
    public bool Show;
    /// <summary>Whether the player bought it.</summary>
    public bool BuyStatus;
    public RepGiftProduct? Config;

    /// <summary>Seconds that are left of it.</summary>
    public int Time { get => (int)Math.Ceiling(Math.Max((end - Stage.Clock.UtcNow).TotalSeconds, 0)); set => end = Stage.Clock.UtcNow.AddSeconds(value); }

    /// <summary>Whether it is meant for this player already, and isn't over.</summary>
    [JsonIgnore]
    public bool IsAvailable => Time > 0 && Data.LevelData.CurrentAbsUnlockLevel >= FPL;

    /// <summary>As the shop sells it; none while its catalogue doesn't know it.</summary>
    [JsonIgnore]
    public IapItem? Item => Data.BusinessData.ConfigData.IapStore?.GetIapItemById(Config?.Id ?? "");
}

/// <summary>What is in a pack: coins, and hints of the three kinds.</summary>
public sealed class RepGiftProduct
{
    public string Id = "";
    public int Coin, Hint1, Hint2, Hint3;
    /// <summary>How many percent more that is than its price buys otherwise.</summary>
    public string More = "";
}
