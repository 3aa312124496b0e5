using Newtonsoft.Json;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>The response with the current offers: a gift pack, the packs of a sale, or an empty list.</summary>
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

    /// <summary>The level from which the offer is shown.</summary>
    public int FPL;

    /// <summary>How often the offer pops up per day at most.</summary>
    public int PN;

    /// <summary>The offer pops up each time the player has won this many levels on a day; 0 for never.</summary>
    public int PL;

    /// <summary>Sent by services, but not used.</summary>
    public int PT;

    public int GiftId, Type;
    public string Belong = "", StoreId = "", Name = "";

    /// <summary>The position among the packs of a sale.</summary>
    public int Tab;

    /// <summary>Whether this pack is selected when the sale opens.</summary>
    public bool Show;

    /// <summary>Whether the player has bought this offer.</summary>
    public bool BuyStatus;

    public RepGiftProduct? Config;

    /// <summary>The seconds until the offer ends.</summary>
    public int Time
    {
        get => (int)Math.Ceiling(Math.Max((end - Stage.Clock.UtcNow).TotalSeconds, 0));
        set => end = Stage.Clock.UtcNow.AddSeconds(value);
    }

    /// <summary>Whether the player has reached the level for this offer, and it hasn't ended.</summary>
    [JsonIgnore]
    public bool IsAvailable => Time > 0 && Data.LevelData.CurrentAbsUnlockLevel >= FPL;

    /// <summary>The product in the shop; null if the shop doesn't have it.</summary>
    [JsonIgnore]
    public IapItem? Item => Data.BusinessData.ConfigData.IapStore?.GetIapItemById(Config?.Id ?? "");
}

/// <summary>The contents of a pack: coins, and hints of the three kinds.</summary>
public sealed class RepGiftProduct
{
    public string Id = "";
    public int Coin, Hint1, Hint2, Hint3;

    /// <summary>How many percent more the pack contains than the player would usually get for its price.</summary>
    public string More = "";
}
