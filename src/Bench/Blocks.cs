using System.Diagnostics;
using Quillet.Game.Blocks;
using Quillet.Game.SideGames;

namespace Quillet.Bench;

/// <summary>What it costs to deal a round of blocks, from boards as they are in play, and to drag a piece over the board.</summary>
internal static class Blocks
{
    private const int Rounds = 400, Warm = 40, Frames = 600, Mode = 4;

    public static void Measure() => HeadlessGame.RunNewGame(static () =>
    {
        Deal(AppFacade.Instance.ConfigManager.Blocks);
        Drag();
    });

    private static void Deal(BlockTables tables)
    {
        var chance = new Random(1);
        var (all, most, riddle) = (0.0, 0.0, 0.0);
        for (var i = 0; i < Rounds; i++)
        {
            var game = new GameManager(tables, chance);
            var cells = Enumerable.Range(0, 64).Where(cell => cell % 9 != i % 9 && chance.Next(100) < 20 + i % 50).Append(0);
            game.ChessboardData.Deserialize("1-0-0-0-0-3_" + string.Join(',', cells));
            var deal = Time(() => game.Generator.GetNextRoundPuzzles());
            var hard = Time(() => RiddleD.GetPuzzlesHard(game.ChessboardData.FilledCells, tables.Puzzles.UnlockPuzzle, chance));
            if (i >= Warm) (all, most, riddle) = (all + deal, Math.Max(most, deal), Math.Max(riddle, hard));
        }
        Console.WriteLine(
            $"blocks             a round is dealt in {all / (Rounds - Warm):0.00} ms, {most:0.00} at most; a hard riddle in {riddle:0.00} at most");
    }

    private static void Drag()
    {
        AppFacade.Instance.ActivityManager.OpenTestWeek(Mode);
        AppFacade.Instance.AdditionalGameManager.EnterScene();
        while (PageManager.Instance?.Current is not { isOpened: true }) HeadlessGame.PlayFrame();
        AppFacade.Instance.AdditionalGameManager.Play(SideGame.Current!, new LevelRun(null));
        for (var i = 0; i < 120; i++) HeadlessGame.PlayFrame();
        var page = (GamePage)PageManager.Instance.GetCurrentFullPage()!;
        var piece = page.PuzzlesRoot.Items[0];
        Stage.Input.Press(Picking.LocalToScreen(piece, Vec2.Zero));
        Move(Warm);
        var bytes = GC.GetAllocatedBytesForCurrentThread();
        var time = Time(() => Move(Frames));
        Console.WriteLine($"a piece is dragged {time / Frames:0.000} ms a frame besides drawing, "
            + $"{(GC.GetAllocatedBytesForCurrentThread() - bytes) / (double)Frames:0.0} bytes");

        static void Move(int frames)
        {
            for (var i = 0; i < frames; i++)
            {
                Stage.Input.Move((100 + i * 7 % 500, 400 + i * 3 % 500));
                HeadlessGame.PlayFrame();
            }
        }
    }

    private static double Time(Action work)
    {
        var start = Stopwatch.GetTimestamp();
        work();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
}
