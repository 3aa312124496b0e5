namespace Quillet.Game;

/// <summary>
/// The board of the classic levels. What is found of the newest level is kept, its last word may bring coins, and words
/// outside the grid count too.
/// </summary>
public class ClassicGame : BaseGame
{
    private const float CoinDelay = 1, CoinSpread = 0.6f;
    private const float WinPause = 1, ReplayPause = 1.5f;

    // A letter of the record
    private const char Hidden = '0', Marked = '2';
    public const char ShownLetter = '1';

    private DateTime? rightWordTime;

    /// <summary>The levels whose first start is reported.</summary>
    private static bool IsMilestone(int level) => level is 5 or 10 or 13 or 24;

    public override void Restart()
    {
        base.Restart();
        forbidenCtrlCover.Active = true;
        _isLastLevel = PlayMode.Current.HasClassicLevels && Data.LevelData.IsLastLevel();
        LoadLevelProgress();
        var level = PlayMode.Current.LevelNumber;
        levelName?.Text = $"{LanguageManager.Get("Common_Text_Level")} {level:N0}";
        ShowExtraWordComp();
        if (!WasWon()) CheckGameFinishAtBegin();
        if (_isLastLevel && IsMilestone(level)) ReportDataManager.FirstPlayLevel(level);
        AppFacade.Instance.PushNotificationManager.OrNull()?.EnterGameScene();
    }

    public override bool TryShowStartPopup() => TeachCoinWord() || base.TryShowStartPopup();

    public override void AnswerCheckQueue(string word)
    {
        if (CheckAnswer(word) || CheckExtraWordAnswer(word)) FindAWord(word);
        else WrongAnswerOperation();
    }

