namespace Quillet.Game;

/// <summary>
/// The player's progress in the gardens. In code these are the butterfly mode, and a garden is a sub-world. Levels count from 0. Most properties are
/// read from the preferences once, and stored there whenever they are set.
/// </summary>
public sealed partial class LevelData
{
    /// <summary>How the player has left a level.</summary>
    public enum ButterflyModeQuitType { None, Win, Lose, GiveUp }

    /// <summary>The first level after those that teach the mode.</summary>
    public const int FirstButterflyLevelWithoutGuide = 4;

    /// <summary>The newest level of each garden. Use <see cref="GetButterflyUnlockLevel"/> to read it.</summary>
    public Dictionary<int, int> ButterflyUnlockLevelDic { get; set => UPlayerPrefs.SetObject(PrefKeys.ButterflySubworldUnlockLevel, field = value); } =
        UPlayerPrefs.GetObject(PrefKeys.ButterflySubworldUnlockLevel, new Dictionary<int, int>());

    /// <summary>The last gift box that the player has opened in each garden, counted from 0.</summary>
    public Dictionary<int, int> ButterflyClaimBoxDic { get; set => UPlayerPrefs.SetObject(PrefKeys.ButterflySubworldClaimBox, field = value); } =
        UPlayerPrefs.GetObject(PrefKeys.ButterflySubworldClaimBox, new Dictionary<int, int>());

    public int ButterFlyUnLockedLevel { get; set => UPlayerPrefs.SetInt(PrefKeys.ButterFlyUnLockedLevel, field = value); } =
        UPlayerPrefs.GetInt(PrefKeys.ButterFlyUnLockedLevel);

    /// <summary>The number of levels that the player has won in all gardens together.</summary>
    public int ButterFlyTotalUnLockedLevel { get; set => UPlayerPrefs.SetInt(PrefKeys.ButterFlyTotalUnLockedLevel, field = value); } =
        UPlayerPrefs.GetInt(PrefKeys.ButterFlyTotalUnLockedLevel);

    /// <summary>No code reads this. See <see cref="ButterflyClaimBoxDic"/>.</summary>
    public int ButterflyClaimedBoxIndex { get; set => UPlayerPrefs.SetInt(PrefKeys.ButterFlyClaimedBoxIndex, field = value); } =
        UPlayerPrefs.GetInt(PrefKeys.ButterFlyClaimedBoxIndex, -1);

    /// <summary>The newest open garden; -1 if none is open.</summary>
    public int ButterflyUnlockSubworld { get; set => UPlayerPrefs.SetInt(PrefKeys.ButterflyUnlockSubworld, field = value); } =
        UPlayerPrefs.GetInt(PrefKeys.ButterflyUnlockSubworld, -1);

    /// <summary>The garden that the player has visited last.</summary>
    public int ButterflyCurrentSubworld { get; set => UPlayerPrefs.SetInt(PrefKeys.ButterflyCurrentSubworld, field = value); } =
        UPlayerPrefs.GetInt(PrefKeys.ButterflyCurrentSubworld);

    // No code reads these two properties.
    public string LastButterflyActivityId
    {
        get => UPlayerPrefs.GetString(PrefKeys.ButterFlyLastID);
        set => UPlayerPrefs.SetString(PrefKeys.ButterFlyLastID, value);
    }

    public int ButterflyActivityLibraryIndex
    {
        get => UPlayerPrefs.GetInt(PrefKeys.ButterFlyWordLibIndex, 1);
        set => UPlayerPrefs.SetInt(PrefKeys.ButterFlyWordLibIndex, value);
    }

    /// <summary>How often the player has given up since the last new level was won.</summary>
    public int ButterflyLevelFailedTimes
    {
        get => UPlayerPrefs.GetInt(PrefKeys.ButterflyLevelFailedTimes);
        set => UPlayerPrefs.SetInt(PrefKeys.ButterflyLevelFailedTimes, value);
    }

