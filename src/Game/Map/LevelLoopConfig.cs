namespace Quillet.Game;

/// <summary>The table of all worlds that the map will ever have, in the order in which they open.</summary>
public sealed class LevelLoopConfig : BaseSheet<LevelLoopConfig_Data>;

/// <summary>A world. Lists stand in braces, colours are six hex digits.</summary>
public sealed class LevelLoopConfig_Data : SheetRow
{
    public int ID;
    /// <summary>The month from which on the world is open: "2026/12".</summary>
    public string UnLockMonth = "";
    public int WordId;
    public string WorldName = "";
    /// <summary>The first and the last of the files that it may use: "0-4".</summary>
    public string StartIndex = "";
    public string EndIndex = "";
    public string MapColor = "";
    public string CellType = "";
    public string PanColor = "";
    public string MidWorldPath = "";
    /// <summary>For whichever world is the last one. Only the first row's counts.</summary>
    public string LastWorldPath = "";
}
