using System.Globalization;

namespace Quillet.Desktop.Robots;

/// <summary>Creates the robot that the option <c>--robot</c> names. An argument can follow after a colon: "solve:12" wins twelve levels.</summary>
internal static class RobotFactory
{
    /// <summary>
    /// The robots by their names on the command line. A robot that plays one of the puzzle games has the name of that game in the code, such as
    /// "majiang" for the pairs game.
    /// </summary>
    private static readonly Dictionary<string, Entry> Entries = new()
    {
        ["3d"] = WithCount(static levels => new BowlRobot(levels ?? 3)),
        ["activities"] = new(static () => new ActivitiesRobot()),
        ["ads"] = new(static () => new AdsRobot()),
        ["blocks"] = WithCount(static levels => new BlocksRobot(levels ?? 3)),
        ["butterfly"] = WithCount(static levels => new ButterflyRobot(levels ?? 3)),
        ["buy"] = new(static () => new BuyRobot()),
        ["calendar"] = WithCount(static days => new CalendarRobot(days ?? 365)),
        ["cloud"] = new(static part => part == "" ? new CloudRobot() : new CloudChoiceRobot(part), CloudChoiceRobot.HasPart),
        ["crawl"] = new(static screens => new CrawlRobot(screens), CrawlRobot.HasScreens),
        ["daily"] = new(static () => new DailyRobot()),
        ["dialogs"] = new(static dialogs => new DialogsRobot(dialogs), DialogsRobot.HasDialogs),
        ["endless"] = WithCount(static rounds => new EndlessRobot(rounds ?? 20)),
        ["flip"] = WithCount(static levels => new FlipRobot(levels ?? 3)),
        ["fortnight"] = new(static () => new FortnightRobot()),
        ["friends"] = new(static () => new FriendsRobot()),
        ["gifts"] = WithCount(static days => new GiftsRobot(days ?? 7)),
        ["halloween"] = WithCount(static levels => new HalloweenRobot(levels ?? 3)),
        ["hints"] = new(static () => new HintsRobot()),
        ["idle"] = WithDuration(static seconds => new IdleRobot(seconds ?? 1)),
        ["inbox"] = new(static () => new InboxRobot()),
        ["jar"] = new(static () => new JarRobot()),
        ["journey"] = new(static wins => new JourneyRobot(wins), IsCountOr(JourneyRobot.GiftsOnly)),
        ["landscapes"] = new(static () => new LandscapesRobot()),
        ["lists"] = new(static () => new ListsRobot()),
        ["mail"] = new(static () => new MailRobot()),
        ["majiang"] = WithCount(static levels => new PairsRobot(levels ?? 3)),
        ["map"] = WithCount(static level => new MapRobot(level)),
        ["meet"] = new(static friendCode => new MeetRobot(friendCode), static argument => argument.All(char.IsAsciiLetterOrDigit)),
        ["month"] = new(static days => new MonthRobot(days), IsCountOr(OtherGames.All)),
        // With a number of minutes, the robot plays like a new player. Otherwise, it shows all tutorials.
        ["new-player"] = WithDuration(static minutes => minutes > 0 ? new NewPlayerRobot(minutes.Value) : new TutorialsRobot()),
        ["offers"] = new(static () => new OffersRobot()),
        ["online"] = new(static () => new OnlineRobot()),
        ["pages"] = new(static () => new PagesRobot()),
        ["postcards"] = new(static levels => new PostcardsRobot(levels), IsCountOr(PostcardsRobot.LandsOnly)),
        ["poster"] = new(static () => new PosterRobot()),
        ["quests"] = new(static () => new QuestsRobot()),
        ["random"] = WithDuration(static seconds => new RandomRobot(seconds ?? 60)),
        ["ranking"] = new(static () => new RankingRobot()),
        ["rival"] = WithCount(static levels => new RivalRobot(levels ?? 5)),
        ["shop"] = new(static () => new ShopRobot()),
        ["solve"] = WithCount(static levels => new SolveRobot(levels ?? 1)),
        ["start"] = new(static () => new StartRobot()),
        ["tiles"] = WithCount(static levels => new TilesRobot(levels ?? 3)),
        ["title"] = new(static () => new TitleRobot()),
        ["tools"] = new(static () => new ToolsRobot()),
        ["tournament"] = new(static () => new TournamentRobot()),
        ["visit"] = WithCount(static levels => new VisitRobot(levels ?? 8)),
        ["win"] = new(static () => new WinRobot()),
        ["year"] = new(static days => new YearRobot(days), IsCount),
    };

    public static IEnumerable<string> Names => Entries.Keys;

    /// <summary>Whether a robot with this name exists, and accepts the argument that follows the name.</summary>
    public static bool CanCreate(string nameAndArgument)
    {
        var (name, argument) = Split(nameAndArgument);
        return Entries.TryGetValue(name, out var entry) && (argument is null || entry.AcceptsArgument(argument));
    }

    public static Robot Create(string nameAndArgument)
    {
        var (name, argument) = Split(nameAndArgument);
        return Entries[name].Create(argument ?? "");
    }

    private static (string Name, string? Argument) Split(string nameAndArgument)
    {
        var parts = nameAndArgument.Split(':', 2);
        return (parts[0], parts.ElementAtOrDefault(1));
    }

    /// <param name="create">Creates the robot. Called with the number of levels, days or rounds, or with null if there is no argument.</param>
    private static Entry WithCount(Func<int?, Robot> create) =>
        new(argument => create(argument == "" ? null : int.Parse(argument, CultureInfo.InvariantCulture)), IsCount);

    /// <param name="create">Creates the robot. Called with the duration, or with null if there is no argument.</param>
    private static Entry WithDuration(Func<float?, Robot> create) =>
        new(argument => create(argument == "" ? null : float.Parse(argument, CultureInfo.InvariantCulture)), IsDuration);

    private static bool IsCount(string argument) => int.TryParse(argument, CultureInfo.InvariantCulture, out var count) && count >= 0;

    private static Func<string, bool> IsCountOr(params string[] words) => argument => IsCount(argument) || words.Contains(argument);

    private static bool IsDuration(string argument) =>
        float.TryParse(argument, CultureInfo.InvariantCulture, out var duration) && duration is >= 0 and < 1e6f;

    /// <param name="Create">Creates the robot. Called with the argument, or with an empty string if there is none.</param>
    /// <param name="AcceptsArgument">Whether the argument is valid. Called before the stage is open, so it can't use pictures or the player's data.</param>
    private sealed record Entry(Func<string, Robot> Create, Func<string, bool> AcceptsArgument)
    {
        /// <summary>Creates an entry for a robot that doesn't accept an argument.</summary>
        public Entry(Func<Robot> create) : this(_ => create(), static _ => false) { }
    }
}
