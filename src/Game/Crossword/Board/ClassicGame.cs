namespace Quillet.Game;

/// <summary>
/// The board of the classic levels, and the base class of other modes' boards. It saves the progress of the newest level, accepts bonus words, and
/// can put coins on the last word.
/// </summary>
public class ClassicGame : BaseGame
{
    /// <summary>Seconds before the first coin appears on the board.</summary>
    private const float CoinDelay = 1;

    /// <summary>Seconds between the appearance of the first coin and the last.</summary>
    private const float CoinSpread = 0.6f;

    /// <summary>Seconds between the last found word and the win: on the newest level, and on replayed ones.</summary>
    private const float WinDelay = 1, ReplayWinDelay = 1.5f;

    // The saved progress of a word has one of these characters per letter. A hidden letter may have an item on it, such as a coin.
    internal const char HiddenLetter = '0';
    public const char ShownLetter = '1';
    private const char HiddenLetterWithItem = '2';

    /// <summary>When the player last found a word.</summary>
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

    /// <summary>The saved progress of the mode's current level, one text per word. Setting it stores the progress.</summary>
    protected virtual string[] SavedProgress { get => Data.LevelData.LevelProgress; set => Data.LevelData.LevelProgress = value; }

    protected virtual bool ShouldSaveProgress => _isLastLevel;

    /// <summary>Whether there is an item on the cell that has to be saved. Here it is a coin; other modes have other items.</summary>
    protected virtual bool HasItem(Cell cell) => cell.isCoin;

    /// <summary>Puts a saved item, such as a coin, back onto its cell.</summary>
    protected virtual void PlaceItem(Cell cell) => cell.ShowCoin(CoinSpread / wordList[^1].cellList.Count, CoinDelay);

    public override void GetLevelProgress() => levelProgress = ShouldSaveProgress ? SavedProgress : null;
    public override void CreateLevelProgress() => SaveLevelProgress();

    public override void SaveLevelProgress()
    {
        if (ShouldSaveProgress) SavedProgress = [.. wordList.Select(EncodeProgress)];
    }

    /// <summary>Whether the saved progress shows that the level was already won. Progress that doesn't match the board isn't trusted.</summary>
    private bool WasWon() =>
        levelProgress is { } progress && CheckIsFull() && progress.SequenceEqual(wordList.Select(EncodeProgress));

    private string EncodeProgress(Word word) => string.Concat(word.cellList.Select(EncodeProgress));

    /// <summary>Returns the character that stands for this cell in the saved progress.</summary>
    protected virtual char EncodeProgress(Cell cell)
    {
        if (HasItem(cell)) return HiddenLetterWithItem;
        return cell.isShown ? ShownLetter : HiddenLetter;
    }

    /// <summary>Restores a cell from saved progress.</summary>
    /// <param name="letter">The character for the cell in the saved progress.</param>
    protected virtual void Restore(Cell cell, char letter)
    {
        if (letter == HiddenLetterWithItem) PlaceItem(cell);
        if (letter != ShownLetter) return;
        Parts.ShownCells.Add(cell.Node);
        cell.letterText.Text = cell.Letter;
        cell.ShowColorProgress();
    }

    /// <summary>
    /// Restores the board from saved progress. Words and letters that exist only on the board or only in the saved progress are ignored.
    /// </summary>
    private void Restore(string[] progress)
    {
        foreach (var (word, letters) in wordList.Zip(progress))
            foreach (var (cell, letter) in word.cellList.Zip(letters)) Restore(cell, letter);
    }

    /// <summary>
    /// Called if an update of the game has replaced this level's board. Reveals the letters at the positions that were revealed on the old board,
    /// because some may come from hints, which the saved progress doesn't show. Found words and letters with coins are left out.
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
