namespace Quillet.Desktop.Robots;

// The rooms, and how a player comes to each.
internal sealed partial class CrawlRobot
{
    private const int Level = 60;

    /// <param name="IsShort">Whether tests go there too.</param>
    private sealed record Room(string Name, Func<CrawlRobot, IEnumerator<Wait>> Enter, bool IsShort = false);

    private static Room[] All { get; } =
    [
        new("road", static robot => robot.Open(Level), IsShort: true),
        new("map", static robot => robot.ToMap(), IsShort: true),
        Played("garden", "b2-4"),
        Played("night", "h2-4"),
        Played("postcard", "p1-4"),
        .. Game.SideGames.SideGame.Shipped.Select(static game => Played(game.Name, $"{game.Name}-12")),
    ];

    private static Room Played(string name, string level) => new(name, _ => OpenLevel(level));

    private static IEnumerator<Wait> OpenLevel(string level)
    {
        TestLevel.Open(level);
        yield return Wait.Seconds(3);
    }
}
