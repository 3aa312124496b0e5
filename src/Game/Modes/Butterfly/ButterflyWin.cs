using QuitType = Quillet.Game.LevelData.ButterflyModeQuitType;

namespace Quillet.Game;

/// <summary>The rewards for winning a level with butterflies. The player already owns them, and the win dialog shows them.</summary>
/// <param name="IsNew">Whether the level was the newest one of its garden. Older levels earn no points or coins.</param>
/// <param name="Title">The level's name, as players see it.</param>
/// <param name="Points">The player's total points before and after the win.</param>
public sealed record ButterflyWin(bool IsNew, string Title, (int Before, int After) Points, int Coins)
{
    /// <summary>
    /// Saves a win in a garden: points, coins for bonus words, the next level, and the life that the player gets back. All of this is stored in the same frame,
    /// so that nothing is lost if the game is closed.
    /// </summary>
    /// <param name="remainingPoints">The points for unused moves and for words that the player hasn't found.</param>
    public static ButterflyWin SaveWin(BaseGame game, int remainingPoints)
    {
        var level = Data.LevelData;
        var score = Data.ScoreData;
        var isNew = level.IsLastButterflyLevel();
        var pointsBefore = score.All_PlayerScore;
        var coins = 0;
        if (isNew)
        {
            score.All_PlayerScore = pointsBefore + score.PlayerScore + remainingPoints;
            score.PlayerScore = 0;
            coins = game.ExtraWordController?.BonusRewardCount ?? 0;
            if (coins > 0) Prize.Give(PropStatisticsData.RewardLocation.bonus_word_new, [new Prize(PrizeKind.Coins, coins)], level.CurrentAbsLevel);
            level.UnlockButterflyNewLevel();
            level.ButterFlyTotalUnLockedLevel++;
            level.ButterflyLevelFailedTimes = 0;
            CountForQuests();
            Data.PlayerData.CompleteLevelPerDay++;
        }
        // If there is no new level to play, older levels count for quests too. Otherwise the player couldn't finish the quests.
        else if (!level.HasUnwonButterflyLevel) CountForQuests();
        Data.RankData.Previouslevel++;
        Data.PlayerData.LifeCount++;
        level.butterflyModeQuitType = isNew ? QuitType.Win : QuitType.None;
        return new(isNew, ButterflyMode.CurrentOrDefault.LevelTitle, Points: (pointsBefore, score.All_PlayerScore), coins);

        void CountForQuests() =>
            AppFacade.Instance.GetEventQuestManager.AddItemNum(Const.EventQuestType.BUTTERFLY_LEVEL, level.ButterFlyTotalUnLockedLevel);
    }
}
