using System.Globalization;
using Quillet.Game.SideGames;
using Quillet.Game.Tiles;
using Quillet.Tools.Puzzles;

namespace Quillet.Tools.Tiles;

/// <summary>The levels of the memory game. Their time limits are set from the times of simulated players.</summary>
internal sealed class FlipBook : LevelBook
{
    private const int FirstNumber = 100, Players = 1000;

    /// <summary>The percentages of players who are fast enough for all three rewards, and for two of them.</summary>
    private const int ThreeRewardsPercent = 20, TwoRewardsPercent = 50;

    /// <summary>The percentage of players who get by with the number of turns.</summary>
    private const int EnoughTurnsPercent = 90;

    private static readonly Lazy<BoardDrawing[]> Drawings = new(static () => BoardDrawing.Read(".", "flip.txt"));

    public override string Game => "flip";

    protected override PuzzleBoard CreateBoard(int level, double hardness, Random chance)
    {
        var layout = new BoardLayout(Drawings.Value[GetDrawingNumber(level) - 1].Layout);
        var faces = Math.Min(layout.Places.Count / 2, 4 + level);
        var players = Enumerable.Range(0, Players).Select(seed => new FlipPlayer(layout, faces, new(seed))).ToArray();
        foreach (var player in players) player.Play();
        var times = players.Select(static player => player.Seconds).Order().ToArray();
        var turns = players.Select(static player => player.MaxExtraTurns).Order().ToArray();
        // The number of rewards falls as time passes: three at first, then two, then one until the time limit.
        var threeRewardsTime = GetPercentile(times, ThreeRewardsPercent);
        var twoRewardsTime = GetPercentile(times, TwoRewardsPercent);
        var timeLimit = Math.Max(GetPercentile(times, (1 - hardness) * 100), twoRewardsTime + 1);
        return new FlipLevel(layout, new()
        {
            IconNumber = faces, ExtraStep = GetPercentile(turns, EnoughTurnsPercent),
            Time1 = timeLimit - twoRewardsTime, Time2 = twoRewardsTime - threeRewardsTime, Time3 = threeRewardsTime,
        });
    }

    public override PuzzleBoard Read(string root, int level)
    {
        var row = new TileLevelConfig_Data();
        BoardFile.Fill(row, root, FirstNumber + level);
        return new FlipLevel(new(BoardFile.Read(root, FirstNumber + level)), row) { Root = root, Number = FirstNumber + level };
    }

    protected override void Write(string root, int level, PuzzleBoard board)
    {
        var flipLevel = (FlipLevel)board;
        var row = flipLevel.Row;
        BoardFile.Write(root, FirstNumber + level, flipLevel.Layout.Asset, cards: null, new { row.IconNumber, row.ExtraStep, row.Time1, row.Time2, row.Time3 });
    }

    private static int GetPercentile(double[] sorted, double percent) =>
        (int)Math.Ceiling(sorted[Math.Clamp((int)(sorted.Length * percent / 100), 0, sorted.Length - 1)]);
}

/// <summary>A board of the memory game, and the columns of its row in the level table.</summary>
internal sealed class FlipLevel(BoardLayout layout, TileLevelConfig_Data row) : PuzzleBoard
{
    public BoardLayout Layout => layout;
    public TileLevelConfig_Data Row => row;
    public string Root { get; init; } = ".";
    public int Number { get; init; }

    public override bool TryWin(Random chance)
    {
        var player = new FlipPlayer(layout, row.IconNumber, chance);
        player.Play();
        return player.Seconds < row.Time1 + row.Time2 + row.Time3;
    }

    public override IEnumerable<string> FindErrors(int level)
    {
        if (layout.Places.Any(static place => place.Above.Count > 0)) yield return "a tile lies on another, which may be its only partner";
        if (layout.Places.Count % 2 == 1) yield return "a tile has no partner";
    }

    public override string Describe() =>
        $"{layout.Places.Count,2} tiles, {row.IconNumber,2} faces; {row.Time1 + row.Time2 + row.Time3,3} seconds, two rewards with {row.Time1,2} left, "
        + $"three with {row.Time1 + row.Time2,2}; {row.ExtraStep} turns";

    public override void Fill(TileLevelConfig_Data row)
    {
        BoardFile.Fill(row, Root, Number);
        // The reward is as large as in other games, but split into three parts. The last one, for the fastest players, is the prop, if there is one.
        var rewards = row.LevelReward[..^1].Split(';');
        var (coins, prop) = (int.Parse(rewards[0].Split(',')[1], CultureInfo.InvariantCulture), rewards.ElementAtOrDefault(1));
        row.LevelReward = prop is null ? FormatCoins(coins / 3, 3) : FormatCoins(coins / 2, 2) + prop + ";";

        static string FormatCoins(int coins, int parts) => string.Concat(Enumerable.Repeat($"{TileGamePropId.Quillet_Coin},{coins};", parts));
    }
}

/// <summary>Simulates a player of the memory game who remembers the last seven tiles and needs one to two seconds for each tap.</summary>
internal sealed class FlipPlayer(BoardLayout layout, int faces, Random chance)
{
    private const int MaxRemembered = 7;

    private readonly MemoryBoard game = new(layout, FaceDealer.DealPairs(layout.Places.Count, faces, chance.Next));
    private readonly List<Tile> remembered = [];
    private readonly double secondsPerTap = 1 + chance.NextDouble();

    /// <summary>The turns so far, less two for each pair.</summary>
    private int extraTurns;

    public double Seconds { get; private set; }

    /// <summary>The highest number of turns that the player was behind, if each pair gives two turns back.</summary>
    public double MaxExtraTurns { get; private set; }

    public void Play()
    {
        while (!game.IsWon)
        {
            // A pair that the player remembers, if there is one.
            var knownPair = remembered.GroupBy(static tile => tile.Face).FirstOrDefault(static face => face.Count() > 1)?.ToArray();
            var first = knownPair?[0] ?? PickRandom(game.Tiles.Except(remembered)) ?? PickRandom(game.Tiles)!;
            Turn(first);
            var partner = knownPair?[1] ?? remembered.Find(tile => tile != first && tile.Face == first.Face);
            Turn(partner ?? PickRandom(game.Tiles.Except(remembered)) ?? PickRandom(game.Tiles.Where(tile => tile != first))!);
        }
    }

    private void Turn(Tile tile)
    {
        Seconds += secondsPerTap;
        extraTurns++;
        MaxExtraTurns = Math.Max(MaxExtraTurns, extraTurns);
        if (game.Flip(tile) == FlipResult.Pair)
        {
            extraTurns -= 2;
            remembered.RemoveAll(static tile => tile.Place is null);
            return;
        }
        remembered.Remove(tile);
        remembered.Add(tile);
        if (remembered.Count > MaxRemembered) remembered.RemoveAt(0);
    }

    private Tile? PickRandom(IEnumerable<Tile> from)
    {
        var tiles = from.ToArray();
        return tiles.Length > 0 ? tiles[chance.Next(tiles.Length)] : null;
    }
}
