using System.ComponentModel.DataAnnotations;

namespace Quillet.Service.Endpoints;

/// <summary>The nights of Halloween. Each has levels of its own, so that nobody plays one twice.</summary>
internal static class HolidayEndpoints
{
    /// <summary>Other configurations are asked for at the same address, with other numbers.</summary>
    public const string Version = "12001";

    private const string Source = "halloween.json";
    private const int InTurn = 5;

    /// <summary>What answers who asks with that number.</summary>
    public static Func<ServiceResponse> CreateHandler(GameService service) => service.CacheUntilChanged(() =>
    {
        var plan = service.Read<Plan>(Source);
        var (nights, turns) = (plan.Nights, plan.Turns);
        var first = DateTime.ParseExact($"{service.Now.UtcDateTime.Year}-{plan.From}", "yyyy-MM-dd", null);
        return DataResponse.From(new BAData
        {
            halloweenlife = plan.halloweenlife,
            startLevel = plan.startLevel,
            levelGroup = [.. Enumerable.Range(0, nights * turns).Select(static group => Enumerable.Range(group * InTurn, InTurn).ToArray())],
            baInfo = [.. Enumerable.Range(0, nights).Select(night => new BAInfo
            {
                time = $"{first.AddDays(night):yyyy-MM-dd}", levelGropuIndex = [.. Enumerable.Range(night * turns, turns)],
            })],
            rewards = Enumerable.Range(1, turns).SelectMany(turn => plan.Boxes.Select((box, i) => (Key: $"{turn}00{i + 1}", Box: box)))
                .ToDictionary(static box => box.Key, static box => box.Box),
        });
    }, Source);

    private sealed record Plan(
        [property: Day] string From, [property: Range(1, 31)] int Nights, [property: Range(1, 10)] int Turns,
        [property: Range(1, 1_000_000)] int startLevel, [property: Range(0, 1_000_000)] int halloweenlife, [property: Required] List<string>[] Boxes);
}
