using Quillet.Game.SideGames;
using Quillet.Game.Tiles;
using Quillet.Tools.Puzzles;

namespace Quillet.Tools.Tiles;

/// <summary>
/// The levels of the pairs. Their faces are dealt anew at every start, so a level is a heap and a number of faces: with many of them
/// each tile has one partner and nobody can go wrong.
/// </summary>
internal sealed class PairsBook : LevelBook
{
    private const int FirstNumber = 200, GuidedLevel = 1;
    /// <summary>The places in the file that the guide taps, pair by pair.</summary>
    private static readonly int[] guided = [0, 1, 10, 11, 5, 4];

    private static readonly Lazy<BoardDrawing[]> drawings = new(static () => BoardDrawing.Read(".", "majiang.txt"));

    private (int Level, (PairsLevel Drawn, int Won)[] Wins) measured = (0, []);

    public override string Game => "majiang";

    protected override PuzzleBoard CreateBoard(int level, double hardness, Random chance)
    {
        if (level == GuidedLevel) return Guided(drawings.Value[0].Layout, chance);
        // With ever fewer faces it first gets harder and then easier again, so all are tried.
        if (measured.Level != level)
            measured = (level, [.. Possible(new(drawings.Value[GetDrawingNumber(level) - 1].Layout)).Select(static drawn => (drawn, CountWins(drawn)))]);
        return measured.Wins.MinBy(one => Math.Abs(one.Won / (double)LevelPlan.Tries - (1 - hardness))).Drawn;
    }

    private static IEnumerable<PairsLevel> Possible(BoardLayout heap)
    {
        var pairs = heap.Places.Count / 2;
        for (var faces = Math.Min(pairs, CardDeal.FaceCount); faces >= Math.Max(pairs / 6, 2); faces -= Math.Max(pairs / 12, 1))
            for (var waves = 0; waves <= 1; waves++) yield return new(heap, faces, waves);
    }

    public override PuzzleBoard Read(string root, int level)
    {
        var (layout, row) = (BoardFile.Read(root, FirstNumber + level), new TileLevelConfig_Data());
        BoardFile.Fill(row, root, FirstNumber + level);
        return new PairsLevel(new(layout), row.IconNumber, row.ReDealCardNew) { Root = root, Number = FirstNumber + level };
    }

    protected override void Write(string root, int level, PuzzleBoard board)
    {
        var drawn = (PairsLevel)board;
        BoardFile.Write(root, FirstNumber + level, drawn.Heap.Asset, drawn.Faces > 0 ? null : drawn.Heap.Asset.Faces,
            new { IconNumber = drawn.Faces, ReDealCardNew = drawn.Waves });
    }

    /// <summary>The first level keeps its faces. Its first three pairs lie where the guide looks for them.</summary>
    private static PairsLevel Guided(DataAsset layout, Random chance)
    {
        var heap = new BoardLayout(layout);
        var game = new MajiangGame(heap, CardDeal.DealPairs(heap.Places.Count, heap.Places.Count / 2, chance.Next));
        var first = game.DealFaces(waves: true, chance.Next).Take(guided.Length / 2)
            .SelectMany(static pair => new[] { pair.First.Place!.Index, pair.Second.Place!.Index }).ToArray();
        var tiles = layout.blocks!.Select((tile, index) => new DataBlock
        {
            isLook = true, x = tile.x, y = tile.y, floor = tile.floor, card = game.FindTile(heap.Places[index])!.Card,
        }).ToArray();
        var others = new Queue<DataBlock>(tiles.Where((_, index) => !first.Contains(index)));
        var ordered = Enumerable.Range(0, tiles.Length)
            .Select(place => Array.IndexOf(guided, place) is var step and >= 0 ? tiles[first[step]] : others.Dequeue());
        return new(new(new() { blocks = [.. ordered], spacePercent = layout.spacePercent, levels = layout.levels }), 0, 1);
    }
}

