namespace Quillet.Game;

// The end of a level: won, out of moves, or lost because too few letters are hidden. The rules and the counter are in ButterFlyGame.cs.
public partial class ButterFlyGame
{
    private const int PointsPerMove = 5, MaxComboPoints = 6, ExtraMoves = 3;
    private const string TooFewLetters = "Too few letters are hidden for the butterflies that are left to catch.";
    private const float OfferDelay = 0.9f, DefeatDuration = 2, WinSplashDuration = 1.2f, CellInterval = 0.06f;

    private ButterflyWin? win;

    /// <summary>The coroutine that opens the offer of more moves after a delay.</summary>
    private Coroutine? offerRoutine;

    /// <summary>How often the player has bought more moves in this level.</summary>
    private int purchaseCount;

    // ---- won ----

    public bool IsWon => win is not null;

    /// <summary>Lets developers win the level with the Z key.</summary>
    protected override void OnUpdate()
    {
        if (PlatformUtil.GetAppIsRelease(true) || !Stage.Input.WasPressed(Key.Z) || IsBusy) return;
        GameComplete();
        StartCoroutine(Celebrate());
    }

    /// <summary>Saves the win and all its rewards, before any animation begins.</summary>
    public override void GameComplete()
    {
        if (isLevelFinish) return;
        base.GameComplete();
        CloseUserGuide();
        if (PlayMode.Current.IsNewestLevel) ReportDataManager.ButterflyWinPopup(Moves, Level.ButterflyLevelFailedTimes);
        win = Mode.SaveWin(this, GetRemainingPoints());
        AppFacade.Instance.GetDataSyncManager.OnCompleteLevel();
    }

    /// <summary>Returns the points that a win adds for unused moves and for words that weren't found.</summary>
    private int GetRemainingPoints() => Moves * PointsPerMove + Enumerable.Range(0, GetUnFinishWord().Count).Sum(GetWordPoints);

    /// <summary>Returns the points for a word that is revealed after the win. These words continue the player's last combo.</summary>
    /// <param name="index">The word's index among those that weren't found.</param>
    private int GetWordPoints(int index) => 1 + Math.Min((_comboManager?.GetComboNum() ?? 0) + index, MaxComboPoints);

    /// <summary>Animates points on their way to the level's score. They are already credited.</summary>
    /// <param name="newScore">The score to show when they arrive.</param>
    private void SendPoints(Node from, int points, int newScore)
    {
        if (scoreComp is null) return;
        var flight = AddScoreSprite.Create();
        FlightLayer.Add(flight.Node);
        flight.Node.WorldPosition = from.WorldPosition;
        scoreComp.CallScoreCompInstant();
        flight.ButterflyFinishAddScoreFly(points, scoreComp.StarPosition, () => scoreComp.CountTo(newScore));
    }

    private IEnumerator<Wait> Celebrate()
    {
        ExtraWordController?.ShowExtraWord(false);
        if (win!.IsNew)
        {
            SplashMessage.Show(FlightLayer, "Wonderful!", WinSplashDuration);
            Sound.Instance?.Play(Sound.Others.Butterfly_Success, 1);
            yield return Wait.Seconds(WinSplashDuration);
            var totalScore = win.Points.After - win.Points.Before;
            var scoreBeforeWin = totalScore - GetRemainingPoints();
            yield return Wait.For(CountRemainingMoves(scoreBeforeWin));
            yield return Wait.For(RevealRemainingWords(scoreBeforeWin + Moves * PointsPerMove));
        }
        else Sound.Instance?.Play(Sound.Others.Butterfly_Success, 1);
        yield return WaitUntilUncovered;
        DialogController.Instance?.Open(new ButterFlyWinDialog(win));
        ReportDataManager.SubWorldWinDialogShow();
    }

    /// <summary>Turns each unused move into points.</summary>
    private IEnumerator<Wait> CountRemainingMoves(int score)
    {
        for (var movesLeft = Moves - 1; movesLeft >= 0; movesLeft--)
        {
            Counter.ShowMoves(movesLeft);
            score += PointsPerMove;
            SendPoints(Counter.MovesLabel, PointsPerMove, score);
            yield return Wait.Seconds(0.12f);
        }
    }

    /// <summary>Reveals the words that weren't found, and then animates all letters away, row by row.</summary>
    private IEnumerator<Wait> RevealRemainingWords(int score)
    {
        foreach (var (index, word) in GetUnFinishWord().Index())
        {
            Sound.Instance?.Play(Sound.Others.Butterfly_Automove, 1);
            foreach (var cell in word.cellList.Where(static cell => !cell.isShown))
            {
                cell.ShowColorProgress();
                cell.ShowText();
                cell.ShowColor();
                yield return Wait.Seconds(CellInterval);
            }
            word.ShowPreCells();
            var points = GetWordPoints(index);
            score += points;
            SendPoints(word.cellList[^1].Node, points, score);
        }
        yield return Wait.Seconds(0.3f);
        foreach (var row in cellsYIndexDictionary.Values)
        {
            foreach (var cell in row) cell.DoButerflySliderAnim();
            yield return Wait.Seconds(CellInterval);
        }
        yield return Wait.Seconds(0.7f);
        EventDispatcher.TriggerEvent(GlobalEvents.PassLevelItemShake);
        Sound.Instance?.Play(Sound.Others.WinShakeScreen, 1);
        Sound.Instance?.Play(Sound.Others.LevelWin, 1);
        yield return Wait.Seconds(0.5f);
    }

