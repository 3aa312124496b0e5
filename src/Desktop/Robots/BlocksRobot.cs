using Quillet.Game.Blocks;
using Quillet.Game.SideGames;

namespace Quillet.Desktop.Robots;

/// <summary>Plays levels of the blocks game by dragging the pieces.</summary>
internal class BlocksRobot(string levels) : PuzzleRobot("blocks", levels)
{
    /// <summary>Weights that prefer places where a piece completes lines, or else leaves few gaps.</summary>
    private static readonly WeightParam Weights = new(-3, -4, -2, -2, 40);

    protected static GamePage Page => (GamePage)Pages!.GetCurrentFullPage()!;

    internal override IEnumerator<Wait> PlayLevel(LevelRun run)
    {
        EnsureBomb();
        yield return Wait.For(TakeScreenshot($"blocks-{run.Level}"));
        for (var moves = 0; run.IsPlaying && ActiveRun == run && Page.Rules.GameStart; moves++)
        {
            if (moves == 4) yield return Wait.For(TakeScreenshot("moves"));
            yield return Wait.For(PlaceBestPiece());
        }
        yield return Wait.Seconds(0.3f);
    }

    /// <summary>Gives the player a bomb if there is none. The player can use it to continue a lost game.</summary>
    protected void EnsureBomb()
    {
        if (!IsHelper && TilePropManager.Instance.GetPropCount(TileGamePropId.BLOCK_BOMB) == 0)
            TilePropManager.Instance.AddProp(TileGamePropId.BLOCK_BOMB, 1);
    }

    /// <summary>Drags the best piece to its place, and checks that the game has accepted it.</summary>
    protected IEnumerator<Wait> PlaceBestPiece()
    {
        if (FindBestMove(Page.Rules) is not { } best)
        {
            yield return Wait.Seconds(0.1f);
            yield break;
        }
        var (item, place) = best;
        var page = Page;
        var cellsBefore = page.Rules.ChessboardData.FilledCells;
        yield return Wait.For(Swipe([GetScreenPosition(page.PuzzlesRoot.Items[item.PuzzleItemNumber]), page.GetDropPosition(place)], framesBetween: 5));
        if (item.PuzzleData == place.Puzzle && cellsBefore == page.Rules.ChessboardData.FilledCells && page.Rules.GameStart)
            Fail($"shape {place.Puzzle.ID} didn't fall at {place.PosX}, {place.PosY}");
        yield return Wait.Seconds(0.25f);
    }

    private static (PuzzleItemData Item, PosBlock Place)? FindBestMove(GameManager game) =>
        game.CurrentGameMode is GameMode_Journey_EraseCellsCount mode ? FindSolvedMove(game, mode) : FindMoveByWeight(game);

    /// <summary>Returns the first move of a solution, which can be computed because the level's pieces are all known.</summary>
    private static (PuzzleItemData Item, PosBlock Place)? FindSolvedMove(GameManager game, GameMode_Journey_EraseCellsCount mode)
    {
        PuzzleItemData[] offered = [.. game.GetCurrentPuzzles()];
        return BlockSolver.Solve(game.ChessboardData.FilledCells, mode.RemainingRounds).Moves is [var first, ..]
            ? (offered[first.Piece], first.Place)
            : FindMoveByWeight(game);
    }

    private static (PuzzleItemData Item, PosBlock Place)? FindMoveByWeight(GameManager game)
    {
        (PuzzleItemData, PosBlock)? best = null;
        var bestValue = int.MinValue;
        foreach (var item in game.GetCurrentPuzzles())
            foreach (var place in item.PuzzleData!.Places)
            {
                if ((place.Cells & game.ChessboardData.FilledCells) != 0 || !item.IsAllowedAt(place.PosX, place.PosY)) continue;
                var value = Weights.Rate(game.ChessboardData.FilledCells | place.Cells);
                if (value > bestValue) (best, bestValue) = ((item, place), value);
            }
        return best;
    }
}

