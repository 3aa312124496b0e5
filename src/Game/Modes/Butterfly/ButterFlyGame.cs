namespace Quillet.Game;

/// <summary>
/// The board of the butterfly mode. Every new word costs a move and may start a race: butterflies on it are caught, each shows
/// more letters, and those may hold more butterflies. <see cref="ButterflyRules"/> decides such a race at once, and what it brings is
/// written down; then it is played.
/// </summary>
public partial class ButterFlyGame : BaseGame
{
    private const float SplashTime = 1.3f, ArrivalTime = 1.4f, Interval = 0.2f;
    private const float Resting = 0.45f, RestDelay = 0.15f;
    private const int FirstWordLevel = 0, MovesLevel = 2, ChainLevel = 3;

    private readonly Dictionary<Spot, Cell> cells = [];
    private readonly Dictionary<Cell, Spot> spots = [];
    private SimpleObjectPool<ButterFly> butterflies = null!;
    private ButterflyRules meadow = null!;
    private Tween? wheelFade;
    /// <summary>The first butterflies have landed.</summary>
    private bool begun;

    public required MovesPanel Counter { get; init; }
    /// <summary>Lies over the board of a lost level. A tap on it brings the question back.</summary>
    public required Button FailCover { get; init; }

    public int moves => meadow.Moves;
    public int target => meadow.Target;
    public int catchedCount => meadow.Caught;

    /// <summary>Those that are caught at the moment. Nothing can be swiped meanwhile.</summary>
    public List<ButterFly> butterflyCatchedList { get; } = [];

    public override bool IsBusy => base.IsBusy || racing || butterflyCatchedList.Count > 0;

    private static LevelData Level => Data.LevelData;
    private static ButterflyMode Mode => ButterflyMode.CurrentOrDefault;
    private static Node Sky => LevelMaster.instance.PriorUIGroup;

    public override void Restart()
    {
        base.Restart();
        forbidenCtrlCover.Active = true;
        _pan.SetLineDrawer(false);
        levelName?.Text = Mode.LevelTitle;
        Data.ScoreData.ClearScore();
        LayOut();
        butterflies = new(ButterFly.Create, one => one.Node.SetParent(null, keepPlace: false), 0);
        leftMove = moves;
        Counter.ShowMoves(moves);
        Counter.ShowCaught(0, target);
        FailCover.Active = false;
        RightAnswer += OnRightAnswer;
        _pan.PreAnimationFinish = ShowMissionSplash;
        ExtraWordController?.Init();
        ExtraWordController?.ShowExtraWord(Mode.PaysBonusWords && Data.PlayerData.Unlocked_ExtraWord);
    }

    /// <summary>How much is still to be caught, in percent.</summary>
    public override int GetButterflySchedule() => target == 0 ? 0 : (target - catchedCount) * 100 / target;

    /// <summary>Here the level itself says what comes first.</summary>
    public override bool TryShowStartPopup() => false;

    public override void SetCantCtrl()
    {
        _pan.lineDrawer.canControl = false;
        forbidenCtrlCover.Active = true;
        ShowWheel(Resting, delay: RestDelay);
    }

    /// <summary>While letters fly it takes no word, and looks like it.</summary>
    private void ShowWheel(float alpha, float delay = 0)
    {
        wheelFade?.Kill();
        wheelFade = _pan.Node.FadeTo(alpha, 0.2f).Delay(delay);
    }

    // ---- words ----

    public override void AnswerCheckQueue(string word)
    {
        if (CheckAnswer(word) || CheckExtraWordAnswer(word)) FindAWord(word);
        else WrongAnswerOperation();
    }

    /// <summary>A move is gone. Bonus words cost none.</summary>
    public virtual void OnRightAnswer()
    {
        leftMove = --meadow.Moves;
        Counter.ShowMoves(moves);
    }

