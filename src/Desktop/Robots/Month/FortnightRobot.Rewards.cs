using Quillet.Service;
using Quillet.Service.Endpoints;

namespace Quillet.Desktop.Robots;

// Checks each day whether the player has received exactly the expected rewards.
internal sealed partial class FortnightRobot
{
    /// <summary>How many rewards of one kind the player should have received according to the service, and how many were received.</summary>
    private sealed record RewardCount(string Name, int Expected, int Received);

    /// <summary>The expected and received rewards of all days, by the name of the reward.</summary>
    private readonly OrderedDictionary<string, (int Expected, int Received)> totals = [];

    /// <summary>The count that was last passed to <see cref="TakeIncrease"/> under each name.</summary>
    private readonly Dictionary<string, int> lastCounts = [];

    private static GameService LocalService => ServiceConnection.LocalService!;
    private static DateTime UtcNow => Stage.Clock.UtcNow.UtcDateTime;

    /// <summary>Ignores the rewards that the player has received so far, so that only new ones are checked.</summary>
    private void SkipEarlierRewards()
    {
        CountNewRewards();
        // Today must still count as a new date.
        lastCounts["dates"]--;
    }

    private void CheckRewards()
    {
        foreach (var reward in CountNewRewards())
        {
            var total = totals.GetValueOrDefault(reward.Name);
            totals[reward.Name] = (total.Expected + reward.Expected, total.Received + reward.Received);
            if (reward.Expected != reward.Received)
                Fail($"{Stage.Clock.Now:yyyy-MM-dd}: {reward.Name}: {reward.Expected} expected, {reward.Received} received");
        }
    }

    /// <summary>Counts the rewards since the last call. Must be called once a day.</summary>
    private List<RewardCount> CountNewRewards() =>
        [.. CountCalendarRewards(), .. CountTournamentRewards(), .. CountRewardsOfOtherGames(), .. CountRewardsForLevels()];

    private IEnumerable<RewardCount> CountCalendarRewards()
    {
        var newDates = TakeIncrease("dates", DateOnly.FromDateTime(Stage.Clock.Now).DayNumber);
        yield return new("gift of the day", Math.Min(newDates, 1), TakeIncrease("gifts", Player.PlayerData.DailySignClaimCount));
        yield return new("puzzle of the day", Math.Min(newDates, 1), CountRewards("daily_game_win"));
        yield return new("welcome after three days", newDates / 3, day.DialogCounts.GetValueOrDefault("Back"));
        // If a new month begins while the player is playing, the game only offers the pack of that month after the player's next break.
        var isNewMonth = TakeChange("months", wakeTime.Month);
        yield return new("pack of the month", isNewMonth ? 1 : 0, HasMonthlyPack ? 0 : 1);
        var isNewWeek = TakeChange("weeks", RankingWeek.From(UtcNow).Number);
        yield return new("reward of the ranking", isNewWeek ? 1 : 0, CountRewards("activity_rankreward"));
    }

    private IEnumerable<RewardCount> CountTournamentRewards()
    {
        var tournaments = TournamentPlan.Read(LocalService);
        var latest = tournaments.GetLatest(UtcNow);
        var lastEnded = latest.End < UtcNow ? latest : tournaments.GetTournament(latest.Id - 1);
        var endedTournaments = TakeChange("tournaments", lastEnded.Id) ? 1 : 0;
        yield return new("end of a tournament", endedTournaments, day.DialogCounts.GetValueOrDefault("WeekRankFinish"));
        yield return new("its coins", endedTournaments, CountRewards("tournament"));
    }

