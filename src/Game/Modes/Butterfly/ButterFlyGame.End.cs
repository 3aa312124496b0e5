namespace Quillet.Game;

// How a level ends: won, out of moves, or with nothing left to find.
public partial class ButterFlyGame
{
    private const int PointsForAMove = 5, MostForACombo = 6, MoreMoves = 3;
    private const string TooFewLetters = "Too few letters are hidden for the butterflies that are left to catch.";
    private const float FailDelay = 0.9f, DefeatTime = 2, PartyTime = 1.2f, CellTime = 0.06f;

    private ButterflyWin? win;
    /// <summary>Will ask whether the player wants more moves.</summary>
    private Coroutine? question;

    /// <summary>How often the player bought more moves in this level.</summary>
    public int rebirthTimes { get; private set; }

    // ---- won ----

    public bool IsWon => win is not null;

    /// <summary>Whoever works on the game wins with Z.</summary>
    protected override void OnUpdate()
    {
        if (PlatformUtil.GetAppIsRelease(true) || !Stage.Input.WasPressed(Key.Z) || IsBusy) return;
        GameComplete();
        StartCoroutine(Celebrate());
    }

    /// <summary>All that the win brings is written before any of it is seen.</summary>
    public override void GameComplete()
    {
        if (isLevelFinish) return;
        base.GameComplete();
        CloseUserGuide();
        if (PlayMode.Current.IsNewestLevel) ReportDataManager.ButterflyWinPopup(moves, Level.ButterflyLevelFailedTimes);
        win = Mode.SaveWin(this, BalancePoints());
        AppFacade.Instance.GetDataSyncManager.OnCompleteLevel();
    }

    /// <summary>Moves that are left, and the words that show themselves.</summary>
    private int BalancePoints() => moves * PointsForAMove + Enumerable.Range(0, GetUnFinishWord().Count).Sum(PointsForAWord);

    /// <summary>Those words count as a row.</summary>
    private int PointsForAWord(int number) => 1 + Math.Min((_comboManager?.GetComboNum() ?? 0) + number, MostForACombo);

    /// <summary>They are the player's already, and fly to the level's other ones.</summary>
    /// <param name="sum">What is there when they have arrived.</param>
    private void SendPoints(Node from, int points, int sum)
    {
        if (scoreComp is null) return;
        var flight = AddScoreSprite.Create();
        Sky.Add(flight.Node);
        flight.Node.WorldPosition = from.WorldPosition;
        scoreComp.CallScoreCompInstant();
        flight.ButterflyFinishAddScoreFly(points, scoreComp.StarPosition, () => scoreComp.CountTo(sum));
    }

    private IEnumerator<Wait> Celebrate()
    {
        ExtraWordController?.ShowExtraWord(false);
        if (win!.IsNew)
        {
            SplashMessage.Show(Sky, "Wonderful!", PartyTime);
            Sound.instance?.Play(Sound.Others.Butterfly_Success, 1);
            yield return Wait.Seconds(PartyTime);
            var points = win.Points.After - win.Points.Before - BalancePoints();
            for (var left = moves - 1; left >= 0; left--)
            {
                Counter.ShowMoves(left);
                SendPoints(Counter.Moves, PointsForAMove, points += PointsForAMove);
                yield return Wait.Seconds(0.12f);
            }
            yield return Wait.For(CompleteCor(points));
        }
        else Sound.instance?.Play(Sound.Others.Butterfly_Success, 1);
        yield return WaitUntilUncovered;
        DialogController.instance?.Open(new ButterFlyWinDialog(win));
        ReportDataManager.SubWorldWinDialogShow();
    }

    /// <summary>The words that are left show themselves, a light runs over the board, and the letters leave.</summary>
    private IEnumerator<Wait> CompleteCor(int points)
    {
        foreach (var (number, word) in GetUnFinishWord().Index())
        {
            Sound.instance?.Play(Sound.Others.Butterfly_Automove, 1);
            foreach (var cell in word.cellList.Where(static cell => !cell.isShown))
            {
                cell.ShowColorProgress();
                cell.ShowText();
                cell.ShowColor();
                yield return Wait.Seconds(CellTime);
            }
            word.ShowPreCells();
            SendPoints(word.cellList[^1].Node, PointsForAWord(number), points += PointsForAWord(number));
        }
        yield return Wait.Seconds(0.3f);
        foreach (var row in cellsYIndexDictionary.Values)
        {
            foreach (var cell in row) cell.DoButerflySliderAnim();
            yield return Wait.Seconds(CellTime);
        }
        yield return Wait.Seconds(0.7f);
        EventDispatcher.TriggerEvent(GlobalEvents.PassLevelItemShake);
        Sound.instance?.Play(Sound.Others.WinShakeScreen, 1);
        Sound.instance?.Play(Sound.Others.LevelWin, 1);
        yield return Wait.Seconds(0.5f);
    }

