using Quillet.Game.SideGames;
using static Quillet.Game.PropStatisticsData;

namespace Quillet.Desktop.Robots;

// Records what happens during the day.
internal sealed partial class DayStatistics
{
    /// <summary>Continues a day that was interrupted, or starts the next one.</summary>
    public static DayStatistics ResumeOrStart()
    {
        var day = UPlayerPrefs.GetObject<DayStatistics?>(StoreKey, null);
        if (day is not { IsOver: false })
        {
            day = new()
            {
                Number = (day?.Number ?? 0) + 1, Date = DailyPuzzle.Today, UtcDate = Stage.Clock.UtcNow.Date,
                StartCoins = day?.ExpectedCoins ?? (IsSignedIn ? Coins : Const.DEFAULT_CURRENCY), StartLevel = Player.LevelData.CurrentAbsUnlockLevel,
            };
            day.EarlierRewardCounts = RewardRecords.ToDictionary(static record => record.Source, record => record.CountRewards(day) ?? 0);
        }
        Player.PropStatisticsData.Rewarded += day.OnRewarded;
        Player.PropStatisticsData.Consumed += day.OnConsumed;
        Player.CurrencyData.OnDeBalanced += day.OnCoinsSpent;
        HeartManager.Instance.ConsumeHeartAction += day.OnHeartLost;
        day.Save();
        return day;
    }

    /// <summary>
    /// Marks the day as over, so that the next start of the game begins another one. Until then it keeps counting, because the game still
    /// credits an open gift while it closes.
    /// </summary>
    public void MarkOver()
    {
        IsOver = true;
        Save();
    }

    /// <summary>Ends the day at once, for robots that continue without a restart.</summary>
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
        // The gifts of several friends can be collected at once.
        Add(RewardCounts, $"{source}", $"{source}" == FriendGiftSource ? reward.Coins / FriendGifts.CoinsPerGift : 1);
        if (reward.Coins > 0) Add(EarnedCoins, $"{source}", reward.Coins);
        // The hint of a lesson is reported as a reward when it is used, but the player gets none.
        if (source != RewardLocation.GuidUse) ReceivedHints += reward.NormalHints + reward.SpecificHints + reward.MultiHints;
        Save();
    }

    /// <summary>
    /// Counts spent coins for the puzzle games ("week") at first, because these don't report what they were spent on. If <see cref="OnConsumed"/>
    /// follows, it moves them to the right use.
    /// </summary>
    private void OnCoinsSpent(int coins)
    {
        Add(SpentCoins, "week", coins);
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
            ConsumeLocation.butterfly_life => "lives",
            ConsumeLocation.butterfly_move => "moves",
            _ => "hints",
        };
        Add(SpentCoins, "week", -consumed.Coins);
        Add(SpentCoins, column, consumed.Coins);
        UsedHints += consumed.NormalHints + consumed.SpecificHints + consumed.MultiHints;
        Save();
    }
}
