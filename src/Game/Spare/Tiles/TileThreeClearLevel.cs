namespace Quillet.Game.Tiles;

/// <summary>A floor of a level in the table of levels that clear in threes. No such table is shipped.</summary>
public sealed class TileThreeClearLevel_Data : SheetRow
{
    public int id;
    public int level;
    public int floor;
    public string cells1 = "", cells2 = "", cells3 = "", cells4 = "", cells5 = "";

    public override string ToString() => $"id={id},level={level},floor={floor},cells1={cells1},cells2={cells2},cells3={cells3},cells4={cells4},cells5={cells5}";
}

public sealed class TileThreeClearLevel : BaseSheet<TileThreeClearLevel_Data>;

/// <summary>A level of it, floor by floor.</summary>
public sealed record ThreeClearLevelData(int level, List<FloorInfo> showList);
