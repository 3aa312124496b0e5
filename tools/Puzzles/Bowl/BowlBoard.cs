using Quillet.Engine;
using Quillet.Game.Bowl;
using Quillet.Game.SideGames;

namespace Quillet.Tools.Puzzles.Bowl;

/// <summary>A level of the bowl: the things that lie in it, and the time limit.</summary>
internal sealed class BowlBoard(BowlModels models, int layout, Tile3dLevelData map, int seconds) : PuzzleBoard
{
    /// <summary>In seconds, to play without a time limit.</summary>
    private const int Unlimited = 3600;

    /// <summary>Ends games that make no progress.</summary>
    private const int MaxTurns = 1000;

    public Tile3dLevelData Map => map;
    public int Seconds { get; set; } = seconds;

    public override bool TryWin(Random chance) => Play(chance, Seconds).Won;

    public override void Fill(TileLevelConfig_Data row)
    {
        row.Chessboard = $"{layout}";
        row.Time1 = Seconds;
    }

    public override IEnumerable<string> FindErrors(int level) => map.FindError(models.Has) is { } error ? [error] : [];

    public override string Describe() =>
        $"{map.cardsLayout.Count,2} kinds, {map.cardsLayout.Sum(static kind => kind.posInfos.Count),2} things, "
            + $"{map.goalCards.Sum(static goal => goal.count),2} to collect, {Seconds,3} seconds";

    /// <summary>Returns how many seconds careful players need without a time limit, the fastest first. For lost games this is infinity.</summary>
    public float[] MeasureWinTimes(int tries)
    {
        var times = new float[tries];
        Parallel.For(0, tries, seed =>
        {
            var (won, seconds) = Play(new Random(seed), Unlimited);
            times[seed] = won ? seconds : float.PositiveInfinity;
        });
        Array.Sort(times);
        return times;
    }

    /// <summary>Simulates a player who needs one to two seconds for each thing, until the level is won or lost.</summary>
    /// <param name="limit">In seconds.</param>
    /// <param name="overlookChance">See <see cref="CarefulPlayer"/>.</param>
    public (bool Won, float Seconds) Play(Random chance, int limit, double overlookChance = 0.3)
    {
        using var game = models.CreateGame(chance);
        var player = new CarefulPlayer(chance, overlookChance);
        game.Init(layout, map, limit);
        Wait(2);
        for (var turn = 0; game.gameState == GameState.Ongoing && turn < MaxTurns; turn++)
        {
            Wait(1 + chance.NextSingle());
            if (game.gameState == GameState.Ongoing && player.ChooseTile(game) is { } choice) game.TryTake(choice.Tile);
        }
        return (game.gameState == GameState.Success, limit - game.RemainTime);

        void Wait(float seconds)
        {
            for (var secondsLeft = seconds; secondsLeft > 0; secondsLeft -= PhysicsWorld.TickDuration) game.Update(PhysicsWorld.TickDuration);
        }
    }
}
