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
        var random = new Random(1);
        double dealTimeSum = 0, maxDealTime = 0, maxRiddleTime = 0;
        for (var i = 0; i < RoundCount; i++)
        {
            var game = new GameManager(tables, random);
            var cells = Enumerable.Range(0, 64).Where(cell => cell % 9 != i % 9 && random.Next(100) < 20 + i % 50).Append(0);
            game.ChessboardData.Deserialize("1-0-0-0-0-3_" + string.Join(',', cells));
            var dealTime = Measurement.GetDuration(() => game.Generator.GetNextRoundPuzzles());
            var riddleTime = Measurement.GetDuration(() =>
                RiddleD.GetPuzzlesHard(game.ChessboardData.FilledCells, tables.Puzzles.UnlockPuzzle, random));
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
        AppFacade.Instance.ActivityManager.OpenTestWeek(SideGame.All.Find(static game => game is BlocksGame)!.PlayMode);
        AppFacade.Instance.AdditionalGameManager.EnterScene();
        while (PageManager.Instance?.Current is not { isOpened: true }) HeadlessGame.PlayFrame();
        AppFacade.Instance.AdditionalGameManager.Play(SideGame.Current!, new LevelRun(null));
        HeadlessGame.PlayFrames(120);
        var page = (GamePage)PageManager.Instance.GetCurrentFullPage()!;
        Stage.Input.Press(Picking.LocalToScreen(page.PuzzlesRoot.Items[0], Vec2.Zero));
        var frame = 0;
        for (var i = 0; i < WarmUpFrames; i++) DragAndPlayFrame();
        frame = 0;
        var (time, bytes) = Measurement.GetAverages(FrameCount, DragAndPlayFrame);
        Console.WriteLine($"a piece is dragged {time:0.000} ms a frame besides drawing, {bytes:0.0} bytes");

        void DragAndPlayFrame()
        {
            Stage.Input.Move((100 + frame * 7 % 500, 400 + frame * 3 % 500));
            HeadlessGame.PlayFrame();
            frame++;
        }
    }
}
