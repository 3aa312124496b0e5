using Quillet.Tools.Check;
using Quillet.Tools.Levels;
using Quillet.Tools.Words;

namespace Quillet.Tools.Butterflies;

/// <summary>
/// Makes the levels of the butterfly mode. Boards and moves grow by a plan; how many butterflies are asked for follows from
/// playing each level again and again, so that a careful player wins as often as the plan says.
/// </summary>
internal static class ButterfliesTool
{
    private const int Players = 1000, Rate = 60, LowestRate = 10;
    /// <summary>After so many levels it gets no harder.</summary>
    private const double Climb = 26;
    private const int Climbing = 6;

    /// <summary>What the lessons of the first levels talk about. A butterfly sits on the first letter of the first word.</summary>
    private static readonly Dictionary<int, string[]> lessons = new()
    {
        [0] = ["show", "how", "who", "sow"],
        [2] = ["cat", "cart", "rat", "car"],
        [3] = ["halve", "have", "heal", "vale"],
    };

    private static readonly HashSet<string> theme =
    [
        "flower", "petal", "garden", "wing", "wings", "flutter", "bloom", "rose", "lily", "daisy", "tulip", "leaf", "stem", "seed", "nectar", "honey", "pollen",
        "meadow", "spring", "summer", "breeze", "silk", "orchid", "insect", "nature", "green", "grass", "plant", "sun", "light", "air", "fly", "land", "root",
    ];

    public static int Run(string[] _)
    {
        var maker = new LevelGenerator(new Lexicon(Path.Combine("tools", "Words")), [theme]);
        for (var garden = 0; garden < GardenFiles.Gardens; garden++)
        {
            var levels = Enumerable.Range(0, GardenFiles.Levels).Select(index => Make(maker, garden, index)).ToArray();
            GardenFiles.Write(garden, levels);
            foreach (var level in levels) Console.WriteLine(Describe(level));
        }
        return 0;
    }

    public static string Describe(GardenLevel level) =>
        $"{level.Level.Letters,-7} {level.Level.Words.Count,2} words, {level.Moves} moves, {level.Target,2} butterflies: "
        + $"{level.CountWins(Players, careful: true) * 100 / Players,3} % win with care, {level.CountWins(Players, careful: false) * 100 / Players,3} % without";

    private static GardenLevel Make(LevelGenerator maker, int garden, int index)
    {
        var number = garden * GardenFiles.Levels + index;
        var words = lessons.GetValueOrDefault(garden == 0 ? index : -1);
        var effort = Math.Min(number / Climb, 1);
        // Each garden begins with a rest, a longer one once there is nothing to climb any more.
        var height = Math.Clamp(effort + (index - 4) * (garden < Climbing ? 0.03 : 0.06), 0, 1);
        var letters = height switch { < 0.16 => 4, < 0.45 => 5, < 0.8 => 6, _ => 7 };
        var board = words is not null ? maker.Create(words) : maker.Create(new LevelSpec(letters, (int)Math.Round(4 + 7 * height), 3, false), 0);
        // A file counts its own levels.
        board = board with { Number = index + 1 };
        var start = words is null
            ? []
            : board.Words.Where(word => word.Word == words[0].ToUpperInvariant()).Select(static word => (word.Row, word.Column)).ToArray();
        var moves = Math.Max(2, (int)Math.Round(board.Words.Count * (0.85 - 0.2 * height)));
        var atStart = Math.Max(1, 2 + (int)(2 * height) - start.Length);
        var level = GardenFiles.MarkLessons(new(board, start, moves, 1, Rate, LowestRate, atStart, 3 + (int)(2.5 * height)), garden, index);
        var wanted = words is null ? 0.95 - 0.22 * height : 0.995;
        while ((level with { Target = level.Target + 1 }).CountWins(Players, careful: true) >= wanted * Players) level = level with { Target = level.Target + 1 };
        // In the first garden nobody has to know yet what to look for. Lessons need their butterflies, so they get more moves.
        while (garden == 0 && level.CountWins(Players, careful: false) < GardenCheck.FewestFirstWins * Players)
            level = words is null ? level with { Target = level.Target - 1 } : level with { Moves = level.Moves + 1 };
        return level;
    }
}
