namespace Quillet.Game;

/// <summary>
/// Describes the road through a sub-world, which is a section of the map. The table of worlds refers to these templates by their index.
/// </summary>
/// <param name="Shape">Varies the bends of the <see cref="MapRoad"/>.</param>
/// <param name="IsLast">Whether the map ends after this sub-world.</param>
public sealed record MapTemplate(string Name, int LevelCount, int Shape, bool IsLast = false)
{
    public static IReadOnlyList<MapTemplate> All { get; } =
    [
        new("MapLocation_Start", Const.NUM_FIRSTLEVEL, 0),
        new("MapLocation_1", Const.NUM_LEVEL, 1),
        new("MapLocation_2", Const.NUM_LEVEL, 2),
        new("MapLocation_3", Const.NUM_LEVEL, 3),
        new("MapLocation_4", Const.NUM_LEVEL, 4),
        new("MapLocation_End", Const.NUM_LEVEL, 5, IsLast: true),
    ];

    public MapRoad Road => field ??= new(LevelCount, Shape);

    /// <summary>Returns the template with this index. A negative index stands for the last template.</summary>
    public static MapTemplate GetByIndex(int index) => index < 0 ? All[^1] : All[Math.Min(index, All.Count - 1)];
}
