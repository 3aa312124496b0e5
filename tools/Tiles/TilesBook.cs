/*
 * Builds, stores and checks boards on which three tiles with the same face form a set. CreateBoard
 * deals faces onto a drawn layout with TileDealer, lets simulated players measure each deal, and
 * returns one that TileSolver can also win. Write saves the layout together with its faces, and
 * Read builds the level from both again. A TilesLevel keeps no game state: the simulation, the
 * replay of a solution and the check for the guide each start a fresh TrayBoard, so they can run
 * in any order.
 */
using Quillet.Game.SideGames;
using Quillet.Game.Tiles;
using Quillet.Tools.Puzzles;

namespace Quillet.Tools.Tiles;

/// <summary>The levels of the tiles. Faces are dealt to a board again and again until simulated players win it as often as intended.</summary>
internal sealed class TilesBook : LevelBook
{
    public const int FirstLevels = 5;

    /// <summary>How many deals are compared, and how many of the best ones the solver tries.</summary>
    private const int Deals = 24, MaxSolvedDeals = 4;

    private const int QuickTries = 40, GuidedLevel = 1;

    /// <summary>
    /// Only CreateBoard needs the drawings, so levels can be read and checked without loading them.
    /// </summary>
    private static readonly Lazy<BoardDrawing[]> Drawings = new(static () => BoardDrawing.Read(".", "heaps.txt"));

    public override string Game => "tiles";
    public override int LevelCount => 60;

    protected override PuzzleBoard CreateBoard(int level, double hardness, Random chance)
    {
        var layout = new BoardLayout(Drawings.Value[GetDrawingNumber(level) - 1].Layout);
        var sets = layout.Places.Count / TrayBoard.MatchSize;
        while (true)
        {
            var deals = new List<(TilesLevel Level, double Deviation)>();
            // Stops after 24 deals, or once a deal misses the intended share by at most 1/40, one
            // win in 40 tries. A hardness of 0.3 aims at 0.7, so 28 wins end the search.
            while (deals.Count < Deals && !deals.Exists(static deal => deal.Deviation <= 1.0 / QuickTries))
            {
                // The first levels have few faces, so that nobody loses them.
                var faces = level <= FirstLevels ? Math.Min(2 + (level + 1) / 2, sets) : chance.Next(sets / 2 + 1, Math.Min(sets, FaceDealer.FaceCount) + 1);
                var candidate = new TilesLevel(layout, TileDealer.Deal(layout, faces, chance.NextDouble(), chance));
                // Rejected deals don't count towards the 24, so the first level keeps dealing
                // until the guide has its three tiles.
                if (level == GuidedLevel && !candidate.CanGuide) continue;
                var winShare = CountWins(candidate, QuickTries) / (double)QuickTries;
                deals.Add((candidate, Math.Abs(winShare - (1 - hardness))));
            }
            var closest = deals.OrderBy(static deal => deal.Deviation).Take(MaxSolvedDeals).Select(static deal => deal.Level);
            // Solves the closest deals one at a time and stops at the first success. If none has a
            // solution, the outer loop collects new deals.
            if (closest.FirstOrDefault(static deal => deal.FindSolution() is not null) is { } found) return found;
        }
    }

    public override PuzzleBoard Read(string root, int level)
    {
        var layout = BoardFile.Read(root, level);
        return new TilesLevel(new(layout), layout.Faces) { Root = root, Number = level };
    }

    protected override void Write(string root, int level, PuzzleBoard board)
    {
        var tilesLevel = (TilesLevel)board;
        BoardFile.Write(root, level, tilesLevel.Layout.Asset, tilesLevel.Cards);
    }
}

/// <summary>A board of the tiles with its faces.</summary>
internal sealed class TilesLevel(BoardLayout layout, IReadOnlyList<int> cards) : PuzzleBoard
{
    private const int MaxSize = 9, Players = 1000, MinCarelessWins = 700;

    public BoardLayout Layout => layout;
    public IReadOnlyList<int> Cards => cards;
    public string Root { get; init; } = ".";
    public int Number { get; init; }

    /// <summary>Whether three free tiles have the same face as the first one. The guide taps them.</summary>
    public bool CanGuide
    {
        get
        {
            var free = new TrayBoard(layout, cards).FreeTiles.Select(static tile => tile.Face).ToArray();
            // Only the face of the first free tile counts: free faces 4, 7, 4, 7, 7 give false,
            // because there are just two 4s.
            return free.Count(card => card == free[0]) >= TrayBoard.MatchSize;
        }
    }

    public IReadOnlyList<int>? FindSolution() => TileSolver.Solve(layout, cards);

    public override bool TryWin(Random chance) => TryWin(chance, careful: true);
    public bool TryWin(Random chance, bool careful) => new TilePlayer(new(layout, cards), careful, chance).Play();

    public override IEnumerable<string> FindErrors(int level)
    {
        var (width, height) = BoardFile.GetSize(layout);
        if (Math.Max(width, height) > MaxSize) yield return $"it is {width:0.#} x {height:0.#} tiles large";
        if (!IsWonBy(FindSolution())) yield return "the solver can't win it";
        if (level == 1 && !CanGuide) yield return "the guide needs three free tiles with the same face";
        // The careless games are played only for the first levels, which must forgive random taps.
        if (level > TilesBook.FirstLevels) yield break;
        var carelessWins = CountCarelessWins();
        if (carelessWins < MinCarelessWins) yield return $"only {carelessWins} of {Players} careless players win it";
    }

    public override string Describe() =>
        $"{layout.Places.Count,2} tiles on {layout.Places.Max(static place => place.Floor)} floors, {cards.Distinct().Count(),2} faces; "
            + $"won by the solver in {FindSolution()?.Count} taps, by {LevelBook.CountWins(this, Players),4} careful "
            + $"and {CountCarelessWins(),4} careless players of {Players}";

    public override void Fill(TileLevelConfig_Data row) => BoardFile.Fill(row, Root, Number);

    /// <summary>
    /// The fixed seeds 0 to 999 give the same count for the same board, so FindErrors and Describe
    /// agree.
    /// </summary>
    private int CountCarelessWins() => Enumerable.Range(0, Players).Count(seed => TryWin(new(seed), careful: false));

    /// <summary>Whether these taps win the game. Null stands for no solution.</summary>
    private bool IsWonBy(IReadOnlyList<int>? taps)
    {
        var game = new TrayBoard(layout, cards);
        // Taps are indices into the layout's places, not into the tiles that are left.
        foreach (var place in taps ?? []) game.MoveToTray(game.FindTile(layout.Places[place])!);
        return game.IsWon;
    }
}
