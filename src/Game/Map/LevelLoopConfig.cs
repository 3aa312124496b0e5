namespace Quillet.Game;

/// <summary>The table of all worlds on the map, in their order. It includes worlds that open in later months.</summary>
public sealed class LevelLoopConfig : BaseSheet<LevelLoopConfig_Data>;

/// <summary>A world in the table. Lists are written in braces and separated by commas, colours as six hexadecimal digits.</summary>
public sealed class LevelLoopConfig_Data : SheetRow
{
    public int ID;

    /// <summary>The month in which the world opens, such as "2026/12".</summary>
    public string UnLockMonth = "";

    public int WordId;
    public string WorldName = "";

    /// <summary>The first sub-world whose files this world uses, such as "0-4" for sub-world 4 of world 0. Both count from 0.</summary>
    public string StartIndex = "";

    /// <summary>The last sub-world whose files this world may use, in the same form as <see cref="StartIndex"/>.</summary>
    public string EndIndex = "";

    public string MapColor = "";
    public string CellType = "";
    public string PanColor = "";

    /// <summary>The road through each sub-world, as a list of indices of <see cref="MapTemplate"/>.</summary>
    public string MidWorldPath = "";

    /// <summary>
    /// Replaces <see cref="MidWorldPath"/> in the last open world, where the map ends. Only the value in the table's first row is used.
    /// </summary>
    public string LastWorldPath = "";
}
