using System.Globalization;
using Quillet.Game.SideGames;
using Quillet.Tools.Puzzles.Bowl;
using Quillet.Tools.Tiles;

namespace Quillet.Tools.Puzzles;

/// <summary>
/// The levels of one puzzle game, for tools/make and tools/check. A game says how a board is drawn, about so hard as asked, and how a
/// careful player tries it; how hard each level has to be says the <see cref="LevelPlan"/>. A new one stands in <see cref="All"/>.
/// </summary>
internal abstract class LevelBook
{
    private const int Drafts = 14;
    /// <summary>Others may run beside it, such as tests.</summary>
    private static readonly int threads = Math.Max(2, Environment.ProcessorCount / 2);

    public static IReadOnlyList<LevelBook> All { get; } = [new TilesBook(), new FlipBook(), new PairsBook(), new BowlBook(), new Blocks.BlockBook()];

    /// <summary>As on the command line of the game: "flip".</summary>
    public abstract string Game { get; }
    public virtual int LevelCount => 30;

    /// <summary>0 for the boards that ship. The others take turns with them whenever the game is back.</summary>
    public int Edition { get; set; }

    /// <summary>Which drawing the level has: in a later edition that of a neighbour. The first one belongs to its guide.</summary>
    protected int GetDrawingNumber(int level) => level > 1 && (level - 2 ^ Edition) + 2 is var other && other <= LevelCount ? other : level;

    /// <summary>A new board.</summary>
    /// <param name="hardness">From 0, hardly ever lost, to 1, hardly ever won.</param>
    protected abstract PuzzleBoard CreateBoard(int level, double hardness, Random chance);

    /// <summary>The board that ships.</summary>
    /// <param name="root">The folder of the project.</param>
    public abstract PuzzleBoard Read(string root, int level);

    /// <summary>Keeps the board of a level under the content.</summary>
    protected abstract void Write(string root, int level, PuzzleBoard board);

    /// <summary>Makes all levels, or those that are named, and notes how often each was won.</summary>
    /// <param name="again">Another number brings other boards.</param>
    public void CreateLevels(string root, IReadOnlyCollection<int>? which = null, int again = 0)
    {
        var wins = which is null ? new int[LevelCount] : ReadWinCounts(root);
        foreach (var level in which ?? [.. Enumerable.Range(1, LevelCount)])
        {
            var (board, won) = Find(level, new(level + Edition * 1000 + again * 100_000));
            Write(root, level, board);
            wins[level - 1] = won;
            Console.WriteLine($"{Game} {level,2}: {won,3} of {LevelPlan.Tries}");
        }
        Note(root, wins);
    }

    /// <summary>Gives levels the boards that ship, the most differently won first, until a later edition keeps to the plan too. Tells which.</summary>
    public IReadOnlyCollection<int> ReplaceUnfitLevels(string root)
    {
        var (wins, shipped) = (ReadWinCounts(root), ReadWinCounts("."));
        var faulty = Enumerable.Range(1, LevelCount).Where(level => Read(root, level).FindErrors(level).Any()).ToList();
        var own = Enumerable.Range(1, LevelCount).ToList();
        while (faulty.Count > 0 || LevelPlan.FindErrors(wins).Any())
        {
            var level = faulty.Count > 0 ? faulty[0] : own.MaxBy(level => Math.Abs(wins[level - 1] - shipped[level - 1]));
            faulty.Remove(level);
            own.Remove(level);
            Write(root, level, Read(".", level));
            wins[level - 1] = shipped[level - 1];
        }
        Note(root, wins);
        if (own.Count < LevelCount) Console.WriteLine($"{Game}, edition {Edition}: {LevelCount - own.Count} of {LevelCount} levels keep the board that ships");
        return [.. Enumerable.Range(1, LevelCount).Except(own)];
    }

    /// <summary>How often each level was won when it was made.</summary>
    public int[] ReadWinCounts(string root) => File.Exists(Notes(root))
        ? [.. File.ReadLines(Notes(root)).Select(static line => int.Parse(line.Split(' ')[1], CultureInfo.InvariantCulture))]
        : [];

    /// <summary>Of so many careful tries. The same ones each time.</summary>
    public static int CountWins(PuzzleBoard board, int tries = LevelPlan.Tries)
    {
        var won = 0;
        Parallel.For(0, tries, new() { MaxDegreeOfParallelism = threads }, seed =>
        {
            if (board.TryWin(new Random(seed))) Interlocked.Increment(ref won);
        });
        return won;
    }

    /// <summary>Draws harder or easier boards until one fits the plan, or takes the nearest.</summary>
    protected virtual (PuzzleBoard Board, int Wins) Find(int level, Random chance)
    {
        var (least, best, most) = LevelPlan.GetTargetWins(level, LevelCount);
        var (easy, hard) = (0.0, 1.0);
        (PuzzleBoard Board, int Wins)? found = null;
        for (var draft = 0; draft < Drafts; draft++)
        {
            var hardness = (easy + hard) / 2;
            var board = CreateBoard(level, hardness, chance);
            var won = CountWins(board);
            if (found is not { } known || Distance(won) < Distance(known.Wins)) found = (board, won);
            if (Distance(won) <= 1) break;
            if (won > best) easy = hardness;
            else hard = hardness;
            // One board may be an exception, so the way back stays open.
            if (hard - easy < 0.02) (easy, hard) = (Math.Max(easy - 0.1, 0), Math.Min(hard + 0.1, 1));
        }
        return found!.Value;

        int Distance(int won) => Math.Abs(won - best) + (won < least || won > most ? LevelPlan.Tries : 0);
    }

    private void Note(string root, int[] wins)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Notes(root))!);
        File.WriteAllLines(Notes(root), wins.Select(static (won, index) => $"{index + 1} {won}"));
    }

    private string Notes(string root) => Path.Combine(root, "tools", "Puzzles", "tries", Game + ".txt");
}

/// <summary>A level that can be tried, many times side by side.</summary>
internal abstract class PuzzleBoard
{
    /// <summary>One try of a careful player, without props.</summary>
    public abstract bool TryWin(Random chance);

    /// <summary>What is wrong with it, whoever plays it.</summary>
    public virtual IEnumerable<string> FindErrors(int level) => [];

    /// <summary>What the table of the levels says of it.</summary>
    public virtual string Describe() => "";

    /// <summary>Fills the columns of the level's row that only this game reads.</summary>
    public virtual void Fill(TileLevelConfig_Data row) { }
}
