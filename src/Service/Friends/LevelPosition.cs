namespace Quillet.Service;

/// <summary>The position of a level on the map, which has worlds with sub-worlds of 18 levels. All three numbers are counted from 0.</summary>
internal readonly record struct LevelPosition(int World, int SubWorld, int Level)
{
    private const int SubWorldsPerWorld = 5, LevelsPerSubWorld = 18, MaxWorlds = 1000;

    /// <summary>The number of levels in the map's first sub-world, which is shorter than the others.</summary>
    private const int LevelsInFirstSubWorld = 12;

    /// <summary>How many fewer levels the first sub-world has than each of the others.</summary>
    private const int MissingLevels = LevelsPerSubWorld - LevelsInFirstSubWorld;

    /// <summary>The index of the level, counted from 0 over the whole map.</summary>
    public int Index
    {
        get
        {
            var subWorldIndex = World * SubWorldsPerWorld + SubWorld;
            var index = subWorldIndex * LevelsPerSubWorld + Level;
            var isInFirstSubWorld = subWorldIndex <= 0;
            return isInFirstSubWorld ? index : index - MissingLevels;
        }
    }

    /// <summary>Whether such a position can exist on the map.</summary>
    public bool IsValid => World is >= 0 and < MaxWorlds && SubWorld is >= 0 and < SubWorldsPerWorld && Level is >= 0 and < LevelsPerSubWorld;

    public static LevelPosition FromIndex(int index)
    {
        if (index >= LevelsInFirstSubWorld) index += MissingLevels;
        var subWorldIndex = index / LevelsPerSubWorld;
        return new(World: subWorldIndex / SubWorldsPerWorld, SubWorld: subWorldIndex % SubWorldsPerWorld, Level: index % LevelsPerSubWorld);
    }
}
