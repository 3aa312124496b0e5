using QuitType = Quillet.Game.LevelData.ButterflyModeQuitType;

namespace Quillet.Game;

// This part handles a level that isn't won: the player has no moves left, gives up, or can't win any more. Butterflies only sit on hidden letters, so a
// level is lost when too few of these are left.
public partial class ButterFlyGame
{
    private const int ExtraMoves = 3;
    private const float OfferDelay = 0.9f, DefeatDuration = 2;
    private const string TooFewLetters = "Too few letters are hidden for the butterflies that are left to catch.";

    /// <summary>The coroutine that waits for a moment and then offers more moves.</summary>
    private Coroutine? offerRoutine;

    /// <summary>How often the player has bought more moves in this level.</summary>
    private int purchaseCount;

    // ---- no moves left ----

    /// <summary>Called when the player has no moves left, but could still win with more. Locks the board and offers more moves.</summary>
    private void OnOutOfMoves()
    {
        isLevelFinish = true;
        FailCover.Active = true;
        Wheel.SetLineDrawer(false);
        SaveQuitResult(QuitType.Lose);
        if (PlayMode.Current.IsNewestLevel) ReportDataManager.ButterflyRebirthPopup();
        offerRoutine = StartCoroutine(OfferMoreMovesSoon());
    }

    private IEnumerator<Wait> OfferMoreMovesSoon()
    {
        yield return Wait.Seconds(OfferDelay);
        Sound.Instance?.Play(Sound.Others.Butterfly_Fail, 1);
        yield return WaitUntilUncovered;
        // If the player has started to leave the level during the delay, the result is no longer "Lose". Then no moves are offered.
        if (Mode.QuitResult.Type == QuitType.Lose) OfferMoreMoves();
    }

    /// <summary>Opens a dialog that offers more moves. After the player has closed the dialog, a click on the board opens it again.</summary>
    public void OfferMoreMoves()
    {
        offerRoutine?.Stop();
        if (isLevelFinish && rules.NeedsMoves) DialogController.Instance?.Open(new ButterFlyFailDialog(this));
    }

    /// <summary>Continues the level after the player has bought more moves.</summary>
    public void GameRebirth()
    {
        if (PlayMode.Current.IsNewestLevel) ReportDataManager.ButterflyRebirthSuccess(purchaseCount);
        purchaseCount++;
        SetMoves(ExtraMoves);
        FailCover.Active = false;
        isLevelFinish = false;
        Mode.QuitResult = default;
        Counter.CountUp(Moves);
        EnableInput();
    }

    // ---- too few hidden letters ----

    /// <summary>Returns false if the level can't be won any more. Hints wouldn't help then, so the player shouldn't pay for them.</summary>
    public override bool CanUseHints()
    {
        if (!rules.CanBeWon) Toast.Instance?.ShowMessage(TooFewLetters);
        return rules.CanBeWon;
    }

    /// <summary>Ends a level that can't be won any more.</summary>
    private void LoseLevel()
    {
        isLevelFinish = true;
        Data.ScoreData.PlayerScore = 0;
        SaveQuitResult(QuitType.Lose);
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

    // ---- giving up ----

    /// <summary>Ends the level because the player has given up. The life that the level has cost is lost.</summary>
    public void GiveUp()
    {
        isLevelFinish = true;
        Data.ScoreData.PlayerScore = 0;
        Mode.OnGivenUp();
        SaveQuitResult(QuitType.GiveUp);
        UpLoadFailPassEvent();
        Sound.Instance?.Play(Sound.Others.Butterfly_Lose, 1);
        ReleaseButterflies();
        Mode.GoToMap();
    }

    /// <summary>Continues the level when the player has decided not to give up.</summary>
    public void CancelGiveUp()
    {
        Mode.QuitResult = default;
        if (hasStarted && !isChainRunning) EnableInput();
    }

    /// <summary>Stores how the level ended. The map reads this when it opens.</summary>
    public void SaveQuitResult(QuitType quitType) => Mode.QuitResult = (quitType, catchedCount);

    /// <summary>Lets all butterflies that the player hasn't caught fly away.</summary>
    private void ReleaseButterflies()
    {
        foreach (var cell in allCells)
        {
            cell.butterFly?.FlyAway(FlightLayer);
            cell.butterFly = null;
        }
    }
}