/// <summary>
/// Plays a number of rounds of the endless game. It continues a game once after a loss; after the next loss it starts a new one. With 0
/// rounds, it films what happens when lines are completed.
/// </summary>
internal sealed class EndlessRobot(string rounds) : BlocksRobot("0")
{
    protected override bool SkipsDrawing => true;

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(base.Play());
        yield return Wait.For(Expect("a page", static () => Pages?.Current is { isOpened: true }));
        Hub.CurrentRun?.Leave();
        var roundsLeft = int.TryParse(rounds, out var number) ? number : 20;
        var gameCount = 0;
        while (roundsLeft > 0 || rounds == "0")
        {
            yield return Wait.For(Expect("the start page", static () => Pages?.Current is UITileGameStart { isOpened: true }));
            Hub.Play(SideGame.Current!, new LevelRun(null));
            yield return Wait.For(Expect("the endless game", static () => ActiveRun is { LevelConfig: null }));
            EnsureBomb();
            if (rounds == "0")
            {
                yield return Wait.For(FilmLines());
                yield break;
            }
            var hasPlayedOn = false;
            while (roundsLeft > 0)
            {
                var game = Page.Rules;
                var round = game.BaseData.Round;
                while (roundsLeft > 0 && game.GameStart)
                {
                    yield return Wait.For(PlaceBestPiece());
                    if (game.BaseData.Round == round) continue;
                    round = game.BaseData.Round;
                    Print($"round {round}, score {game.CurrentScore}");
                    if (roundsLeft % 20 == 1) yield return Wait.For(TakeScreenshot($"round-{round}"));
                    roundsLeft--;
                }
                if (game.GameStart) continue;
                yield return Wait.For(Expect("the question", static () => Pages?.Current is UITileSlotFull { isOpened: true }));
                yield return Wait.For(TakeScreenshot("lost"));
                if (hasPlayedOn || !Hub.CurrentRun!.CanPlayOn)
                {
                    gameCount++;
                    Print($"game {gameCount}: round {game.BaseData.Round}, score {game.CurrentScore}, longest streak {game.BaseData.StreakMaxTimes}");
                    break;
                }
                hasPlayedOn = true;
                yield return Wait.For(Tap(Pages!.Current!.Node.FindDeep("RightBtn")!));
                yield return Wait.For(Expect("the game to go on", () => game.GameStart && ActiveRun is not null));
                Print($"went on in round {game.BaseData.Round}, score {game.CurrentScore}");
            }
            if (roundsLeft == 0) yield break;
            Hub.CurrentRun!.Leave();
            yield return Wait.For(Expect("the page of the loss", static () => Pages?.Current is UITileGameFail { isOpened: true }));
            Pages!.Current!.CloseButton();
        }
    }

    /// <summary>Films drags that complete one line, another one in a row, and three at once.</summary>
    private IEnumerator<Wait> FilmLines()
    {
        var game = Page.Rules;
        var square = game.Tables.Puzzles.UnlockPuzzle.First(static puzzle => puzzle is { Area: 9, Width: 3, Height: 3 });
        foreach (var (name, board) in new[]
        {
            ("line", "1-0-0-0-0-3_16-18,22-23,56-58&1-0-0-0-0-5_40-41"),
            ("streak", "1-0-0-0-0-1_24-26,30-31,57&1-0-0-0-0-4_2-4"),
            ("lines", "1-0-0-0-0-3_16-18,22-23&1-0-0-0-0-5_24-26,30-31&1-0-0-0-0-2_32-34,38-39&1-0-0-0-0-6_56-60"),
        })
        {
            game.ChessboardData.Deserialize(board);
            foreach (var item in game.PuzzlesRootData.PuzzleItemsData) item.SetItemData(square, 4 + item.PuzzleItemNumber % 3);
            game.PuzzlesRootData.CheckPuzzleCanPlace(game.ChessboardData);
            yield return Wait.Seconds(0.3f);
            Vec2[] drag = [GetScreenPosition(Page.PuzzlesRoot.Items[1]), Page.GetDropPosition(new(square, 3, 2, 0))];
            yield return Wait.For(Swipe(drag, framesBetween: 6, screenshotName: name));
            yield return Wait.For(Film(name, 14));
        }
    }
}
