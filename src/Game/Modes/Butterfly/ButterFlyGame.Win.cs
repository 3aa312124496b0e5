namespace Quillet.Game;

// This part saves a win, and then animates it.
public partial class ButterFlyGame
{
    private const int PointsPerMove = 5, MaxComboPoints = 6;
    private const float WinSplashDuration = 1.2f, CellInterval = 0.06f;

    private ButterflyWin? win;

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

    private IEnumerator<Wait> Celebrate()
    {
        ExtraWordController?.ShowExtraWord(false);
        if (win!.IsNew)
        {
            SplashMessage.Show(FlightLayer, "Wonderful!", WinSplashDuration);
            Sound.Instance?.Play(Sound.Others.Butterfly_Success, 1);
            yield return Wait.Seconds(WinSplashDuration);
            var levelScore = win.Points.After - win.Points.Before;
            // The displayed score doesn't include the remaining points yet. They are added one after the other.
            var shownScore = levelScore - GetRemainingPoints();
            yield return Wait.For(CountRemainingMoves(shownScore));
            yield return Wait.For(RevealRemainingWords(shownScore + Moves * PointsPerMove));
            yield return Wait.For(HideLetters());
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

    /// <summary>Reveals the words that the player hasn't found.</summary>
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
    }

    /// <summary>Lets all letters disappear, row by row. Then the screen shakes.</summary>
    private IEnumerator<Wait> HideLetters()
    {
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
}
