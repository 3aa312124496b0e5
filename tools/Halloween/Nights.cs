using Newtonsoft.Json.Linq;
using Quillet.Tools.Butterflies;

namespace Quillet.Tools.Halloween;

/// <summary>
/// Reads and writes the levels of the Halloween nights, and simulates games of them. A night has turns of five levels. They are simulated as a
/// whole, since a player who loses a level starts the turn again.
/// </summary>
internal static class Nights
{
    /// <summary>The numbers of nights, of turns per night, of levels per turn, and of levels in all.</summary>
    public const int NightCount = 11, TurnsPerNight = 2, LevelsPerTurn = 5, LevelCount = NightCount * TurnsPerNight * LevelsPerTurn;

    private const int Players = 1000, Lives = 3;

    public static string GetPath(string root) => Path.Combine(root, "content", "butterflylevel", "Halloween.json");

    public static GardenLevel[] Read(string root) => [.. JObject.Parse(File.ReadAllText(GetPath(root)))["Layouts"]!.Cast<JObject>().Select(GardenLevel.Read)];

    public static void Write(IEnumerable<GardenLevel> levels) =>
        File.WriteAllText(GetPath("."), $"{{\"Layouts\":[\n{string.Join(",\n", levels.Select(static level => level.ToJson()))}\n]}}\n");

    /// <summary>Returns the intended shares of careful and careless players who win a level. Nights get harder, and so do the levels of a turn.</summary>
    public static (double Careful, double Careless) GetTargetWinShares(int number)
    {
        // From 0 in the first night to 1 in the last one.
        var progress = number / (TurnsPerNight * LevelsPerTurn) / (double)(NightCount - 1);
        var level = number % LevelsPerTurn;
        var isLastOfTurn = level == LevelsPerTurn - 1;
        var levelPenalty = (level - 2) * 0.012 + (isLastOfTurn ? 0.015 : 0);
        return (0.945 - 0.085 * progress - levelPenalty, 0.72 - 0.1 * progress - levelPenalty * 2);
    }

    /// <summary>
    /// Simulates a thousand players and returns how many finish a turn. They have three lives; each loss costs one and leads back to the first
    /// level.
    /// </summary>
    public static int CountFinishers(IReadOnlyList<GardenLevel> turn, bool careful)
    {
        var finished = 0;
        Parallel.For(0, Players, new ParallelOptions { MaxDegreeOfParallelism = 4 }, player =>
        {
            var chance = new Random(player);
            var lives = Lives;
            var level = 0;
            while (lives > 0 && level < turn.Count)
            {
                if (turn[level].TryWin(chance, careful)) level++;
                else
                {
                    lives--;
                    level = 0;
                }
            }
            if (level == turn.Count) Interlocked.Increment(ref finished);
        });
        return finished;
    }

    /// <summary>Returns how many of a thousand careful and careless players finish each turn.</summary>
    public static IEnumerable<(int Day, int Turn, int Careful, int Careless)> PlayAllTurns(string root) =>
        Read(root).Chunk(LevelsPerTurn).Select(static (turn, index) =>
            (index / TurnsPerNight + 1, index % TurnsPerNight + 1, CountFinishers(turn, careful: true), CountFinishers(turn, careful: false)));

    public static IEnumerable<string> Report(string root) =>
        PlayAllTurns(root).Select(static turn =>
            $"night {turn.Day,2}, turn {turn.Turn}: {turn.Careful / 10,3} % finish it with care, {turn.Careless / 10,3} % without");
}
