/*
 * Drives the board of a running game through its own methods and checks what is shown, saved and
 * paid. The constructor starts the game and empties the saved progress; OpenLevel then puts a
 * small layout into the shared player data, restarts the board and waits for its entrance. Words
 * are handed to AnswerCheckQueue, so no swiping is involved. Results are read as letters from
 * ShownWords, as digits from SavedProgress or from the player's balance, before or after PlayFor
 * has let the animations run.
 */
namespace Quillet.Tests;

/// <summary>The board of the word game, with small levels that the tests define.</summary>
public class BoardTests : GameTest
{
    private const float EntranceDuration = 3, FlightDuration = 1.5f;

    private static BaseGame Board => LevelMaster.Instance.gamePtr;

    public BoardTests()
    {
        StartGame();
        // Clears the progress of the level with which the game has started.
        Player.LevelData.LevelProgress = [];
    }

    /// <summary>PIN across, NET down from its last letter, and TEN across with coins on its letters.</summary>
    private static readonly LevelLayout smallLevel = new()
    {
        Letters = "PINET", RowCount = 3, ColumnCount = 5, Answers = ["0|0|H|PIN", "0|2|V|NET", "2|2|HA|TEN"],
    };

    /// <summary>
    /// Loads a layout as the newest level, with index 6 both unlocked and current, or as an older
    /// one, with index 2 while 6 stays unlocked. The tests rely on the difference: an older level
    /// has no coins and leaves the saved progress alone.
    /// </summary>
    private static void OpenLevel(LevelLayout layout, bool isNewest = true)
    {
        var level = Player.LevelData;
        (level.UnlockedWorld, level.UnlockedSubWorld, level.UnlockedLevel) = (0, 0, 6);
        (level.CurrentWorld, level.CurrentSubWorld, level.CurrentLevel) = (0, 0, isNewest ? 6 : 2);
        // The layout must be in the player data before the restart, which builds the squares from
        // it.
        level.gameLevelData.LoadData(new GameLevel(layout));
        Board.Restart();
        PlayFor(EntranceDuration);
    }

    /// <summary>
    /// One group of digits per word and one digit per letter: 0 is hidden, 1 is shown, 2 is hidden
    /// with a coin. In smallLevel the T belongs to both NET and TEN, so its coin turns up in two
    /// groups: 000 002 222.
    /// </summary>
    private static string SavedProgress => string.Join(' ', Player.LevelData.LevelProgress);

    [Theory]
    [InlineData(3, 3, 720, 1280)]
    [InlineData(12, 12, 720, 1280)]
    [InlineData(4, 12, 1080, 2340)]
    [InlineData(12, 5, 1536, 2048)]
    [InlineData(12, 12, 1920, 1080)]
    [InlineData(5, 12, 1920, 1080)]
    public void BoardFillsTheSpaceAboveTheWheel(int rows, int columns, int width, int height)
    {
        Stage.Screen.Resize((width, height));
        PlayFrame();
        var across = new string('A', columns);
        var down = new string('A', rows);
        OpenLevel(new() { Letters = "AAA", RowCount = (byte)rows, ColumnCount = (byte)columns, Answers = [$"0|0|H|{across}", $"0|0|V|{down}", $"{rows - 1}|0|H|{across}"] });

        // Two rows and one column that shares its corners with them: 4 rows and 12 columns give 12
        // + 12 + 4 - 2 = 26 squares.
        Assert.Equal(2 * columns + rows - 2, Board.allCells.Count);
        var canvas = Stage.World.Children[0];
        var boardArea = GetRectInCanvas(canvas, Board.Node);
        var cells = Board.allCells.ConvertAll(cell => GetRectInCanvas(canvas, cell.Node));
        Assert.All(cells, cell => Assert.True(boardArea.Grow(0.1f).Contains(cell.Min) && boardArea.Grow(0.1f).Contains(cell.Max)));
        // Y grows upwards in the canvas, so the board's lower edge must not lie below the upper
        // edge of the word preview.
        Assert.InRange(boardArea.Min.Y, GetRectInCanvas(canvas, Board.Wheel.WordPreview.ImageBG).Max.Y, float.MaxValue);
        // The canvas has its origin in the middle, so half its width is the right edge. The board
        // may leave up to 20 units free there.
        Assert.InRange(boardArea.Max.X, canvas.Size.X / 2 - 20, canvas.Size.X / 2);
        // The squares are as large as possible.
        Assert.Equal(Math.Min(180, Math.Min(boardArea.Width / columns, boardArea.Height / rows)), cells[0].Width, 0.1f);
    }

