namespace Quillet.Game;

/// <summary>A level with butterflies. A number of -1 keeps the value of the level that was loaded before.</summary>
public sealed class ButterFlyGameLevel : GameLevel
{
    public int moves = -1;

    /// <summary>The number of butterflies to catch.</summary>
    public int target = -1;

    /// <summary>See <see cref="ButterflyRules.ChainChance"/>.</summary>
    public int butterflyRate = -1;

    /// <summary>See <see cref="ButterflyRules.MinChainChance"/>.</summary>
    public int butterflyLowestRate = -1;

    /// <summary>The number of butterflies at random positions at the start, besides those in <see cref="itemDataList"/>.</summary>
    public int butterflyInitCount = -1;

    /// <summary>See <see cref="ButterflyRules.MaxButterflies"/>.</summary>
    public int butterflyMaxCount = -1;

    /// <summary>The letters and butterflies that are on the grid from the start.</summary>
    public List<ItemInfo> itemDataList = [];

    public ButterFlyGameLevel() { }

    public ButterFlyGameLevel(ButterflyLevelLayout layout) : base(layout)
    {
        moves = layout.move;
        target = layout.target;
        itemDataList = layout.itemDataList;
        butterflyRate = layout.rate;
        butterflyLowestRate = layout.lowestRate;
        butterflyInitCount = layout.generateCount;
        butterflyMaxCount = layout.maxCount;
    }
}
