using Newtonsoft.Json;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>The configuration of the gardens in JSON. The names of the fields are part of the format.</summary>
public sealed class ButterflyDataObject
{
    public int UnlockLevel;
    public int FirstUnlockLevel;
    public int LifeCoin;
    public int MoveCoin;
    public List<ButterflySubworldData> Gift = [];

    /// <summary>Whether the configuration can be used. It must contain at least one garden, and a gift for every gift box.</summary>
    [JsonIgnore]
    public bool IsValid => LifeCoin > 0 && MoveCoin > 0 && Gift is { Count: > 0 }
        && Gift.TrueForAll(static garden => garden is { levelCount: > 0, GiftItems: { } boxes }
            && boxes.Count >= garden.levelCount / ButterflyGiftBox.LevelsPerBox);
}

/// <summary>The configuration of a garden: the number of levels, and a gift for every third level.</summary>
public sealed class ButterflySubworldData
{
    /// <summary>The garden's number, from 1.</summary>
    public int subworld;

    public int levelCount;
    public List<ButterFlyGiftItem>? GiftItems;
}
