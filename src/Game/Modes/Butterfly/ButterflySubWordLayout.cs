namespace Quillet.Game;

/// <summary>The level file of a garden, or of the Halloween nights. The names of all fields are part of the JSON format.</summary>
public sealed class ButterflySubWordLayout
{
    public List<ButterflyLevelLayout> Layouts = [];
}

/// <summary>A level in the file: the crossword, the items on it, and the numbers that <see cref="ButterFlyGameLevel"/> explains.</summary>
public sealed class ButterflyLevelLayout : LevelLayout
{
    public List<ItemInfo> itemDataList = [];
    public int move = -1;
    public int target = -1;
    public int rate = -1;
    public int lowestRate = -1;
    public int generateCount = -1;
    public int maxCount = -1;
}

/// <summary>A letter or a butterfly that is on the grid from the start.</summary>
public sealed class ItemInfo
{
    public GridItemType type;
    public int row;
    public int col;
}

/// <summary>The types of items on the grid. The level files contain their numbers.</summary>
public enum GridItemType { Letter = 0, Butterfly = 1 }

/// <summary>The items on the grid of the level in play.</summary>
public sealed class ItemLayout
{
    public List<ItemInfo> itemDataList = [];
}