    public override bool CheckAnswer(string word)
    {
        var wrong = Data.PlayerData.WordWrongTimes;
        if (!base.CheckAnswer(word)) return false;
        if (!CUtils.GetContainTargetLevel()) return true;
        if (rightWordTime is { } before) ReportDataManager.WordRight(before, wrong);
        rightWordTime = Stage.Clock.Now;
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

    // ---- the record of the newest level; it stands until the next level takes that place ----

    public virtual void LoadLevelProgress()
    {
        GetLevelProgress();
        if (levelProgress is null || levelProgress.Length == 0)
        {
            ShowCoinWord();
            KeepHelp(Data.LevelData.ReplacedBoardProgress);
            CreateLevelProgress();
        }
        else Restore(levelProgress);
        if (levelProgress is not null) CheckNewFindWord();
    }

    /// <summary>Where it is kept.</summary>
    protected virtual string[] SavedProgress { get => Data.LevelData.LevelProgress; set => Data.LevelData.LevelProgress = value; }
    protected virtual bool ShouldSaveProgress => _isLastLevel;

    /// <summary>What may lie on a hidden letter: a coin here.</summary>
    protected virtual bool HasItem(Cell cell) => cell.isCoin;
    protected virtual void PlaceItem(Cell cell) => cell.ShowCoin(CoinSpread / wordList[^1].cellList.Count, CoinDelay);

    public override void GetLevelProgress() => levelProgress = ShouldSaveProgress ? SavedProgress : null;
    public override void CreateLevelProgress() => SaveLevelProgress();

    public override void SaveLevelProgress()
    {
        if (ShouldSaveProgress) SavedProgress = [.. wordList.Select(EncodeProgress)];
    }

    /// <summary>Whether the record holds this very level, complete. One that doesn't fit proves nothing.</summary>
    private bool WasWon() => levelProgress is { } record && CheckIsFull() && record.SequenceEqual(wordList.Select(EncodeProgress));

    private string EncodeProgress(Word word) => string.Concat(word.cellList.Select(EncodeProgress));

    /// <summary>How a letter stands in the record.</summary>
    protected virtual char EncodeProgress(Cell cell) => HasItem(cell) ? Marked : cell.isShown ? ShownLetter : Hidden;

    protected virtual void Restore(Cell cell, char letter)
    {
        if (letter == Marked) PlaceItem(cell);
        if (letter != ShownLetter) return;
        cellShowTrans.Add(cell.Node);
        cell.letterText.Text = cell.letter;
        cell.ShowColorProgress();
    }

    /// <summary>Applies the record as far as it fits.</summary>
    private void Restore(string[] record)
    {
        foreach (var (word, text) in wordList.Zip(record))
            foreach (var (cell, letter) in word.cellList.Zip(text)) Restore(cell, letter);
    }

    /// <summary>
    /// Shows as many letters of each word as were seen on the board before. Nobody knows any more which of them hints had shown, so only
    /// those of found words don't count. Coins wait for the words on which they lie.
    /// </summary>
    private void KeepHelp(string[] record)
    {
        foreach (var (word, text) in wordList.Zip(record))
            if (text.Contains(Hidden))
                foreach (var (cell, letter) in word.cellList.Zip(text)) Restore(cell, letter == ShownLetter && !HasItem(cell) ? ShownLetter : Hidden);
    }

    // ---- coins and bonus words ----

    /// <summary>Puts coins on the last word of a newest level that has a coin word.</summary>
    public void ShowCoinWord()
    {
        if (!_isLastLevel || !wordList.Exists(static word => word.isAloneWord)) return;
        var cells = wordList[^1].cellList;
        foreach (var cell in cells) cell.ShowCoin(CoinSpread / cells.Count, CoinDelay);
    }

    public void ShowExtraWordComp()
    {
        ExtraWordController?.Init();
        ExtraWordController?.ShowExtraWord(Data.PlayerData.Unlocked_ExtraWord || ExtraWordController.ExtraWords.Count > 0);
    }

    private bool TeachCoinWord()
    {
        if (!_isLastLevel || Data.GuideData.ChallengeWord.Value || !_userguid.CanInitUserGuide(UserGuid.GuideType.ChallengeWord)) return false;
        _userguid.InitUserGuide(UserGuid.GuideType.ChallengeWord);
        return Data.GuideData.ChallengeWord.Value = true;
    }

    // ---- the win ----

    public override void GameComplete()
    {
        base.GameComplete();
        StartCoroutine(OnCompleteCor());
    }

    /// <summary>Whether what the last word has set off is still to be seen.</summary>
    protected virtual bool IsWinDelayed => false;

    public IEnumerator<Wait> OnCompleteCor()
    {
        yield return Wait.Until(() => !IsWinDelayed);
        yield return Wait.Seconds(_isLastLevel ? WinPause : ReplayPause);
        yield return WaitUntilUncovered;
        ExtraWordController?.ShowExtraWord(false);
        LevelMaster.instance.DisableTVButton();
        if (_isLastLevel) yield return Wait.For(ShowWinDialog());
        else Win();
    }

    /// <summary>The newest level says good-bye first.</summary>
    public IEnumerator<Wait> ShowWinDialog()
    {
        EventDispatcher.TriggerEvent(GlobalEvents.PassLevelItemShake);
        Sound.instance?.Play(Sound.Others.WinShakeScreen, 1);
        Sound.instance?.Play(Sound.Others.LevelWin, 1);
        yield return Wait.Seconds(winDialogDelayTime);
        yield return WaitUntilUncovered;
        Win();
    }

    /// <summary>Moves the player on as a win does, without showing one.</summary>
    public void CheckUnlock()
    {
        if (Data.LevelData.HasPassAllLevel()) return;
        (PlaySceneStateController.winMoveController?.stateManager.winMoveIn as WinMoveInState)?.CheckUnlock();
    }

    private void Win()
    {
        Sound.instance?.Play(Sound.Others.WinPopup, 1);
        PlaySceneStateController.winMoveController?.Win();
        gameAniComp.WinDialogPopupOpt();
    }
}
