namespace Quillet.Game;

/// <summary>
/// The board of the classic levels, and the base class of several other modes' boards. It saves the progress of the newest level, can have coins on its
/// last word, and accepts bonus words.
/// </summary>
public class ClassicGame : BaseGame
{
    /// <summary>Seconds before the first coin of a coin word appears.</summary>
    private const float CoinDelay = 1;

    /// <summary>Seconds from the first to the last coin.</summary>
    private const float CoinSpread = 0.6f;

    /// <summary>Seconds between the last word and the win, on the newest level and on replayed ones.</summary>
    private const float WinDelay = 1, ReplayWinDelay = 1.5f;

    // Saved progress has one of these characters for each letter of a word. A hidden letter may have an item on it, such as a coin.
    internal const char HiddenLetter = '0';
    public const char ShownLetter = '1';
    private const char HiddenLetterWithItem = '2';

    /// <summary>When the latest answer was found.</summary>
    private DateTime? lastAnswerTime;

    /// <summary>Whether reports say when the player starts and completes this level for the first time.</summary>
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
        // Read first, because finding the word resets this count.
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

    // ---- saved progress of the newest level, which is kept until the next level becomes the newest ----

    public virtual void LoadLevelProgress()
    {
        GetLevelProgress();
        if (levelProgress is null || levelProgress.Length == 0)
        {
            PlaceCoins();
            RevealAsOnReplacedBoard(Data.LevelData.ReplacedBoardProgress);
            CreateLevelProgress();
        }
        else Restore(levelProgress);
        if (levelProgress is not null) CheckNewFindWord();
    }

    /// <summary>Reads or stores the progress of the mode's level, a text for each word.</summary>
    protected virtual string[] SavedProgress { get => Data.LevelData.LevelProgress; set => Data.LevelData.LevelProgress = value; }

    protected virtual bool ShouldSaveProgress => _isLastLevel;

    /// <summary>Whether an item lies on the cell that has to be saved: a coin here, other items in other modes.</summary>
    protected virtual bool HasItem(Cell cell) => cell.isCoin;

    /// <summary>Puts the item back onto the cell when saved progress is restored.</summary>
    protected virtual void PlaceItem(Cell cell) => cell.ShowCoin(CoinSpread / wordList[^1].cellList.Count, CoinDelay);

    public override void GetLevelProgress() => levelProgress = ShouldSaveProgress ? SavedProgress : null;
    public override void CreateLevelProgress() => SaveLevelProgress();

    public override void SaveLevelProgress()
    {
        if (ShouldSaveProgress) SavedProgress = [.. wordList.Select(EncodeProgress)];
    }

    /// <summary>Whether the saved progress says that this level is complete. Progress that doesn't match the board isn't trusted.</summary>
    private bool WasWon() => levelProgress is { } progress && CheckIsFull() && progress.SequenceEqual(wordList.Select(EncodeProgress));

    private string EncodeProgress(Word word) => string.Concat(word.cellList.Select(EncodeProgress));

    /// <summary>Returns the character for a cell in the saved progress.</summary>
    protected virtual char EncodeProgress(Cell cell)
    {
        if (HasItem(cell)) return HiddenLetterWithItem;
        return cell.isShown ? ShownLetter : HiddenLetter;
    }

    /// <param name="letter">The character for the cell in the saved progress.</param>
    protected virtual void Restore(Cell cell, char letter)
    {
        if (letter == HiddenLetterWithItem) PlaceItem(cell);
        if (letter != ShownLetter) return;
        Parts.ShownCells.Add(cell.Node);
        cell.letterText.Text = cell.Letter;
        cell.ShowColorProgress();
    }

    /// <summary>Restores saved progress. Words and letters beyond its end, or beyond the board's, are left out.</summary>
    private void Restore(string[] progress)
    {
        foreach (var (word, letters) in wordList.Zip(progress))
            foreach (var (cell, letter) in word.cellList.Zip(letters)) Restore(cell, letter);
    }

    /// <summary>
    /// Reveals letters at the same positions as on the board that this one replaces, since the player may have used hints for them. Which
    /// letters came from hints isn't saved, so this takes all revealed letters of words that weren't found. Letters with coins stay hidden.
    /// </summary>
    private void RevealAsOnReplacedBoard(string[] progress)
    {
        foreach (var (word, letters) in wordList.Zip(progress))
        {
            var wasFound = !letters.Contains(HiddenLetter);
            if (wasFound) continue;
            foreach (var (cell, letter) in word.cellList.Zip(letters))
                Restore(cell, letter == ShownLetter && !HasItem(cell) ? ShownLetter : HiddenLetter);
        }
    }

    // ---- coins and bonus words ----

    /// <summary>Puts coins on the last word if this is the newest level and its data marks a coin word.</summary>
    private void PlaceCoins()
    {
        if (!_isLastLevel || !wordList.Exists(static word => word.isAloneWord)) return;
        var cells = wordList[^1].cellList;
        foreach (var cell in cells) cell.ShowCoin(CoinSpread / cells.Count, CoinDelay);
    }

    /// <summary>Loads the bonus words of the level, and shows their counter to players who know it already.</summary>
    private void ShowBonusWords()
    {
        Parts.BonusWords?.Init();
        Parts.BonusWords?.ShowExtraWord(Data.PlayerData.Unlocked_ExtraWord || Parts.BonusWords.ExtraWords.Count > 0);
    }

    /// <summary>Shows the lesson about coin words if it is due, and returns whether it does.</summary>
    private bool TryTeachCoinWord()
    {
        if (!_isLastLevel || Data.GuideData.ChallengeWord.Value || !Parts.Lessons.CanInitUserGuide(UserGuid.GuideType.ChallengeWord)) return false;
        Parts.Lessons.InitUserGuide(UserGuid.GuideType.ChallengeWord);
        Data.GuideData.ChallengeWord.Value = true;
        return true;
    }

    // ---- the win ----

    public override void GameComplete()
    {
        base.GameComplete();
        StartCoroutine(FinishLevel());
    }

    /// <summary>Whether animations that the last word has started are still running.</summary>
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
