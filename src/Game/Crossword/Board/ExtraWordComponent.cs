namespace Quillet.Game;

/// <summary>
/// Keeps the level's bonus words: words that aren't on the board, but in the dictionary. A word counts at once, before its animation ends. On the
/// newest level the words are saved, and the win pays a coin for each.
/// </summary>
public sealed partial class ExtraWordComponent : Component
{
    private static readonly PerStage<string?> StorageKeyPerStage = new();

    private List<string> foundWords = [];

    /// <summary>The length up to which words are too short to count; null until it is first needed in a level.</summary>
    private int? tooShortLength;

    /// <summary>The button with the number of bonus words.</summary>
    public required BonusWordCounter extraWordCanvasObj { get; init; }

    public required TextPreview TextPreviewScript { get; init; }

    /// <summary>The layer for bonus words that fly to the counter.</summary>
    public required Node flyMidTrans { get; init; }

    /// <summary>The bonus words found in this level, shorter ones first.</summary>
    public IReadOnlyList<string> ExtraWords => foundWords;

    /// <summary>Whether a level has begun since the scene was opened.</summary>
    public bool Inited { get; private set; }

    /// <summary>Whether the level was the newest one of its mode when it began. Winning the level doesn't change this.</summary>
    public bool IsLastLevel { get; private set; }

    /// <summary>
    /// The number of bonus words in this level. If an update has replaced the board of the newest level, this includes words found on the old one.
    /// </summary>
    public int BonusWordCount =>
        foundWords.Count + (IsLastLevel && PlayMode.Current.HasClassicLevels ? Data.PlayerData.ExtraProgress : 0);

    /// <summary>The number of coins that the player gets for bonus words when the level is won.</summary>
    public int BonusRewardCount => Inited && IsLastLevel ? BonusWordCount : 0;

    /// <summary>The length up to which words don't count as bonus words, because all words on the board are longer.</summary>
    public int DisableWord =>
        tooShortLength ??= LevelMaster.Instance.gamePtr.wordList.Min(static word => word.Answer.Length) - 1;

    /// <summary>Whether to explain that short words don't count. Words of two letters need no explanation.</summary>
    public bool ShowDisableWordGuide => DisableWord > 2;

    /// <summary>The key under which the bonus words of the current mode are stored.</summary>
    public static string StorageKey =>
        StorageKeyPerStage.Value ??= PrefKeys.Extra_prefix + PlayMode.Current.PrefKeySuffix;

    private bool ShouldSaveWords => IsLastLevel && PlayMode.Current.KeepsBonusWords;

    /// <summary>Creates the counter of bonus words: a button with a book, which opens the list of these words.</summary>
    public static Node Create(TextPreview preview, Node flyLayer)
    {
        var counter = new BonusWordCounter();
        var bonusWords = new ExtraWordComponent
        {
            extraWordCanvasObj = counter, TextPreviewScript = preview, flyMidTrans = flyLayer,
        };
        counter.Words = bonusWords;
        counter.Click = bonusWords.OpenList;
        return new Node("ExtraWord") { Children = [counter], Components = [bonusWords] };
    }

    /// <summary>Called at the start of each level. On the newest level, this loads the saved bonus words.</summary>
    public void Init()
    {
        StorageKeyPerStage.Value = null;
        tooShortLength = null;
        IsLastLevel = PlayMode.Current.IsNewestLevel;
        foundWords = (ShouldSaveWords ? Data.PlayerData.GetExtraWords(StorageKey) : null) ?? [];
        Inited = true;
        extraWordCanvasObj.Reset();
    }

    /// <summary>Adds a word to the bonus words, or shows the player why it doesn't count.</summary>
    public BonusWordResult CheckIfWordHasFind(string word)
    {
        if (foundWords.Contains(word))
        {
            BonusToast.ToastAni(BonusToast.Kind.RepeatWord);
            return BonusWordResult.AlreadyFound;
        }
        if (word.Length <= DisableWord)
        {
            BonusToast.ToastAni(BonusToast.Kind.LengThProhidden, DisableWord);
            return BonusWordResult.TooShort;
        }
        AddWord(word);
        IntroduceCounter();
        extraWordCanvasObj.Collect(TextPreviewScript, flyMidTrans);
        return BonusWordResult.New;
    }

    /// <summary>Deletes the saved bonus words after the win. They stay in <see cref="ExtraWords"/>, so that the player can still look them up.</summary>
    public void ClearExtraWords()
    {
        if (!IsLastLevel) return;
        Data.PlayerData.SetExtraWords(StorageKey, null);
        if (PlayMode.Current.HasClassicLevels && Data.PlayerData.ExtraProgress > 0) Data.PlayerData.ExtraProgress = 0;
    }

    /// <summary>Shows or hides the counter of bonus words.</summary>
    public void ShowExtraWord(bool show) => extraWordCanvasObj.Active = show;

    /// <summary>Opens the list of bonus words.</summary>
    private void OpenList()
    {
        var parameters = ShowDisableWordGuide ? new DialogParams().putExtraInt(ExtraWordDialog.TooShortLengthKey, DisableWord) : null;
        DialogController.Instance?.ShowDialog(DialogType.ExtraWord, parameters);
    }

    private void AddWord(string word)
    {
        // Shorter words come first.
        var index = foundWords.FindIndex(other => other.Length > word.Length);
        if (index < 0) index = foundWords.Count;
        foundWords.Insert(index, word);
        if (ShouldSaveWords)
        {
            Data.PlayerData.SetExtraWords(StorageKey, foundWords);
            Data.ScoreData.ExtraWord(word);
            LevelMaster.Instance?.gamePtr.Parts.ScorePanel?.OnPlayerScoreChanged();
        }
        if (LevelMaster.Instance is { } master) master.gamePtr.bonusWordCount++;
    }

    /// <summary>
    /// Shows the counter when the player finds their first bonus word, then starts a tutorial about it. If the level ends first, the tutorial waits for
    /// the next bonus word.
    /// </summary>
    private void IntroduceCounter()
    {
        if (Data.PlayerData.Unlocked_ExtraWord || !PlayMode.Current.PaysBonusWords) return;
        ShowExtraWord(true);
        if (LevelMaster.Instance is not { userGuide: { } tutorials } master) return;
        master.gamePtr.Parts.Wheel.RunWhenIdle(BonusWordCounter.FlightDuration + 0.4f, () => ExplainCounter(tutorials));
    }

    private static void ExplainCounter(UserGuid tutorials)
    {
        if (Data.PlayerData.Unlocked_ExtraWord) return;
        Data.PlayerData.Unlocked_ExtraWord = true;
        tutorials.InitUserGuide(UserGuid.GuideType.Bonus);
    }
}

/// <summary>The result of swiping a word that is in the dictionary but not on the board.</summary>
public enum BonusWordResult { New, AlreadyFound, TooShort }
