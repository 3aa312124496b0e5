namespace Quillet.Game;

/// <summary>
/// The board of a level with butterflies. Every new word costs a move. Butterflies on its letters are caught and reveal more letters, where more butterflies
/// may sit. <see cref="ButterflyRules"/> calculates the result, which is saved before the board animates it.
/// </summary>
public partial class ButterFlyGame : BaseGame
{
    private const float SplashDuration = 1.3f, ArrivalDuration = 1.4f, ArrivalInterval = 0.2f;
    private const float LockedWheelAlpha = 0.45f, LockedWheelDelay = 0.15f;

    // The size of a butterfly, as a fraction of its cell's size: when it sits on the cell, and when it starts to fly there.
    private const float SittingSize = 0.9f, ArrivingSize = 1.7f;

    private readonly Dictionary<Spot, Cell> cellsBySpot = [];
    private readonly Dictionary<Cell, Spot> spotsByCell = [];
    private SimpleObjectPool<ButterFly> butterflyPool = null!;
    private ButterflyRules rules = null!;
    private Tween? wheelFade;

    /// <summary>Whether the first butterflies have landed and the player can swipe.</summary>
    private bool hasStarted;

    public required MovesPanel Counter { get; init; }

    /// <summary>Covers the board when no moves are left. A click on this cover offers more moves again.</summary>
    public required Button FailCover { get; init; }

    public int Moves => rules.Moves;
    public int Target => rules.Target;
    public int catchedCount => rules.CaughtCount;

    /// <summary>The caught butterflies that are still being animated. The letter wheel is locked until the animation has ended.</summary>
    public List<ButterFly> butterflyCatchedList { get; } = [];

    public override bool IsBusy => base.IsBusy || isChainRunning || butterflyCatchedList.Count > 0;

    private static LevelData Level => Data.LevelData;
    private static ButterflyMode Mode => ButterflyMode.CurrentOrDefault;

    /// <summary>The parent of all flying objects. It is drawn above the board.</summary>
    private static Node FlightLayer => LevelMaster.Instance.PriorUIGroup;

    public override void Restart()
    {
        base.Restart();
        forbidenCtrlCover.Active = true;
        Wheel.SetLineDrawer(false);
        levelName?.Text = Mode.LevelTitle;
        Data.ScoreData.ClearScore();
        CreateRules();
        butterflyPool = new(ButterFly.Create, static butterfly => butterfly.Node.SetParent(null, keepWorldPosition: false), 0);
        SetMoves(gameLevelData.Moves);
        Counter.ShowMoves(Moves);
        Counter.ShowCaught(0, Target);
        FailCover.Active = false;
        RightAnswer += OnRightAnswer;
        Wheel.PreAnimationFinish = OnWheelAppeared;
        ExtraWordController?.Init();
        ExtraWordController?.ShowExtraWord(Mode.PaysBonusWords && Data.PlayerData.Unlocked_ExtraWord);
    }

    /// <summary>Returns the share of butterflies that the player still has to catch, in percent.</summary>
    public override int GetButterflySchedule() => Target == 0 ? 0 : (Target - catchedCount) * 100 / Target;

    /// <summary>Shows no popup at the start of the level. Tutorials and offers begin later, when the first butterflies have landed.</summary>
    public override bool TryShowStartPopup() => false;

    /// <summary>Locks and dims the letter wheel while butterflies are flying.</summary>
    public override void SetCantCtrl()
    {
        Wheel.lineDrawer.canControl = false;
        forbidenCtrlCover.Active = true;
        FadeWheel(LockedWheelAlpha, LockedWheelDelay);
    }

    private void FadeWheel(float alpha, float delay = 0)
    {
        wheelFade?.Kill();
        wheelFade = Wheel.Node.FadeTo(alpha, 0.2f).Delay(delay);
    }

    // ---- words ----

    public override void AnswerCheckQueue(string word)
    {
        if (CheckAnswer(word) || CheckExtraWordAnswer(word)) FindAWord(word);
        else WrongAnswerOperation();
    }

    /// <summary>Takes a move when the player has found a word on the board. Bonus words cost no moves.</summary>
    public void OnRightAnswer()
    {
        SetMoves(Moves - 1);
        Counter.ShowMoves(Moves);
    }

    /// <summary>Sets the number of moves that the player has left, also for reports.</summary>
    private void SetMoves(int count)
    {
        rules.Moves = count;
        leftMove = count;
    }

