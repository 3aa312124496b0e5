namespace Quillet.Game.Postcards;

// How pigs appear on the board, how they are stored, and how the player catches them.
public sealed partial class GoldPigGame
{
    /// <summary>In the stored progress, this character stands for a square with a pig.</summary>
    private const char PigMark = '3';

    /// <summary>Delays and intervals in seconds.</summary>
    private const float FirstPigDelay = 0.7f, PigInterval = 0.12f;

    /// <summary>The squares of the board, and the objects that stand for them in the <see cref="rules"/>.</summary>
    private readonly Dictionary<Cell, Spot> spots = [];

    private GoldPigRules rules = null!;

    /// <summary>How many animations of flying pigs are running.</summary>
    private int runningCatches;

    /// <summary>Whether caught pigs are flying to the progress bar, or the reward for a full bar is being shown.</summary>
    public bool IsCatching => runningCatches > 0;

    public bool IsGoldPigLevel => rules.Level.HasGoldPig;

    protected override bool IsWinDelayed => IsCatching;

    private SimpleObjectPool<GoldPig> PigPool =>
        (IsGoldPigLevel ? ObjectPool.Instance.GoldPigGoldPool : ObjectPool.Instance.GoldPigPool)!;

    /// <summary>Creates the <see cref="rules"/> for the squares and words of this level.</summary>
    private void CreateRules()
    {
        spots.Clear();
        foreach (var cell in allCells) spots[cell] = new();
        var level = PostcardEvent.Level!;
        var words = wordList.ConvertAll(word => word.cellList.ConvertAll(cell => spots[cell]));
        rules = new(PostcardEvent, [.. spots.Values], words, static limit => Stage.Random.Between(0, limit))
        {
            Level = level, Gift = PostcardEvent.Gift, PigValue = level.HasGoldPig ? PostcardEvent.Config.GoldPigRate : 1,
        };
    }

    /// <summary>Adds a pig to the square where the tutorial needs it, or else to a random one. If no square is free, adds no pig.</summary>
    /// <param name="step">The tutorial's step (<see cref="stepNum"/>).</param>
    private void AddPig(int step)
    {
        if (FindGuidedCell(step) is { } guidedCell) AddPigTo(guidedCell);
        else if (rules.PlacePig() is { } chosenSpot) ShowPig(spots.First(entry => entry.Value == chosenSpot).Key);
    }

    /// <summary>Adds a pig to a square, unless the square already has one.</summary>
    private void AddPigTo(Cell cell)
    {
        if (cell.hasFlower) return;
        spots[cell].IsOccupied = true;
        ShowPig(cell);
    }

    private void ShowPig(Cell cell)
    {
        cell.hasFlower = true;
        cell.pigObj = PigPool.Allocate();
        var delay = FirstPigDelay + PigInterval * spots.Values.Count(static spot => spot.IsOccupied);
        cell.pigObj.SetparentTrans(cell.Node, cell._cellSize, delay);
    }

    protected override char EncodeCell(Cell cell) =>
        !cell.isCoin && cell.hasFlower ? PigMark : base.EncodeCell(cell);

    protected override void RestoreCell(Cell cell, char letter)
    {
        if (letter == PigMark) AddPigTo(cell);
        else base.RestoreCell(cell, letter);
    }

    /// <summary>Called with the squares whose letters were just revealed. Catches the pigs on these squares.</summary>
    public override void NewFindCellOperation(List<Cell> cells)
    {
        var caught = rules.Reveal(cells.Select(cell => spots[cell]), out var fullBars);
        for (var i = 0; i < fullBars; i++) GoldPigData.GiveBarReward(rules.Gift);
        if (caught.Count > 0)
        {
            var cellsWithPigs = cells.Where(static cell => cell.hasFlower).Distinct().ToList();
            StartCoroutine(CatchPigs(cellsWithPigs, fullBars));
        }
        base.NewFindCellOperation(cells);
    }

    protected override void OnWordsFound(int count)
    {
        var wordsLeft = wordList.Count(static word => !word.hasFind);
        for (var i = 0; i < count; i++)
            if (rules.TryTakeExtraPig(wordsLeft, foundWords: stepNum)) AddPig(stepNum);
    }

    /// <summary>
    /// Shows how the caught pigs fly to the progress bar, and then the reward if the bar is full. The pigs and the reward are already stored.
    /// </summary>
    private IEnumerator<Wait> CatchPigs(List<Cell> cells, int fullBars)
    {
        runningCatches++;
        var hiddenCoins = fullBars > 0 ? GoldPigGiftDialog.HideCoins(LevelMaster.Instance.Node, rules.Gift, fullBars) : null;
        try
        {
            Wheel.SetFixedAnswer("");
            if (IsGoldPigLevel) PostcardEvent.DidgoldFirstWordGuide.Value = true;
            var flights = cells.ConvertAll(cell => StartCoroutine(CatchPig(TakePig(cell))));
            foreach (var flight in flights) yield return Wait.For(flight);
            if (hiddenCoins is not null)
            {
                goldPigTitleProgress.ShowFull();
                yield return Wait.Until(() => Wheel.IsIdle || isLevelFinish);
                yield return Wait.For(ShowGift(new(rules.Gift, fullBars, hiddenCoins)));
            }
            goldPigTitleProgress.UpdateProgress();
        }
        finally { runningCatches--; }
        ExplainBar(wasFull: fullBars > 0);
    }

    private static GoldPig TakePig(Cell cell)
    {
        var pig = cell.pigObj!;
        cell.hasFlower = false;
        cell.pigObj = null;
        return pig;
    }

    private IEnumerator<Wait> CatchPig(GoldPig pig)
    {
        yield return Wait.For(StartCoroutine(pig.MoveBeCatched(LevelMaster.Instance.PriorUIGroup, goldPigTitleProgress.Pig)));
        goldPigTitleProgress.CatchPigAni();
        PigPool.Recycle(pig);
    }

    private static IEnumerator<Wait> ShowGift(GoldPigGiftDialog gift)
    {
        if (DialogController.Instance is not { } dialogs) yield break;
        dialogs.Open(gift);
        yield return Wait.Until(() => !gift.Exists());
    }
}
