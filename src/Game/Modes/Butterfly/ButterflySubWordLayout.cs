namespace Quillet.Game;

/// <summary>The JSON file with the levels of a garden or of the Halloween event. The names of all fields are part of the format.</summary>
public sealed class ButterflySubWordLayout
{
    public List<ButterflyLevelLayout> Layouts = [];
}

/// <summary>A level in the file: the crossword, the given letters and butterflies, and the numbers that <see cref="ButterFlyGameLevel"/> explains.</summary>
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

/// <summary>A letter or a butterfly that is on the board from the start.</summary>
public sealed class ItemInfo
{
    public GridItemType type;
    public int row;
    public int col;
}

/// <summary>What can be on the board from the start. The level files contain these types as numbers.</summary>
public enum GridItemType { Letter = 0, Butterfly = 1 }

/// <summary>The letters and butterflies that are on the board at the start of the current level.</summary>
public sealed class ItemLayout
{
    public List<ItemInfo> itemDataList = [];
}
