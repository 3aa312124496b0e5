namespace Quillet.Game;

/// <summary>
/// The board of the day's puzzle. A flower sits on one of its letters: a word through it catches the flower, which comes up again
/// on the next hidden letter. A hint only makes it move.
/// </summary>
public sealed class DailyGame : ClassicGame
{
    private const float FirstBloom = 1.2f;
    /// <summary>What a bee left on a letter, in the record.</summary>
    private const char Coin = '3';

    private Flower? sceneFlower;

    /// <summary>Where the flower sits.</summary>
    public Cell? flowerCell { get; private set; }
    /// <summary>How the puzzle ended; none while it is played.</summary>
    public DailyResult? Result { get; private set; }
    /// <summary>Carries the coins of the win, which are the player's already.</summary>
    public CoinFlight? Coins { get; private set; }

    protected override string[] SavedProgress { get => Data.LevelData.DailyLevelProgress; set => Data.LevelData.DailyLevelProgress = value; }
    protected override bool ShouldSaveProgress => true;
    protected override bool CanShowVideoTip => false;

    private static DailyProgressBar? Bar => SceneComponents.Find<DailyProgressBar>();

    public override void Restart()
    {
        sceneFlower?.DestroyNow();
        (sceneFlower, flowerCell, Result) = (null, null, null);
        base.Restart();
        // It ends as the newest level does, with a good-bye.
        _isLastLevel = true;
        levelName?.Text = FormatDate(DailyPuzzle.PuzzleDate);
        if (flowerCell is null && FirstHidden() is { } cell) Place(cell);
        SaveLevelProgress();
        Bar?.Init(wordList.Count);
    }

    /// <summary>"March 5"</summary>
    public static string FormatDate(DateTime day) => $"{day:MMMM d}";

    protected override bool HasItem(Cell cell) => cell.hasFlower;

    protected override char EncodeProgress(Cell cell) => cell.isCoin && !cell.hasFlower ? Coin : base.EncodeProgress(cell);

    protected override void Restore(Cell cell, char letter)
    {
        if (letter == Coin) cell.ShowCoin(0, FirstBloom);
        else base.Restore(cell, letter);
    }

    // A letter of two words has its mark twice.
    protected override void PlaceItem(Cell cell)
    {
        if (flowerCell is null) Place(cell);
    }

    public override void CheckComplete()
    {
        if (flowerCell is { isShown: true, hasFlower: true }) MoveNextLetter(flowerCell);
        base.CheckComplete();
    }

    public override void ClearLevelProgress() => SavedProgress = [];

    public override void GameComplete()
    {
        Result = DailyPuzzle.SaveWin(wordList.Count, ExtraWordController);
        Coins = LevelMaster.instance.Node.AddComponent(new CoinFlight(DailyPuzzle.WinCoins + Result.WordCoins));
        base.GameComplete();
    }

    private void MoveNextLetter(Cell cell)
    {
        cell.hasFlower = false;
        if (wordList.Exists(word => word.cellList.Contains(cell) && word.cellList.TrueForAll(static letter => letter.isShown))) ButterflyBeCatched();
        // With nothing hidden behind it, it stays where it is and waits no longer.
        else if (allCells.Skip(allCells.IndexOf(cell) + 1).FirstOrDefault(static next => !next.isShown) is { } next) Place(next);
        SaveLevelProgress();
    }

    private void ButterflyBeCatched()
    {
        DailyPuzzle.Flowers++;
        Prize.Give(PropStatisticsData.RewardLocation.daily_game_catch, [new Prize(PrizeKind.Coins, 1)], Data.LevelData.CurrentAbsLevel);
        Bar?.CatchedButterfly(sceneFlower);
        if (FirstHidden() is { } cell) Place(cell);
        else
        {
            sceneFlower?.Destroy();
            (sceneFlower, flowerCell) = (null, null);
        }
    }

    private Cell? FirstHidden() => allCells.Find(static cell => !cell.isShown);

    private void Place(Cell cell)
    {
        var fresh = sceneFlower is null;
        sceneFlower ??= new Flower();
        flowerCell = cell;
        cell.hasFlower = true;
        sceneFlower.SitOn(cell.Node, fresh ? FirstBloom : Cell.LandingDuration);
    }
}
