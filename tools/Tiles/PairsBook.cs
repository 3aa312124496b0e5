using Quillet.Game.SideGames;
using Quillet.Game.Tiles;
using Quillet.Tools.Puzzles;

namespace Quillet.Tools.Tiles;

/// <summary>
/// The levels of the pairs. The game deals the faces at every start, so a level only defines the positions of the tiles and the number of
/// faces. With many faces each tile has only one partner, so players can't choose a wrong pair.
/// </summary>
internal sealed class PairsBook : LevelBook
{
    private const int FirstNumber = 200, GuidedLevel = 1;

    /// <summary>The indices of the tiles that the guide taps, pair by pair.</summary>
    private static readonly int[] GuidedTiles = [0, 1, 10, 11, 5, 4];

    private static readonly Lazy<BoardDrawing[]> Drawings = new(static () => BoardDrawing.Read(".", "majiang.txt"));

    /// <summary>The win counts of all candidates for the latest level.</summary>
    private (int Level, (PairsLevel Board, int Wins)[] Candidates) measured = (0, []);

    public override string Game => "majiang";

    protected override PuzzleBoard CreateBoard(int level, double hardness, Random chance)
    {
        if (level == GuidedLevel) return CreateGuidedLevel(Drawings.Value[0].Layout, chance);
        // Fewer faces make a level harder at first, but easier again in the end. A search by hardness would fail, so all candidates are measured.
        if (measured.Level != level)
        {
            var layout = new BoardLayout(Drawings.Value[GetDrawingNumber(level) - 1].Layout);
            measured = (level, [.. CreateCandidates(layout).Select(static candidate => (candidate, CountWins(candidate)))]);
        }
        return measured.Candidates.MinBy(candidate => Math.Abs(candidate.Wins / (double)LevelPlan.Tries - (1 - hardness))).Board;
    }

    private static IEnumerable<PairsLevel> CreateCandidates(BoardLayout layout)
    {
        var pairs = layout.Places.Count / 2;
        for (var faces = Math.Min(pairs, FaceDealer.FaceCount); faces >= Math.Max(pairs / 6, 2); faces -= Math.Max(pairs / 12, 1))
            for (var waves = 0; waves <= 1; waves++) yield return new(layout, faces, waves);
    }

    public override PuzzleBoard Read(string root, int level)
    {
        var layout = BoardFile.Read(root, FirstNumber + level);
        var row = new TileLevelConfig_Data();
        BoardFile.Fill(row, root, FirstNumber + level);
        return new PairsLevel(new(layout), row.IconNumber, row.ReDealCardNew) { Root = root, Number = FirstNumber + level };
    }

    protected override void Write(string root, int level, PuzzleBoard board)
    {
        var pairsLevel = (PairsLevel)board;
        BoardFile.Write(root, FirstNumber + level, pairsLevel.Layout.Asset, pairsLevel.Faces > 0 ? null : pairsLevel.Layout.Asset.Faces,
            new { IconNumber = pairsLevel.Faces, ReDealCardNew = pairsLevel.Waves });
    }

    /// <summary>Creates the first level, whose faces are fixed. Its first three pairs lie where the guide taps.</summary>
    private static PairsLevel CreateGuidedLevel(DataAsset asset, Random chance)
    {
        var layout = new BoardLayout(asset);
        var game = new PairsBoard(layout, FaceDealer.DealPairs(layout.Places.Count, layout.Places.Count / 2, chance.Next));
        // The indices of the tiles that can be taken first, pair by pair.
        var firstTiles = game.DealFaces(inWaves: true, chance.Next).Take(GuidedTiles.Length / 2)
            .SelectMany(static pair => new[] { pair.First.Place!.Index, pair.Second.Place!.Index }).ToArray();
        var tiles = asset.blocks!.Select((tile, index) => new DataBlock
        {
            isLook = true, x = tile.x, y = tile.y, floor = tile.floor, card = game.FindTile(layout.Places[index])!.Face,
        }).ToArray();
        var otherTiles = new Queue<DataBlock>(tiles.Where((_, index) => !firstTiles.Contains(index)));
        var orderedTiles = Enumerable.Range(0, tiles.Length).Select(GetTile).ToList();
        return new(new(new() { blocks = orderedTiles, spacePercent = asset.spacePercent, levels = asset.levels }), faces: 0, waves: 1);

        // The guide taps tiles by their index, so the first pairs get the indices of the guided tiles.
        DataBlock GetTile(int index)
        {
            var step = Array.IndexOf(GuidedTiles, index);
            return step >= 0 ? tiles[firstTiles[step]] : otherTiles.Dequeue();
        }
    }
}

