using Quillet.Service;
using Quillet.Service.Endpoints;

namespace Quillet.Desktop.Robots;

// Checks each day whether the player has received exactly the expected rewards.
internal sealed partial class FortnightRobot
{
    /// <summary>The expected and received rewards of all days, by the name of the reward.</summary>
    private readonly OrderedDictionary<string, (int Expected, int Received)> totals = [];

    /// <summary>The count that was last passed to <see cref="RecordIncrease"/> under each name.</summary>
    private readonly Dictionary<string, int> lastCounts = [];

    private static GameService LocalService => ServiceConnection.LocalService!;
    private static DateTime UtcNow => Stage.Clock.UtcNow.UtcDateTime;

    private void CheckRewards()
    {
        foreach (var (reward, expected, received) in RecordRewards())
        {
            var total = totals.GetValueOrDefault(reward);
            totals[reward] = (total.Expected + expected, total.Received + received);
            if (expected != received) Fail($"{Stage.Clock.Now:yyyy-MM-dd}: {reward}: {expected} expected, {received} received");
        }
    }

    /// <summary>
    /// Returns today's rewards: how many the player should have received according to the service, and how many were received. Must be called once a
    /// day, because it counts what is new since the last call.
    /// </summary>
    private List<(string Reward, int Expected, int Received)> RecordRewards() =>
        [.. GetCalendarRewards(), .. GetTournamentRewards(), .. GetRewardsOfOtherGames(), .. GetRewardsForLevels()];

    private IEnumerable<(string Reward, int Expected, int Received)> GetCalendarRewards()
    {
        var days = RecordIncrease("dates", DateOnly.FromDateTime(Stage.Clock.Now).DayNumber);
        yield return ("gift of the day", Math.Min(days, 1), RecordIncrease("gifts", Player.PlayerData.DailySignClaimCount));
        yield return ("puzzle of the day", Math.Min(days, 1), CountRewards("daily_game_win"));
        yield return ("welcome after three days", days / 3, day.DialogCounts.GetValueOrDefault("Back"));
        // If a new month begins while the player is playing, the game only offers the pack of that month after the player's next break.
        yield return ("pack of the month", RecordChange("months", wakeTime.Month), HasMonthlyPack ? 0 : 1);
        yield return ("reward of the ranking", RecordChange("weeks", RankingWeek.From(UtcNow).Number), CountRewards("activity_rankreward"));
    }

    private IEnumerable<(string Reward, int Expected, int Received)> GetTournamentRewards()
    {
        var tournaments = TournamentPlan.Read(LocalService);
        var latest = tournaments.GetLatest(UtcNow);
        var lastEnded = latest.End < UtcNow ? latest : tournaments.GetTournament(latest.Id - 1);
        var hasEnded = RecordChange("tournaments", lastEnded.Id);
        yield return ("end of a tournament", hasEnded, day.DialogCounts.GetValueOrDefault("WeekRankFinish"));
        yield return ("its coins", hasEnded, CountRewards("tournament"));
    }

    private IEnumerable<(string Reward, int Expected, int Received)> GetRewardsOfOtherGames()
    {
        var openWeek = AppFacade.Instance.ConfigManager.GetTileOpenConfigs()
            .Last(static week => new TimeComponent(week.OpenTime, week.EndTime, 0).IsInStartupTime(UtcNow));
        var hub = AppFacade.Instance.AdditionalGameManager;
        yield return ("puzzle game of the week", 1, hub.JoinedActivity && hub.EventId == openWeek.Id ? 1 : 0);

        var postcards = Player.GoldpigData;
        var areOpen = PostcardEndpoints.GetJourneyPeriod(LocalService) is var (start, end) && start <= UtcNow && UtcNow < end;
        yield return ("postcards", areOpen ? 1 : 0, postcards.IsStart ? 1 : 0);
        var boxes = Enumerable.Range(0, postcards.UnlockedLevel).Count(level => postcards.Config.GetLevel(level)?.Gift is not null);
        yield return ("their boxes", RecordIncrease("boxes", boxes), CountRewards("vezeridoraze_box"));
    }

    /// <summary>
    /// Returns the rewards of the activity that counts won levels. That is the holiday event if there is one, otherwise the level race.
    /// </summary>
    private IEnumerable<(string Reward, int Expected, int Received)> GetRewardsForLevels()
    {
        var wonLevels = RecordIncrease("levels", Player.LevelData.CurrentAbsUnlockLevel + Player.GoldpigData.UnlockedLevel);
        if (ActivityPlan.Read(LocalService).FindHoliday(Segments.GetMonday(UtcNow)) is var (holiday, id))
        {
            var quests = Quests.HolidayQuestController!;
            var tasks = holiday.Tasks.Index().Where(static task => task.Item.QuestType == (int)Const.EventQuestType.LEVEL).ToList();
            var counted = quests.Name == holiday.Name ? GetCountedLevels(quests) : 0;
            yield return ($"levels for {holiday.Name}", wonLevels, RecordIncrease("counted", counted));
            yield return ("tasks done with them",
                RecordIncrease("tasks", tasks.Count(task => task.Item.RequiredCount <= counted)),
                RecordIncrease("claims", tasks.Count(task => quests.CheckTaskItemClaim(id, id * 100 + task.Index + 1))));
        }
        else if (Player.CurrentActivityData.Find(ActivityEnum.Level) is { SelfProgress: var progress } race)
        {
            yield return ("levels for the race", wonLevels, RecordIncrease("counted", progress.Progress));
            yield return ("steps done with them",
                RecordIncrease("steps", race.gearItems.Count(step => step.TargetCount <= progress.Progress)),
                RecordIncrease("rewards", progress.GearDictionary.Values.Count(static step => step.IsClaimed)));
        }
    }

    private static int GetCountedLevels(HolidayQuestController quests) =>
        quests.AvailableTasks.Where(static task => task.Condition == Const.EventQuestType.LEVEL).Select(static task => task.TaskCount).DefaultIfEmpty().Max();

    /// <summary>Returns how many rewards the player received from a source today.</summary>
    private int CountRewards(string source) => day.RewardCounts.GetValueOrDefault(source);

    /// <summary>Stores a number under a name. Returns 1 if the number differs from the last one that was stored, otherwise 0.</summary>
    private int RecordChange(string name, int number) => RecordIncrease(name, number) == 0 ? 0 : 1;

    /// <summary>
    /// Stores a count under a name, and returns by how much it has grown since the last call. If the count is lower than before, it has restarted
    /// from 0.
    /// </summary>
    private int RecordIncrease(string name, int count)
    {
        var lastCount = lastCounts.GetValueOrDefault(name);
        lastCounts[name] = count;
        return count < lastCount ? count : count - lastCount;
    }
}
