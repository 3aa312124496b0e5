namespace Quillet.Game;

/// <summary>Calculates which gardens are open. This depends on the player's progress on the main map, whose levels are numbered from 1.</summary>
internal static class GardenUnlocking
{
    /// <summary>Returns the index of the newest open garden; -1 if none is open.</summary>
    /// <param name="newestLevel">The newest level that the player has unlocked on the main map. It must be greater than the unlock level.</param>
    /// <param name="unlockLevel">After this level, each finished sub-world of the main map unlocks a garden.</param>
    /// <param name="firstUnlockLevel">The level that can unlock the first garden early, before the player has finished a sub-world.</param>
    public static int FindNewestGarden(int newestLevel, int unlockLevel, int firstUnlockLevel)
    {
        var startSubWorld = GetSubWorldIndex(unlockLevel);
        var canOpenFirstGardenEarly = firstUnlockLevel >= unlockLevel && firstUnlockLevel < GetLastLevel(startSubWorld);
        var hasFirstGardenEarly = canOpenFirstGardenEarly && firstUnlockLevel < newestLevel;
        var passedSubWorlds = GetSubWorldIndex(newestLevel) - startSubWorld;
        return hasFirstGardenEarly ? passedSubWorlds : passedSubWorlds - 1;
    }

    /// <summary>Returns the number of the last level of a sub-world. Sub-worlds count from 0, through all worlds.</summary>
    private static int GetLastLevel(int subWorld) => LevelPositions.ToNumber(0, subWorld + 1, 0) - 1;

    /// <summary>Returns the index of the sub-world that contains a level.</summary>
    private static int GetSubWorldIndex(int level)
    {
        var (world, subWorld, _) = LevelPositions.FromNumber(level);
        return world * Const.NUM_SUBWORLD + subWorld;
    }
}
