using System.Globalization;
using Quillet.Game.SideGames;
using Quillet.Tools.Puzzles.Bowl;
using Quillet.Tools.Tiles;

namespace Quillet.Tools.Puzzles;

/// <summary>
/// Generates, reads and writes the levels of one puzzle game, for tools/make and tools/check. A derived class creates boards of about the
/// requested hardness and simulates a careful player on them; <see cref="LevelPlan"/> says how hard each level should be. To add a game, list
/// its class in <see cref="All"/>.
/// </summary>
internal abstract class LevelBook
{
    /// <summary>How many boards are tried for a level.</summary>
    private const int MaxDrafts = 14;

    /// <summary>Half of the processors, to leave the others to processes such as tests.</summary>
    private static readonly int ThreadCount = Math.Max(2, Environment.ProcessorCount / 2);

    public static IReadOnlyList<LevelBook> All { get; } = [new TilesBook(), new FlipBook(), new PairsBook(), new BowlBook(), new Blocks.BlockBook()];

    /// <summary>The name of the game on the command line, such as "flip".</summary>
    public abstract string Game { get; }

    public virtual int LevelCount => 30;

    /// <summary>0 for the boards that ship. See <see cref="Editions"/> for the others.</summary>
    public int Edition { get; set; }

    /// <summary>
    /// Returns which of the drawn board shapes a level has. In editions other than 0, nearby levels swap theirs, except the first
    /// level, whose guide needs its own.
    /// </summary>
    protected int GetDrawingNumber(int level)
    {
        if (level == 1) return level;
        // The exclusive or swaps pairs of levels: 2 and 3, 4 and 5 ... in edition 1, and levels at a distance of two in edition 2.
        var neighbour = (level - 2 ^ Edition) + 2;
        return neighbour <= LevelCount ? neighbour : level;
    }

    /// <param name="hardness">From 0, hardly ever lost, to 1, hardly ever won.</param>
    protected abstract PuzzleBoard CreateBoard(int level, double hardness, Random chance);

    /// <summary>Reads the board of a level from the content.</summary>
    /// <param name="root">The folder of the project, or of a copy with another edition.</param>
    public abstract PuzzleBoard Read(string root, int level);

    /// <summary>Writes the board of a level to the content.</summary>
    protected abstract void Write(string root, int level, PuzzleBoard board);

    /// <summary>Makes all levels, or the given ones, and records how often each was won.</summary>
    /// <param name="retry">Part of the random seed: another number creates other boards.</param>
    public void CreateLevels(string root, IReadOnlyCollection<int>? numbers = null, int retry = 0)
    {
        var wins = numbers is null ? new int[LevelCount] : ReadWinCounts(root);
        foreach (var level in numbers ?? [.. Enumerable.Range(1, LevelCount)])
        {
            var seed = level + Edition * 1000 + retry * 100_000;
            var (board, won) = FindBoard(level, new(seed));
            Write(root, level, board);
            wins[level - 1] = won;
            Console.WriteLine($"{Game} {level,2}: {won,3} of {LevelPlan.Tries}");
        }
        WriteWinCounts(root, wins);
    }

    /// <summary>
    /// Makes an edition fit the plan: levels get the boards that ship, first those with errors, then those whose win counts differ most.
    /// Returns the numbers of these levels.
    /// </summary>
    public IReadOnlyCollection<int> ReplaceUnfitLevels(string root)
    {
        var wins = ReadWinCounts(root);
        var shippedWins = ReadWinCounts(".");
        var faulty = Enumerable.Range(1, LevelCount).Where(level => Read(root, level).FindErrors(level).Any()).ToList();
        var kept = Enumerable.Range(1, LevelCount).ToList();
        while (faulty.Count > 0 || LevelPlan.FindErrors(wins).Any())
        {
            var level = faulty.Count > 0 ? faulty[0] : kept.MaxBy(level => Math.Abs(wins[level - 1] - shippedWins[level - 1]));
            faulty.Remove(level);
            kept.Remove(level);
            Write(root, level, Read(".", level));
            wins[level - 1] = shippedWins[level - 1];
        }
        WriteWinCounts(root, wins);
        if (kept.Count < LevelCount)
            Console.WriteLine($"{Game}, edition {Edition}: {LevelCount - kept.Count} of {LevelCount} levels have the board that ships");
        return [.. Enumerable.Range(1, LevelCount).Except(kept)];
    }

    /// <summary>Returns how many of the <see cref="LevelPlan.Tries"/> were won when each level was made. Empty if none were made yet.</summary>
    public int[] ReadWinCounts(string root) => File.Exists(GetWinCountFile(root))
        ? [.. File.ReadLines(GetWinCountFile(root)).Select(static line => int.Parse(line.Split(' ')[1], CultureInfo.InvariantCulture))]
        : [];

    /// <summary>Simulates careful players and returns how many win. They play the same each time, since each has a fixed random seed.</summary>
    public static int CountWins(PuzzleBoard board, int tries = LevelPlan.Tries)
    {
        var won = 0;
        Parallel.For(0, tries, new() { MaxDegreeOfParallelism = ThreadCount }, seed =>
        {
            if (board.TryWin(new Random(seed))) Interlocked.Increment(ref won);
        });
        return won;
    }

    /// <summary>Searches for a board that fits the plan, by bisecting the hardness. Returns the best board found.</summary>
    protected virtual (PuzzleBoard Board, int Wins) FindBoard(int level, Random chance)
    {
        var (minWins, targetWins, maxWins) = LevelPlan.GetTargetWins(level, LevelCount);
        var (easy, hard) = (0.0, 1.0);
        (PuzzleBoard Board, int Wins)? found = null;
        for (var draft = 0; draft < MaxDrafts; draft++)
        {
            var hardness = (easy + hard) / 2;
            var board = CreateBoard(level, hardness, chance);
            var won = CountWins(board);
            if (found is not { } best || GetDeviation(won) < GetDeviation(best.Wins)) found = (board, won);
            if (GetDeviation(won) <= 1) break;
            if (won > targetWins) easy = hardness;
            else hard = hardness;
            // A single board may be unusually easy or hard and mislead the search, so the range widens again.
            if (hard - easy < 0.02)
            {
                easy = Math.Max(easy - 0.1, 0);
                hard = Math.Min(hard + 0.1, 1);
            }
        }
        return found!.Value;

        // Boards outside of the limits are worse than all others.
        int GetDeviation(int won)
        {
            var isWithinLimits = won >= minWins && won <= maxWins;
            return Math.Abs(won - targetWins) + (isWithinLimits ? 0 : LevelPlan.Tries);
        }
    }

    private void WriteWinCounts(string root, int[] wins)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(GetWinCountFile(root))!);
        File.WriteAllLines(GetWinCountFile(root), wins.Select(static (won, index) => $"{index + 1} {won}"));
    }

    private string GetWinCountFile(string root) => Path.Combine(root, "tools", "Puzzles", "tries", Game + ".txt");
}

/// <summary>The board of a level. It can be simulated on several threads at once.</summary>
internal abstract class PuzzleBoard
{
    /// <summary>Simulates one game of a careful player without props. Returns whether it was won.</summary>
    public abstract bool TryWin(Random chance);

    /// <summary>Returns errors that don't depend on how well somebody plays.</summary>
    public virtual IEnumerable<string> FindErrors(int level) => [];

    /// <summary>Describes the board in the summary of tools/check.</summary>
    public virtual string Describe() => "";

    /// <summary>Sets the columns of the level's row that only this game uses.</summary>
    public virtual void Fill(TileLevelConfig_Data row) { }
}
