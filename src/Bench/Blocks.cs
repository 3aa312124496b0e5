using System.Diagnostics;
using Quillet.Game.Blocks;
using Quillet.Game.SideGames;

namespace Quillet.Bench;

/// <summary>Measures how long it takes to choose the pieces of a round of blocks, on boards like those in play, and to drag a piece over the board.</summary>
internal static class Blocks
{
    private const int RoundCount = 400, WarmUpRounds = 40, FrameCount = 600, BlocksPlayMode = 4;

    public static void Measure() => HeadlessGame.RunNewGame(static () =>
    {
        MeasureDeals(AppFacade.Instance.ConfigManager.Blocks);
        MeasureDrag();
    });

    private static void MeasureDeals(BlockTables tables)
    {
        var random = new Random(1);
        double dealTimeSum = 0, maxDealTime = 0, maxRiddleTime = 0;
        for (var i = 0; i < RoundCount; i++)
        {
            var game = new GameManager(tables, random);
            var cells = Enumerable.Range(0, 64).Where(cell => cell % 9 != i % 9 && random.Next(100) < 20 + i % 50).Append(0);
            game.ChessboardData.Deserialize("1-0-0-0-0-3_" + string.Join(',', cells));
            var dealTime = Time(() => game.Generator.GetNextRoundPuzzles());
            var riddleTime = Time(() => RiddleD.GetPuzzlesHard(game.ChessboardData.FilledCells, tables.Puzzles.UnlockPuzzle, random));
            if (i < WarmUpRounds) continue;
            dealTimeSum += dealTime;
            maxDealTime = Math.Max(maxDealTime, dealTime);
            maxRiddleTime = Math.Max(maxRiddleTime, riddleTime);
        }
        Console.WriteLine(
            $"blocks             a round is dealt in {dealTimeSum / (RoundCount - WarmUpRounds):0.00} ms, {maxDealTime:0.00} at most; "
            + $"a hard riddle in {maxRiddleTime:0.00} at most");
    }

    private static void MeasureDrag()
    {
        AppFacade.Instance.ActivityManager.OpenTestWeek(BlocksPlayMode);
        AppFacade.Instance.AdditionalGameManager.EnterScene();
        while (PageManager.Instance?.Current is not { isOpened: true }) HeadlessGame.PlayFrame();
        AppFacade.Instance.AdditionalGameManager.Play(SideGame.Current!, new LevelRun(null));
        for (var i = 0; i < 120; i++) HeadlessGame.PlayFrame();
        var page = (GamePage)PageManager.Instance.GetCurrentFullPage()!;
        var piece = page.PuzzlesRoot.Items[0];
        Stage.Input.Press(Picking.LocalToScreen(piece, Vec2.Zero));
        Move(WarmUpRounds);
        var bytes = GC.GetAllocatedBytesForCurrentThread();
        var time = Time(() => Move(FrameCount));
        Console.WriteLine($"a piece is dragged {time / FrameCount:0.000} ms a frame besides drawing, "
            + $"{(GC.GetAllocatedBytesForCurrentThread() - bytes) / (double)FrameCount:0.0} bytes");

        static void Move(int frames)
        {
            for (var i = 0; i < frames; i++)
            {
                Stage.Input.Move((100 + i * 7 % 500, 400 + i * 3 % 500));
                HeadlessGame.PlayFrame();
            }
        }
    }

    private static double Time(Action action)
    {
        var start = Stopwatch.GetTimestamp();
        action();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
}
