namespace Quillet.Game;

/// <summary>
/// The board of the daily puzzle. A flower sits on a hidden letter. The player catches it by completing a word with this letter, and it moves to
/// another letter. If a hint reveals the letter but completes no word, the flower moves on without being caught.
/// </summary>
public sealed class DailyGame : ClassicGame
{
    /// <summary>After this many seconds, the board has appeared, and the first flower and saved coins are shown.</summary>
    private const float StartDelay = 1.2f;

    /// <summary>In the saved progress, this character stands for a letter with a coin.</summary>
    private const char CoinMark = '3';

    private Flower? flower;

    /// <summary>The cell on which the flower sits; null if all letters are revealed.</summary>
    public Cell? flowerCell { get; private set; }

    /// <summary>The result of the puzzle; null until it is won.</summary>
    public DailyResult? Result { get; private set; }

    /// <summary>Animates the coins that the player has won. The player already owns them, but the displayed balance only grows when they arrive.</summary>
    public CoinFlight? CoinFlight { get; private set; }

    protected override string[] SavedProgress { get => Data.LevelData.DailyLevelProgress; set => Data.LevelData.DailyLevelProgress = value; }
    protected override bool ShouldSaveProgress => true;
    protected override bool CanShowVideoTip => false;

    private static DailyProgressBar? ProgressBar => SceneComponents.Find<DailyProgressBar>();

    public override void Restart()
    {
        flower?.DestroyNow();
        flower = null;
        flowerCell = null;
        Result = null;
        base.Restart();
        // The daily puzzle ends with the same animation as the newest classic level.
        _isLastLevel = true;
        levelName?.Text = FormatDate(DailyPuzzle.PuzzleDate);
        // If the saved progress contains a flower, the base class has already placed it.
        if (flowerCell is null && FindHiddenCell() is { } cell) PlaceFlower(cell);
        SaveLevelProgress();
        ProgressBar?.Init(wordList.Count);
    }

    /// <summary>Returns a date without the year, such as "March 5".</summary>
    public static string FormatDate(DateTime day) => $"{day:MMMM d}";

    /// <summary>Ends the tutorial about swiping words with the first complete word, even if a hint has completed it.</summary>
    protected override void OnWordsFound(int count)
    {
        if (count > 0) ContinueTutorial();
    }

    public override void CheckComplete()
    {
        if (flowerCell is { isShown: true, hasFlower: true }) CatchOrMoveFlower(flowerCell);
        base.CheckComplete();
    }

    public override void ClearLevelProgress() => SavedProgress = [];

    public override void GameComplete()
    {
        Result = DailyPuzzle.SaveWin(wordList.Count, ExtraWordController);
        CoinFlight = LevelMaster.Instance.Node.AddComponent(new CoinFlight(DailyPuzzle.WinCoins + Result.WordCoins));
        base.GameComplete();
    }

    protected override bool HasItem(Cell cell) => cell.hasFlower;

    protected override char EncodeCell(Cell cell) => cell.isCoin && !cell.hasFlower ? CoinMark : base.EncodeCell(cell);

    protected override void RestoreCell(Cell cell, char letter)
    {
        if (letter == CoinMark) cell.ShowCoin(0, StartDelay);
        else base.RestoreCell(cell, letter);
    }

    /// <summary>Puts the saved flower back on its cell. If two words share this cell, the method is called twice.</summary>
    protected override void PlaceItem(Cell cell)
    {
        if (flowerCell is null) PlaceFlower(cell);
    }

    /// <summary>If a word with the flower's letter is complete, the player catches the flower. Otherwise it moves to the next hidden letter.</summary>
    private void CatchOrMoveFlower(Cell cell)
    {
        cell.hasFlower = false;
        if (IsInCompleteWord(cell)) CatchFlower();
        // If no later letter is hidden, the flower stays here. The player can't catch it any more.
        else if (FindHiddenCellAfter(cell) is { } next) PlaceFlower(next);
        SaveLevelProgress();
    }

    private bool IsInCompleteWord(Cell cell)
    {
        var words = wordList.FindAll(word => word.cellList.Contains(cell));
        return words.Exists(static word => word.cellList.TrueForAll(static letter => letter.isShown));
    }

    private void CatchFlower()
    {
        DailyPuzzle.CaughtFlowers++;
        Prize.Give(PropStatisticsData.RewardLocation.daily_game_catch, [new Prize(PrizeKind.Coins, 1)], Data.LevelData.CurrentAbsLevel);
        ProgressBar?.CatchedButterfly(flower);
        if (FindHiddenCell() is { } cell) PlaceFlower(cell);
        else
        {
            flower?.Destroy();
            flower = null;
            flowerCell = null;
        }
    }

    private Cell? FindHiddenCell() => allCells.Find(static cell => !cell.isShown);
    private Cell? FindHiddenCellAfter(Cell cell) => allCells.Skip(allCells.IndexOf(cell) + 1).FirstOrDefault(static next => !next.isShown);

    private void PlaceFlower(Cell cell)
    {
        var isFirst = flower is null;
        flower ??= new Flower();
        flowerCell = cell;
        cell.hasFlower = true;
        flower.SitOn(cell.Node, isFirst ? StartDelay : Cell.LandingDuration);
    }
}
