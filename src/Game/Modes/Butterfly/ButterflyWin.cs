namespace Quillet.Game;

/// <summary>What the win of a butterfly level has brought. It is the player's already.</summary>
/// <param name="IsNew">Whether it was the newest level of its garden; only those bring anything.</param>
/// <param name="Title">What the level is called.</param>
/// <param name="Points">The sum of all levels, before and after.</param>
public sealed record ButterflyWin(bool IsNew, string Title, (int Before, int After) Points, int Coins)
{
    /// <summary>Points, coins of bonus words, the next level, and the life that the level took: all in one frame, and so all or nothing.</summary>
    public static ButterflyWin SaveWin(BaseGame game, int balance)
    {
        var (level, score) = (Data.LevelData, Data.ScoreData);
        var (isNew, before, coins) = (level.IsLastButterflyLevel(), score.All_PlayerScore, 0);
        if (isNew)
        {
            score.All_PlayerScore = before + score.PlayerScore + balance;
            score.PlayerScore = 0;
            coins = game.ExtraWordController?.BonusRewardCount ?? 0;
            if (coins > 0) Prize.Give(PropStatisticsData.RewardLocation.bonus_word_new, [new Prize(PrizeKind.Coins, coins)], level.CurrentAbsLevel);
            level.UnlockButterflyNewLevel();
            level.ButterFlyTotalUnLockedLevel++;
            level.ButterflyLevelFailedTimes = 0;
            AppFacade.Instance.GetEventQuestManager.AddItemNum(Const.EventQuestType.BUTTERFLY_LEVEL, level.ButterFlyTotalUnLockedLevel);
            Data.PlayerData.CompleteLevelPerDay++;
        }
        // Nobody is asked for what isn't there: until the next garden opens, an old level counts for quests too.
        else if (!level.HasUnwonButterflyLevel)
            AppFacade.Instance.GetEventQuestManager.AddItemNum(Const.EventQuestType.BUTTERFLY_LEVEL, level.ButterFlyTotalUnLockedLevel);
        Data.RankData.Previouslevel++;
        Data.PlayerData.LifeCount++;
        level.butterflyModeQuitType = isNew ? LevelData.ButterflyModeQuitType.Win : LevelData.ButterflyModeQuitType.None;
        return new(isNew, ButterflyMode.CurrentOrDefault.LevelTitle, (before, score.All_PlayerScore), coins);
    }
}
