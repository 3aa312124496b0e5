namespace Quillet.Game;

/// <summary>How far the player has come in the butterfly mode.</summary>
public sealed partial class LevelData
{
    public enum ButterflyModeQuitType { None, Win, Lose, GiveUp }

    public const int BUTTERFLY_GUIDE_LEVEL = 4;

    /// <summary>The unlocked level of each sub-world.</summary>
    public Dictionary<int, int> ButterflyUnlockLevelDic { get; set => UPlayerPrefs.SetObject(PrefKeys.ButterflySubworldUnlockLevel, field = value); } =
        UPlayerPrefs.GetObject(PrefKeys.ButterflySubworldUnlockLevel, new Dictionary<int, int>());
    /// <summary>The gift box that was claimed last in each sub-world.</summary>
    public Dictionary<int, int> ButterflyClaimBoxDic { get; set => UPlayerPrefs.SetObject(PrefKeys.ButterflySubworldClaimBox, field = value); } =
        UPlayerPrefs.GetObject(PrefKeys.ButterflySubworldClaimBox, new Dictionary<int, int>());

    public int ButterFlyUnLockedLevel { get; set => UPlayerPrefs.SetInt(PrefKeys.ButterFlyUnLockedLevel, field = value); } =
        UPlayerPrefs.GetInt(PrefKeys.ButterFlyUnLockedLevel);
    public int ButterFlyTotalUnLockedLevel { get; set => UPlayerPrefs.SetInt(PrefKeys.ButterFlyTotalUnLockedLevel, field = value); } =
        UPlayerPrefs.GetInt(PrefKeys.ButterFlyTotalUnLockedLevel);
    public int ButterFlyClaimedBoxIndex { get; set => UPlayerPrefs.SetInt(PrefKeys.ButterFlyClaimedBoxIndex, field = value); } =
        UPlayerPrefs.GetInt(PrefKeys.ButterFlyClaimedBoxIndex, -1);
    /// <summary>The newest open sub-world; -1 for none.</summary>
    public int ButterflyUnlockSubworld { get; set => UPlayerPrefs.SetInt(PrefKeys.ButterflyUnlockSubworld, field = value); } =
        UPlayerPrefs.GetInt(PrefKeys.ButterflyUnlockSubworld, -1);
    public int ButterflyCurrentSubworld { get; set => UPlayerPrefs.SetInt(PrefKeys.ButterflyCurrentSubworld, field = value); } =
        UPlayerPrefs.GetInt(PrefKeys.ButterflyCurrentSubworld);

    public string LastButterflyActivityID
    {
        get => UPlayerPrefs.GetString(PrefKeys.ButterFlyLastID);
        set => UPlayerPrefs.SetString(PrefKeys.ButterFlyLastID, value);
    }
    public int CurrentButterflyActivityWordlibIndex
    {
        get => UPlayerPrefs.GetInt(PrefKeys.ButterFlyWordLibIndex, 1);
        set => UPlayerPrefs.SetInt(PrefKeys.ButterFlyWordLibIndex, value);
    }
    public int ButterflyLevelFailedTimes
    {
        get => UPlayerPrefs.GetInt(PrefKeys.ButterflyLevelFailedTimes);
        set => UPlayerPrefs.SetInt(PrefKeys.ButterflyLevelFailedTimes, value);
    }

    // Of this run only
    public ButterflyModeQuitType butterflyModeQuitType { get; set; }
    public int LastLevelButterflyCatchedCount { get; set; }
    public int CatchedButterflyCount { get; set; }
    public int ButterFlyLevelIndex { get; set; }
    public int ButterFlySubworldLevel { get; set; }
    public int ButterflyCurrentLevel { get; set; }

    /// <summary>Whether the level is past those that teach the mode.</summary>
    public bool UserFinishedButterflyGuide => CUtils.IsHalloweenGame() || ButterFlyLevelIndex is < 0 or >= BUTTERFLY_GUIDE_LEVEL;

    public int ButterflyTotalSubworlds => Data.ButterflyData.Subworlds.Count;

    /// <summary>The first open sub-world, from the current one on, in which there is a level left to win or a gift to open; else the current one.</summary>
    public int ButterflyCurrentNeedPlaySubworld
    {
        get
        {
            for (var i = ButterflyCurrentSubworld; i <= ButterflyUnlockSubworld && Data.ButterflyData.GetSubworld(i) is { } subworld; i++)
                if (GetButterflyUnlockLevel(i) < subworld.levelCount || GetButterflyClaimBox(i) + 1 < subworld.levelCount / ButterflyGiftBox.Levels) return i;
            return ButterflyCurrentSubworld;
        }
    }

    /// <summary>Whether there is a level in an open garden that the player has yet to win.</summary>
    public bool HasNewButterflyLevel => Enumerable.Range(0, ButterflyUnlockSubworld + 1)
        .Any(garden => GetButterflyUnlockLevel(garden) < (Data.ButterflyData.GetSubworld(garden)?.levelCount ?? 0));

    /// <summary>At least as far as the last box that was claimed: that tells it where the record is damaged.</summary>
    public int GetButterflyUnlockLevel(int subworld) =>
        Math.Max(ButterflyUnlockLevelDic.GetValueOrDefault(subworld), (GetButterflyClaimBox(subworld) + 1) * ButterflyGiftBox.Levels);

    public void SetButterflyUnlockLevel(int subworld, int level) =>
        ButterflyUnlockLevelDic = new(ButterflyUnlockLevelDic) { [subworld] = level };

    public void UnlockButterflyNewLevel() => SetButterflyUnlockLevel(ButterflyCurrentSubworld, ButterflyCurrentLevel + 1);
    public int GetCurrentUnlockLevel() => GetButterflyUnlockLevel(ButterflyCurrentSubworld);
    public bool IsLastButterflyLevel() => ButterflyCurrentLevel == GetCurrentUnlockLevel();

    /// <summary>-1 for none.</summary>
    public int GetButterflyClaimBox(int subworld) => ButterflyClaimBoxDic.GetValueOrDefault(subworld, -1);

    public void SetButterflyClaimBox(int subworld, int box) => ButterflyClaimBoxDic = new(ButterflyClaimBoxDic) { [subworld] = box };
}
