/*
 * Times the blocks game inside a running headless game. MeasureDeals works on separate GameManager
 * objects with randomly filled boards and needs no page. MeasureDrag then opens the real page,
 * presses on a piece and moves the pointer in each frame. Both run some rounds or frames first
 * that don't count.
 */
using Quillet.Game.Blocks;
using Quillet.Game.SideGames;

namespace Quillet.Bench;

/// <summary>Measures the blocks game: how long it takes to choose the next pieces, and to drag a piece over the board.</summary>
internal static class Blocks
{
    private const int RoundCount = 400, WarmUpRounds = 40;
    private const int FrameCount = 600, WarmUpFrames = 40;

    public static void Measure() => HeadlessGame.RunNewGame(static () =>
    {
        MeasureDeals(AppFacade.Instance.ConfigManager.Blocks);
        MeasureDrag();
    });

    private static void MeasureDeals(BlockTables tables)
    {
        // The fixed seed repeats the same sequence of random numbers in each run. Filling the
        // boards and choosing the pieces both draw from it, so changing one changes the input of
        // the other.
        var random = new Random(1);
        double dealTimeSum = 0, maxDealTime = 0, maxRiddleTime = 0;
        for (var i = 0; i < RoundCount; i++)
        {
            var game = new GameManager(tables, random);
            FillCells(game.ChessboardData, round: i, random);
            var dealTime = Measurement.GetDuration(() => game.Generator.GetNextRoundPuzzles());
            var riddleTime = Measurement.GetDuration(() =>
                RiddleD.GetPuzzlesHard(game.ChessboardData.FilledCells, tables.Puzzles.UnlockPuzzle, random));
            // Warm-up rounds do the full work and only their times are dropped, so the average is
            // over 360 rounds.
            if (i < WarmUpRounds) continue;
            dealTimeSum += dealTime;
            maxDealTime = Math.Max(maxDealTime, dealTime);
            maxRiddleTime = Math.Max(maxRiddleTime, riddleTime);
        }
        var averageDealTime = dealTimeSum / (RoundCount - WarmUpRounds);
        Measurement.Print(
            "blocks", $"a round is dealt in {averageDealTime:0.00} ms, {maxDealTime:0.00} at most; a hard riddle in {maxRiddleTime:0.00} at most");
    }

    /// <summary>Fills cells of an empty board at random: 20 to 69 percent of them, depending on the round. Every ninth cell stays empty.</summary>
    private static void FillCells(ChessboardData board, int round, Random random)
    {
        // A filled cell of colour 3, as ChessboardData.Serialize describes it.
        const string filledCell = "1-0-0-0-0-3";
        // Round 0 gives 20, round 49 gives 69, and round 50 starts again at 20.
        var fillPercentage = 20 + round % 50;
        // The query runs only when string.Join reads it. In round 0, cells 9, 18 and so on up to
        // 63 stay empty, while cell 0 is left out here but appended below. In other rounds cell 0
        // can be listed twice.
        var cells = Enumerable.Range(0, 64).Where(cell => cell % 9 != round % 9 && random.Next(100) < fillPercentage);
        // The first cell is always filled.
        board.Deserialize($"{filledCell}_{string.Join(',', cells.Append(0))}");
    }

    private static void MeasureDrag()
    {
        var puzzleGames = AppFacade.Instance.AdditionalGameManager;
        AppFacade.Instance.ActivityManager.OpenTestWeek(SideGame.All.Find(static game => game is BlocksGame)!.PlayMode);
        puzzleGames.EnterScene();
        while (PageManager.Instance?.Current is not { isOpened: true }) HeadlessGame.PlayFrame();
        puzzleGames.Play(SideGame.Current!, new LevelRun(null));
        // Two seconds of game time for the level to open before its page is used.
        HeadlessGame.PlayFrames(120);
        var page = (GamePage)PageManager.Instance.GetCurrentFullPage()!;
        // The pointer is never released, so each later move continues this drag.
        Stage.Input.Press(Picking.LocalToScreen(page.PuzzlesRoot.Items[0], Vec2.Zero));
        var frame = 0;
        for (var i = 0; i < WarmUpFrames; i++) DragAndPlayFrame();
        // Starts the path of the pointer again, so that the measurement doesn't depend on the
        // number of warm-up frames.
        frame = 0;
        var (time, bytes) = Measurement.GetAverages(FrameCount, DragAndPlayFrame);
        Measurement.Print("a piece is dragged", $"{time:0.000} ms a frame besides drawing, {bytes:0.0} bytes");

        void DragAndPlayFrame()
        {
            // x runs from 100 to 599 in steps of 7 and jumps back after 72 frames, and y from 400
            // to 899 in steps of 3. The different periods vary the path.
            Stage.Input.Move((100 + frame * 7 % 500, 400 + frame * 3 % 500));
            HeadlessGame.PlayFrame();
            frame++;
        }
    }
}
