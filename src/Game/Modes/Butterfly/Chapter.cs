namespace Quillet.Game;

/// <summary>The levels of a garden.</summary>
public sealed class Chapter
{
    public int index;
    public List<ButterFlyGameLevel> gamelevellist = [];

    public Chapter() { }
    public Chapter(ButterflySubWordLayout layout) => gamelevellist = layout.Layouts.ConvertAll(static level => new ButterFlyGameLevel(level));

    public int GetLevelCount() => gamelevellist.Count;
    public ButterFlyGameLevel? GetGameLevel(int levelIndex) => gamelevellist.ElementAtOrDefault(levelIndex);

    /// <summary>None when its file is missing or can't be read.</summary>
    public static Chapter? Load(int garden)
    {
        var name = string.Format(null, Const.ButterflyLeveText, garden);
        var layout = AppFacade.Instance.GetResourceManager.LoadLocalAsset<ButterflySubWordLayout>($"{Const.ButterflyLevelFolder}/{name}", name);
        return layout is null ? null : new(layout) { index = garden };
    }
}

/// <summary>A garden's file.</summary>
public sealed class ButterflySubWordLayout
{
    public List<ButterflyLevelLayout> Layouts = [];
}

/// <summary>A level of it: the crossword, what lies on it, and what is asked for.</summary>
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

/// <summary>The levels of a holiday activity.</summary>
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

    public ButterFlyGameLevel() { }

    public ButterFlyGameLevel(ButterflyLevelLayout layout) : base(layout)
    {
        (moves, target, itemDataList) = (layout.move, layout.target, layout.itemDataList);
        (butterflyRate, butterflyLowestRate) = (layout.rate, layout.lowestRate);
        (butterflyInitCount, butterflyMaxCount) = (layout.generateCount, layout.maxCount);
    }
}

/// <summary>What lies on the grid besides letters.</summary>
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