    /// <summary>Creates the rules of the level. In the rules, a <see cref="Spot"/> stands for each cell of the board.</summary>
    private void CreateRules()
    {
        cellsBySpot.Clear();
        spotsByCell.Clear();
        foreach (var cell in allCells.OrderBy(static cell => (cell.Row, cell.Column)))
        {
            var spot = new Spot();
            cellsBySpot[spot] = cell;
            spotsByCell[cell] = spot;
        }
        var level = gameLevelData;
        var words = wordList.ConvertAll(word => word.cellList.ConvertAll(cell => spotsByCell[cell]));
        rules = new([.. cellsBySpot.Keys], words, static limit => Stage.Random.Between(0, limit))
        {
            Target = level.ButterflyTarget, MaxButterflies = level.ButterflyMaxCount,
            ChainChance = level.tempButterflyRate, MinChainChance = level.ButterflyLowestRate,
            RevealMode = Level.UserFinishedButterflyGuide ? WantButterfly.MustRandom : WantButterfly.MustNone,
        };
    }

    // ---- start of the level ----

    private void OnWheelAppeared() => StartCoroutine(StartLevel());

    private IEnumerator<Wait> StartLevel()
    {
        Sound.Instance?.Play(Sound.Others.Butterfly_Target_Splash, 1);
        SplashMessage.Show(FlightLayer, string.Format(LanguageManager.Get("Butterfly_Collect_Num_Butterfly"), Target), SplashDuration);
        yield return Wait.Seconds(SplashDuration * 0.8f);
        yield return Wait.For(FlyInButterflies(ShowGivenLetters()));
        hasStarted = true;
        EnableInput();
        ShowWordTutorial();
        // The first levels explain the game to the player, so no sale is offered there.
        var canOfferSale = Level.UserFinishedButterflyGuide && DialogController.Instance?.Current is null;
        if (canOfferSale) CommandBinder.DispatchBinding(GameEvent.SalePopup);
    }

    /// <summary>Shows the letters that are revealed from the start. Returns the places of the first butterflies.</summary>
    private List<Spot> ShowGivenLetters()
    {
        var butterflySpots = new List<Spot>();
        foreach (var item in gameLevelData.itemLayout?.itemDataList ?? [])
        {
            if (!CellPositionDictionary.TryGetValue(new(item.row, item.col), out var cell)) continue;
            var spot = spotsByCell[cell];
            if (item.type == GridItemType.Butterfly) butterflySpots.Add(spot);
            if (item.type == GridItemType.Letter) ShowGivenLetter(cell, spot);
        }
        foreach (var spot in butterflySpots) spot.IsOccupied = true;
        butterflySpots.AddRange(rules.AddButterflies(gameLevelData.ButterflyInitCount));
        return butterflySpots;
    }

    private void ShowGivenLetter(Cell cell, Spot spot)
    {
        spot.IsShown = true;
        cell.preCell = new();
        cell.ShowText();
        cell.letterText.Color = Color.White;
        cellShowTrans.Add(cell.Node);
    }

    /// <summary>Lets new butterflies fly in from the sides, one after the other, and waits until they have landed.</summary>
    private IEnumerator<Wait> FlyInButterflies(List<Spot> butterflySpots)
    {
        foreach (var spot in butterflySpots)
        {
            // If a hint has revealed the cell's letter in the meantime, its butterfly was already caught. Then none flies in.
            if (spot.IsOccupied && cellsBySpot[spot].butterFly is null) StartCoroutine(FlyIn(cellsBySpot[spot]));
            yield return Wait.Seconds(ArrivalInterval);
        }
        if (butterflySpots.Count > 0) yield return Wait.Seconds(ArrivalDuration);
    }

    /// <summary>Creates a butterfly directly on its cell. Needed if it is caught before it has flown there.</summary>
    private ButterFly CreateOnCell(Cell cell)
    {
        var butterfly = butterflyPool.Allocate();
        butterfly.SitOn(cell.Node, cell._cellSize * SittingSize);
        return butterfly;
    }

    private IEnumerator<Wait> FlyIn(Cell cell)
    {
        var butterfly = butterflyPool.Allocate();
        cell.butterFly = butterfly;
        var layer = FlightLayer;
        butterfly.SitOn(layer, cell._cellSize * ArrivingSize);
        var side = cell.Node.WorldPosition.X < layer.WorldPosition.X ? -1 : 1;
        butterfly.Node.LocalPosition = (side * (layer.RealSize.X / 2 + 90), Stage.Random.Between(-60f, 180f));
        Sound.Instance?.Play(Sound.Others.Butterfly_Fall, 1);
        yield return Wait.For(butterfly.FlyTo(cell.Node.WorldPosition, ArrivalDuration, cell._cellSize * SittingSize));
        // If the butterfly was caught while it was flying to the cell, it doesn't sit down.
        if (cell.butterFly == butterfly) butterfly.SitOn(cell.Node, cell._cellSize * SittingSize);
    }

    private void EnableInput()
    {
        if (isLevelFinish) return;
        forbidenCtrlCover.Active = false;
        Wheel.SetLineDrawer(true);
        FadeWheel(1);
        Wheel.lineDrawer.canControl = !Tutorials.needForbiddenDrawline();
    }
}
