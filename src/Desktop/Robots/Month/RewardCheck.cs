using Quillet.Service;
using Quillet.Service.Endpoints;

namespace Quillet.Desktop.Robots;

/// <summary>How many rewards of one kind the player should have received according to the service, and how many were received.</summary>
internal sealed record RewardCount(string Name, int Expected, int Received);

/// <summary>Checks each day whether the player of <see cref="FortnightRobot"/> has received exactly the expected rewards.</summary>
internal sealed class RewardCheck
{
    /// <summary>The expected and received rewards of all days, by the name of the reward.</summary>
    private readonly OrderedDictionary<string, RewardCount> totals = [];

    // The numbers at the last check. Only what has changed since then counts for the current day.
    private readonly LastNumber date = new();
    private readonly LastNumber month = new();
    private readonly LastNumber rankingWeek = new();
    private readonly LastNumber endedTournament = new();
    private readonly LastNumber dailyGifts = new();
    private readonly LastNumber postcardBoxes = new();
    private readonly LastNumber wonLevels = new();
    private readonly LastNumber doneTasks = new();
    private readonly LastNumber claimedTasks = new();
    private readonly LastNumber doneSteps = new();
    private readonly LastNumber claimedSteps = new();

    /// <summary>The levels that the holiday event or the level race has counted.</summary>
    private readonly LastNumber countedLevels = new();

    public IEnumerable<RewardCount> Totals => totals.Values;

    private static DataManager Player => AppFacade.Instance.GetDataManager;
    private static GameService LocalService => ServiceConnection.LocalService!;
    private static DateTime UtcNow => Stage.Clock.UtcNow.UtcDateTime;
    private static int Today => DateOnly.FromDateTime(Stage.Clock.Now).DayNumber;

    /// <summary>Ignores the rewards that the player has received so far, so that only new ones are checked.</summary>
    public void SkipEarlierRewards(DayStatistics day, DateTimeOffset wakeTime)
    {
        CountNewRewards(day, wakeTime);
        // Today must still count as a new date.
        date.TakeIncrease(Today - 1);
    }

    /// <summary>Checks the rewards since the last call, and describes those that don't match. Must be called once a day.</summary>
    /// <param name="wakeTime">When the player last returned to the game after a break.</param>
    public List<string> FindErrors(DayStatistics day, DateTimeOffset wakeTime)
    {
        var errors = new List<string>();
        foreach (var reward in CountNewRewards(day, wakeTime))
        {
            var total = totals.GetValueOrDefault(reward.Name) ?? new(reward.Name, 0, 0);
            totals[reward.Name] = new(reward.Name, total.Expected + reward.Expected, total.Received + reward.Received);
            if (reward.Expected != reward.Received)
                errors.Add($"{Stage.Clock.Now:yyyy-MM-dd}: {reward.Name}: {reward.Expected} expected, {reward.Received} received");
        }
        return errors;
    }

    private List<RewardCount> CountNewRewards(DayStatistics day, DateTimeOffset wakeTime) =>
        [.. CountCalendarRewards(day, wakeTime), .. CountTournamentRewards(day), .. CountRewardsOfOtherGames(day), .. CountRewardsForLevels()];

    private IEnumerable<RewardCount> CountCalendarRewards(DayStatistics day, DateTimeOffset wakeTime)
    {
        var newDates = date.TakeIncrease(Today);
        yield return new("gift of the day", Math.Min(newDates, 1), dailyGifts.TakeIncrease(Player.PlayerData.DailySignClaimCount));
        yield return new("puzzle of the day", Math.Min(newDates, 1), day.GetRewardCount("daily_game_win"));
        yield return new("welcome after three days", newDates / 3, day.GetDialogCount("Back"));
        // If a new month begins while the player is playing, the game only offers the pack of that month after the player's next break.
        var newMonths = month.TakeChange(wakeTime.Month);
        yield return new("pack of the month", newMonths, FortnightRobot.HasMonthlyPack ? 0 : 1);
        var newWeeks = rankingWeek.TakeChange(RankingWeek.From(UtcNow).Number);
        yield return new("reward of the ranking", newWeeks, day.GetRewardCount("activity_rankreward"));
    }

    private IEnumerable<RewardCount> CountTournamentRewards(DayStatistics day)
    {
        var tournaments = TournamentPlan.Read(LocalService);
        var latest = tournaments.GetLatest(UtcNow);
        var lastEnded = latest.End < UtcNow ? latest : tournaments.GetTournament(latest.Id - 1);
        var newlyEnded = endedTournament.TakeChange(lastEnded.Id);
        yield return new("end of a tournament", newlyEnded, day.GetDialogCount("WeekRankFinish"));
        yield return new("its coins", newlyEnded, day.GetRewardCount("tournament"));
    }

