using Newtonsoft.Json;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>The response with the shop's current offers: a gift pack, the packs of a sale, or an empty list.</summary>
public sealed class RepGiftPacket : SerializablePacket
{
    public int code;
    public List<RepGiftData>? data;
}

/// <summary>An offer in the shop: either a gift pack, or one of the packs in a sale.</summary>
public sealed class RepGiftData
{
    // The kinds of offers, which are the values of Type
    public const int GiftPack = 2, Sale = 4;

    private DateTimeOffset endTime;

    /// <summary>The level that the player must have reached to see the offer.</summary>
    public int FPL;

    /// <summary>How often the offer can open by itself per day.</summary>
    public int PN;

    /// <summary>For example, 5 opens the offer by itself after every fifth level that the player wins on a day. 0 means never.</summary>
    public int PL;

    /// <summary>Not used, but part of the service's response.</summary>
    public int PT;

    /// <summary>Identifies one run of the offer. When the offer returns later, it has another id.</summary>
    public int GiftId;

    public int Type;
    public string Belong = "", StoreId = "", Name = "";

    /// <summary>The position of this pack among the packs of its sale.</summary>
    public int Tab;

    /// <summary>Whether this pack is selected when the sale opens.</summary>
    public bool Show;

    /// <summary>Whether the player has bought this offer.</summary>
    public bool BuyStatus;

    public RepGiftProduct? Config;

    /// <summary>The time until the offer ends, in seconds.</summary>
    public int Time
    {
        get
        {
            var secondsLeft = (endTime - Stage.Clock.UtcNow).TotalSeconds;
            return (int)Math.Ceiling(Math.Max(secondsLeft, 0));
        }
        set => endTime = Stage.Clock.UtcNow.AddSeconds(value);
    }

    /// <summary>Whether the offer is still running and the player's level is high enough for it.</summary>
    [JsonIgnore]
    public bool IsAvailable => Time > 0 && Data.LevelData.CurrentAbsUnlockLevel >= FPL;

    /// <summary>The shop's product for this offer; null if the shop doesn't have it.</summary>
    [JsonIgnore]
    public IapItem? Item => Data.BusinessData.ConfigData.IapStore?.GetIapItemById(Config?.Id ?? "");
}

/// <summary>The contents of a pack in the shop: coins and hints.</summary>
public sealed class RepGiftProduct
{
    public string Id = "";
    public int Coin, Hint1, Hint2, Hint3;

    /// <summary>How much more the player gets than for the usual price, in percent.</summary>
    public string More = "";
}
