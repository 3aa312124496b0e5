using Quillet.Engine;
using Quillet.Game.Bowl;
using Quillet.Game.SideGames;

namespace Quillet.Tools.Puzzles.Bowl;

/// <summary>A heap, and the time for it.</summary>
internal sealed class BowlBoard(BowlModels toys, int layout, Tile3dLevelData map, int seconds) : PuzzleBoard
{
    /// <summary>More than anybody needs.</summary>
    private const int Endless = 3600, MostLooks = 1000;

    public Tile3dLevelData Map => map;
    public int Seconds { get; set; } = seconds;

    public override bool TryWin(Random chance) => Play(chance, Seconds).Won;

    public override void Fill(TileLevelConfig_Data row) => (row.Chessboard, row.Time1) = ($"{layout}", Seconds);

    public override IEnumerable<string> FindErrors(int level) => map.FindError(toys.Has) is { } fault ? [fault] : [];

    public override string Describe() =>
        $"{map.cardsLayout.Count,2} kinds, {map.cardsLayout.Sum(static kind => kind.posInfos.Count),2} things, "
            + $"{map.goalCards.Sum(static goal => goal.count),2} to collect, {Seconds,3} seconds";

    /// <summary>How long so many careful players need without a clock, the fastest first. Who loses needs for ever.</summary>
    public float[] MeasureWinTimes(int tries)
    {
        var times = new float[tries];
        Parallel.For(0, tries, seed => times[seed] = Play(new Random(seed), Endless) is (true, var time) ? time : float.PositiveInfinity);
        Array.Sort(times);
        return times;
    }

    /// <summary>Plays until the level is won or lost. Each thing takes one to two seconds.</summary>
    public (bool Won, float Seconds) Play(Random chance, int limit, double overlooks = 0.3)
    {
        using var game = toys.NewGame(chance);
        var player = new CarefulPlayer(chance, overlooks);
        game.Init(layout, map, limit);
        Wait(2);
        for (var looks = 0; game.gameState == GameState.Ongoing && looks < MostLooks; looks++)
        {
            Wait(1 + chance.NextSingle());
            if (game.gameState == GameState.Ongoing && player.Choose(game) is { } seen) game.TryTake(seen.Tile);
        }
        return (game.gameState == GameState.Success, limit - game.RemainTime);

        void Wait(float seconds)
        {
            for (var left = seconds; left > 0; left -= PhysicsWorld.TickDuration) game.Update(PhysicsWorld.TickDuration);
        }
    }
}
