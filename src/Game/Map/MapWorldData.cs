namespace Quillet.Game;

/// <summary>A world of the map: what it is called, how its sub-worlds look and whose files they use.</summary>
public sealed class MapWorldData
{
    private const string DefaultPanColor = "0eb42d";

    public string WorldName { get; init; } = "";
    /// <summary>Which template draws each sub-world's place; below 0 the last one.</summary>
    public int[] MapArray { get; private set; } = [];
    public string MapColor { get; init; } = "";
    public int[] CellType { get; init; } = [];
    public string[] PanColor { get; init; } = [];
    public WorldResLocation[] ReferenceResWorldLocation { get; init; } = [];

    public WorldResLocation GetWorldResPos(int world, int subWorld) =>
        ReferenceResWorldLocation.Length == 0 ? new(world, subWorld)
        : ReferenceResWorldLocation[subWorld < ReferenceResWorldLocation.Length ? subWorld : 0];

    public Color GetPanColor(int subWorld) => CUtils.ConvertColor(PanColor.ElementAtOrDefault(subWorld) ?? DefaultPanColor);
    public int GetCellType(int subWorld) => CellType.ElementAtOrDefault(subWorld);
    public Color GetMapColor() => CUtils.ConvertColor(MapColor);

    public void SetPath(int[] array) => MapArray = array;
}
