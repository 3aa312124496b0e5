using Quillet.Tools.Check;
using Quillet.Tools.Levels;
using Quillet.Tools.Words;

namespace Quillet.Tools.Butterflies;

/// <summary>
/// Generates the levels of the gardens. Later gardens have larger boards. The number of butterflies to catch is found by simulation, so that
/// careful players win as often as intended.
/// </summary>
internal static class ButterfliesTool
{
    private const int Players = 1000;

    /// <summary>The chances in percent that a catch reveals another butterfly: for the first catch, and at least.</summary>
    private const int ChainChance = 60, MinChainChance = 10;

    /// <summary>The number of levels over which difficulty rises.</summary>
    private const double ClimbingLevels = 26;

    /// <summary>From this garden on, difficulty varies more within each garden.</summary>
    private const int FirstWavyGarden = 6;

    /// <summary>The words of levels that teach the game. At the start, a butterfly sits on the first letter of the first word.</summary>
    private static readonly Dictionary<int, string[]> TutorialWords = new()
    {
        [0] = ["show", "how", "who", "sow"],
        [2] = ["cat", "cart", "rat", "car"],
        [3] = ["halve", "have", "heal", "vale"],
    };

    /// <summary>A word in one of these levels that no other level may contain, since it isn't in answers.txt.</summary>
    public const string UncommonTutorialWord = "vale";

    private static readonly HashSet<string> ThemeWords =
    [
        "flower", "petal", "garden", "wing", "wings", "flutter", "bloom", "rose", "lily", "daisy", "tulip", "leaf", "stem", "seed", "nectar", "honey", "pollen",
        "meadow", "spring", "summer", "breeze", "silk", "orchid", "insect", "nature", "green", "grass", "plant", "sun", "light", "air", "fly", "land", "root",
    ];

    public static int Run(string[] _)
    {
        var generator = new LevelGenerator(new Lexicon(Path.Combine("tools", "Words")), [ThemeWords]);
        for (var garden = 0; garden < GardenFiles.GardenCount; garden++)
        {
            var levels = Enumerable.Range(0, GardenFiles.LevelsPerGarden).Select(index => CreateLevel(generator, garden, index)).ToArray();
            GardenFiles.Write(garden, levels);
            foreach (var level in levels) Console.WriteLine(Describe(level));
        }
        return 0;
    }

    public static string Describe(GardenLevel level) =>
        $"{level.Level.Letters,-7} {level.Level.Words.Count,2} words, {level.Moves} moves, {level.Target,2} butterflies: "
            + $"{level.CountWins(Players, careful: true) * 100 / Players,3} % of careful players win, "
            + $"{level.CountWins(Players, careful: false) * 100 / Players,3} % of careless ones";

    /// <param name="index">The level's index in its garden.</param>
    private static GardenLevel CreateLevel(LevelGenerator generator, int garden, int index)
    {
        var number = garden * GardenFiles.LevelsPerGarden + index;
        var words = garden == 0 ? TutorialWords.GetValueOrDefault(index) : null;
        var progress = Math.Min(number / ClimbingLevels, 1);
        // Each garden begins with easier levels and ends with harder ones.
        var difficulty = Math.Clamp(progress + (index - 4) * (garden < FirstWavyGarden ? 0.03 : 0.06), 0, 1);
        var board = words is not null ? generator.Create(words) : generator.Create(CreateSpec(difficulty), 0);
        // Levels are numbered within their file, from 1 on.
        board = board with { Number = index + 1 };
        var butterflies = words is null
            ? []
            : board.Words.Where(word => word.Word == words[0].ToUpperInvariant()).Select(static word => (word.Row, word.Column)).ToArray();
        var moves = Math.Max(2, (int)Math.Round(board.Words.Count * (0.85 - 0.2 * difficulty)));
        var atStart = Math.Max(1, 2 + (int)(2 * difficulty) - butterflies.Length);
        var maxButterflies = 3 + (int)(2.5 * difficulty);
        var level = new GardenLevel(board, butterflies, moves, Target: 1, ChainChance, MinChainChance, atStart, maxButterflies);
        level = GardenFiles.MarkTutorials(level, garden, index);
        var wantedShare = words is null ? 0.95 - 0.22 * difficulty : 0.995;
        level = level.RaiseTarget(Players, wantedShare);
        // In the first garden, players who don't look for butterflies yet should win, too. Tutorials keep their target and get more moves instead.
        while (garden == 0 && level.CountWins(Players, careful: false) < GardenCheck.MinFirstWinShare * Players)
            level = words is null ? level with { Target = level.Target - 1 } : level with { Moves = level.Moves + 1 };
        return level;
    }

    /// <param name="difficulty">From 0 to 1.</param>
    private static LevelSpec CreateSpec(double difficulty)
    {
        var letterCount = difficulty switch { < 0.16 => 4, < 0.45 => 5, < 0.8 => 6, _ => 7 };
        return new(letterCount, (int)Math.Round(4 + 7 * difficulty), MinWordLength: 3, HasCoins: false);
    }
}
