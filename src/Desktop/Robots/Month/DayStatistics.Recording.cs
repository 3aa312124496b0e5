using Quillet.Game.SideGames;
using static Quillet.Game.PropStatisticsData;

namespace Quillet.Desktop.Robots;

// Records what the player earns, spends and sees during the day.
internal sealed partial class DayStatistics
{
    /// <summary>Continues the statistics of the current day after an interruption, or starts those of the next day.</summary>
    public static DayStatistics ResumeOrStart()
    {
        var day = UPlayerPrefs.GetObject<DayStatistics?>(StoreKey, null);
        if (day is not { IsOver: false })
        {
            day = new()
            {
                Number = (day?.Number ?? 0) + 1,
                Date = DailyPuzzle.Today,
                UtcDate = Stage.Clock.UtcNow.Date,
                StartCoins = day?.ExpectedCoins ?? (IsSignedIn ? Coins : Const.DEFAULT_CURRENCY),
                StartLevel = Player.LevelData.CurrentAbsUnlockLevel,
            };
            day.EarlierRewardCounts = RewardRecords.ToDictionary(static record => record.Source, record => record.CountRewards(day) ?? 0);
        }
        day.StartRecording();
        day.Save();
        return day;
    }

    private void StartRecording()
    {
        Player.PropStatisticsData.Rewarded += OnRewarded;
        Player.PropStatisticsData.Consumed += OnConsumed;
        Player.CurrencyData.OnDeBalanced += OnCoinsSpent;
        HeartManager.Instance.ConsumeHeartAction += OnHeartLost;
    }

    /// <summary>
    /// Marks the day as over, so that the next start of the game begins a new day. Rewards that the game credits while it closes still count for this
    /// day.
    /// </summary>
    public void MarkOver()
    {
        IsOver = true;
        Save();
    }

    /// <summary>Stops counting and marks the day as over. For robots that play several days without restarting the game.</summary>
    public void StopRecording()
    {
        Player.PropStatisticsData.Rewarded -= OnRewarded;
        Player.PropStatisticsData.Consumed -= OnConsumed;
        Player.CurrencyData.OnDeBalanced -= OnCoinsSpent;
        HeartManager.Instance.ConsumeHeartAction -= OnHeartLost;
        MarkOver();
    }

    public void CountDialog(string dialog, bool opensByItself)
    {
        Add(DialogCounts, dialog, 1);
        if (opensByItself) Add(PopupCounts, dialog, 1);
        Save();
    }

    public void SetOtherGame(string game)
    {
        OtherGame = game;
        OtherLevelCount = 0;
        Save();
    }

    public void CountReplay()
    {
        ReplayedLevels++;
        Save();
    }

    public void CountOtherLevel()
    {
        OtherLevelCount++;
        Save();
    }

    public void CountMissingHint()
    {
        MissingHints++;
        Save();
    }

    public void Save()
    {
        SaveTime = Stage.Clock.UtcNow;
        UPlayerPrefs.SetObject(StoreKey, this);
    }

    private void OnRewarded(RewardLocation source)
    {
        var reward = Player.PropStatisticsData.RewardOnce;
        var sourceName = $"{source}";
        // Gifts from several friends can be collected at once. Calculate their number from the coins.
        Add(RewardCounts, sourceName, sourceName == FriendGiftSource ? reward.Coins / FriendGifts.CoinsPerGift : 1);
        if (reward.Coins > 0) Add(EarnedCoins, sourceName, reward.Coins);
        // A tutorial lets the player use a free hint. The game reports the hint as a reward, but the player doesn't receive one.
        if (source != RewardLocation.GuidUse) ReceivedHints += reward.NormalHints + reward.SpecificHints + reward.MultiHints;
        Save();
    }

    /// <summary>
    /// Counts spent coins for the puzzle games at first, because these games don't report what they spend. Other parts of the game report it directly
    /// after that, and <see cref="OnConsumed"/> then moves the coins to the right column.
    /// </summary>
    private void OnCoinsSpent(int coins)
    {
        Add(SpentCoins, PuzzleGamesColumn, coins);
        Save();
    }

    private void OnHeartLost()
    {
        LostHearts++;
        Save();
    }

    private void OnConsumed(ConsumeLocation use)
    {
        var consumed = Player.PropStatisticsData.ConsumeOnce;
        var column = use switch
        {
            ConsumeLocation.butterfly_life => LivesColumn,
            ConsumeLocation.butterfly_move => MovesColumn,
            _ => HintsColumn,
        };
        Add(SpentCoins, PuzzleGamesColumn, -consumed.Coins);
        Add(SpentCoins, column, consumed.Coins);
        UsedHints += consumed.NormalHints + consumed.SpecificHints + consumed.MultiHints;
        Save();
    }
}