/// <summary>A heap, and how many faces are dealt to it; with 0 it keeps its own.</summary>
internal sealed class PairsLevel(BoardLayout heap, int faces, int waves) : PuzzleBoard
{
    private const int Deals = 1000, QuickDeals = 20, MostTries = 20_000;

    public BoardLayout Heap => heap;
    public int Faces => faces;
    public int Waves => waves;
    public string Root { get; init; } = ".";
    public int Number { get; init; }

    /// <summary>As the game deals it, with the way that the deal is made of.</summary>
    public (MajiangGame Game, IReadOnlyList<(Tile First, Tile Second)> Way) Deal(Random chance)
    {
        var game = new MajiangGame(heap, faces > 0 ? CardDeal.DealPairs(heap.Places.Count, faces, chance.Next) : heap.Asset.Faces);
        return (game, faces > 0 ? game.DealFaces(waves == 1, chance.Next) : []);
    }

    /// <summary>Takes a face whose last tiles all lie free, and else the pair that frees most.</summary>
    public override bool TryWin(Random chance)
    {
        var (game, _) = Deal(chance);
        while (!game.IsWon && game.CanGoOn)
        {
            var left = game.Tiles.CountBy(static tile => tile.Card).ToDictionary();
            var best = game.FreeTiles.GroupBy(static tile => tile.Card).Where(static face => face.Count() > 1)
                .Select(face => (Pair: face.OrderByDescending(game.CountUncoveredBy).ThenBy(_ => chance.Next()).Take(2).ToArray(), IsLast: face.Count() == left[face.Key]))
                .OrderByDescending(static one => one.IsLast).ThenByDescending(one => one.Pair.Sum(game.CountUncoveredBy)).ThenBy(_ => chance.Next()).First();
            game.RemovePair(best.Pair[0], best.Pair[1]);
        }
        return game.IsWon;
    }

    public override IEnumerable<string> FindErrors(int level)
    {
        if (faces == 0 ? LevelBook.CountWins(this, QuickDeals) == 0 : Cleared(QuickDeals) < QuickDeals) yield return "a deal can't be cleared";
    }

    public override string Describe() => faces == 0
        ? $"{heap.Places.Count} tiles, as they lie in the file"
        : $"{heap.Places.Count} tiles on {heap.Places.Max(static place => place.Floor)} floors, {faces,2} faces; "
            + $"{Cleared(Deals)} of {Deals} deals can be cleared, and {Again()} of {Deals} that were dealt anew when they were stuck";

    public override void Fill(TileLevelConfig_Data row) => BoardFile.Fill(row, Root, Number);

    /// <summary>How many of so many deals are cleared by the way they were made of.</summary>
    private int Cleared(int deals) => Enumerable.Range(0, deals).Count(seed =>
    {
        var (game, way) = Deal(new(seed));
        return IsWonBy(game, way);
    });

    /// <summary>How many boards that were played until no pair was left can be cleared with new faces.</summary>
    private int Again()
    {
        var (cleared, stuck) = (0, 0);
        for (var seed = 0; stuck < Deals && seed < MostTries; seed++)
        {
            var chance = new Random(seed);
            var (game, _) = Deal(chance);
            while (game.CanGoOn && !game.IsWon)
            {
                var pair = game.FreeTiles.GroupBy(static tile => tile.Card).Where(static face => face.Count() > 1)
                    .OrderBy(_ => chance.Next()).First().Take(2).ToArray();
                game.RemovePair(pair[0], pair[1]);
            }
            if (game.IsWon) continue;
            stuck++;
            if (IsWonBy(game, game.DealFaces(waves: true, chance.Next))) cleared++;
        }
        return cleared * Deals / Math.Max(stuck, 1);
    }

    private static bool IsWonBy(MajiangGame game, IReadOnlyList<(Tile First, Tile Second)> way)
    {
        foreach (var (first, second) in way) game.RemovePair(first, second);
        return game.IsWon;
    }
}
