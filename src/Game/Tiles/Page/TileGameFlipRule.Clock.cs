namespace Quillet.Game.Tiles;

// The clock of the memory game, and the rewards of the level. A faster player gets more rewards.
public sealed partial class TileGameFlipRule
{
    private readonly TimerComponent timerDisplay = new();
    private readonly IReadOnlyList<Prize> rewards = TileRewardItemData.ParsePrizes(page.LevelRun.LevelConfig!.LevelReward);
    private MemoryClock clock = null!;

    /// <summary>The time left in seconds, as it was last saved.</summary>
    private int lastStoredSecond;

    /// <summary>The speed of the clock. 1 is the normal speed.</summary>
    private float timeScale;

    public override float TopBarHeight => 230;
    public override Node? TopBar => field ??= CreateTopBar();

    /// <summary>The time left to win the level, in seconds.</summary>
    public float TimeLeft => clock.TimeLeft;

    private static int Level => Hub.PlayingLevel;

    /// <summary>How many of the level's rewards the player already received in earlier attempts.</summary>
    private static int PaidRewardCount => Hub.RewardsAlreadyGet.GetValueOrDefault(Level);

    private bool IsClockRunning => LevelRun.IsPlaying && !isShowingStart && !IsUsingProp && Page.IsInForeground;

    /// <summary>Creates the clock of a level. Its time is divided into one part for each reward.</summary>
    private MemoryClock CreateClock(TileLevelConfig_Data row)
    {
        int[] stageDurations = [row.Time1, row.Time2, row.Time3];
        return new(stageDurations[..Math.Clamp(rewards.Count, 1, stageDurations.Length)]);
    }

    private void UpdateClock()
    {
        if (IsClockRunning) clock.Advance(Stage.Clock.Delta * timeScale);
        timerDisplay.UpdateCurrentTime(clock);
        if (LevelRun.IsPlaying) SaveTimeOncePerSecond();
    }

    /// <summary>Saves the time left, and reads the speed of the clock again, because a helper may have changed it.</summary>
    private void SaveTimeOncePerSecond()
    {
        var second = (int)MathF.Ceiling(clock.TimeLeft);
        if (second == lastStoredSecond) return;
        lastStoredSecond = second;
        timeScale = TileGameArchive.GetTimeScale();
        TileGameArchive.SetRemainingTime(clock.TimeLeft);
    }

    /// <summary>
    /// Called when the player has won. Returns the rewards that the player was fast enough for, and remembers them. Each reward is only given once.
    /// </summary>
    private IReadOnlyList<Prize> ClaimRewards()
    {
        var paidCount = PaidRewardCount;
        var reachedCount = clock.ReachedStage + 1;
        var paidRewards = Hub.RewardsAlreadyGet;
        paidRewards[Level] = Math.Max(paidCount, reachedCount);
        Hub.RewardsAlreadyGet = paidRewards;
        TileGameArchive.SetTimeScale(1);
        return TileRewardItemData.AddUp(rewards.Take(reachedCount).Skip(paidCount));
    }

    /// <summary>Creates the display above the board. For testers, it also has a button that shows all tiles. Released versions don't have the button.</summary>
    private TimerComponent CreateTopBar()
    {
        if (PlatformUtil.GetAppIsRelease(true)) return timerDisplay;
        var button = new Button
        {
            Name = "GMShowCardBtn", Picture = Theme.Blue.Round, Icon = "ui/eye", IconSize = 30, Size = (60, 60), Position = (264, -66),
            Click = ToggleFaceVisibility,
        };
        timerDisplay.Add(new ScaledWidgets(button));
        return timerDisplay;
    }
}
