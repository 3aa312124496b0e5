namespace Quillet.Game;

public enum GameType { Classic, Daily, Butterfly }

/// <summary>
/// The crossword of every word mode: lays the words out as large as its rectangle allows, checks what is swiped, shows
/// what is found, and ends the level. Modes override the virtual operations.
/// </summary>
public partial class BaseGame : Component
{
    public required BoardParts Parts { get; init; }

    public Node cellShowTrans => Parts.cellShowTrans;
    public Node cellNotShowTrans => Parts.cellNotShowTrans;
    public GameAniComp gameAniComp => Parts.gameAniComp;
    public Pan _pan => Parts._pan;
    public Node forbidenCtrlCover => Parts.forbidenCtrlCover;
    public SkillManager _skillManager => Parts._skillManager;
    public UserGuid _userguid => Parts._userguid;
    public ComboManager? _comboManager => Parts._comboManager;
    public Label? levelName => Parts.levelName;
    public Node? textPreviewTrans => Parts.textPreviewTrans;
    public ScorePack? scorePack => Parts.scorePack;
    public ScoreComp? scoreComp => Parts.scoreComp;
    public ExtraWordComponent? ExtraWordController => Parts.ExtraWordController;
    public Node? m_dicIcon => Parts.m_dicIcon;

    /// <summary>Seconds between the last shake and the win dialog.</summary>
    public float winDialogDelayTime { get; set; } = 0.5f;

    // The level being played
    public GameLevelData gameLevelData { get; private set; } = Data.LevelData.gameLevelData;
    public List<Word> wordList { get; } = [];
    /// <summary>What the last letters completed.</summary>
    public List<Word> newFindWordList { get; } = [];
    public List<Cell> allCells { get; } = [];
    public Dictionary<Pos, Cell> CellPositionDictionary { get; } = [];
    public SortedDictionary<int, List<Cell>> cellsYIndexDictionary { get; } = [];
    /// <summary>The bonus words that were found, by their numbers, in the modes that number them.</summary>
    public List<int> extraWordHasFindIndex { get; } = [];
    /// <summary>How the level stood when it was left; none where nothing is kept.</summary>
    public string[]? levelProgress { get; protected set; }
    public bool _isLastLevel { get; protected set; }

    // What the wheel answers to
    public Action? RightAnswer { get; set; }
    public Action? WrongAnswer { get; set; }
    public Action? ExistAnswer { get; set; }
    public Action? ValidAnswer { get; set; }

    protected bool isLevelFinish { get; set; }
    private IapStore? _iapStore;

    protected static AdManager? Ads => AppFacade.Instance.GetAdManager.OrNull();

    // ---- what modes change ----

    public GameType gameType => PlayMode.Current.gameType;

    /// <summary>Whether the board keeps the wheel from being used, lesson or not.</summary>
    public virtual bool IsBusy => isLevelFinish;
    /// <summary>Whether the player may be shown that a video helps.</summary>
    protected virtual bool CanShowVideoTip => true;

    /// <summary>Builds the board for the level that was loaded.</summary>
    public virtual void Restart()
    {
        ResetWordRegion();
        _pan.RestartPan();
        forbidenCtrlCover.Active = false;
        isLevelFinish = false;
        gameAniComp.Reset();
        // It comes again with the first word, and doesn't slide in with the rest before.
        m_dicIcon?.Active = false;
        BaseInit();
        WordInit();
        ComponentInit();
        _comboManager?.BreakCombo();
    }

    public virtual void ResetWordRegion()
    {
        ForgetLastWord();
        foreach (var cell in allCells)
        {
            cell.Reset();
            ObjectPool.instance.cellPool.Recycle(cell);
        }
        allCells.Clear();
        wordList.Clear();
        CellPositionDictionary.Clear();
        extraWordHasFindIndex.Clear();
        cellsYIndexDictionary.Clear();
    }

    /// <summary>The first level of a board that had none before.</summary>
    public virtual void Init()
    {
        BaseInit();
        WordInit();
        ComponentInit();
        m_dicIcon?.Active = false;
    }

    public virtual bool CheckAnswer(string word)
    {
        var found = false;
        foreach (var one in wordList)
        {
            if (one.answer != word) continue;
            found = true;
            if (one.hasFind) FindAgain(one);
            else Find(one);
        }
        if (found) KeelLog.Log.Info("找到单词:" + word);
        return found;
    }

    /// <summary>Leaves something to find on a board that would start complete.</summary>
    public virtual void SetLastCellUnFinished()
    {
        var last = wordList[^1];
        last.hasFind = false;
        last.cellList[0].SetUnFinished();
        cellNotShowTrans.Add(last.cellList[0].Node);
    }

    /// <summary>Empty when all are found.</summary>
    public virtual string FindAnUnSolvedAnswer() => wordList.Find(static word => !word.hasFind)?.answer ?? "";

    public virtual bool CanInitFirstWord(string fromWhere) => false;

    /// <summary>Takes what was swiped, in capitals.</summary>
    public virtual void AnswerCheckQueue(string word)
    {
        if (!CheckAnswer(word)) WrongAnswerOperation();
    }

    public virtual void WrongAnswerOperation()
    {
        var player = Data.PlayerData;
        player.WordWrongTimes++;
        WrongAnswer?.Invoke();
        _comboManager?.BreakCombo();
        TryShowWordLesson();
        OfferHelp(player);
    }

