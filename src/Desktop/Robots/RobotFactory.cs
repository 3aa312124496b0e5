namespace Quillet.Desktop.Robots;

/// <summary>Creates the robot that the option <c>--robot</c> names. An argument can follow after a colon: "solve:12" wins twelve levels.</summary>
internal static class RobotFactory
{
    private static readonly Dictionary<string, Entry> Entries = new()
    {
        ["3d"] = new(static levels => new BowlRobot(levels), IsCount),
        ["activities"] = new(static () => new ActivitiesRobot()),
        ["ads"] = new(static () => new AdsRobot()),
        ["blocks"] = new(static levels => new BlocksRobot(levels), IsCount),
        ["butterfly"] = new(static levels => new ButterflyRobot(levels), IsCount),
        ["buy"] = new(static () => new BuyRobot()),
        ["calendar"] = new(static days => new CalendarRobot(days), IsCount),
        ["cloud"] = new(static part => new CloudRobot(part), CloudRobot.HasPart),
        ["crawl"] = new(static rooms => new CrawlRobot(rooms), CrawlRobot.HasRooms),
        ["daily"] = new(static () => new DailyRobot()),
        ["dialogs"] = new(static () => new DialogsRobot()),
        ["endless"] = new(static rounds => new EndlessRobot(rounds), IsCount),
        ["flip"] = new(static levels => new FlipRobot(levels), IsCount),
        ["fortnight"] = new(static () => new FortnightRobot()),
        ["friends"] = new(static () => new FriendsRobot()),
        ["gifts"] = new(static days => new GiftsRobot(days), IsCount),
        ["halloween"] = new(static levels => new HalloweenRobot(levels), IsCount),
        ["hints"] = new(static () => new HintsRobot()),
        ["idle"] = new(static seconds => new IdleRobot(seconds), IsDuration),
        ["inbox"] = new(static () => new InboxRobot()),
        ["jar"] = new(static () => new JarRobot()),
        ["journey"] = new(static wins => new JourneyRobot(wins), static argument => argument == JourneyRobot.GiftsOnly || IsCount(argument)),
        ["landscapes"] = new(static () => new LandscapesRobot()),
        ["lists"] = new(static () => new ListsRobot()),
        ["mail"] = new(static () => new MailRobot()),
        ["majiang"] = new(static levels => new PairsRobot(levels), IsCount),
        ["map"] = new(static level => new MapRobot(level), IsCount),
        ["meet"] = new(static friendCode => new MeetRobot(friendCode), static argument => argument.All(char.IsAsciiLetterOrDigit)),
        ["month"] = new(static days => new MonthRobot(days), static argument => MonthRobot.OtherGames.Contains(argument) || IsCount(argument)),
        ["new-player"] = new(static minutes => new NewPlayerRobot(minutes), IsDuration),
        ["offers"] = new(static () => new OffersRobot()),
        ["online"] = new(static () => new OnlineRobot()),
        ["pages"] = new(static () => new PagesRobot()),
        ["postcards"] = new(static levels => new PostcardsRobot(levels), static argument => argument == PostcardsRobot.LandsOnly || IsCount(argument)),
        ["poster"] = new(static () => new PosterRobot()),
        ["quests"] = new(static () => new QuestsRobot()),
        ["random"] = new(static seconds => new RandomRobot(seconds), IsDuration),
        ["ranking"] = new(static () => new RankingRobot()),
        ["rival"] = new(static levels => new RivalRobot(levels), IsCount),
        ["shop"] = new(static () => new ShopRobot()),
        ["solve"] = new(static levels => new SolveRobot(levels), IsCount),
        ["start"] = new(static () => new StartRobot()),
        ["tiles"] = new(static levels => new TilesRobot(levels), IsCount),
        ["title"] = new(static () => new TitleRobot()),
        ["tools"] = new(static () => new ToolsRobot()),
        ["tournament"] = new(static () => new TournamentRobot()),
        ["visit"] = new(static levels => new VisitRobot(levels), IsCount),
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

    /// <summary>
    /// Whether the argument is a number of levels, days or rounds, or the number of a level. It must be a whole number that isn't negative.
    /// </summary>
    private static bool IsCount(string argument) => int.TryParse(argument, out var count) && count >= 0;

    private static bool IsDuration(string argument) => float.TryParse(argument, out var duration) && duration is >= 0 and < 1e6f;

    /// <param name="Create">Creates the robot. Called with the argument, or with an empty string if there is none.</param>
    private sealed record Entry(Func<string, Robot> Create, Func<string, bool> AcceptsArgument)
    {
        /// <summary>Creates an entry for a robot that doesn't accept an argument.</summary>
        public Entry(Func<Robot> create) : this(_ => create(), static _ => false) { }
    }
}
