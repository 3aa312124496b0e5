namespace Quillet.Game;

/// <summary>The table of all worlds of the map, including those that open in later months, in their order.</summary>
public sealed class LevelLoopConfig : BaseSheet<LevelLoopConfig_Data>;

/// <summary>A world in the table. Lists are written in braces and separated by commas, colours as six hexadecimal digits.</summary>
public sealed class LevelLoopConfig_Data : SheetRow
{
    public int ID;

    /// <summary>The month in which the world opens, such as "2026/12".</summary>
    public string UnLockMonth = "";

    public int WordId;
    public string WorldName = "";

    /// <summary>The first sub-world whose files are used, as indices of world and sub-world: "0-4".</summary>
    public string StartIndex = "";

    /// <summary>The last sub-world whose files may be used.</summary>
    public string EndIndex = "";

    public string MapColor = "";
    public string CellType = "";
    public string PanColor = "";

    /// <summary>The templates of the sub-worlds, as indices of <see cref="MapTemplate"/>.</summary>
    public string MidWorldPath = "";

    /// <summary>The templates that replace <see cref="MidWorldPath"/> in the last open world. Only read from the first row.</summary>
    public string LastWorldPath = "";
}
