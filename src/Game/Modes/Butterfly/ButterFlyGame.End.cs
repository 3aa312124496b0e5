namespace Quillet.Game;

// This part handles the end of a level. The player has won, has no moves left, or can't win any more: butterflies only sit on hidden letters, and too few of
// these are left.
public partial class ButterFlyGame
{
    private const int PointsPerMove = 5, MaxComboPoints = 6, ExtraMoves = 3;
    private const string TooFewLetters = "Too few letters are hidden for the butterflies that are left to catch.";
    private const float OfferDelay = 0.9f, DefeatDuration = 2, WinSplashDuration = 1.2f, CellInterval = 0.06f;

    private ButterflyWin? win;

    /// <summary>The coroutine that waits for a moment and then offers more moves.</summary>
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

    /// <summary>Returns the points that a win adds for unused moves and for words that the player hasn't found.</summary>
    private int GetRemainingPoints() => Moves * PointsPerMove + Enumerable.Range(0, GetUnFinishWord().Count).Sum(GetWordPoints);

    /// <summary>Returns the points for a word that is revealed after the win. Each further word earns more, as if the player had found them in a row.</summary>
    /// <param name="index">The word's index among the words that the player hasn't found.</param>
    private int GetWordPoints(int index) => 1 + Math.Min((_comboManager?.GetComboNum() ?? 0) + index, MaxComboPoints);

    /// <summary>Animates points that fly to the displayed score. The player already owns them.</summary>
    /// <param name="newScore">The score to display when the points arrive.</param>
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

    /// <summary>Converts the unused moves to points, one after the other.</summary>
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

    /// <summary>Reveals the words that the player hasn't found. Then all letters disappear, row by row.</summary>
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

    /// <summary>Lets all butterflies that the player hasn't caught fly away.</summary>
    private void ReleaseButterflies()
    {
        foreach (var cell in allCells)
        {
            cell.butterFly?.FlyAway(FlightLayer);
            cell.butterFly = null;
        }
    }

    /// <summary>Returns false if the level can't be won any more. Hints wouldn't help then, so the player shouldn't pay for them.</summary>
    public override bool CanUseHints()
    {
        if (!rules.CanBeWon) Toast.Instance?.ShowMessage(TooFewLetters);
        return rules.CanBeWon;
    }

    /// <summary>Called when the player has no moves left, but could still win with more. Locks the board and offers more moves.</summary>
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
        // If the player has started to leave the level during the delay, the result is no longer "Lose". Then no moves are offered.
        if (Mode.QuitResult.Type == LevelData.ButterflyModeQuitType.Lose) OfferMoreMoves();
    }

    /// <summary>Opens a dialog that offers more moves. After the player has closed the dialog, a click on the board opens it again.</summary>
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

    /// <summary>Continues the level after the player has bought more moves.</summary>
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

    /// <summary>Ends the level because the player has given up. The life that the level has cost is lost.</summary>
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

    /// <summary>Stores how the level ended. The map reads this when it opens.</summary>
    public void SaveQuitResult(LevelData.ButterflyModeQuitType quitType) => Mode.QuitResult = (quitType, catchedCount);
}
