namespace Quillet.Game;

/// <summary>
/// The player's progress in the gardens. In the code, the gardens are the butterfly mode, and each garden is a sub-world. Gardens and levels count
/// from 0.
/// </summary>
public sealed partial class LevelData
{
    /// <summary>How the player has left a garden level.</summary>
    public enum ButterflyModeQuitType { None, Win, Lose, GiveUp }

    /// <summary>The index of the first level that doesn't explain the game, counted over all gardens.</summary>
    public const int FirstButterflyLevelWithoutGuide = 4;

    // ---- the gardens ----

    /// <summary>The number of gardens, including those that aren't open yet.</summary>
    public int ButterflyTotalSubworlds => Data.ButterflyData.Gardens.Count;

    /// <summary>The newest open garden; -1 if none is open.</summary>
    public int ButterflyUnlockSubworld { get; set => UPlayerPrefs.SetInt(PrefKeys.ButterflyUnlockSubworld, field = value); } =
        UPlayerPrefs.GetInt(PrefKeys.ButterflyUnlockSubworld, -1);

    /// <summary>The garden that the player has visited last.</summary>
    public int ButterflyCurrentSubworld { get; set => UPlayerPrefs.SetInt(PrefKeys.ButterflyCurrentSubworld, field = value); } =
        UPlayerPrefs.GetInt(PrefKeys.ButterflyCurrentSubworld);

    /// <summary>
    /// The garden to play next. Starting from the current garden, this is the first one with a level to win or a gift box to open. If there is none, it
    /// is the current garden.
    /// </summary>
    public int ButterflyCurrentNeedPlaySubworld
    {
        get
        {
            for (var garden = ButterflyCurrentSubworld; garden <= ButterflyUnlockSubworld; garden++)
            {
                if (Data.ButterflyData.GetSubworld(garden) is not { levelCount: var levelCount }) break;
                var hasLevelToWin = GetButterflyUnlockLevel(garden) < levelCount;
                var hasBoxToOpen = GetOpenedBoxCount(garden) < levelCount / ButterflyGiftBox.LevelsPerBox;
                if (hasLevelToWin || hasBoxToOpen) return garden;
            }
            return ButterflyCurrentSubworld;
        }
    }

    /// <summary>Whether any open garden has a level that the player hasn't won yet.</summary>
    public bool HasUnwonButterflyLevel => Enumerable.Range(0, ButterflyUnlockSubworld + 1)
        .Any(garden => GetButterflyUnlockLevel(garden) < (Data.ButterflyData.GetSubworld(garden)?.levelCount ?? 0));

    // ---- the newest level of each garden ----

    /// <summary>The newest level of each garden. Use <see cref="GetButterflyUnlockLevel"/> to read it, which also handles damaged values.</summary>
    public Dictionary<int, int> ButterflyUnlockLevelDic { get; set => UPlayerPrefs.SetObject(PrefKeys.ButterflySubworldUnlockLevel, field = value); } =
        UPlayerPrefs.GetObject(PrefKeys.ButterflySubworldUnlockLevel, new Dictionary<int, int>());

    /// <summary>
    /// Returns the newest level of a garden, which is also the number of levels won there. If the stored value is damaged, returns the minimum that
    /// follows from the number of opened gift boxes.
    /// </summary>
    public int GetButterflyUnlockLevel(int garden) =>
        Math.Max(ButterflyUnlockLevelDic.GetValueOrDefault(garden), GetOpenedBoxCount(garden) * ButterflyGiftBox.LevelsPerBox);

    /// <summary>Returns the newest level of the garden that the player has visited last.</summary>
    public int GetCurrentUnlockLevel() => GetButterflyUnlockLevel(ButterflyCurrentSubworld);

    // Assigns a new dictionary, because only an assignment to the property stores the change.
    public void SetButterflyUnlockLevel(int garden, int level) =>
        ButterflyUnlockLevelDic = new(ButterflyUnlockLevelDic) { [garden] = level };

    /// <summary>Unlocks the level after the current one.</summary>
    public void UnlockButterflyNewLevel() => SetButterflyUnlockLevel(ButterflyCurrentSubworld, ButterflyCurrentLevel + 1);

    /// <summary>A level for reports. Only the developer console changes it.</summary>
    public int ButterFlyUnLockedLevel { get; set => UPlayerPrefs.SetInt(PrefKeys.ButterFlyUnLockedLevel, field = value); } =
        UPlayerPrefs.GetInt(PrefKeys.ButterFlyUnLockedLevel);

    /// <summary>The number of levels that the player has won in all gardens together.</summary>
    public int ButterFlyTotalUnLockedLevel { get; set => UPlayerPrefs.SetInt(PrefKeys.ButterFlyTotalUnLockedLevel, field = value); } =
        UPlayerPrefs.GetInt(PrefKeys.ButterFlyTotalUnLockedLevel);

    // ---- the gift boxes on the way ----

    /// <summary>The last gift box that the player has opened in each garden.</summary>
    public Dictionary<int, int> ButterflyClaimBoxDic { get; set => UPlayerPrefs.SetObject(PrefKeys.ButterflySubworldClaimBox, field = value); } =
        UPlayerPrefs.GetObject(PrefKeys.ButterflySubworldClaimBox, new Dictionary<int, int>());

    /// <summary>Returns the last gift box that the player has opened in a garden; -1 if there is none.</summary>
    public int GetButterflyClaimBox(int garden) => ButterflyClaimBoxDic.GetValueOrDefault(garden, -1);

    // Assigns a new dictionary, because only an assignment to the property stores the change.
    public void SetButterflyClaimBox(int garden, int box) =>
        ButterflyClaimBoxDic = new(ButterflyClaimBoxDic) { [garden] = box };

    private int GetOpenedBoxCount(int garden) => GetButterflyClaimBox(garden) + 1;

    // ---- the current level ----

    /// <summary>The index of the level within its garden.</summary>
    public int ButterflyCurrentLevel { get; set; }

    /// <summary>The same as <see cref="ButterflyCurrentLevel"/>. Used to load the level's data.</summary>
    public int ButterFlySubworldLevel { get; set; }

    /// <summary>The index of the level, counted over all gardens.</summary>
    public int ButterFlyLevelIndex { get; set; }

    /// <summary>Whether the level is the newest one of its garden.</summary>
    public bool IsLastButterflyLevel() => ButterflyCurrentLevel == GetCurrentUnlockLevel();

    /// <summary>Whether the level comes after those that explain the game. Always true in Halloween levels.</summary>
    public bool UserFinishedButterflyGuide =>
        CUtils.IsHalloweenGame() || ButterFlyLevelIndex is < 0 or >= FirstButterflyLevelWithoutGuide;

    // How the last level ended, and how many butterflies the player caught if it was lost or given up. Both are reset when the next level starts.
    public ButterflyModeQuitType butterflyModeQuitType { get; set; }
    public int CatchedButterflyCount { get; set; }

    /// <summary>The number of butterflies caught in the most recent level in which the player has caught any.</summary>
    public int LastLevelButterflyCatchedCount { get; set; }

    /// <summary>How often the player has given up garden levels since last winning a new one.</summary>
    public int ButterflyLevelFailedTimes
    {
        get => UPlayerPrefs.GetInt(PrefKeys.ButterflyLevelFailedTimes);
        set => UPlayerPrefs.SetInt(PrefKeys.ButterflyLevelFailedTimes, value);
    }
}
