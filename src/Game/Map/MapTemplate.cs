namespace Quillet.Game;

/// <summary>How the road of a sub-world runs. The worlds' table chooses one for each place.</summary>
public sealed record MapTemplate(string Name, int LevelCount, int Shape, bool IsLast = false)
{
    /// <summary>The first is shorter, behind the last there is nothing yet.</summary>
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

    /// <summary>Below 0 the last one.</summary>
    public static MapTemplate GetByIndex(int index) => index < 0 ? All[^1] : All[Math.Min(index, All.Count - 1)];
}
