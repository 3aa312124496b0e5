namespace Quillet.Game;

/// <summary>A world of the map: its name, the appearance of its sub-worlds, and the files that they use.</summary>
public sealed class MapWorldData
{
    private const string DefaultPanColor = "0eb42d";

    public string WorldName { get; init; } = "";

    /// <summary>The road template of each sub-world, as an index of <see cref="MapTemplate"/>. Negative values stand for the last template.</summary>
    public int[] MapArray { get; private set; } = [];

    public string MapColor { get; init; } = "";
    public int[] CellType { get; init; } = [];
    public string[] PanColor { get; init; } = [];
    public WorldResLocation[] ReferenceResWorldLocation { get; init; } = [];

    /// <summary>Returns the files that a sub-world uses.</summary>
    public WorldResLocation GetWorldResPos(int world, int subWorld)
    {
        if (ReferenceResWorldLocation.Length == 0) return new(world, subWorld);
        return ReferenceResWorldLocation[subWorld < ReferenceResWorldLocation.Length ? subWorld : 0];
    }

    public Color GetPanColor(int subWorld) => CUtils.ConvertColor(PanColor.ElementAtOrDefault(subWorld) ?? DefaultPanColor);
    public int GetCellType(int subWorld) => CellType.ElementAtOrDefault(subWorld);
    public Color GetMapColor() => CUtils.ConvertColor(MapColor);

    public void SetPath(int[] array) => MapArray = array;
}
