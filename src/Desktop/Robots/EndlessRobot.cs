using Quillet.Game.Blocks;
using Quillet.Game.SideGames;

namespace Quillet.Desktop.Robots;

/// <summary>
/// Plays the endless mode of the blocks game for a number of rounds. It continues each game once after a loss, and then starts a new one. If started
/// with 0 rounds, it takes screenshots of completed lines instead.
/// </summary>
internal sealed class EndlessRobot(int roundCount) : BlocksRobot(levelCount: 0)
{
    private const int RoundsPerScreenshot = 20;

    /// <summary>
    /// Boards in the format of saved games: for each group of equal cells, their content and, after an underscore, their indices. On each board, placing
    /// a square of nine cells completes one or several lines.
    /// </summary>
    private static readonly (string Name, string Board)[] BoardsBeforeLines =
    [
        ("line", "1-0-0-0-0-3_16-18,22-23,56-58&1-0-0-0-0-5_40-41"),
        ("streak", "1-0-0-0-0-1_24-26,30-31,57&1-0-0-0-0-4_2-4"),
        ("lines", "1-0-0-0-0-3_16-18,22-23&1-0-0-0-0-5_24-26,30-31&1-0-0-0-0-2_32-34,38-39&1-0-0-0-0-6_56-60"),
    ];

    private int roundsLeft = roundCount;
    private int gameCount;

    protected override bool SkipsDrawing => true;

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(base.Play());
        yield return Wait.For(Expect("a page", static () => Pages?.Current is { isOpened: true }));
        PuzzleGames.CurrentRun?.Leave();
        yield return Wait.For(StartGame());
        yield return Wait.For(roundsLeft == 0 ? FilmLines() : PlayGames());
    }

    /// <summary>Plays one game after the other, until the robot has played all its rounds.</summary>
    private IEnumerator<Wait> PlayGames()
    {
        yield return Wait.For(PlayGame());
        while (roundsLeft > 0)
        {
            PuzzleGames.CurrentRun!.Leave();
            yield return Wait.For(Expect("the page of the loss", static () => Pages?.Current is UITileGameFail { isOpened: true }));
            Pages!.Current!.CloseButton();
            yield return Wait.For(StartGame());
            yield return Wait.For(PlayGame());
        }
    }

    private IEnumerator<Wait> StartGame()
    {
        yield return Wait.For(Expect("the start page", static () => Pages?.Current is UITileGameStart { isOpened: true }));
        PuzzleGames.Play(SideGame.Current!, new LevelRun(null));
        yield return Wait.For(Expect("the endless game", static () => ActiveRun is { LevelConfig: null }));
        EnsureBomb();
    }

    /// <summary>Plays until the game is finally lost, or until the robot has played all its rounds.</summary>
    private IEnumerator<Wait> PlayGame()
    {
        var hasPlayedOn = false;
        while (roundsLeft > 0)
        {
            var game = Page.Rules;
            yield return Wait.For(PlayRounds(game));
            if (game.GameStart) yield break;
            yield return Wait.For(Expect("the offer to continue", static () => Pages?.Current is UITileSlotFull { isOpened: true }));
            yield return Wait.For(TakeScreenshot("lost"));
            var canPlayOn = !hasPlayedOn && PuzzleGames.CurrentRun!.CanPlayOn;
            if (!canPlayOn)
            {
                gameCount++;
                Print($"game {gameCount}: round {game.BaseData.Round}, score {game.CurrentScore}, longest streak {game.BaseData.StreakMaxTimes}");
                yield break;
            }
            hasPlayedOn = true;
            yield return Wait.For(Tap(Pages!.Current!.Node.FindDeep("RightBtn")!));
            yield return Wait.For(Expect("the game to go on", () => game.GameStart && ActiveRun is not null));
            Print($"went on in round {game.BaseData.Round}, score {game.CurrentScore}");
        }
    }

    /// <summary>Plays until the game is lost, or until the robot has played all its rounds.</summary>
    private IEnumerator<Wait> PlayRounds(GameManager game)
    {
        var round = game.BaseData.Round;
        while (roundsLeft > 0 && game.GameStart)
        {
            yield return Wait.For(PlaceBestPiece());
            if (game.BaseData.Round == round) continue;
            round = game.BaseData.Round;
            Print($"round {round}, score {game.CurrentScore}");
            if (roundsLeft % RoundsPerScreenshot == 1) yield return Wait.For(TakeScreenshot($"round-{round}"));
            roundsLeft--;
        }
    }

    /// <summary>Takes screenshots of moves that complete one line, another line directly after that, and three lines at once.</summary>
    private IEnumerator<Wait> FilmLines()
    {
        var game = Page.Rules;
        var square = game.Tables.Puzzles.UnlockPuzzle.First(static puzzle => puzzle is { Area: 9, Width: 3, Height: 3 });
        foreach (var (name, board) in BoardsBeforeLines)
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
