using System.Globalization;
using Quillet.Game.SideGames;
using Quillet.Game.Tiles;
using Quillet.Tools.Puzzles;

namespace Quillet.Tools.Tiles;

/// <summary>The levels of the memory game. How long a careful player needs for a board says how long its clock runs.</summary>
internal sealed class FlipBook : LevelBook
{
    private const int FirstNumber = 100, Players = 1000;
    /// <summary>How many of a hundred hold all rewards, and at least two.</summary>
    private const int HoldAll = 20, HoldTwo = 50, HaveTurns = 90;

    private static readonly Lazy<BoardDrawing[]> drawings = new(static () => BoardDrawing.Read(".", "flip.txt"));

    public override string Game => "flip";

    protected override PuzzleBoard CreateBoard(int level, double hardness, Random chance)
    {
        var heap = new BoardLayout(drawings.Value[GetDrawingNumber(level) - 1].Layout);
        var faces = Math.Min(heap.Places.Count / 2, 4 + level);
        var tries = Enumerable.Range(0, Players).Select(seed => new FlipPlayer(heap, faces, new(seed))).ToArray();
        foreach (var player in tries) player.Play();
        var times = tries.Select(static player => player.Seconds).Order().ToArray();
        var turns = tries.Select(static player => player.MaxExtraTurns).Order().ToArray();
        // The least that anybody wins is the whole clock; what goes first is held by the quickest.
        var (all, two) = (Share(times, HoldAll), Share(times, HoldTwo));
        var whole = Math.Max(Share(times, (1 - hardness) * 100), two + 1);
        return new FlipLevel(heap, new() { IconNumber = faces, ExtraStep = Share(turns, HaveTurns), Time1 = whole - two, Time2 = two - all, Time3 = all });
    }

    public override PuzzleBoard Read(string root, int level)
    {
        var row = new TileLevelConfig_Data();
        BoardFile.Fill(row, root, FirstNumber + level);
        return new FlipLevel(new(BoardFile.Read(root, FirstNumber + level)), row) { Root = root, Number = FirstNumber + level };
    }

    protected override void Write(string root, int level, PuzzleBoard board)
    {
        var (drawn, row) = ((FlipLevel)board, ((FlipLevel)board).Row);
        BoardFile.Write(root, FirstNumber + level, drawn.Heap.Asset, null, new { row.IconNumber, row.ExtraStep, row.Time1, row.Time2, row.Time3 });
    }

    private static int Share(double[] sorted, double percent) =>
        (int)Math.Ceiling(sorted[Math.Clamp((int)(sorted.Length * percent / 100), 0, sorted.Length - 1)]);
}

/// <summary>A board of turned tiles, and the columns of its row.</summary>
internal sealed class FlipLevel(BoardLayout heap, TileLevelConfig_Data row) : PuzzleBoard
{
    public BoardLayout Heap => heap;
    public TileLevelConfig_Data Row => row;
    public string Root { get; init; } = ".";
    public int Number { get; init; }

    public override bool TryWin(Random chance)
    {
        var player = new FlipPlayer(heap, row.IconNumber, chance);
        player.Play();
        return player.Seconds < row.Time1 + row.Time2 + row.Time3;
    }

    public override IEnumerable<string> FindErrors(int level)
    {
        if (heap.Places.Any(static place => place.Above.Count > 0)) yield return "a tile lies on another, which may be its only partner";
        if (heap.Places.Count % 2 == 1) yield return "a tile has no partner";
    }

    public override string Describe() =>
        $"{heap.Places.Count,2} tiles, {row.IconNumber,2} faces; {row.Time1 + row.Time2 + row.Time3,3} seconds, two rewards with {row.Time1,2} left, "
        + $"three with {row.Time1 + row.Time2,2}; {row.ExtraStep} turns";

    public override void Fill(TileLevelConfig_Data row)
    {
        BoardFile.Fill(row, Root, Number);
        // The same as in other games, a part for each stage: the coins first, and a prop for the quickest.
        var rewards = row.LevelReward[..^1].Split(';');
        var (coins, prop) = (int.Parse(rewards[0].Split(',')[1], CultureInfo.InvariantCulture), rewards.ElementAtOrDefault(1));
        row.LevelReward = prop is null ? Coins(coins / 3, 3) : Coins(coins / 2, 2) + prop + ";";

        static string Coins(int each, int stages) => string.Concat(Enumerable.Repeat($"{TileGamePropId.Quillet_Coin},{each};", stages));
    }
}

/// <summary>Remembers the last seven faces that were seen, and needs one to two seconds for a tap.</summary>
internal sealed class FlipPlayer(BoardLayout heap, int faces, Random chance)
{
    private const int Memory = 7;

    private readonly FlipGame game = new(heap, CardDeal.DealPairs(heap.Places.Count, faces, chance.Next));
    private readonly List<Tile> seen = [];
    private readonly double pace = 1 + chance.NextDouble();
    private int turns;

    public double Seconds { get; private set; }
    /// <summary>How many turns more than pairs brought back it needed at worst.</summary>
    public double MaxExtraTurns { get; private set; }

    public void Play()
    {
        while (!game.IsWon)
        {
            var known = seen.GroupBy(static tile => tile.Card).FirstOrDefault(static face => face.Count() > 1)?.ToArray();
            var first = known?[0] ?? Any(game.Tiles.Except(seen)) ?? Any(game.Tiles)!;
            Turn(first);
            var partner = known?[1] ?? seen.Find(tile => tile != first && tile.Card == first.Card);
            Turn(partner ?? Any(game.Tiles.Except(seen)) ?? Any(game.Tiles.Where(tile => tile != first))!);
        }
    }

    private void Turn(Tile tile)
    {
        Seconds += pace;
        MaxExtraTurns = Math.Max(MaxExtraTurns, ++turns);
        if (game.Flip(tile) == FlipResult.Pair)
        {
            turns -= 2;
            seen.RemoveAll(static known => known.Place is null);
            return;
        }
        seen.Remove(tile);
        seen.Add(tile);
        if (seen.Count > Memory) seen.RemoveAt(0);
    }

    private Tile? Any(IEnumerable<Tile> from) => from.ToArray() is { Length: > 0 } all ? all[chance.Next(all.Length)] : null;
}