    /// <summary>The layout, as the rules see it.</summary>
    private void LayOut()
    {
        cells.Clear();
        spots.Clear();
        foreach (var cell in allCells.OrderBy(static cell => (cell.row, cell.col)))
        {
            var spot = new Spot();
            (cells[spot], spots[cell]) = (cell, spot);
        }
        var level = gameLevelData;
        var words = wordList.ConvertAll(word => word.cellList.ConvertAll(cell => spots[cell]));
        meadow = new([.. cells.Keys], words, static limit => Stage.Random.Between(0, limit))
        {
            Moves = level.moves, Target = level.target, MaxButterflies = level.ButterflyMaxCount,
            Rate = level.tempButterflyRate, LowestRate = level.ButterflyLowestRate,
            Wants = Level.UserFinishedButterflyGuide ? WantButterfly.MustRandom : WantButterfly.MustNone,
        };
    }

    // ---- the start ----

    private void ShowMissionSplash() => StartCoroutine(ShowMissionSplashCor());

    private IEnumerator<Wait> ShowMissionSplashCor()
    {
        Sound.instance?.Play(Sound.Others.Butterfly_Target_Splash, 1);
        SplashMessage.Show(Sky, string.Format(LanguageManager.Get("Butterfly_Collect_Num_Butterfly"), target), SplashTime);
        yield return Wait.Seconds(SplashTime * 0.8f);
        yield return Wait.For(Settle(InitItem()));
        begun = true;
        Open();
        Teach();
        // Whoever still learns has enough to look at.
        if (Level.UserFinishedButterflyGuide && DialogController.instance?.current is null) CommandBinder.DispatchBinding(GameEvent.SalePopup);
    }

    /// <summary>Shows the letters that the level gives away, and says where butterflies sit from the start.</summary>
    private List<Spot> InitItem()
    {
        var places = new List<Spot>();
        foreach (var item in gameLevelData.itemLayout?.itemDataList ?? [])
        {
            if (!CellPositionDictionary.TryGetValue(new(item.row, item.col), out var cell)) continue;
            var spot = spots[cell];
            if (item.type == ItemInfo.Butterfly) places.Add(spot);
            if (item.type != ItemInfo.Letter) continue;
            spot.IsShown = true;
            cell.preCell = new();
            cell.ShowText();
            cell.letterText.Color = Color.White;
            cellShowTrans.Add(cell.Node);
        }
        foreach (var place in places) place.IsOccupied = true;
        places.AddRange(meadow.AddButterflies(gameLevelData.ButterflyInitCount));
        return places;
    }

    /// <summary>One after the other they fly in from the sides.</summary>
    private IEnumerator<Wait> Settle(List<Spot> places)
    {
        foreach (var place in places)
        {
            // A hint can be quicker than the butterfly, which is caught by then.
            if (place.IsOccupied && cells[place].butterFly is null) StartCoroutine(FlyIn(cells[place]));
            yield return Wait.Seconds(Interval);
        }
        if (places.Count > 0) yield return Wait.Seconds(ArrivalTime);
    }

    /// <summary>One that is needed before it has flown in.</summary>
    private ButterFly SitDown(Cell cell)
    {
        var one = butterflies.Allocate();
        one.SitOn(cell.Node, cell._cellSize * 0.9f);
        return one;
    }

    private IEnumerator<Wait> FlyIn(Cell cell)
    {
        var one = cell.butterFly = butterflies.Allocate();
        var sky = Sky;
        one.SitOn(sky, cell._cellSize * 1.7f);
        var side = cell.Node.WorldPosition.X < sky.WorldPosition.X ? -1 : 1;
        one.Node.LocalPosition = (side * (sky.RealSize.X / 2 + 90), Stage.Random.Between(-60f, 180f));
        Sound.instance?.Play(Sound.Others.Butterfly_Fall, 1);
        yield return Wait.For(one.FlyTo(cell.Node.WorldPosition, ArrivalTime, cell._cellSize * 0.9f));
        // The player may have been quicker.
        if (cell.butterFly == one) one.SitOn(cell.Node, cell._cellSize * 0.9f);
    }

    private void Open()
    {
        if (isLevelFinish) return;
        forbidenCtrlCover.Active = false;
        _pan.SetLineDrawer(true);
        ShowWheel(1);
        _pan.lineDrawer.canControl = !_userguid.needForbiddenDrawline();
    }
}
