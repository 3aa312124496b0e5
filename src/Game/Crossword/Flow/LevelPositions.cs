namespace Quillet.Game;

/// <summary>
/// Converts between the position of a level on the map and its number. The map consists of worlds, which are divided into sub-worlds. In a position,
/// worlds, sub-worlds and levels count from 0. The numbers that players see count from 1, through all worlds.
/// </summary>
public static class LevelPositions
{
    private const int SubWorldsPerWorld = Const.NUM_SUBWORLD;
    private const int LevelsPerSubWorld = Const.NUM_LEVEL;

    /// <summary>How many fewer levels the first sub-world has than each of the others.</summary>
    private const int MissingLevels = LevelsPerSubWorld - Const.NUM_FIRSTLEVEL;

    /// <summary>The number of worlds on the map; 0 until the map is loaded.</summary>
    public static int WorldCount => Data.MapData?.WorldCount ?? 0;

    /// <summary>
    /// The highest world index that is valid: one beyond the last world, for players who have won all levels. Unlimited until the map is loaded.
    /// </summary>
    public static int MaxWorld => WorldCount > 0 ? WorldCount : short.MaxValue;

    /// <summary>Returns the number of a level, as players see it.</summary>
    public static int ToNumber(int world, int subWorld, int level)
    {
        // Count as if all sub-worlds had the same number of levels, and subtract the difference below.
        var number = (world * SubWorldsPerWorld + subWorld) * LevelsPerSubWorld + level + 1;
        var isAfterFirstSubWorld = world + subWorld > 0;
        return isAfterFirstSubWorld ? number - MissingLevels : number;
    }

    /// <summary>Returns the position of the level with this number.</summary>
    public static (int World, int SubWorld, int Level) FromNumber(int number)
    {
        if (number <= Const.NUM_FIRSTLEVEL) return (0, 0, number - 1);
        // Add the levels that the first sub-world lacks, so that the divisions below work for all sub-worlds.
        var index = number - 1 + MissingLevels;
        var subWorldIndex = index / LevelsPerSubWorld;
        return (subWorldIndex / SubWorldsPerWorld, subWorldIndex % SubWorldsPerWorld, index % LevelsPerSubWorld);
    }

    /// <summary>Returns the index of a sub-world's last level.</summary>
    public static int GetLastLevel(int world, int subWorld)
    {
        var isFirstSubWorld = world + subWorld == 0;
        return (isFirstSubWorld ? Const.NUM_FIRSTLEVEL : LevelsPerSubWorld) - 1;
    }

    /// <summary>Whether the position is valid: a level exists there, or it lies in the world after the last one.</summary>
    public static bool IsValid((int, int, int) position) => position == Clamp(position, MaxWorld);

    /// <summary>Returns this position if a level exists there. Otherwise, returns the position of the nearest level.</summary>
    public static (int World, int SubWorld, int Level) GetNearestLevel(int world, int subWorld, int level) =>
        Clamp((world, subWorld, level), Math.Max(WorldCount - 1, 0));

    /// <summary>Returns the nearest position on a map whose last world has this index.</summary>
    public static (int World, int SubWorld, int Level) Clamp((int World, int SubWorld, int Level) position, int maxWorld)
    {
        var world = Math.Clamp(position.World, 0, maxWorld);
        var subWorld = Math.Clamp(position.SubWorld, 0, SubWorldsPerWorld - 1);
        return (world, subWorld, Math.Clamp(position.Level, 0, GetLastLevel(world, subWorld)));
    }
}