    [Fact]
    public void FoundWordsCompleteCrossingWords()
    {
        OpenLevel(smallLevel);
        Assert.Equal("000 002 222", SavedProgress);

        Board.AnswerCheckQueue("PIN");
        // Checked without playing a frame, because a found word counts as shown and is saved
        // before its letters land. The N of NET comes from the crossing with PIN.
        Assert.Equal("PIN N.. ...", ShownWords);
        Assert.Equal("111 102 222", SavedProgress);
        Assert.Equal(1, Player.ScoreData.PlayerScore);

        // Revealing the last hidden letter of a word counts as finding it.
        Board.NewFindCellOperation(Board.wordList[1].cellList[1]);
        // NET now has its N from PIN and its E from the line above. The T it shares with TEN is
        // the last one missing, so this one word completes both.
        Board.AnswerCheckQueue("TEN");
        Assert.Equal("PIN NET TEN", ShownWords);
        Assert.Equal("111 111 111", SavedProgress);
        // One point per word, also for completed ones, and more for words in a row.
        Assert.InRange(Player.ScoreData.PlayerScore, 3, int.MaxValue);
        Assert.True(Board.IsGameFinish());
    }

    [Fact]
    public void WrongAndRepeatedWordsAreDistinguished()
    {
        OpenLevel(smallLevel);
        var results = new List<string>();
        Board.RightAnswer += () => results.Add("right");
        Board.WrongAnswer += () => results.Add("wrong");
        Board.ExistAnswer += () => results.Add("again");

        foreach (var word in new[] { "XQ", "PIN", "XQ", "PIN" }) Board.AnswerCheckQueue(word);

        Assert.Equal(["wrong", "right", "wrong", "again"], results);
        // Two wrong answers were reported above, yet the counter stands at 1, so it isn't a plain
        // total of them.
        Assert.Equal(1, Player.PlayerData.WordWrongTimes);
    }

    [Fact]
    public void FlyingLettersEndOnTheirSquares()
    {
        OpenLevel(smallLevel);
        Board.AnswerCheckQueue("PIN");
        PlayFor(0.2f);
        // The letters of a second word start flying before those of the first have landed.
        Board.AnswerCheckQueue("NET");
        PlayFor(FlightDuration);
        Assert.All(Board.allCells.FindAll(static cell => cell.isShown), static cell =>
        {
            // During the flight a letter may hang elsewhere in the tree, so its parent, text and
            // scale must all be back to normal.
            Assert.Same(cell.Node, cell.letterText.Parent);
            Assert.Equal(cell.Letter, cell.letterText.Text);
            Assert.Equal(1, cell.letterText.Scale.X, 0.01f);
            // No other nodes of the animation are left on the square.
            Assert.Equal(["CellAnswerImage", "LetterText"], cell.Node.Children.Select(static child => child.Name));
        });

        // The animation of a win rotates the squares. In the next level they must be in their normal state.
        EventDispatcher.TriggerEvent(GlobalEvents.PassLevelItemShake);
        // Stops while the squares may still be turned, so that the restart has to undo a running
        // animation.
        PlayFor(1);
        OpenLevel(smallLevel, isNewest: false);
        Assert.All(Board.allCells, static cell =>
        {
            Assert.Equal(0, cell.Node.Rotation);
            Assert.Equal(1, cell.Node.Scale.X);
            Assert.Equal(1, cell.Node.Alpha);
            Assert.Equal("", cell.letterText.Text);
            Assert.Single(cell.Node.Children);
        });
    }

