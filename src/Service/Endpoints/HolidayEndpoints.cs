using System.ComponentModel.DataAnnotations;

namespace Quillet.Service.Endpoints;

/// <summary>Sends the schedule of the Halloween event. Each night of the event has its own levels, so that nobody plays a level twice.</summary>
internal static class HolidayEndpoints
{
    /// <summary>Identifies the Halloween event's configuration in a request. All configurations have the same address.</summary>
    public const string Version = "12001";

    private const string SourceFile = "halloween.json";
    private const int LevelsPerTurn = 5;

    public static Func<ServiceResponse> CreateHandler(GameService service) => service.Content.CacheUntilChanged(
        () => DataResponse.From(CreateSchedule(service.Content.Read<Plan>(SourceFile), service.Now.UtcDateTime.Year)), SourceFile);

    private static BAData CreateSchedule(Plan plan, int year)
    {
        var firstNight = DateTime.ParseExact($"{year}-{plan.From}", "yyyy-MM-dd", null);
        return new()
        {
            lifePrice = plan.halloweenlife,
            startLevel = plan.startLevel,
            levelGroup = [.. Enumerable.Range(0, plan.Nights * plan.Turns).Select(GetLevels)],
            baInfo = [.. Enumerable.Range(0, plan.Nights).Select(CreateNight)],
            rewards = CreateRewards(plan),
        };

        BAInfo CreateNight(int night) => new()
        {
            time = $"{firstNight.AddDays(night):yyyy-MM-dd}", levelGropuIndex = [.. Enumerable.Range(night * plan.Turns, plan.Turns)],
        };
    }

    /// <summary>Returns the levels of a turn, a part of a night in the Halloween event.</summary>
    /// <param name="turn">The number of the turn, counted from 0 over all nights.</param>
    private static int[] GetLevels(int turn) => [.. Enumerable.Range(turn * LevelsPerTurn, LevelsPerTurn)];

    /// <summary>Returns the contents of all gift boxes, by the keys that <see cref="BAData.rewards"/> describes.</summary>
    private static Dictionary<string, List<string>> CreateRewards(Plan plan)
    {
        var rewards = new Dictionary<string, List<string>>();
        for (var turn = 1; turn <= plan.Turns; turn++)
            for (var box = 1; box <= plan.Boxes.Length; box++)
                rewards.Add($"{turn}00{box}", plan.Boxes[box - 1]);
        return rewards;
    }

    /// <summary>The settings in "halloween.json". The parameters are named like the keys in that file.</summary>
    /// <param name="From">Month and day of the first night.</param>
    /// <param name="Turns">The number of turns in a night. A turn is a group of levels.</param>
    /// <param name="Boxes">The contents of each gift box: first for most players, then for players who have spent coins that day.</param>
    private sealed record Plan(
        [property: Day] string From, [property: Range(1, 31)] int Nights, [property: Range(1, 10)] int Turns,
        [property: Range(1, 1_000_000)] int startLevel, [property: Range(0, 1_000_000)] int halloweenlife, [property: Required] List<string>[] Boxes);
}
