namespace Quillet.Tests;

/// <summary>The board of the word game, on levels that the test writes.</summary>
public class BoardTests : GameTest
{
    private const float Entrance = 3, Flights = 1.5f;

    private static DataManager Player => AppFacade.Instance.GetDataManager;
    private static BaseGame Board => LevelMaster.instance.gamePtr;

    public BoardTests()
    {
        StartGame();
        // That of the level the game opened with.
        Player.LevelData.LevelProgress = [];
    }

    /// <summary>PIN across, NET down from its last letter, TEN across on the coins.</summary>
    private static readonly LevelLayout Small = new()
    {
        letter = "PINET", row = 3, col = 5, answers = ["0|0|H|PIN", "0|2|V|NET", "2|2|HA|TEN"],
    };

    private static void Enter(LevelLayout layout, bool newest = true)
    {
        var level = Player.LevelData;
        (level.UnlockedWorld, level.UnlockedSubWorld, level.UnlockedLevel) = (0, 0, 6);
        (level.CurrentWorld, level.CurrentSubWorld, level.CurrentLevel) = (0, 0, newest ? 6 : 2);
        level.gameLevelData.LoadData(new GameLevel(layout));
        Board.Restart();
        PlayFor(Entrance);
    }

    private static string Seen =>
        string.Join(' ', Board.wordList.Select(static word => string.Concat(word.cellList.Select(static cell => cell.isShown ? cell.letter : "."))));
    private static string Kept => string.Join(' ', Player.LevelData.LevelProgress);

    [Theory]
    [InlineData(3, 3, 720, 1280)]
    [InlineData(12, 12, 720, 1280)]
    [InlineData(4, 12, 1080, 2340)]
    [InlineData(12, 5, 1536, 2048)]
    [InlineData(12, 12, 1920, 1080)]
    [InlineData(5, 12, 1920, 1080)]
    public void FillsTheRoomAboveTheWheel(int rows, int columns, int width, int height)
    {
        Stage.Screen.Resize((width, height));
        PlayFrame();
        var across = new string('A', columns);
        var down = new string('A', rows);
        Enter(new() { letter = "AAA", row = (byte)rows, col = (byte)columns, answers = [$"0|0|H|{across}", $"0|0|V|{down}", $"{rows - 1}|0|H|{across}"] });

        Assert.Equal(2 * columns + rows - 2, Board.allCells.Count);
        var canvas = Stage.World.Children[0];
        var room = Inside(canvas, Board.Node);
        var cells = Board.allCells.ConvertAll(cell => Inside(canvas, cell.Node));
        Assert.All(cells, cell => Assert.True(room.Grow(0.1f).Contains(cell.Min) && room.Grow(0.1f).Contains(cell.Max)));
        Assert.InRange(room.Min.Y, Inside(canvas, Board._pan.textPreview.ImageBG).Max.Y, float.MaxValue);
        Assert.InRange(room.Max.X, canvas.Size.X / 2 - 20, canvas.Size.X / 2);
        // As large as they can be.
        Assert.Equal(Math.Min(180, Math.Min(room.Width / columns, room.Height / rows)), cells[0].Width, 0.1f);
    }

    [Fact]
    public void FindsWordsAndWhatTheyComplete()
    {
        Enter(Small);
        Assert.Equal("000 002 222", Kept);

        Board.AnswerCheckQueue("PIN");
        Assert.Equal("PIN N.. ...", Seen);
        Assert.Equal("111 102 222", Kept);
        Assert.Equal(1, Player.ScoreData.PlayerScore);

        // Whoever shows the last letter of a word finds it.
        Board.NewFindCellOperation(Board.wordList[1].cellList[1]);
        Board.AnswerCheckQueue("TEN");
        Assert.Equal("PIN NET TEN", Seen);
        Assert.Equal("111 111 111", Kept);
        // A point for each, whoever found it, and more for a row of them.
        Assert.InRange(Player.ScoreData.PlayerScore, 3, int.MaxValue);
        Assert.True(Board.IsGameFinish());
    }

    [Fact]
    public void TellsWrongWordsFromRepeatedOnes()
    {
        Enter(Small);
        var heard = new List<string>();
        Board.RightAnswer += () => heard.Add("right");
        Board.WrongAnswer += () => heard.Add("wrong");
        Board.ExistAnswer += () => heard.Add("again");

        foreach (var word in new[] { "XQ", "PIN", "XQ", "PIN" }) Board.AnswerCheckQueue(word);

        Assert.Equal(["wrong", "right", "wrong", "again"], heard);
        Assert.Equal(1, Player.PlayerData.WordWrongTimes);
    }

