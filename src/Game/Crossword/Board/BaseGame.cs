namespace Quillet.Game;

public enum GameType { Classic, Daily, Butterfly }

/// <summary>
/// The crossword board, and the base class of the boards of all modes. It lays out the words, checks swiped words, reveals found ones and ends the
/// level.
/// </summary>
public partial class BaseGame : Component
{
    public required BoardParts Parts { get; init; }

    // Shortcuts to the members of Parts, under the names that other classes use.
    public Node cellShowTrans => Parts.ShownCells;
    public Pan Wheel => Parts.Wheel;
    public Node forbidenCtrlCover => Parts.InputCover;
    public SkillManager _skillManager => Parts.Hints;
    public UserGuid Tutorials => Parts.Tutorials;
    public ComboManager? _comboManager => Parts.Combos;
    public Label? levelName => Parts.LevelTitle;
    public ScorePack? scorePack => Parts.ScoreStar;
    public ScoreComp? scoreComp => Parts.ScorePanel;
    public ExtraWordComponent? ExtraWordController => Parts.BonusWords;

    /// <summary>Seconds between the cells' exit animation and the win dialog.</summary>
    public float winDialogDelayTime { get; set; } = 0.5f;

    // The data of the level that is being played.
    public GameLevelData gameLevelData { get; private set; } = Data.LevelData.gameLevelData;
    public List<Word> wordList { get; } = [];
    public List<Cell> allCells { get; } = [];

    /// <summary>The words that were completed when letters were last revealed.</summary>
    public List<Word> newFindWordList => completedWords;

    public Dictionary<Pos, Cell> CellPositionDictionary => cellsByPosition;

    /// <summary>The cells of each row. The key is the row's index, counted from the top.</summary>
    public SortedDictionary<int, List<Cell>> cellsYIndexDictionary => rows;

    /// <summary>The saved progress of the level, one text per word. Null if progress isn't saved in this mode or level.</summary>
    public string[]? levelProgress { get; protected set; }

    /// <summary>Whether this is the newest level of the classic mode.</summary>
    public bool _isLastLevel { get; protected set; }

    // Called after the player has swiped a word that is right, wrong or already found. The wheel then animates its letters.
    public Action? RightAnswer { get; set; }
    public Action? WrongAnswer { get; set; }
    public Action? ExistAnswer { get; set; }
    public Action? ValidAnswer { get; set; }

    /// <summary>Whether the level has ended. The exit animation and the win dialog may still follow.</summary>
    protected bool isLevelFinish { get; set; }

    private readonly List<Word> completedWords = [];
    private readonly Dictionary<Pos, Cell> cellsByPosition = [];
    private readonly SortedDictionary<int, List<Cell>> rows = [];
    private IapStore? shopConfig;

    protected static AdManager? Ads => AppFacade.Instance.GetAdManager.OrNull();

    // ---- overridden by modes ----

    /// <summary>Whether the player can't swipe now, because the board is moving or the level has ended.</summary>
    public virtual bool IsBusy => isLevelFinish;

    /// <summary>Whether the board may show the tip that explains the button for videos.</summary>
    protected virtual bool CanShowVideoTip => true;

    /// <summary>Clears the board and builds it for the level that was just loaded.</summary>
    public virtual void Restart()
    {
        ResetWordRegion();
        Parts.Wheel.RestartPan();
        Parts.InputCover.Active = false;
        isLevelFinish = false;
        Parts.Animations.Reset();
        // The dictionary button is hidden before the top bar slides in. The first found word shows it again.
        Parts.DictionaryButton?.Active = false;
        InitLevel();
        WordInit();
        InitParts();
        Parts.Combos?.BreakCombo();
    }

    /// <summary>Removes all words and returns their cells to the pool.</summary>
    public virtual void ResetWordRegion()
    {
        StopLastWordHighlight();
        foreach (var cell in allCells)
        {
            cell.Reset();
            ObjectPool.Instance.cellPool.Recycle(cell);
        }
        allCells.Clear();
        wordList.Clear();
        cellsByPosition.Clear();
        rows.Clear();
    }

    /// <summary>Builds the board for the first level after the scene was opened.</summary>
    public virtual void Init()
    {
        InitLevel();
        WordInit();
        InitParts();
        Parts.DictionaryButton?.Active = false;
    }

    /// <summary>Reveals the word if it is on the board. Returns whether it is on the board, even if it was found before.</summary>
    public virtual bool CheckAnswer(string word)
    {
        var isAnswer = false;
        foreach (var boardWord in wordList)
        {
            if (boardWord.Answer != word) continue;
            isAnswer = true;
            if (boardWord.hasFind) HandleRepeatedWord(boardWord);
            else HandleNewWord(boardWord);
        }
        // "Found word"
        if (isAnswer) KeelLog.Log.Info("找到单词:" + word);
        return isAnswer;
    }

    /// <summary>Hides the first letter of the last word again, so that the player can finish a board that was saved as complete.</summary>
    private void ReopenLastWord()
    {
        var last = wordList[^1];
        last.hasFind = false;
        last.cellList[0].SetUnFinished();
        Parts.HiddenCells.Add(last.cellList[0].Node);
    }

    /// <summary>Returns the first missing word, or an empty text if all words are found.</summary>
    public virtual string FindAnUnSolvedAnswer() => wordList.Find(static word => !word.hasFind)?.Answer ?? "";

    /// <summary>Whether the first tutorial about swiping words can start. Only used in the butterfly mode.</summary>
    public virtual bool CanInitFirstWord(string fromWhere) => false;

