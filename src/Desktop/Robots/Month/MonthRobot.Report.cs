using Quillet.Service;

namespace Quillet.Desktop.Robots;

// Prints results at the end of a day.
internal partial class MonthRobot
{
    /// <summary>If the player has received the reward of a tournament today, prints its coins and the player's stars.</summary>
    private void PrintTournament()
    {
        if (!day.EarnedCoins.TryGetValue("tournament", out var coins)) return;
        var kind = TournamentData.RankType.Value == WeekendRankData.SuperType ? "large" : "weekly";
        Print($"      day {day.Number}: {coins} coins for {TournamentData.Star.Value} stars in a {kind} tournament");
    }

    /// <summary>Prints the statistics at the end of a day.</summary>
    protected virtual IEnumerator<Wait> PrintDay(DayStatistics day)
    {
        if (day.Number == 1) Print(DayStatistics.GetTableHeader("day"));
        Print($"{day}");
        if (Stage.Clock.UtcNow.DayOfWeek == DayOfWeek.Monday && day.Number > 1) yield return Wait.For(PrintWeek());
        foreach (var (id, activity) in Player.CurrentActivityData.ActivityData.Activities)
        {
            if (!activity.SelfProgress.showIcon) continue;
            var steps = string.Join(", ", activity.gearItems.Select(gear => DescribeStep(gear, activity.SelfProgress)));
            Print($"      {id}: {steps}, worth {activity.gearItems.Sum(GetWorth)} in all");
        }
        if (Quests.HolidayQuestController is { SecondsLeft: > 0 } holiday)
            Print($"      {holiday.Name}: {string.Join(", ", holiday.AvailableTasks.Select(static task => $"{task.Description} {task.DisplayedProgress}"))}");
    }

    /// <summary>Prints the player's points and place in last week's ranking.</summary>
    private IEnumerator<Wait> PrintWeek()
    {
        ScoreRankDataList? ranking = null;
        while (ranking is null)
        {
            var hasAnswered = false;
            Player.RankData.RequestRanking(response =>
            {
                ranking = response;
                hasAnswered = true;
            });
            yield return Wait.For(Expect("an answer", () => hasAnswered));
        }
        var points = ranking.lastWeekgloInfoList!.Find(static row => Player.RankData.IsSelf(row!))?.score;
        Print($"      the week ended at place {ranking.lastWeekRanking} with {points} points, and brought {RankRewards.Get(ranking.lastWeekRanking)}");
    }

    private static string DescribeStep(ActivityItemGearData gear, ActivitysProgress progress) =>
        progress.GearDictionary.GetValueOrDefault(gear.gearType) is { IsClaimed: false } step ? $"{step.Progress}/{gear.TargetCount}" : "paid";

    /// <summary>
    /// Returns the value of a step's rewards in coins. A hint is worth its price. Rewards that only halve the price of hints are worth 0.
    /// </summary>
    private static int GetWorth(ActivityItemGearData step) => step.Gift.Prizes.Sum(static prize => prize.Count * GetPrice(prize.Kind));

    private static int GetPrice(PrizeKind kind)
    {
        if (kind == PrizeKind.Coins) return 1;
        if (kind == PrizeKind.NormalHints) return Const.HINT_COST;
        if (kind == PrizeKind.SpecificHints) return Const.SPECIFIC_HINT_COST;
        return kind == PrizeKind.MultiHints ? Const.MULTI_HINT_COST : 0;
    }
}
