using System.Globalization;

namespace Quillet.Desktop;

/// <summary>The options that the program accepts on the command line.</summary>
internal sealed class Options
{
    /// <summary>A line break, followed by the indentation of the descriptions in the help text.</summary>
    private const string LineBreak = "\n                  ";

    public static bool IsDeveloperBuild => !Game.PlatformUtil.GetAppIsRelease(true);

    public static string Help => $"""
        Quillet, a word game.

          --data DIR      the folder of the player's data
          --size WxH      the size of the window, such as 720x1280
          --speed N       the speed of the game; at 2, it runs twice as fast
          --seed N        the seed of the random numbers; with the same seed, they are the same
          --now DATE      the date at which the game starts, such as 2026-12-24 or 2026-12-24T18:30
          --shots DIR     the folder for screenshots
          --service URL   the address of a service that was started with ./serve, to play with others; "off" plays without a network
          --robot NAME    lets a robot play:
                          {JoinNames(Robots.RobotFactory.Names.Order(StringComparer.Ordinal))};
                          idle:9 and random:9 stop after 9 seconds, solve:9 after 9 levels, new-player:9 after 9 minutes
          --show NAME     shows an example, or all of them with the name "all":
                          {string.Join(LineBreak, Examples.Groups.Select(static group => $"{group.Name}:{LineBreak}  {JoinNames(group.Examples.Keys, "  ")}"))}
          --help          shows this list{(IsDeveloperBuild ? DeveloperHelp : "")}
        """;

    private static string DeveloperHelp => $"""

          --level N|FILE  opens a level by its number or from a file, or a level of another game: b2-4, h2-4, p2-4, d45 for a day of the year,
                          {string.Join(", ", Game.SideGames.SideGame.Shipped.Select(static game => game.Name + "-3"))}
          --campaign NAME treats a new player as if an ad of this campaign had brought them: highiap, superhighiap, lowcampaign
          --props N       gives the player N of each prop of the puzzle games, or a number for each: 19001:0,19003:5 (19001 are hearts)
        """;

    public string DataFolder { get; private set; } = Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "Quillet");
    public Vec2? Size { get; private set; }
    public float Speed { get; private set; } = 1;
    public int? Seed { get; private set; }
    public DateTimeOffset? Now { get; private set; }
    public string? ScreenshotFolder { get; private set; }

    /// <summary>The address of the service, or "off" to play as if there were no network. Null if the option is missing.</summary>
    public string? ServiceUrl { get; private set; }

    public bool PlaysOffline => ServiceUrl == "off";
    public string? RobotName { get; private set; }
    public string? ExampleName { get; private set; }

    /// <summary>The level to open: a number, the path of a level file, or a name such as "b2-4" for a level of another game.</summary>
    public string? Level { get; private set; }

    /// <summary>How many items for the puzzle games (such as undo) the player gets. The keys are the ids of the items.</summary>
    public IReadOnlyDictionary<int, int>? Props { get; private set; }

    /// <summary>The name of an advertising campaign. The game treats a new player as if an ad of this campaign had brought them.</summary>
    public string? Campaign { get; private set; }

    public bool WantsHelp { get; private set; }

    /// <summary>Parses the command line. If an argument is invalid, <paramref name="error"/> explains why in one line.</summary>
    public static bool TryParse(string[] args, out Options options, out string error)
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
            if (!IsKnown(name))
            {
                error = IsForDevelopers(name)
                    ? $"{name} is for developers, and only their build knows it: ./play --debug {name} ..."
                    : $"There is no option '{name}'. --help lists them.";
                return false;
            }
            i++;
            if (i == args.Length)
            {
                error = $"{name} needs a value.";
                return false;
            }
            if (options.TrySet(name, args[i])) continue;
            error = $"{name} can't be '{args[i]}'.";
            return false;
        }
        if (options is { RobotName: not null, Speed: > Robots.Robot.MaxSpeed })
        {
            error = $"--speed can't be more than {Robots.Robot.MaxSpeed} where a robot plays.";
            return false;
        }
        error = "";
        return true;
    }

    private static bool IsKnown(string name) =>
        name is "--data" or "--size" or "--speed" or "--seed" or "--now" or "--shots" or "--service" or "--robot" or "--show"
        || (IsForDevelopers(name) && IsDeveloperBuild);

    private static bool IsForDevelopers(string name) => name is "--level" or "--props" or "--campaign";

    /// <summary>Sets an option by its name. Returns false if the value is invalid.</summary>
    private bool TrySet(string name, string value)
    {
        switch (name)
        {
            case "--data":
                if (!TryGetFolder(value, out var dataFolder)) return false;
                DataFolder = dataFolder;
                return true;
            case "--size":
                return TrySetSize(value);
            case "--speed":
                if (!float.TryParse(value, NumberStyles.Float, null, out var speed)) return false;
                Speed = speed;
                return speed is > 0 and <= 1000;
            case "--seed":
                if (!int.TryParse(value, out var seed)) return false;
                Seed = seed;
                return true;
            case "--now":
                if (!DateTimeOffset.TryParse(value, null, DateTimeStyles.AssumeLocal, out var now)) return false;
                Now = now;
                return now.Year is >= 1970 and < 9999;
            case "--shots":
                if (!TryGetFolder(value, out var screenshotFolder)) return false;
                ScreenshotFolder = screenshotFolder;
                return TryCreateFolder(screenshotFolder);
            case "--service":
                ServiceUrl = value.TrimEnd('/');
                return value == "off" || (Uri.TryCreate(value, UriKind.Absolute, out var address) && address.Scheme is "http" or "https");
            case "--robot":
                RobotName = value;
                return Robots.RobotFactory.CanCreate(value);
            case "--level":
                Level = value;
                return File.Exists(value) || (int.TryParse(value, out var level) && level > 0) || Game.Puzzle.FindByLevelName(value) is not null;
            case "--campaign":
                Campaign = value;
                return value != "";
            case "--props":
                Props = Game.TestProps.Parse(value);
                return Props is not null;
            case "--show":
                ExampleName = value;
                return value == "all" || Examples.All.ContainsKey(value);
            default:
                throw new ArgumentException($"The option {name} is known, but can't be set", nameof(name));
        }
    }

    /// <summary>Joins names with commas, seven names per line.</summary>
    private static string JoinNames(IEnumerable<string> names, string indent = "") =>
        string.Join($",{LineBreak}{indent}", names.Chunk(7).Select(static row => string.Join(", ", row)));

    /// <summary>Converts the value to a full path. Returns false if the value is empty or names a file. The folder needn't exist yet.</summary>
    private static bool TryGetFolder(string value, out string path)
    {
        path = value == "" ? "" : Path.GetFullPath(value);
        return path != "" && !File.Exists(path);
    }

    private static bool TryCreateFolder(string folder)
    {
        try { return Directory.CreateDirectory(folder).Exists; }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { return false; }
    }

    private bool TrySetSize(string value)
    {
        var sides = value.Split('x');
        if (sides.Length != 2 || !int.TryParse(sides[0], out var width) || !int.TryParse(sides[1], out var height)) return false;
        Size = (width, height);
        return width is >= 270 and <= 8192 && height is >= 360 and <= 8192;
    }
}