    /// <summary>Checks a word that the player has swiped.</summary>
    /// <param name="word">The swiped word, in capital letters.</param>
    public virtual void AnswerCheckQueue(string word)
    {
        if (!CheckAnswer(word)) WrongAnswerOperation();
    }

    /// <summary>Counts a wrong word, ends the combo, and offers help.</summary>
    public virtual void WrongAnswerOperation()
    {
        var player = Data.PlayerData;
        player.WordWrongTimes++;
        WrongAnswer?.Invoke();
        Parts.Combos?.BreakCombo();
        TryShowWordTutorial();
        OfferHelp(player);
    }

    /// <summary>Ends the level after the last word was found.</summary>
    public virtual void GameComplete()
    {
        isLevelFinish = StaticUI.Instance.isWinDialogShowing = true;
        endTime = Stage.Clock.Now;
        Parts.InputCover.Active = true;
        Parts.Wheel.lineDrawer.canControl = false;
        ClearLevelProgress();
        Parts.Wheel.ReportWordList(gameLevelData.Letters);
        ReportLevel();
    }

    /// <summary>Waits until nothing covers the scene, such as a dialog or a video, so that the player sees the win.</summary>
    protected static Wait WaitUntilUncovered => Wait.Until(static () => Const.AutoPlay || !StaticUI.Instance.IsSceneCovered);

    /// <summary>Called after letters were revealed. Modes override this method to end the level when it is complete.</summary>
    public virtual void CheckComplete() => CheckLastWord();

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
        foreach (var word in completedWords) word.ShowPreCells();
        NewFindWordLateUpdateCor();
        OnWordsFound(completedWords.Count);
        SaveLevelProgress();
    }

    /// <summary>Called after letters were revealed, before the progress is saved. Changes made here are saved too.</summary>
    /// <param name="count">The number of words that were completed; may be 0.</param>
    protected virtual void OnWordsFound(int count) { }

    /// <summary>Locks the input while the board is moving. Only needed in modes whose board moves by itself.</summary>
    public virtual void SetCantCtrl() { }

    /// <summary>
    /// Called when the wheel's letters have appeared and nothing covers the scene. Shows the most urgent tutorial, question or offer, and returns whether
    /// there was one. The others wait for the next level.
    /// </summary>
    public virtual bool TryShowStartPopup() => Parts.Wheel.CheckUserGuide() || AppFacade.Instance.GetDataSyncManager.TryOfferChoice()
        || PerGameInitial.GameBeginningCheck() || (!Parts.Wheel.HasShownDialog && OfferBees());

    /// <summary>Called when a tutorial has ended.</summary>
    public virtual void CloseUserGuide() { }

    /// <summary>Returns the percentage of butterflies that the player still has to catch; -1 in modes without butterflies.</summary>
    public virtual int GetButterflySchedule() => -1;

    // Modes that save unfinished levels override these methods.
    /// <summary>Reads the level's saved progress into <see cref="levelProgress"/>.</summary>
    public virtual void GetLevelProgress() { }

    public virtual void SaveLevelProgress() { }
    public virtual void ClearLevelProgress() { }

    /// <summary>Called when a level begins that has no saved progress.</summary>
    public virtual void CreateLevelProgress() { }

    // ---- the start of a level ----

    private void InitLevel()
    {
        startTime = Stage.Clock.Now;
        timeWithoutFocus = TimeSpan.Zero;
        gameLevelData = Data.LevelData.gameLevelData;
        KeelLog.Log.Info("level word " + gameLevelData.Letters);
        shopConfig = Data.BusinessData.ConfigData.IapStore ?? shopConfig;
        Data.PlayerData.WordWrongTimes = 0;
        Data.PlayerData.WrongWordVideoShowTimesOneLevel = 0;
        // The first level only teaches how to swipe words, so the dictionary button stays hidden.
        isDictionaryHidden = PlayMode.Current.HasClassicLevels && Data.LevelData.CurrentAbsUnlockLevel == 1;
    }

    private void InitParts()
    {
        Parts.Animations.GameStartOpt();
        Parts.Hints.InitStatus(this);
        Parts.Combos?.Init(this);
        Parts.Tutorials.SetUserGuidElements();
    }

    /// <summary>Makes the level playable again if all its letters are already shown when it begins.</summary>
    public void CheckGameFinishAtBegin()
    {
        if (allCells.Count > 0 && allCells.TrueForAll(static cell => cell.isShown)) ReopenLastWord();
    }

    /// <summary>Destroys the pooled cells that aren't in use.</summary>
    public void DestroyPooledCells() => ObjectPool.Instance.cellPool.Clear(static cell => cell.Node.Destroy());

    // ---- state of the level ----

    public bool IsGameFinish() => isLevelFinish;

    /// <summary>Returns whether a hint can still help. If not, a message tells the player why.</summary>
    public virtual bool CanUseHints() => true;

    public int FoundWordsCount() => wordList.Count(static word => word.hasFind);

    /// <summary>Whether all words are found. False for an empty board: it is cleared after a win, which must not count as another win.</summary>
    public bool CheckIsFull() => wordList.Count > 0 && wordList.TrueForAll(static word => word.hasFind);

    /// <summary>Returns the percentage of words that are found.</summary>
    public int GetCheckoutSchedule() => wordList.Count == 0 ? 0 : FoundWordsCount() * 100 / wordList.Count;

    /// <summary>Returns the percentage of words that are found, rounded down to a multiple of ten.</summary>
    public int GetCompleteness() => GetCheckoutSchedule() / 10 * 10;

    public List<Word> GetWordList() => wordList;
    public List<Cell> GetUnShowedCells() => allCells.FindAll(static cell => !cell.isShown);
    public List<Word> GetUnFinishWord() => wordList.FindAll(static word => !word.hasFind);
}