    // ---- lost ----

    /// <summary>Lets the butterflies that weren't caught fly away.</summary>
    private void ReleaseButterflies()
    {
        foreach (var cell in allCells)
        {
            cell.butterFly?.FlyAway(FlightLayer);
            cell.butterFly = null;
        }
    }

    /// <summary>Returns false if the level can't be won any more, so that the player doesn't pay for hints that can't help.</summary>
    public override bool CanUseHints()
    {
        if (!rules.CanBeWon) Toast.Instance?.ShowMessage(TooFewLetters);
        return rules.CanBeWon;
    }

    /// <summary>Called when no moves are left but the level can still be won. Locks the board and offers more moves.</summary>
    private void OnOutOfMoves()
    {
        isLevelFinish = true;
        FailCover.Active = true;
        Wheel.SetLineDrawer(false);
        SaveQuitResult(LevelData.ButterflyModeQuitType.Lose);
        if (PlayMode.Current.IsNewestLevel) ReportDataManager.ButterflyRebirthPopup();
        offerRoutine = StartCoroutine(OfferMoreMovesSoon());
    }

    private IEnumerator<Wait> OfferMoreMovesSoon()
    {
        yield return Wait.Seconds(OfferDelay);
        Sound.Instance?.Play(Sound.Others.Butterfly_Fail, 1);
        yield return WaitUntilUncovered;
        // No offer is made if the player has started to leave the level during the delay. The result has changed then.
        if (Mode.QuitResult.Type == LevelData.ButterflyModeQuitType.Lose) OfferMoreMoves();
    }

    /// <summary>Opens the offer of more moves. After the player has closed it, a click on the board opens it again.</summary>
    public void OfferMoreMoves()
    {
        offerRoutine?.Stop();
        if (isLevelFinish && rules.NeedsMoves) DialogController.Instance?.Open(new ButterFlyFailDialog(this));
    }

    /// <summary>Ends a level that can't be won any more.</summary>
    private void LoseLevel()
    {
        isLevelFinish = true;
        Data.ScoreData.PlayerScore = 0;
        SaveQuitResult(LevelData.ButterflyModeQuitType.Lose);
        UpLoadFailPassEvent();
    }

    private IEnumerator<Wait> ShowDefeat()
    {
        Sound.Instance?.Play(Sound.Others.Butterfly_Fail, 1);
        ReleaseButterflies();
        SplashMessage.Show(FlightLayer, rules.IsFull ? "The board is full!" : "No moves left", DefeatDuration);
        Toast.Instance?.ShowMessage(rules.IsFull ? "With no hidden letter left, the other butterflies have flown away." : TooFewLetters, DefeatDuration);
        yield return Wait.Seconds(DefeatDuration);
        yield return WaitUntilUncovered;
        Mode.GoToMap();
    }

    /// <summary>Continues the level with more moves, which the player has already paid for.</summary>
    public void GameRebirth()
    {
        if (PlayMode.Current.IsNewestLevel) ReportDataManager.ButterflyRebirthSuccess(purchaseCount);
        purchaseCount++;
        rules.Moves = ExtraMoves;
        leftMove = ExtraMoves;
        FailCover.Active = false;
        isLevelFinish = false;
        Mode.QuitResult = default;
        Counter.CountUp(Moves);
        EnableInput();
    }

    /// <summary>Continues the level when the player has decided not to give up.</summary>
    public void CancelGiveUp()
    {
        Mode.QuitResult = default;
        if (hasStarted && !isChainRunning) EnableInput();
    }

    /// <summary>Ends the level as given up. The life that it took is lost.</summary>
    public void GiveUp()
    {
        isLevelFinish = true;
        Data.ScoreData.PlayerScore = 0;
        Mode.OnGivenUp();
        SaveQuitResult(LevelData.ButterflyModeQuitType.GiveUp);
        UpLoadFailPassEvent();
        Sound.Instance?.Play(Sound.Others.Butterfly_Lose, 1);
        ReleaseButterflies();
        Mode.GoToMap();
    }

    /// <summary>Records how the level ended, for the map.</summary>
    public void SaveQuitResult(LevelData.ButterflyModeQuitType quitType) => Mode.QuitResult = (quitType, catchedCount);
}
