namespace Quillet.Game.Tiles;

/// <summary>A row of the table of levels in which three equal tiles are removed: one floor of a level. The game contains no such table.</summary>
public sealed class TileThreeClearLevel_Data : SheetRow
{
    public int id;
    public int level;
    public int floor;
    public string cells1 = "", cells2 = "", cells3 = "", cells4 = "", cells5 = "";

    public override string ToString() => $"id={id},level={level},floor={floor},cells1={cells1},cells2={cells2},cells3={cells3},cells4={cells4},cells5={cells5}";
}

public sealed class TileThreeClearLevel : BaseSheet<TileThreeClearLevel_Data>;

/// <summary>A level of that table with all its floors.</summary>
public sealed record ThreeClearLevelData(int level, List<FloorInfo> showList);