    public virtual void GameComplete()
    {
        isLevelFinish = StaticUI.Instance.isWinDialogShowing = true;
        endTime = Stage.Clock.Now;
        forbidenCtrlCover.Active = true;
        _pan.lineDrawer.canControl = false;
        ClearLevelProgress();
        _pan.ReportWordList(gameLevelData.word);
        ReportLevel();
    }

    /// <summary>Whoever looks up the last word, or watches a video, misses nothing of the win.</summary>
    protected static Wait WaitUntilUncovered => Wait.Until(static () => Const.AutoPlay || !StaticUI.Instance.IsSceneCovered);

    /// <summary>Called whenever letters were shown.</summary>
    public virtual void CheckComplete() => CheckLastWord();

    public virtual void NewFindCellOperation(Cell cell) => NewFindCellOperation([cell]);

    /// <summary>Whatever shows letters ends here: words that they complete are found, whoever showed them.</summary>
    public virtual void NewFindCellOperation(List<Cell> cells)
    {
        foreach (var cell in cells)
        {
            cell.isShown = true;
            cellShowTrans.Add(cell.Node);
        }
        CheckNewFindWord();
        foreach (var word in newFindWordList) word.ShowPreCells();
        NewFindWordLateUpdateCor();
        OnWordsFound(newFindWordList.Count);
        SaveLevelProgress();
    }

    /// <summary>Letters were shown. What this changes is kept together with them.</summary>
    /// <param name="count">How many words they have completed.</param>
    protected virtual void OnWordsFound(int count) { }

    /// <summary>Nothing can be done until the board has come to rest, where it moves by itself.</summary>
    public virtual void SetCantCtrl() { }
    /// <summary>
    /// The letters stand, and nothing else asks for the player's eye. One thing at most is said now, the most urgent one; the
    /// rest waits for another level.
    /// </summary>
    public virtual bool TryShowStartPopup() => _pan.CheckUserGuide() || AppFacade.Instance.GetDataSyncManager.TryOfferChoice()
        || PerGameInitial.GameBeginningCheck() || (!_pan.HasShownDialog && OfferBees());
    /// <summary>Told when a lesson ends.</summary>
    public virtual void CloseUserGuide() { }

    public virtual int GetButterflySchedule() => -1;
    public virtual void GetLevelProgress() { }
    public virtual void SaveLevelProgress() { }
    public virtual void ClearLevelProgress() { }
    public virtual void CreateLevelProgress() { }

    // ---- the start of a level ----

    public void BaseInit()
    {
        startTime = Stage.Clock.Now;
        uselessTime = TimeSpan.Zero;
        gameLevelData = Data.LevelData.gameLevelData;
        KeelLog.Log.Info("level word " + gameLevelData.word);
        _iapStore = Data.BusinessData.ConfigData.IapStore ?? _iapStore;
        Data.PlayerData.WordWrongTimes = 0;
        Data.PlayerData.WrongWordVideoShowTimesOneLevel = 0;
        // Whoever learns to swipe has enough to look at.
        m_forbiddenDicIconShow = PlayMode.Current.HasClassicLevels && Data.LevelData.CurrentAbsUnlockLevel == 1;
    }

    public void ComponentInit()
    {
        gameAniComp.GameStartOpt();
        _skillManager.InitStatus(this);
        _comboManager?.Init(this);
        _userguid.SetUserGuidElements(wordList, gameLevelData.answerList);
    }

    /// <summary>A level that was left complete, before it could end, gets its last word back.</summary>
    public void CheckGameFinishAtBegin()
    {
        if (allCells.Count > 0 && allCells.TrueForAll(static cell => cell.isShown)) SetLastCellUnFinished();
    }

    /// <summary>Gives up the cells that wait for larger levels.</summary>
    public void DeleteUnUsedCell() => ObjectPool.instance.cellPool.Clear(static cell => cell.Node.Destroy());

    // ---- what hints, lessons and modes ask ----

    public bool IsGameFinish() => isLevelFinish;
    /// <summary>Whether hints are of any use. Where they aren't, a word has said why.</summary>
    public virtual bool CanUseHints() => true;
    public int FoundWordsCount() => wordList.Count(static word => word.hasFind);
    /// <summary>A board that was cleared away after a win isn't won once more.</summary>
    public bool CheckIsFull() => wordList.Count > 0 && wordList.TrueForAll(static word => word.hasFind);

    /// <summary>In percent.</summary>
    public int GetCheckoutSchedule() => wordList.Count == 0 ? 0 : FoundWordsCount() * 100 / wordList.Count;

    /// <summary>In percent, by tens.</summary>
    public int GetCompleteness() => GetCheckoutSchedule() / 10 * 10;

    public List<Cell> GetAllCells() => allCells;
    public List<Word> GetWordList() => wordList;
    public List<Cell> GetUnShowedCells() => allCells.FindAll(static cell => !cell.isShown);
    public List<Word> GetUnFinishWord() => wordList.FindAll(static word => !word.hasFind);

    /// <summary>Hidden cells by chance, as many as there are at most.</summary>
    public List<Cell> GetHintCells(int count)
    {
        var cells = GetUnShowedCells();
        cells.Shuffle();
        return cells[..Math.Min(count, cells.Count)];
    }
}
