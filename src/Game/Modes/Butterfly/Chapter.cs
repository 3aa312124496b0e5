namespace Quillet.Game;

/// <summary>The levels of a sub-world of the butterfly mode.</summary>
public sealed class Chapter
{
    public List<ButterFlyGameLevel> gamelevellist = [];

    public ButterFlyGameLevel? GetGameLevel(int levelIndex) => gamelevellist.ElementAtOrDefault(levelIndex);
}

/// <summary>The levels of a butterfly or holiday activity.</summary>
public sealed class ButterFlyWordLib : WordLib
{
    public List<ButterFlyGameLevel> gamelevellist = [];
}

/// <summary>A level with butterflies. A number of -1 means that the level before it decides.</summary>
public sealed class ButterFlyGameLevel : GameLevel
{
    public int moves = -1;
    public int target = -1;
    public int butterflyRate = -1;
    public int butterflyLowestRate = -1;
    public int butterflyInitCount = -1;
    public int butterflyMaxCount = -1;
    public List<ItemInfo> itemDataList = [];
}

/// <summary>What lies on the grid besides letters.</summary>
public sealed class ItemLayout
{
    public List<ItemInfo> itemDataList = [];
}

public sealed class ItemInfo
{
    public int type;
    public int row;
    public int col;
}