    [Fact]
    public void LevelContinuesWithItsSavedProgress()
    {
        OpenLevel(smallLevel);
        Board.AnswerCheckQueue("PIN");
        // Playing an older level keeps the progress of the newest.
        OpenLevel(smallLevel, isNewest: false);
        // Coins belong to the newest level. They must be gone here and back on the three letters
        // of TEN when that level is opened again.
        Assert.DoesNotContain(Board.allCells, static cell => cell.isCoin);
        Board.AnswerCheckQueue("NET");
        OpenLevel(smallLevel);
        // NET was found in the older level, so it must not appear here; PIN alone comes back from
        // the saved digits.
        Assert.Equal("PIN N.. ...", ShownWords);
        Assert.All(Board.allCells, static cell => Assert.Equal(cell.isShown ? cell.Letter : "", cell.letterText.Text));
        Assert.True(Board.wordList[0].hasFind);
        Assert.Equal(3, Board.allCells.Count(static cell => cell.isCoin));
        Assert.Equal("111 102 222", SavedProgress);
    }

    [Theory]
    [InlineData("1111 111 111", "PIN NE. .EN")]
    [InlineData("1111", "PIN N.. ...")]
    [InlineData("1x1 011 000 111", "P.N NET T..")]
    public void OnlyMatchingPartsOfSavedProgressAreUsed(string savedProgress, string shownWords)
    {
        // A surplus digit is ignored, so 1111 still shows PIN. A character other than a digit
        // leaves its letter hidden, and a fourth group has no word to go to. Where the digits
        // would fill the whole board, the T stays hidden, so that the level can still be finished.
        Player.LevelData.LevelProgress = savedProgress.Split(' ');
        OpenLevel(smallLevel);
        Assert.Equal(shownWords, ShownWords);
        Assert.False(Board.CheckIsFull());
    }

    [Theory]
    [InlineData("landed")]
    [InlineData("scene left")]
    [InlineData("game closed")]
    public void FlyingCoinsArePaidOnce(string end)
    {
        OpenLevel(smallLevel);
        var before = Player.CurrencyData.CurrentBalance;
        Board.AnswerCheckQueue("TEN");
        Board.AnswerCheckQueue("TEN");
        // Coins in flight are booked as pending first. The repeated word adds nothing, so 3 are
        // pending and not 6.
        Assert.Equal(before, Player.CurrencyData.CurrentBalance);
        Assert.Equal(3, Player.CurrencyData.PendingBalance);

        if (end == "landed") PlayFor(FlightDuration);
        else if (end == "scene left") Stage.Scenes.Unload(SceneNames.Play);
        else
        {
            // Restarting drops the flight; the pending coins then have to be paid by the next
            // start.
            Restart();
            StartGame();
        }
        Assert.Equal(before + 3, Player.CurrencyData.CurrentBalance);
        Assert.Equal(0, Player.CurrencyData.PendingBalance);
        Assert.Equal(3, Player.PropStatisticsData.Reward.Coins);
    }

    [Fact]
    public void PendingCoinsArePaidAtTheNextStart()
    {
        var before = Player.CurrencyData.CurrentBalance;
        Player.CurrencyData.AddPending(3);
        Restart();
        StartGame();
        Assert.Equal(before + 3, Player.CurrencyData.CurrentBalance);
        Assert.Equal(0, Player.CurrencyData.PendingBalance);
    }

    [Fact]
    public void FlyingWordContractsAndCallsBackOnce()
    {
        // Both callbacks append to one string, so a missing, doubled or swapped call changes the
        // result.
        var calls = "";
        var word = FlyText.Create();
        Stage.World.Children[0].Add(word.Node);
        word.SetWord("PINE", 200);
        PlayFrame();
        Assert.True(word.Letters[0].X < word.Letters[3].X);

        word.DoGoCenter(() => calls += "act ", () => calls += "complete");
        PlayFor(1.3f);
        Assert.Equal("act complete", calls);
        Assert.All(word.Letters, static letter =>
        {
            Assert.Equal(0, letter.X);
            Assert.Equal(0, letter.Alpha);
        });
    }

    /// <summary>
    /// Converts two opposite corners by way of world coordinates. That gives a true rectangle as
    /// long as the node isn't rotated against the canvas.
    /// </summary>
    private static Rect GetRectInCanvas(Node canvas, Node node)
    {
        var rect = node.Rect;
        var min = canvas.ToLocal(node.ToWorld(rect.Min));
        var max = canvas.ToLocal(node.ToWorld(rect.Max));
        return new(min, max - min);
    }
}