    [Fact]
    public void LettersComeHomeFromEveryFlight()
    {
        Enter(Small);
        Board.AnswerCheckQueue("PIN");
        PlayFor(0.2f);
        // A second flight begins while the first letters are still in the air.
        Board.AnswerCheckQueue("NET");
        PlayFor(Flights);
        Assert.All(Board.allCells.FindAll(static cell => cell.isShown), static cell =>
        {
            Assert.Same(cell.Node, cell.letterText.Parent);
            Assert.Equal(cell.letter, cell.letterText.Text);
            Assert.Equal(1, cell.letterText.Scale.X, 0.01f);
            // Nothing else has stayed on the cell.
            Assert.Equal(["CellAnswerImage", "LetterText"], cell.Node.Children.Select(static child => child.Name));
        });

        // A win turns the squares away. Those of the next level stand upright.
        EventDispatcher.TriggerEvent(GlobalEvents.PassLevelItemShake);
        PlayFor(1);
        Enter(Small, newest: false);
        Assert.All(Board.allCells, static cell => Assert.Equal((0f, 1f, 1f, "", 1),
            (cell.Node.Rotation, cell.Node.Scale.X, cell.Node.Alpha, cell.letterText.Text, cell.Node.Children.Count)));
    }

    [Fact]
    public void ALevelGoesOnWhereItWasLeft()
    {
        Enter(Small);
        Board.AnswerCheckQueue("PIN");
        // An older level doesn't touch the record of the newest.
        Enter(Small, newest: false);
        Assert.DoesNotContain(Board.allCells, static cell => cell.isCoin);
        Board.AnswerCheckQueue("NET");
        Enter(Small);
        Assert.Equal("PIN N.. ...", Seen);
        Assert.All(Board.allCells, static cell => Assert.Equal(cell.isShown ? cell.letter : "", cell.letterText.Text));
        Assert.True(Board.wordList[0].hasFind);
        Assert.Equal(3, Board.allCells.Count(static cell => cell.isCoin));
        Assert.Equal("111 102 222", Kept);
    }

    [Theory]
    [InlineData("1111 111 111", "PIN NE. .EN")]
    [InlineData("1111", "PIN N.. ...")]
    [InlineData("1x1 011 000 111", "P.N NET T..")]
    public void TakesFromARecordWhatFits(string record, string seen)
    {
        Player.LevelData.LevelProgress = record.Split(' ');
        Enter(Small);
        Assert.Equal(seen, Seen);
        Assert.False(Board.CheckIsFull());
    }

    [Theory]
    [InlineData("landed")]
    [InlineData("scene left")]
    [InlineData("game closed")]
    public void CoinsInTheAirArePaidOnce(string end)
    {
        Enter(Small);
        var before = Player.CurrencyData.CurrentBalance;
        Board.AnswerCheckQueue("TEN");
        Board.AnswerCheckQueue("TEN");
        Assert.Equal((before, 3), (Player.CurrencyData.CurrentBalance, Player.CurrencyData.PendingBalance));
        if (end == "landed") PlayFor(Flights);
        else if (end == "scene left") Stage.Scenes.Unload(SceneNames.Play);
        else
        {
            Restart();
            StartGame();
        }
        Assert.Equal((before + 3, 0), (Player.CurrencyData.CurrentBalance, Player.CurrencyData.PendingBalance));
        Assert.Equal(3, Player.PropStatisticsData.Reward.coin);
    }

    [Fact]
    public void CoinsThatNeverLandedArePaidAtTheNextStart()
    {
        var before = Player.CurrencyData.CurrentBalance;
        Player.CurrencyData.AddPending(3);
        Restart();
        StartGame();
        Assert.Equal((before + 3, 0), (Player.CurrencyData.CurrentBalance, Player.CurrencyData.PendingBalance));
    }

    [Fact]
    public void AFlyingWordRunsTogetherOnce()
    {
        var (calls, word) = ("", FlyText.Make());
        Stage.World.Children[0].Add(word.Node);
        word.SetWord("PINE", 200);
        PlayFrame();
        Assert.True(word.textlist[0].X < word.textlist[3].X);
        word.DoGoCenter(() => calls += "act ", () => calls += "complete");
        PlayFor(1.3f);
        Assert.Equal("act complete", calls);
        Assert.All(word.textlist, static letter => Assert.Equal((0f, 0f), (letter.X, letter.Alpha)));
    }

    private static Rect Inside(Node canvas, Node node)
    {
        var rect = node.Rect;
        var (min, max) = (canvas.ToLocal(node.ToWorld(rect.Min)), canvas.ToLocal(node.ToWorld(rect.Max)));
        return new(min, max - min);
    }
}