    // ---- lost ----

    /// <summary>Nobody catches those that are left.</summary>
    private void LetGo()
    {
        foreach (var cell in allCells)
        {
            cell.butterFly?.FlyAway(Sky);
            cell.butterFly = null;
        }
    }

    /// <summary>The player may go on to the last move, but nothing is sold that can't help.</summary>
    public override bool CanUseHints()
    {
        if (!meadow.CanBeWon) Toast.instance?.ShowMessage(TooFewLetters);
        return meadow.CanBeWon;
    }

    /// <summary>No moves are left, but there is something to find: more can be bought.</summary>
    private void Fail()
    {
        (isLevelFinish, FailCover.Active) = (true, true);
        _pan.SetLineDrawer(false);
        SaveQuitResult(LevelData.ButterflyModeQuitType.Lose);
        if (PlayMode.Current.IsNewestLevel) ReportDataManager.ButterflyRebirthPopup();
        question = StartCoroutine(AskSoon());
    }

    private IEnumerator<Wait> AskSoon()
    {
        yield return Wait.Seconds(FailDelay);
        Sound.instance?.Play(Sound.Others.Butterfly_Fail, 1);
        yield return WaitUntilUncovered;
        // Not over the way home.
        if (Mode.QuitResult.How == LevelData.ButterflyModeQuitType.Lose) OfferMoreMoves();
    }

    /// <summary>Also when the player has looked at the board for a while.</summary>
    public void OfferMoreMoves()
    {
        question?.Stop();
        if (isLevelFinish && meadow.NeedsMoves) DialogController.instance?.Open(new ButterFlyFailDialog(this));
    }

    /// <summary>Too few butterflies were caught, and nothing could help.</summary>
    private void LoseAll()
    {
        isLevelFinish = true;
        Data.ScoreData.PlayerScore = 0;
        SaveQuitResult(LevelData.ButterflyModeQuitType.Lose);
        UpLoadFailPassEvent();
    }

    private IEnumerator<Wait> ShowDefeat()
    {
        Sound.instance?.Play(Sound.Others.Butterfly_Fail, 1);
        LetGo();
        SplashMessage.Show(Sky, meadow.IsFull ? "The board is full!" : "No moves left", DefeatTime);
        Toast.instance?.ShowMessage(meadow.IsFull ? "With no hidden letter left, the other butterflies have flown away." : TooFewLetters, DefeatTime);
        yield return Wait.Seconds(DefeatTime);
        yield return WaitUntilUncovered;
        Mode.GoToMap();
    }

    /// <summary>Three more moves. They are paid for.</summary>
    public void GameRebirth()
    {
        if (PlayMode.Current.IsNewestLevel) ReportDataManager.ButterflyRebirthSuccess(rebirthTimes);
        rebirthTimes++;
        leftMove = meadow.Moves = MoreMoves;
        isLevelFinish = FailCover.Active = false;
        Mode.QuitResult = default;
        Counter.CountUp(moves);
        Open();
    }

    /// <summary>The player stays after all.</summary>
    public void CancelGiveUp()
    {
        Mode.QuitResult = default;
        if (begun && !racing) Open();
    }

    /// <summary>The player gives up, and the life is lost.</summary>
    public void GiveUp()
    {
        isLevelFinish = true;
        Data.ScoreData.PlayerScore = 0;
        Mode.OnGivenUp();
        SaveQuitResult(LevelData.ButterflyModeQuitType.GiveUp);
        UpLoadFailPassEvent();
        Sound.instance?.Play(Sound.Others.Butterfly_Lose, 1);
        LetGo();
        Mode.GoToMap();
    }

    /// <summary>The map will say something to it.</summary>
    public void SaveQuitResult(LevelData.ButterflyModeQuitType how) => Mode.QuitResult = (how, catchedCount);
}
