using System.ComponentModel.DataAnnotations;

namespace Quillet.Service.Endpoints;

/// <summary>Sends the schedule of the Halloween nights. Each night has its own levels, so that nobody plays a level twice.</summary>
internal static class HolidayEndpoints
{
    /// <summary>Identifies this configuration, because all configurations have the same address.</summary>
    public const string Version = "12001";

    private const string SourceFile = "halloween.json";
    private const int LevelsPerTurn = 5;

    public static Func<ServiceResponse> CreateHandler(GameService service) => service.CacheUntilChanged(() =>
    {
        var plan = service.Read<Plan>(SourceFile);
        var firstNight = DateTime.ParseExact($"{service.Now.UtcDateTime.Year}-{plan.From}", "yyyy-MM-dd", null);
        return DataResponse.From(new BAData
        {
            halloweenlife = plan.halloweenlife,
            startLevel = plan.startLevel,
            levelGroup = [.. Enumerable.Range(0, plan.Nights * plan.Turns)
                .Select(static group => Enumerable.Range(group * LevelsPerTurn, LevelsPerTurn).ToArray())],
            baInfo = [.. Enumerable.Range(0, plan.Nights).Select(night => new BAInfo
            {
                time = $"{firstNight.AddDays(night):yyyy-MM-dd}", levelGropuIndex = [.. Enumerable.Range(night * plan.Turns, plan.Turns)],
            })],
            rewards = Enumerable.Range(1, plan.Turns).SelectMany(turn => plan.Boxes.Select((box, i) => (Key: $"{turn}00{i + 1}", Box: box)))
                .ToDictionary(static reward => reward.Key, static reward => reward.Box),
        });
    }, SourceFile);

    /// <summary>The names of the parameters are keys in the file.</summary>
    /// <param name="From">Month and day of the first night.</param>
    /// <param name="Turns">The number of turns in a night.</param>
    /// <param name="Boxes">The contents of each gift box in a turn, followed by its contents for players who have spent coins that day.</param>
    private sealed record Plan(
        [property: Day] string From, [property: Range(1, 31)] int Nights, [property: Range(1, 10)] int Turns,
        [property: Range(1, 1_000_000)] int startLevel, [property: Range(0, 1_000_000)] int halloweenlife, [property: Required] List<string>[] Boxes);
}