/// <summary>A board of the pairs.</summary>
/// <param name="faces">How many faces the game deals. 0 if the faces are fixed.</param>
/// <param name="waves">1 if the faces are dealt in waves, otherwise 0. See <see cref="PairsBoard.DealFaces"/>.</param>
internal sealed class PairsLevel(BoardLayout layout, int faces, int waves) : PuzzleBoard
{
    private const int Deals = 1000, QuickDeals = 20, MaxTries = 20_000;

    public BoardLayout Layout => layout;
    public int Faces => faces;
    public int Waves => waves;
    public string Root { get; init; } = ".";
    public int Number { get; init; }

    /// <summary>Deals the faces like the game does. Also returns the pairs in an order that clears the board.</summary>
    public (PairsBoard Game, IReadOnlyList<(Tile First, Tile Second)> Pairs) Deal(Random chance)
    {
        var game = new PairsBoard(layout, faces > 0 ? FaceDealer.DealPairs(layout.Places.Count, faces, chance.Next) : layout.Asset.Faces);
        return (game, faces > 0 ? game.DealFaces(waves == 1, chance.Next) : []);
    }

    /// <summary>Simulates a player who first takes faces whose remaining tiles are all free, and otherwise the pair that uncovers most tiles.</summary>
    public override bool TryWin(Random chance)
    {
        var (game, _) = Deal(chance);
        while (!game.IsWon && game.CanContinue)
        {
            var left = game.Tiles.CountBy(static tile => tile.Face).ToDictionary();
            var best = game.FreeTiles.GroupBy(static tile => tile.Face).Where(static face => face.Count() > 1)
                .Select(face => (Pair: ChooseTwo(face), IsLast: face.Count() == left[face.Key]))
                .OrderByDescending(static choice => choice.IsLast).ThenByDescending(choice => choice.Pair.Sum(game.CountTilesOpenedBy))
                .ThenBy(_ => chance.Next()).First();
            game.RemovePair(best.Pair[0], best.Pair[1]);
        }
        return game.IsWon;

        Tile[] ChooseTwo(IEnumerable<Tile> face) => [.. face.OrderByDescending(game.CountTilesOpenedBy).ThenBy(_ => chance.Next()).Take(2)];
    }

    public override IEnumerable<string> FindErrors(int level)
    {
        var canBeCleared = faces == 0 ? LevelBook.CountWins(this, QuickDeals) > 0 : CountClearedDeals(QuickDeals) == QuickDeals;
        if (!canBeCleared) yield return "a deal can't be cleared";
    }

    public override string Describe() => faces == 0
        ? $"{layout.Places.Count} tiles with fixed faces"
        : $"{layout.Places.Count} tiles on {layout.Places.Max(static place => place.Floor)} floors, {faces,2} faces; "
            + $"{CountClearedDeals(Deals)} of {Deals} deals can be cleared, "
            + $"and {CountClearedRedeals()} of {Deals} stuck boards after a new deal";

    public override void Fill(TileLevelConfig_Data row) => BoardFile.Fill(row, Root, Number);

    /// <summary>Returns how many deals can be cleared by taking the pairs in the order of <see cref="Deal"/>.</summary>
    private int CountClearedDeals(int deals) => Enumerable.Range(0, deals).Count(seed =>
    {
        var (game, pairs) = Deal(new(seed));
        return IsWonBy(game, pairs);
    });

    /// <summary>
    /// Plays boards with random pairs until none is left, and deals new faces to the remaining tiles. Returns how many of these boards can be
    /// cleared then, as a share of <see cref="Deals"/>.
    /// </summary>
    private int CountClearedRedeals()
    {
        var (cleared, stuck) = (0, 0);
        for (var seed = 0; stuck < Deals && seed < MaxTries; seed++)
        {
            var chance = new Random(seed);
            var (game, _) = Deal(chance);
            while (game.CanContinue && !game.IsWon)
            {
                var pair = game.FreeTiles.GroupBy(static tile => tile.Face).Where(static face => face.Count() > 1)
                    .OrderBy(_ => chance.Next()).First().Take(2).ToArray();
                game.RemovePair(pair[0], pair[1]);
            }
            if (game.IsWon) continue;
            stuck++;
            if (IsWonBy(game, game.DealFaces(inWaves: true, chance.Next))) cleared++;
        }
        return cleared * Deals / Math.Max(stuck, 1);
    }

    private static bool IsWonBy(PairsBoard game, IReadOnlyList<(Tile First, Tile Second)> pairs)
    {
        foreach (var (first, second) in pairs) game.RemovePair(first, second);
        return game.IsWon;
    }
}