    // ---- not stored ----

    public ButterflyModeQuitType butterflyModeQuitType { get; set; }
    public int LastLevelButterflyCatchedCount { get; set; }
    public int CatchedButterflyCount { get; set; }

    /// <summary>The level in play, counted over all gardens.</summary>
    public int ButterFlyLevelIndex { get; set; }

    /// <summary>The level in play, within its garden.</summary>
    public int ButterFlySubworldLevel { get; set; }

    /// <inheritdoc cref="ButterFlySubworldLevel"/>
    public int ButterflyCurrentLevel { get; set; }

    /// <summary>Whether the level in play comes after those that teach the mode. Halloween has no such levels.</summary>
    public bool UserFinishedButterflyGuide => CUtils.IsHalloweenGame() || ButterFlyLevelIndex is < 0 or >= FirstButterflyLevelWithoutGuide;

    /// <summary>How many gardens there are, open or not.</summary>
    public int ButterflyTotalSubworlds => Data.ButterflyData.Subworlds.Count;

    /// <summary>The garden to play next: the first from the current one on with a level to win or a gift box to open, else the current one.</summary>
    public int ButterflyCurrentNeedPlaySubworld
    {
        get
        {
            for (var index = ButterflyCurrentSubworld; index <= ButterflyUnlockSubworld; index++)
            {
                if (Data.ButterflyData.GetSubworld(index) is not { } garden) break;
                var hasLevelToWin = GetButterflyUnlockLevel(index) < garden.levelCount;
                var boxCount = garden.levelCount / ButterflyGiftBox.LevelsPerBox;
                var openedBoxes = GetButterflyClaimBox(index) + 1;
                if (hasLevelToWin || openedBoxes < boxCount) return index;
            }
            return ButterflyCurrentSubworld;
        }
    }

    /// <summary>Whether any open garden has a level that the player hasn't won yet.</summary>
    public bool HasUnwonButterflyLevel => Enumerable.Range(0, ButterflyUnlockSubworld + 1)
        .Any(garden => GetButterflyUnlockLevel(garden) < (Data.ButterflyData.GetSubworld(garden)?.levelCount ?? 0));

    /// <summary>
    /// Returns the newest level of a garden, which is also the number of levels won there. If the stored level is damaged, the opened gift
    /// boxes tell how many the player must have won.
    /// </summary>
    public int GetButterflyUnlockLevel(int subworld)
    {
        var openedBoxes = GetButterflyClaimBox(subworld) + 1;
        return Math.Max(ButterflyUnlockLevelDic.GetValueOrDefault(subworld), openedBoxes * ButterflyGiftBox.LevelsPerBox);
    }

    // Both setters assign a new dictionary, because only an assignment stores it.
    public void SetButterflyUnlockLevel(int subworld, int level) =>
        ButterflyUnlockLevelDic = new(ButterflyUnlockLevelDic) { [subworld] = level };

    public void SetButterflyClaimBox(int subworld, int box) => ButterflyClaimBoxDic = new(ButterflyClaimBoxDic) { [subworld] = box };

    /// <summary>Returns the last gift box that the player has opened in a garden, counted from 0; -1 if none is open.</summary>
    public int GetButterflyClaimBox(int subworld) => ButterflyClaimBoxDic.GetValueOrDefault(subworld, -1);

    /// <summary>Unlocks the level after the one in play.</summary>
    public void UnlockButterflyNewLevel() => SetButterflyUnlockLevel(ButterflyCurrentSubworld, ButterflyCurrentLevel + 1);

    /// <summary>Returns the newest level of the garden in which the player was last.</summary>
    public int GetCurrentUnlockLevel() => GetButterflyUnlockLevel(ButterflyCurrentSubworld);

    /// <summary>Whether the level in play is the newest one of its garden.</summary>
    public bool IsLastButterflyLevel() => ButterflyCurrentLevel == GetCurrentUnlockLevel();
}
