namespace Quillet.Game;

/// <summary>A level with butterflies. A number of -1 means that the number from the previously loaded level still applies.</summary>
public sealed class ButterFlyGameLevel : GameLevel
{
    public int moves = -1;

    /// <summary>The number of butterflies that the player has to catch.</summary>
    public int target = -1;

    /// <summary>The chance in percent that a caught butterfly reveals another one. See <see cref="ButterflyRules.ChainChance"/>.</summary>
    public int butterflyRate = -1;

    /// <summary>The lowest value to which <see cref="butterflyRate"/> can fall during a level, in percent.</summary>
    public int butterflyLowestRate = -1;

    /// <summary>The number of butterflies that start at random positions. <see cref="itemDataList"/> can contain more, with fixed positions.</summary>
    public int butterflyInitCount = -1;

    /// <summary>The limit for the number of butterflies that are on the board at the same time.</summary>
    public int butterflyMaxCount = -1;

    /// <summary>The letters and butterflies that are on the board from the start.</summary>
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