    private IEnumerable<RewardCount> CountRewardsOfOtherGames(DayStatistics day)
    {
        var openWeek = AppFacade.Instance.ConfigManager.GetTileOpenConfigs()
            .Last(static week => new TimeComponent(week.OpenTime, week.EndTime, 0).IsInStartupTime(UtcNow));
        var puzzleGames = AppFacade.Instance.AdditionalGameManager;
        var hasJoinedWeek = puzzleGames.JoinedActivity && puzzleGames.EventId == openWeek.Id;
        yield return new("puzzle game of the week", 1, hasJoinedWeek ? 1 : 0);

        var postcards = Player.GoldpigData;
        var areOpen = PostcardEndpoints.GetJourneyPeriod(LocalService) is var (start, end) && start <= UtcNow && UtcNow < end;
        yield return new("postcards", areOpen ? 1 : 0, postcards.IsStart ? 1 : 0);
        var boxes = Enumerable.Range(0, postcards.UnlockedLevel).Count(level => postcards.Config.GetLevel(level)?.Gift is not null);
        yield return new("their boxes", postcardBoxes.TakeIncrease(boxes), day.GetRewardCount("vezeridoraze_box"));
    }

    /// <summary>
    /// Counts the rewards of the activity that counts won levels. That is the holiday event if there is one, otherwise the level race.
    /// </summary>
    private IEnumerable<RewardCount> CountRewardsForLevels()
    {
        var newlyWon = wonLevels.TakeIncrease(Player.LevelData.CurrentAbsUnlockLevel + Player.GoldpigData.UnlockedLevel);
        if (ActivityPlan.Read(LocalService).FindHoliday(Segments.GetMonday(UtcNow)) is var (holiday, id))
            return CountHolidayRewards(holiday, id, newlyWon);
        return Player.CurrentActivityData.Find(ActivityEnum.Level) is { } race ? CountRaceRewards(race, newlyWon) : [];
    }

    private IEnumerable<RewardCount> CountHolidayRewards(Holiday holiday, int holidayId, int newlyWon)
    {
        var quests = AppFacade.Instance.GetEventQuestManager.HolidayQuestController!;
        var progress = quests.Name == holiday.Name ? GetCountedLevels(quests) : 0;
        yield return new($"levels for {holiday.Name}", newlyWon, countedLevels.TakeIncrease(progress));

        var levelTasks = holiday.Tasks.Index().Where(static task => task.Item.QuestType == (int)Const.EventQuestType.LEVEL).ToList();
        var done = levelTasks.Count(task => task.Item.RequiredCount <= progress);
        var claimed = levelTasks.Count(task => quests.CheckTaskItemClaim(holidayId, holidayId * 100 + task.Index + 1));
        yield return new("tasks done with them", doneTasks.TakeIncrease(done), claimedTasks.TakeIncrease(claimed));
    }

    private static int GetCountedLevels(HolidayQuestController quests) =>
        quests.AvailableTasks.Where(static task => task.Condition == Const.EventQuestType.LEVEL)
            .Select(static task => task.TaskCount).DefaultIfEmpty().Max();

    private IEnumerable<RewardCount> CountRaceRewards(ActivityItemData race, int newlyWon)
    {
        var progress = race.SelfProgress;
        yield return new("levels for the race", newlyWon, countedLevels.TakeIncrease(progress.Progress));

        var done = race.gearItems.Count(step => step.TargetCount <= progress.Progress);
        var claimed = progress.GearDictionary.Values.Count(static step => step.IsClaimed);
        yield return new("steps done with them", doneSteps.TakeIncrease(done), claimedSteps.TakeIncrease(claimed));
    }

    /// <summary>Remembers a number, and returns how it has changed since the last call.</summary>
    private sealed class LastNumber
    {
        private int last;

        /// <summary>Returns by how much a count has grown. If the count is lower than before, it has restarted from 0.</summary>
        public int TakeIncrease(int count)
        {
            var increase = count < last ? count : count - last;
            last = count;
            return increase;
        }

        /// <summary>Returns 1 if the number differs from the last one, otherwise 0.</summary>
        public int TakeChange(int number)
        {
            var hasChanged = number != last;
            last = number;
            return hasChanged ? 1 : 0;
        }
    }
}
