namespace Quillet.Game;

/// <summary>
/// The board of the classic levels, and the base class of other modes' boards. It saves the progress of the newest level, accepts bonus words, and
/// can put coins on the last word.
/// </summary>
public partial class ClassicGame : BaseGame
{
    /// <summary>Seconds before the first coin appears on the board.</summary>
    private const float CoinDelay = 1;

    /// <summary>Seconds between the appearance of the first coin and the last.</summary>
    private const float CoinSpread = 0.6f;

    // Seconds between the last found word and the win: on the newest level, and on replayed ones.
    private const float WinDelay = 1;
    private const float ReplayWinDelay = 1.5f;

    /// <summary>When the player last swiped a word of the board, in levels from which this was once reported. No report contains it now.</summary>
    private DateTime? lastAnswerTime;

    /// <summary>Whether reports are sent when this level is started and won for the first time.</summary>
    internal static bool IsMilestone(int level) => level is 5 or 10 or 13 or 24;

    public override void Restart()
    {
        base.Restart();
        Parts.InputCover.Active = true;
        _isLastLevel = PlayMode.Current.HasClassicLevels && Data.LevelData.IsLastLevel();
        LoadLevelProgress();
        var level = PlayMode.Current.LevelNumber;
        Parts.LevelTitle?.Text = $"{LanguageManager.Get("Common_Text_Level")} {level:N0}";
        ShowBonusWords();
        // If the game was closed after the last word, but before the win, the letter wheel ends the level as soon as it has appeared.
        if (!WasWon()) CheckGameFinishAtBegin();
        if (_isLastLevel && IsMilestone(level)) ReportDataManager.FirstPlayLevel(level);
        AppFacade.Instance.PushNotificationManager.OrNull()?.EnterGameScene();
    }

    public override bool TryShowStartPopup() => TryTeachCoinWord() || base.TryShowStartPopup();

    public override void AnswerCheckQueue(string word)
    {
        if (CheckAnswer(word) || CheckExtraWordAnswer(word)) FindAWord(word);
        else WrongAnswerOperation();
    }

    public override bool CheckAnswer(string word)
    {
        // Read before the word is checked, because finding a word resets the number of wrong words.
        var wrongWords = Data.PlayerData.WordWrongTimes;
        if (!base.CheckAnswer(word)) return false;
        if (!CUtils.GetContainTargetLevel()) return true;
        if (lastAnswerTime is { } previousTime) ReportDataManager.WordRight(previousTime, wrongWords);
        lastAnswerTime = Stage.Clock.Now;
        return true;
    }

    protected override void OnNewBonusWord(string word) => RightAnswer?.Invoke();

    public override void NewFindCellOperation(List<Cell> cells)
    {
        base.NewFindCellOperation(cells);
        CheckComplete();
    }

    public override void CheckComplete()
    {
        base.CheckComplete();
        if (!IsGameFinish() && CheckIsFull()) GameComplete();
    }

    // ---- coins and bonus words ----

    /// <summary>Puts coins on the letters of the last word, if this is the newest level and its data asks for coins.</summary>
    private void PlaceCoins()
    {
        if (!_isLastLevel || !wordList.Exists(static word => word.isAloneWord)) return;
        var cells = wordList[^1].cellList;
        foreach (var cell in cells) cell.ShowCoin(CoinSpread / cells.Count, CoinDelay);
    }

    /// <summary>Loads the level's bonus words, and shows their counter if the player already knows it.</summary>
    private void ShowBonusWords()
    {
        Parts.BonusWords?.Init();
        Parts.BonusWords?.ShowExtraWord(Data.PlayerData.Unlocked_ExtraWord || Parts.BonusWords.ExtraWords.Count > 0);
    }

    /// <summary>Starts the tutorial about words with coins, if the player hasn't seen it. Returns whether it was started.</summary>
    private bool TryTeachCoinWord()
    {
        if (!_isLastLevel || Data.GuideData.ChallengeWord.Value || !Parts.Tutorials.CanInitUserGuide(UserGuid.GuideType.ChallengeWord))
            return false;
        Parts.Tutorials.InitUserGuide(UserGuid.GuideType.ChallengeWord);
        Data.GuideData.ChallengeWord.Value = true;
        return true;
    }

    // ---- the win ----

    public override void GameComplete()
    {
        base.GameComplete();
        StartCoroutine(FinishLevel());
    }

    /// <summary>Whether the win has to wait for animations that the last word has started.</summary>
    protected virtual bool IsWinDelayed => false;

    private IEnumerator<Wait> FinishLevel()
    {
        yield return Wait.Until(() => !IsWinDelayed);
        yield return Wait.Seconds(_isLastLevel ? WinDelay : ReplayWinDelay);
        yield return WaitUntilUncovered;
        Parts.BonusWords?.ShowExtraWord(false);
        LevelMaster.Instance.DisableTVButton();
        if (_isLastLevel) yield return Wait.For(ShowWinDialog());
        else Win();
    }

    /// <summary>Plays the exit animation of the board, then opens the win dialog.</summary>
    private IEnumerator<Wait> ShowWinDialog()
    {
        EventDispatcher.TriggerEvent(GlobalEvents.PassLevelItemShake);
        Sound.Instance?.Play(Sound.Others.WinShakeScreen, 1);
        Sound.Instance?.Play(Sound.Others.LevelWin, 1);
        yield return Wait.Seconds(winDialogDelayTime);
        yield return WaitUntilUncovered;
        Win();
    }

    private void Win()
    {
        Sound.Instance?.Play(Sound.Others.WinPopup, 1);
        PlaySceneStateController.winMoveController?.Win();
        Parts.Animations.WinDialogPopupOpt();
    }
}