    private IEnumerable<RewardCount> CountRewardsOfOtherGames()
    {
        var openWeek = AppFacade.Instance.ConfigManager.GetTileOpenConfigs()
            .Last(static week => new TimeComponent(week.OpenTime, week.EndTime, 0).IsInStartupTime(UtcNow));
        var hasJoinedWeek = PuzzleGames.JoinedActivity && PuzzleGames.EventId == openWeek.Id;
        yield return new("puzzle game of the week", 1, hasJoinedWeek ? 1 : 0);

        var postcards = Player.GoldpigData;
        var areOpen = PostcardEndpoints.GetJourneyPeriod(LocalService) is var (start, end) && start <= UtcNow && UtcNow < end;
        yield return new("postcards", areOpen ? 1 : 0, postcards.IsStart ? 1 : 0);
        var boxes = Enumerable.Range(0, postcards.UnlockedLevel).Count(level => postcards.Config.GetLevel(level)?.Gift is not null);
        yield return new("their boxes", TakeIncrease("boxes", boxes), CountRewards("vezeridoraze_box"));
    }

    /// <summary>
    /// Counts the rewards of the activity that counts won levels. That is the holiday event if there is one, otherwise the level race.
    /// </summary>
    private IEnumerable<RewardCount> CountRewardsForLevels()
    {
        var wonLevels = TakeIncrease("levels", Player.LevelData.CurrentAbsUnlockLevel + Player.GoldpigData.UnlockedLevel);
        if (ActivityPlan.Read(LocalService).FindHoliday(Segments.GetMonday(UtcNow)) is var (holiday, id))
            return CountHolidayRewards(holiday, id, wonLevels);
        return Player.CurrentActivityData.Find(ActivityEnum.Level) is { } race ? CountRaceRewards(race, wonLevels) : [];
    }

    private IEnumerable<RewardCount> CountHolidayRewards(Holiday holiday, int holidayId, int wonLevels)
    {
        var quests = Quests.HolidayQuestController!;
        var countedLevels = quests.Name == holiday.Name ? GetCountedLevels(quests) : 0;
        yield return new($"levels for {holiday.Name}", wonLevels, TakeIncrease("counted", countedLevels));

        var levelTasks = holiday.Tasks.Index().Where(static task => task.Item.QuestType == (int)Const.EventQuestType.LEVEL).ToList();
        var doneTasks = levelTasks.Count(task => task.Item.RequiredCount <= countedLevels);
        var claimedTasks = levelTasks.Count(task => quests.CheckTaskItemClaim(holidayId, holidayId * 100 + task.Index + 1));
        yield return new("tasks done with them", TakeIncrease("tasks", doneTasks), TakeIncrease("claims", claimedTasks));
    }

    private static int GetCountedLevels(HolidayQuestController quests) =>
        quests.AvailableTasks.Where(static task => task.Condition == Const.EventQuestType.LEVEL)
            .Select(static task => task.TaskCount).DefaultIfEmpty().Max();

    private IEnumerable<RewardCount> CountRaceRewards(ActivityItemData race, int wonLevels)
    {
        var progress = race.SelfProgress;
        yield return new("levels for the race", wonLevels, TakeIncrease("counted", progress.Progress));

        var doneSteps = race.gearItems.Count(step => step.TargetCount <= progress.Progress);
        var claimedSteps = progress.GearDictionary.Values.Count(static step => step.IsClaimed);
        yield return new("steps done with them", TakeIncrease("steps", doneSteps), TakeIncrease("rewards", claimedSteps));
    }

    /// <summary>Returns how many rewards the player received from a source today.</summary>
    private int CountRewards(string source) => day.RewardCounts.GetValueOrDefault(source);

    /// <summary>Stores a number under a name, and returns whether it differs from the last one that was stored.</summary>
    private bool TakeChange(string name, int number) => TakeIncrease(name, number) != 0;

    /// <summary>
    /// Stores a count under a name, and returns by how much it has grown since the last call. If the count is lower than before, it has restarted
    /// from 0.
    /// </summary>
    private int TakeIncrease(string name, int count)
    {
        var lastCount = lastCounts.GetValueOrDefault(name);
        lastCounts[name] = count;
        return count < lastCount ? count : count - lastCount;
    }
}
