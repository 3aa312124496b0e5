namespace Quillet.Game;

public enum GameType { Classic, Daily, Butterfly }

/// <summary>
/// The crossword board, and the base class of the boards of all modes. This part starts and ends levels. The other parts lay out the words, check
/// swiped words, and report what happened.
/// </summary>
public partial class BaseGame : Component
{
    private readonly BeeHint beeHint;
    private readonly LastWordHighlight lastWordHighlight;
    private readonly MistakeHelp mistakeHelp = new();

    public BaseGame()
    {
        beeHint = new(this);
        lastWordHighlight = new(this);
    }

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

    /// <summary>The data of the current level.</summary>
    public GameLevelData gameLevelData { get; private set; } = Data.LevelData.gameLevelData;

    /// <summary>The words on the board, in the order of the level's file.</summary>
    public List<Word> wordList { get; } = [];

    public List<Cell> allCells { get; } = [];
    public Dictionary<Pos, Cell> CellPositionDictionary { get; } = [];

    /// <summary>The cells of each row, from top to bottom. The key is the row's index.</summary>
    public SortedDictionary<int, List<Cell>> cellsYIndexDictionary { get; } = [];

    /// <summary>Whether this is the newest level of the classic mode.</summary>
    public bool _isLastLevel { get; protected set; }

    /// <summary>Whether the level has ended. The exit animation and the win dialog may still follow.</summary>
    protected bool isLevelFinish { get; set; }

    /// <summary>Seconds between the cells' exit animation and the win dialog.</summary>
    public float winDialogDelayTime { get; set; } = 0.5f;

    // ---- the start of a level ----

    /// <summary>Builds the board without clearing it before. Nothing calls this: all levels begin with <see cref="Restart"/>.</summary>
    public virtual void Init()
    {
        InitLevel();
        WordInit();
        InitParts();
        Parts.DictionaryButton?.Active = false;
    }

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
        lastWordHighlight.Stop();
        foreach (var cell in allCells)
        {
            cell.Reset();
            ObjectPool.Instance.cellPool.Recycle(cell);
        }
        allCells.Clear();
        wordList.Clear();
        CellPositionDictionary.Clear();
        cellsYIndexDictionary.Clear();
    }

    /// <summary>
    /// Called when the wheel's letters have appeared and nothing covers the scene. Shows the most urgent tutorial, question or offer of help, and returns
    /// whether there was one. The others wait for the next level. Offers of the shop have opened before.
    /// </summary>
    public virtual bool TryShowStartPopup() =>
        Parts.Wheel.CheckUserGuide()
        || AppFacade.Instance.GetDataSyncManager.TryOfferChoice()
        || PerGameInitial.GameBeginningCheck()
        || (!Parts.Wheel.HasShownDialog && beeHint.TryOffer());

    /// <summary>Makes the level playable again if all its letters are already shown when it begins.</summary>
    public void CheckGameFinishAtBegin()
    {
        if (allCells.Count > 0 && allCells.TrueForAll(static cell => cell.isShown)) ReopenLastWord();
    }

    /// <summary>Hides the first letter of the last word, so that the player can find it again.</summary>
    private void ReopenLastWord()
    {
        var last = wordList[^1];
        last.hasFind = false;
        last.cellList[0].SetUnFinished();
        Parts.HiddenCells.Add(last.cellList[0].Node);
    }

    private void InitLevel()
    {
        startTime = Stage.Clock.UtcNow;
        timeWithoutFocus = TimeSpan.Zero;
        gameLevelData = Data.LevelData.gameLevelData;
        KeelLog.Log.Info("level word " + gameLevelData.Letters);
        mistakeHelp.OnLevelStart();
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

    // ---- the end of a level ----

    /// <summary>Waits until nothing covers the scene, such as a dialog or a video, so that the player sees the win.</summary>
    protected static Wait WaitUntilUncovered =>
        Wait.Until(static () => Const.AutoPlay || !StaticUI.Instance.IsSceneCovered);

    /// <summary>Ends the level after the last word was found.</summary>
    public virtual void GameComplete()
    {
        isLevelFinish = true;
        StaticUI.Instance.isWinDialogShowing = true;
        endTime = Stage.Clock.UtcNow;
        Parts.InputCover.Active = true;
        Parts.Wheel.lineDrawer.canControl = false;
        ClearLevelProgress();
        Parts.Wheel.ReportWordList(gameLevelData.Letters);
        ReportLevel();
    }

    // ---- saved progress, in modes that save unfinished levels ----

    /// <summary>The saved progress of the level, one text per word. Null if progress isn't saved in this mode or level.</summary>
    public string[]? levelProgress { get; protected set; }

    /// <summary>Reads the level's saved progress into <see cref="levelProgress"/>.</summary>
    public virtual void GetLevelProgress() { }

    /// <summary>Called when a level begins that has no saved progress.</summary>
    public virtual void CreateLevelProgress() { }

    public virtual void SaveLevelProgress() { }
    public virtual void ClearLevelProgress() { }

    // ---- hints ----

    /// <summary>
    /// Returns whether hints can still help, which isn't so in a garden that can't be won any more. Then shows the player why. Conditions of a single kind
    /// of hint are in its own class.
    /// </summary>
    public virtual bool CanUseHints() => true;

    /// <summary>Sends the bees that the player has got for watching a video.</summary>
    public void ShowBee() => beeHint.Send();

    /// <summary>Highlights the last missing word again and again until it is found. Does nothing if more than one word is missing.</summary>
    public void CheckLastWord() => lastWordHighlight.Start();

    // ---- the state of the level ----

    /// <summary>Whether the player can't swipe now, because the board is moving or the level has ended.</summary>
    public virtual bool IsBusy => isLevelFinish;

    public bool IsGameFinish() => isLevelFinish;

    /// <summary>Whether all words are found. False for an empty board: it is cleared after a win, which must not count as another win.</summary>
    public bool CheckIsFull() => wordList.Count > 0 && wordList.TrueForAll(static word => word.hasFind);

    public int FoundWordsCount() => wordList.Count(static word => word.hasFind);

    /// <summary>Returns the percentage of words that are found.</summary>
    public int GetCheckoutSchedule() => wordList.Count == 0 ? 0 : FoundWordsCount() * 100 / wordList.Count;

    /// <summary>Returns the percentage of words that are found, rounded down to a multiple of ten.</summary>
    public int GetCompleteness() => GetCheckoutSchedule() / 10 * 10;

    /// <summary>Returns the percentage of butterflies that the player still has to catch; -1 in modes without butterflies.</summary>
    public virtual int GetButterflySchedule() => -1;

    public List<Word> GetWordList() => wordList;
    public List<Word> GetUnFinishWord() => wordList.FindAll(static word => !word.hasFind);
    public List<Cell> GetUnShowedCells() => allCells.FindAll(static cell => !cell.isShown);

    /// <summary>Returns the first missing word, or an empty text if all words are found.</summary>
    public virtual string FindAnUnSolvedAnswer() => wordList.Find(static word => !word.hasFind)?.Answer ?? "";
}
