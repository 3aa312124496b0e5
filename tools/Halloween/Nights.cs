using Newtonsoft.Json.Linq;
using Quillet.Tools.Butterflies;

namespace Quillet.Tools.Halloween;

/// <summary>The levels of the Halloween nights, and how they are judged: turn by turn, since a loss leads back to the first level.</summary>
internal static class Nights
{
    public const int Days = 11, Turns = 2, InTurn = 5, Levels = Days * Turns * InTurn;

    private const int Players = 1000, Lives = 3;

    public static string PathOf(string root) => Path.Combine(root, "content", "butterflylevel", "Halloween.json");

    public static GardenLevel[] Read(string root) => [.. JObject.Parse(File.ReadAllText(PathOf(root)))["Layouts"]!.Cast<JObject>().Select(GardenLevel.Read)];

    public static void Write(IEnumerable<GardenLevel> levels) =>
        File.WriteAllText(PathOf("."), $"{{\"Layouts\":[\n{string.Join(",\n", levels.Select(static level => level.ToJson()))}\n]}}\n");

    /// <summary>How often careful and careless players should win a level. Nights get harder, and so do the levels of a turn.</summary>
    public static (double Careful, double Careless) GetTargetWinShares(int number)
    {
        var (night, level) = (number / (Turns * InTurn) / (double)(Days - 1), number % InTurn);
        var harder = (level - 2) * 0.012 + (level == InTurn - 1 ? 0.015 : 0);
        return (0.945 - 0.085 * night - harder, 0.72 - 0.1 * night - harder * 2);
    }

    /// <summary>How many of a thousand players finish a turn. They have three lives; a win gives its life back, a loss leads to the first level.</summary>
    public static int CountFinishers(IReadOnlyList<GardenLevel> turn, bool careful)
    {
        var finished = 0;
        Parallel.For(0, Players, new ParallelOptions { MaxDegreeOfParallelism = 4 }, player =>
        {
            var chance = new Random(player);
            for (var (lives, level) = (Lives, 0); lives > 0;)
            {
                if (turn[level].TryWin(chance, careful)) level++;
                else (lives, level) = (lives - 1, 0);
                if (level < turn.Count) continue;
                Interlocked.Increment(ref finished);
                return;
            }
        });
        return finished;
    }

    public static IEnumerable<(int Day, int Turn, int Careful, int Careless)> PlayAllTurns(string root) =>
        Read(root).Chunk(InTurn).Select(static (turn, i) => (i / Turns + 1, i % Turns + 1, CountFinishers(turn, careful: true), CountFinishers(turn, careful: false)));

    public static IEnumerable<string> Report(string root) =>
        PlayAllTurns(root).Select(static turn =>
            $"night {turn.Day,2}, turn {turn.Turn}: {turn.Careful / 10,3} % finish it with care, {turn.Careless / 10,3} % without");
}
