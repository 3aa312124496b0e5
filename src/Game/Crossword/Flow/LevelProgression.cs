namespace Quillet.Game;

/// <summary>Moves the player on to the next level of the word game after a win.</summary>
public static class LevelProgression
{
    /// <summary>Sets the current level to the next one, which may be in another sub-world.</summary>
    public static void GoToNext(LevelData level)
    {
        var levelCount = Data.WordData.GameNormalSubWorld?.GetLevelCount() ?? 0;
        var next = level.CurrentLevel + 1;
        level.CurrentLevel = levelCount > 0 ? next % levelCount : next;
        if (next != levelCount) return;
        level.CurrentSubWorld = (level.CurrentSubWorld + 1) % Const.NUM_SUBWORLD;
        if (level.CurrentSubWorld == 0) level.CurrentWorld++;
        AppFacade.Instance.GetResourceManager.LoadNextBackGroundTexutre();
    }

    /// <summary>Makes the current level the newest one, and deletes the progress of the level that was won.</summary>
    public static void UnlockCurrent(LevelData level)
    {
        level.UnlockedWorld = level.CurrentWorld;
        level.UnlockedSubWorld = level.CurrentSubWorld;
        level.UnlockedLevel = level.CurrentLevel;
        // Store these changes in the same frame as the new position. Otherwise, a crash could lose the level or pay its coins twice.
        level.LevelProgress = [];
        level.IsDynamicLevel = false;
        level.CurrentLevelType = LevelData.LevelType.Default;
        Data.PlayerData.CompleteLevelPerDay++;
        DailyBox.CountWin();
        UnlockGardens(level);
    }

    private static void UnlockGardens(LevelData level)
    {
        var butterflies = Data.ButterflyData;
        if (level.CurrentAbsUnlockLevel >= butterflies.UnlockLevel) Data.PlayerData.IsButterflyStart = true;
        var previousGarden = level.ButterflyUnlockSubworld;
        butterflies.CheckToUnlockSubworld();
        var newestGarden = level.ButterflyUnlockSubworld;
        // If a new garden has opened, the gardens' button on the map gets a badge. Players who continue with the next level will see it when they
        // visit the map later.
        var hasNewGarden = previousGarden >= 0 && newestGarden > previousGarden && newestGarden < level.ButterflyTotalSubworlds;
        if (hasNewGarden) Data.PlayerData.IsButterflyHasNewUnlock = true;
    }
}
