namespace Quillet.Game;

// Checks the words that the player swipes, and reveals their letters.
public partial class BaseGame
{
    // Called after the player has swiped a word that is right, wrong or already found. The wheel then animates its letters.
    public Action? RightAnswer { get; set; }
    public Action? WrongAnswer { get; set; }
    public Action? ExistAnswer { get; set; }

    /// <summary>Animates the letters like <see cref="ExistAnswer"/>. No mode calls this.</summary>
    public Action? ValidAnswer { get; set; }

    /// <summary>The words that were completed when letters were last revealed. One swiped word can also complete words that cross it.</summary>
    public List<Word> newFindWordList { get; } = [];

    /// <summary>Whether the board may show the tip that explains the button for videos.</summary>
    protected virtual bool CanShowVideoTip => true;

    /// <summary>Checks a word that the player has swiped.</summary>
    /// <param name="word">The swiped word, in capital letters.</param>
    public virtual void AnswerCheckQueue(string word)
    {
        if (!CheckAnswer(word)) WrongAnswerOperation();
    }

    /// <summary>Reveals the word if it is on the board. Returns whether it is on the board, even if it was found before.</summary>
    public virtual bool CheckAnswer(string word)
    {
        var isAnswer = false;
        foreach (var boardWord in wordList)
        {
            if (boardWord.Answer != word) continue;
            isAnswer = true;
            if (boardWord.hasFind) OnRepeatedWord(boardWord);
            else OnNewWord(boardWord);
        }
        // "Found word"
        if (isAnswer) KeelLog.Log.Info("找到单词:" + word);
        return isAnswer;
    }

    private void OnNewWord(Word word)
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

    private void OnRepeatedWord(Word word)
    {
        Sound.Instance?.Play(Sound.Others.Repeat, 1);
        word.ExistAnimation();
        ExistAnswer?.Invoke();
        TryShowWordTutorial();
    }

    /// <summary>Counts a wrong word, ends the combo, and offers help.</summary>
    public virtual void WrongAnswerOperation()
    {
        Data.PlayerData.WordWrongTimes++;
        WrongAnswer?.Invoke();
        Parts.Combos?.BreakCombo();
        TryShowWordTutorial();
        mistakeHelp.Offer(CanShowVideoTip);
    }

    // ---- bonus words ----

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

    // ---- revealed letters ----

    public virtual void NewFindCellOperation(Cell cell) => NewFindCellOperation([cell]);

    /// <summary>Called after the player, a hint or a bee has revealed letters. Marks words as found if they are now complete.</summary>
    public virtual void NewFindCellOperation(List<Cell> cells)
    {
        foreach (var cell in cells)
        {
            cell.isShown = true;
            Parts.ShownCells.Add(cell.Node);
        }
        CheckNewFindWord();
        foreach (var word in newFindWordList) word.ShowPreCells();
        ScoreNewWords();
        OnWordsFound(newFindWordList.Count);
        SaveLevelProgress();
    }

    /// <summary>Marks words as found when all their letters are shown, and collects them in <see cref="newFindWordList"/>.</summary>
    public void CheckNewFindWord()
    {
        newFindWordList.Clear();
        foreach (var word in wordList)
        {
            if (word.hasFind || !word.CheckHasFind()) continue;
            newFindWordList.Add(word);
            FindAWord(word.Answer);
        }
    }

    /// <summary>Adds the newly completed words to the score and the combo.</summary>
    private void ScoreNewWords()
    {
        if (newFindWordList.Count == 0) return;
        Data.ScoreData.PlayerScore += newFindWordList.Count;
        Parts.Combos?.Combo(newFindWordList.Count);
    }

    /// <summary>Called after letters were revealed, before the progress is saved. Changes made here are saved too.</summary>
    /// <param name="count">The number of words that were completed; may be 0.</param>
    protected virtual void OnWordsFound(int count) { }

    /// <summary>Called after letters were revealed. Modes override this method to end the level when it is complete.</summary>
    public virtual void CheckComplete() => CheckLastWord();

    /// <summary>Locks the input while the board is moving. Only needed in modes whose board moves by itself.</summary>
    public virtual void SetCantCtrl() { }

    // ---- tutorials about swiping words ----

    /// <summary>Starts the tutorial about swiping words, if the player still needs it. Returns whether it was started.</summary>
    public bool TryShowWordTutorial()
    {
        var tutorial = PlayMode.Current.GetWordTutorial(this);
        if (tutorial == UserGuid.GuideType.None) return false;
        Parts.Tutorials.InitUserGuide(tutorial);
        return true;
    }

    /// <summary>Called when the player has found a word of the board, so that the tutorial about swiping words can continue.</summary>
    protected virtual void ContinueTutorial() => PlayMode.Current.ContinueTutorial(this);

    /// <summary>Whether the first tutorial about swiping words can start. Only used in the butterfly mode.</summary>
    public virtual bool CanInitFirstWord(string fromWhere) => false;

    /// <summary>Called when a tutorial has ended.</summary>
    public virtual void CloseUserGuide() { }
}
