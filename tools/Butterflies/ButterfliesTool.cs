using Quillet.Tools.Check;
using Quillet.Tools.Levels;
using Quillet.Tools.Words;

namespace Quillet.Tools.Butterflies;

/// <summary>
/// Generates the levels of the gardens. Existing boards that are still valid stay as they are. Later gardens have larger boards. The number of
/// butterflies to catch is found by simulation, so that careful players win as often as intended.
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

    /// <summary>
    /// The words of levels that teach the game, by the number of the level. At the start, a butterfly sits on the first letter of the first word.
    /// </summary>
    private static readonly Dictionary<int, string[]> TutorialWords = new()
    {
        [1] = ["show", "how", "who", "sow"],
        [3] = ["cat", "cart", "rat", "car"],
        [4] = ["halve", "have", "heal", "vale"],
    };

    /// <summary>The only word of <see cref="TutorialWords"/> that isn't in answers.txt. Other levels must not contain it.</summary>
    public const string UncommonTutorialWord = "vale";

    private static readonly HashSet<string> ThemeWords =
    [
        "flower", "petal", "garden", "wing", "wings", "flutter", "bloom", "rose", "lily", "daisy", "tulip", "leaf", "stem", "seed", "nectar", "honey", "pollen",
        "meadow", "spring", "summer", "breeze", "silk", "orchid", "insect", "nature", "green", "grass", "plant", "sun", "light", "air", "fly", "land", "root",
    ];

    public static int Run(string[] _)
    {
        foreach (var (garden, boards) in CreateBoards().Chunk(GardenFiles.LevelsPerGarden).Index())
        {
            var levels = boards.Select((board, index) => CreateLevel(board, garden, index)).ToArray();
            GardenFiles.Write(garden, levels);
            foreach (var level in levels) Console.WriteLine(Describe(level));
        }
        return 0;
    }

    /// <summary>Returns the boards of all gardens, numbered from 1 on. Existing ones that are still valid stay as they are.</summary>
    public static Level[] CreateBoards()
    {
        var lexicon = new Lexicon(Path.Combine("tools", "Words"));
        var generator = new LevelGenerator(lexicon, [ThemeWords]);
        var rules = new LevelRules(lexicon);
        var existingBoards = from garden in Enumerable.Range(0, GardenFiles.GardenCount)
                             where File.Exists(GardenFiles.GetPath(".", garden))
                             from level in GardenFiles.Read(".", garden)
                             select level.Level with { Number = garden * GardenFiles.LevelsPerGarden + level.Level.Number };
        foreach (var board in existingBoards.Where(IsValid)) generator.Keep(board);
        var numbers = Enumerable.Range(1, GardenFiles.GardenCount * GardenFiles.LevelsPerGarden);
        return [.. numbers.Select(number => generator.TakeKeptLevel() ?? CreateBoard(number))];

        bool IsValid(Level board) =>
            TutorialWords.TryGetValue(board.Number, out var words)
                ? board.ConsistsOf(words)
                : CreateSpec(GetDifficulty(board.Number)).IsMetBy(board) && !rules.FindCrosswordErrors(board).Any();

        Level CreateBoard(int number) =>
            TutorialWords.TryGetValue(number, out var words) ? generator.Create(words) : generator.Create(CreateSpec(GetDifficulty(number)), 0);
    }

    public static string Describe(GardenLevel level) =>
        $"{level.Level.Letters,-7} {level.Level.Words.Count,2} words, {level.Moves} moves, {level.Target,2} butterflies: "
            + $"{level.CountWins(Players, careful: true) * 100 / Players,3} % of careful players win, "
            + $"{level.CountWins(Players, careful: false) * 100 / Players,3} % of careless ones";

    /// <param name="index">The level's index in its garden.</param>
    private static GardenLevel CreateLevel(Level board, int garden, int index)
    {
        var words = TutorialWords.GetValueOrDefault(board.Number);
        var difficulty = GetDifficulty(board.Number);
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

    /// <summary>Returns a difficulty from 0 to 1. Each garden begins with easier levels and ends with harder ones.</summary>
    /// <param name="number">Counted from 1 over all gardens.</param>
    private static double GetDifficulty(int number)
    {
        var (garden, index) = Math.DivRem(number - 1, GardenFiles.LevelsPerGarden);
        var progress = Math.Min((number - 1) / ClimbingLevels, 1);
        return Math.Clamp(progress + (index - 4) * (garden < FirstWavyGarden ? 0.03 : 0.06), 0, 1);
    }

    /// <param name="difficulty">From 0 to 1.</param>
    private static LevelSpec CreateSpec(double difficulty)
    {
        var letterCount = difficulty switch { < 0.16 => 4, < 0.45 => 5, < 0.8 => 6, _ => 7 };
        return new(letterCount, (int)Math.Round(4 + 7 * difficulty), MinWordLength: 3, HasCoins: false);
    }
}
