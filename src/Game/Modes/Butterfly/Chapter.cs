namespace Quillet.Game;

/// <summary>The levels of a garden.</summary>
public sealed class Chapter
{
    /// <summary>The garden's index, from 0.</summary>
    public int GardenIndex;

    public List<ButterFlyGameLevel> Levels = [];

    public Chapter() { }
    public Chapter(ButterflySubWordLayout layout) => Levels = layout.Layouts.ConvertAll(static level => new ButterFlyGameLevel(level));

    public ButterFlyGameLevel? GetGameLevel(int levelIndex) => Levels.ElementAtOrDefault(levelIndex);

    /// <summary>Loads the levels of a garden. Returns null if the file is missing or can't be read.</summary>
    public static Chapter? Load(int garden)
    {
        var name = string.Format(null, Const.ButterflyLeveText, garden);
        var layout = AppFacade.Instance.GetResourceManager.LoadLocalAsset<ButterflySubWordLayout>($"{Const.ButterflyLevelFolder}/{name}", name);
        return layout is null ? null : new(layout) { GardenIndex = garden };
    }
}

/// <summary>The level file of a garden.</summary>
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

/// <summary>The levels of the Halloween nights.</summary>
public sealed class ButterFlyWordLib : WordLib
{
    public List<ButterFlyGameLevel> Levels = [];
}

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

/// <summary>The items on the grid: given letters and butterflies.</summary>
public sealed class ItemLayout
{
    public List<ItemInfo> itemDataList = [];
}

public sealed class ItemInfo
{
    /// <summary>A letter that is shown from the start.</summary>
    public const int Letter = 0;

    public const int Butterfly = 1;

    public int type;
    public int row;
    public int col;
}
