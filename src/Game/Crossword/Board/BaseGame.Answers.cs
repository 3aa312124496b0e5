namespace Quillet.Game;

// Handles the words that the player swipes: found, repeated and wrong ones. Also helps players who can't find the missing words.
public partial class BaseGame
{
    /// <summary>The number of wrong words in a row after which a tip explains the reward for watching a video.</summary>
    private const int WrongWordsBeforeVideoTip = 3;

    // In seconds: the interval between two highlights of the last missing word, the delay before each of them, and its duration.
    private const float LastWordInterval = 5, LastWordDelay = 1.7f, LastWordDuration = 0.4f;

    private Coroutine? lastWordTimer, lastWordAnimation;

    /// <summary>Whether the dictionary button stays hidden in this level, even when words are found.</summary>
    private bool isDictionaryHidden;

    /// <summary>Whether the dictionary button appears when a word is found. False until <see cref="CheckDictionaryBtnShow"/> is called.</summary>
    private bool isDictionaryButtonReady;

    private bool IsHighlightingLastWord => lastWordAnimation is { IsDone: false };

    /// <summary>Whether the dictionary opens at the word that was found last, instead of the first one.</summary>
    public bool m_needReverseDicOrder { get; set; }

    /// <summary>Marks words as found when all their letters are shown, and collects them in <see cref="completedWords"/>.</summary>
    public void CheckNewFindWord()
    {
        completedWords.Clear();
        foreach (var word in wordList)
        {
            if (word.hasFind || !word.CheckHasFind()) continue;
            completedWords.Add(word);
            FindAWord(word.Answer);
        }
    }

    /// <summary>Adds the newly completed words to the score and the combo. One swiped word can also complete words that cross it.</summary>
    public void NewFindWordLateUpdateCor()
    {
        if (completedWords.Count == 0) return;
        Data.ScoreData.PlayerScore += completedWords.Count;
        Parts.Combos?.Combo(completedWords.Count);
    }

    private void HandleNewWord(Word word)
    {
        Sound.Instance?.Play(Sound.Others.Match, 1);
        Data.PlayerData.WordWrongTimes = 0;
        foreach (var (letterIndex, cell) in word.cellList.Index())
        {
            cell.AnswerAnimate(letterIndex);
            cell.SetShown(letterIndex);
            Parts.ShownCells.Add(cell.Node);
        }
        RightAnswer?.Invoke();
        NewFindCellOperation(word.cellList);
        ContinueTutorial();
    }

    private void HandleRepeatedWord(Word word)
    {
        Sound.Instance?.Play(Sound.Others.Repeat, 1);
        word.ExistAnimation();
        ExistAnswer?.Invoke();
        TryShowWordTutorial();
    }

    /// <summary>
    /// Returns whether the dictionary contains a word that isn't on the board. The word then counts as a bonus word, unless it is too short or was
    /// already found. Such words aren't mistakes either.
    /// </summary>
    protected bool CheckExtraWordAnswer(string word)
    {
        if (!Data.BonusData.IsExitInBonusWords(word)) return false;
        switch (Parts.BonusWords?.CheckIfWordHasFind(word))
        {
            case BonusWordResult.New:
                Sound.Instance?.Play(Sound.Others.Match, 1);
                OnNewBonusWord(word);
                PerGameInitial.FindExtraWord();
                break;
            case BonusWordResult.AlreadyFound:
                Sound.Instance?.Play(Sound.Others.Repeat, 1);
                ExistAnswer?.Invoke();
                break;
        }
        return true;
    }

    /// <summary>Called when the player finds a new bonus word.</summary>
    protected virtual void OnNewBonusWord(string word) { }

    // ---- tutorials and help ----

    /// <summary>Called when the player has found a word of the board, so that the tutorial about swiping words can continue.</summary>
    protected virtual void ContinueTutorial() => PlayMode.Current.ContinueTutorial(this);

    /// <summary>Starts the tutorial about swiping words, if the player still needs it. Returns whether it was started.</summary>
    public bool TryShowWordTutorial()
    {
        var tutorial = PlayMode.Current.GetWordTutorial(this);
        if (tutorial == UserGuid.GuideType.None) return false;
        Parts.Tutorials.InitUserGuide(tutorial);
        return true;
    }

    /// <summary>Offers the player a video, and sometimes a sale, after several wrong words in a row.</summary>
    private void OfferHelp(PlayerData player)
    {
        var wrongWords = player.WordWrongTimes;
        var videoConfig = Data.BusinessData.ConfigData.ADsConfig?.GamePlayRewardVideoConfig;
        if (wrongWords >= videoConfig?.WrongTimes) LevelMaster.Instance.CheckTVButton_IgnoreCD();
        if (Ads?.WrongWordVideoIsAvailable() == true)
        {
            DialogController.Instance?.ShowDialog(DialogType.WrongWordRewardVideoDialog);
            player.WrongWordVideoShowTimesOneLevel++;
        }
        if (IsSaleDue(wrongWords)) CommandBinder.DispatchBinding(GameEvent.SalePopup);
        if (IsVideoTipDue(player))
        {
            player.WrongWordVideoTVTipShow = true;
            LevelMaster.Instance.gameTV?.VideoGuidShow();
        }
    }

    private bool IsSaleDue(int wrongWords) =>
        int.TryParse(shopConfig?.SpecialOfferPopupWrongTime, out var saleWrongWords) && wrongWords == saleWrongWords;

    private bool IsVideoTipDue(PlayerData player) => player.WordWrongTimes >= WrongWordsBeforeVideoTip && !player.WrongWordVideoTVTipShow
        && Ads?.GameVideoIsAvailable() == true && CanShowVideoTip;

    // ---- the last word ----

    /// <summary>Highlights the last missing word again and again until it is found.</summary>
    public void CheckLastWord()
    {
        if (IsHighlightingLastWord || FoundWordsCount() + 1 != wordList.Count) return;
        lastWordTimer?.Stop();
        lastWordTimer = After(LastWordInterval, CheckLastWord);
        if (Parts.Hints.specificHint.isActive) return;
        var lastWord = wordList.Find(static word => !word.hasFind)!;
        lastWordAnimation = StartCoroutine(HighlightWord(lastWord.cellList));
    }

    private IEnumerator<Wait> HighlightWord(List<Cell> cells)
    {
        yield return Wait.Seconds(LastWordDelay);
        if (!isLevelFinish) Sound.Instance?.Play(Sound.Others.LastWord, 1);
        foreach (var cell in cells)
        {
            yield return Wait.Seconds(LastWordDuration / cells.Count);
            if (!Parts.Hints.specificHint.isActive && !isLevelFinish) cell.DoSliderAnim();
        }
    }

    private void StopLastWordHighlight()
    {
        lastWordTimer?.Stop();
        lastWordAnimation?.Stop();
    }

    // ---- the dictionary's button ----

    /// <summary>Shows or hides the dictionary button soon after the level has begun. Later, finding a word shows the button.</summary>
    public void CheckDictionaryBtnShow()
    {
        isDictionaryButtonReady = true;
        var hasWords = DictionaryButtonScript.DictionaryBtnNeedShow();
        if (!hasWords || !isDictionaryHidden) Parts.DictionaryButton?.Active = hasWords;
    }

    /// <summary>Adds a found word to the dictionary's list and shows the dictionary button.</summary>
    public void FindAWord(string word)
    {
        var words = DictionaryButtonScript.m_curDicWords;
        if (!words.Contains(word)) words.Add(word);
        if (isDictionaryHidden || !isDictionaryButtonReady) return;
        Parts.DictionaryButton?.Active = true;
        m_needReverseDicOrder = true;
    }
}
