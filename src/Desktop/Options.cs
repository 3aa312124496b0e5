using System.Globalization;

namespace Quillet.Desktop;

/// <summary>What can be asked for on the command line.</summary>
internal sealed class Options
{
    private const string NextLine = "\n                  ";

    public static string Help => $"""
        Quillet, a word game.

          --data DIR      where the player's data lies
          --size WxH      size of the window, such as 720x1280
          --speed N       how much faster than the clock the game runs
          --seed N        the same seed gives the same chances
          --now DATE      starts as if it were this day, such as 2026-12-24 or 2026-12-24T18:30
          --shots DIR     where pictures go
          --service URL   plays with others, at a service that ./serve has started; "off" plays as if there were no network
          --robot NAME    lets a robot play:
                          {List(Robots.Robot.Names.Order(StringComparer.Ordinal))};
                          idle:9 and random:9 stop after so many seconds, solve:9 after so many levels, new-player:9 after so many minutes
          --show NAME     shows an example, or 'all' of them.
                          {string.Join(NextLine, Examples.Groups.Select(static group => $"{group.Name}:{NextLine}  {List(group.Examples.Keys, "  ")}"))}
          --help          this list{(IsDeveloperBuild ? ForThem : "")}
        """;

    public string DataFolder { get; private set; } = Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "Quillet");
    public Vec2? Size { get; private set; }
    public float Speed { get; private set; } = 1;
    public int? Seed { get; private set; }
    public DateTimeOffset? Now { get; private set; }
    public string? ScreenshotFolder { get; private set; }
    public string? ServiceUrl { get; private set; }
    public string? RobotName { get; private set; }
    public string? ExampleName { get; private set; }
    /// <summary>A number or a file.</summary>
    public string? Level { get; private set; }
    /// <summary>How many there are to be of which prop.</summary>
    public IReadOnlyDictionary<int, int>? Props { get; private set; }
    /// <summary>Through which a new player seems to have come.</summary>
    public string? Campaign { get; private set; }
    public bool WantsHelp { get; private set; }

    /// <summary>Reads the arguments; says what is wrong with them in one line.</summary>
    public static bool TryRead(string[] args, out Options options, out string fault)
    {
        options = new Options();
        for (var i = 0; i < args.Length; i++)
        {
            var name = args[i];
            if (name is "--help" or "-h")
            {
                options.WantsHelp = true;
                continue;
            }
            if (!Takes(name))
            {
                fault = IsForDevelopers(name)
                    ? $"{name} is for developers, and only their build knows it: ./play --debug {name} ..."
                    : $"There is no option '{name}'. --help lists them.";
                return false;
            }
            if (i + 1 == args.Length)
            {
                fault = $"{name} needs a value.";
                return false;
            }
            if (options.Set(name, args[++i])) continue;
            fault = $"{name} can't be '{args[i]}'.";
            return false;
        }
        if (options is { RobotName: not null, Speed: > Robots.Robot.MaxSpeed })
        {
            fault = $"--speed can't be more than {Robots.Robot.MaxSpeed} where a robot plays.";
            return false;
        }
        fault = "";
        return true;
    }

    private static string ForThem => $"""

          --level N|FILE  opens that level, or one of another puzzle: b2-4, h2-4, p2-4, d45 for a day of the year,
                          {string.Join(", ", Game.SideGames.SideGame.Shipped.Select(static game => game.Name + "-3"))}
          --campaign NAME a new player seems to have come through it: highiap, superhighiap, lowcampaign
          --props N       gives so many of each prop of those games, or exact numbers: 19001:0,19003:5 (19001 are hearts)
        """;

    public static bool IsDeveloperBuild => !Game.PlatformUtil.GetAppIsRelease(true);

    private static bool Takes(string name) =>
        name is "--data" or "--size" or "--speed" or "--seed" or "--now" or "--shots" or "--service" or "--robot" or "--show"
        || (IsForDevelopers(name) && IsDeveloperBuild);

    private static bool IsForDevelopers(string name) => name is "--level" or "--props" or "--campaign";

    private bool Set(string name, string value)
    {
        switch (name)
        {
            case "--data":
                return TryFolder(value, out var data) && (DataFolder = data) is not null;
            case "--size":
                return TrySize(value);
            case "--speed":
                return float.TryParse(value, NumberStyles.Float, null, out var speed) && (Speed = speed) is > 0 and <= 1000;
            case "--seed":
                return int.TryParse(value, out var seed) && (Seed = seed) is not null;
            case "--now":
                return DateTimeOffset.TryParse(value, null, DateTimeStyles.AssumeLocal, out var now) && (Now = now) is { Year: >= 1970 and < 9999 };
            case "--shots":
                return TryFolder(value, out var shots) && TryMake(ScreenshotFolder = shots);
            case "--service":
                ServiceUrl = value.TrimEnd('/');
                return value == "off" || (Uri.TryCreate(value, UriKind.Absolute, out var address) && address.Scheme is "http" or "https");
            case "--robot":
                RobotName = value;
                return Robots.Robot.CanCreate(value);
            case "--level":
                Level = value;
                return File.Exists(value) || (int.TryParse(value, out var level) && level > 0) || Game.Puzzle.FindByLevelName(value) is not null;
            case "--campaign":
                return (Campaign = value) != "";
            case "--props":
                return (Props = Game.TestProps.Parse(value)) is not null;
            default:
                ExampleName = value;
                return value == "all" || Examples.All.ContainsKey(value);
        }
    }

    private static string List(IEnumerable<string> names, string indent = "") =>
        string.Join($",{NextLine}{indent}", names.Chunk(7).Select(static row => string.Join(", ", row)));

    private static bool TryFolder(string value, out string path)
    {
        path = value == "" ? "" : Path.GetFullPath(value);
        return path != "" && !File.Exists(path);
    }

    private static bool TryMake(string folder)
    {
        try { return Directory.CreateDirectory(folder).Exists; }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { return false; }
    }

    private bool TrySize(string value)
    {
        var sides = value.Split('x');
        if (sides.Length != 2 || !int.TryParse(sides[0], out var width) || !int.TryParse(sides[1], out var height)) return false;
        Size = (width, height);
        return width is >= 270 and <= 8192 && height is >= 360 and <= 8192;
    }
}
