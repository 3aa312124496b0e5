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
    private int? maxTooShortLength;

    /// <summary>The bonus words found in this level, shorter ones first.</summary>
    public IReadOnlyList<string> ExtraWords => foundWords;

    /// <summary>Whether a level has begun since the scene was opened.</summary>
    public bool Inited { get; private set; }

    /// <summary>Whether the level was the newest one of its mode when it began. Winning the level doesn't change this.</summary>
    public bool IsLastLevel { get; private set; }

    private bool ShouldSaveWords => IsLastLevel && PlayMode.Current.KeepsBonusWords;

    /// <summary>The number of bonus words in this level. If an update has replaced the board, this includes words found on the old one.</summary>
    public int BonusWordCount => foundWords.Count + (PlayMode.Current.HasClassicLevels ? Data.PlayerData.ExtraProgress : 0);

    /// <summary>The number of coins that the player gets for bonus words when the level is won.</summary>
    public int BonusRewardCount => Inited && IsLastLevel ? BonusWordCount : 0;

    /// <summary>Words up to this length don't count as bonus words, because all words on the board are longer.</summary>
    public int DisableWord => MaxTooShortLength;

    /// <summary>Whether to explain that short words don't count. Words of two letters need no explanation.</summary>
    public bool ShowDisableWordGuide => MaxTooShortLength > 2;

    private int MaxTooShortLength => maxTooShortLength ??= LevelMaster.Instance.gamePtr.wordList.Min(static word => word.Answer.Length) - 1;

    /// <summary>The key under which the bonus words of the current mode are stored.</summary>
    public static string StorageKey => StorageKeyPerStage.Value ??= PrefKeys.Extra_prefix + PlayMode.Current.PrefKeySuffix;

    private string TooShortText => MaxTooShortLength switch
    {
        5 => LanguageManager.Get("Prohibit_Five_Des"),
        4 => LanguageManager.Get("Prohibit_Four_Des"),
        3 => LanguageManager.Get("Prohibit_Three_Des"),
        _ => "",
    };

    /// <summary>Called at the start of each level. On the newest level, this loads the saved bonus words.</summary>
    public void Init()
    {
        StorageKeyPerStage.Value = null;
        maxTooShortLength = null;
        IsLastLevel = PlayMode.Current.IsNewestLevel;
        foundWords = LoadSavedWords();
        Inited = true;
        ResetCounter();
    }

    /// <summary>Adds a word to the bonus words, or shows the player why it doesn't count.</summary>
    public BonusWordResult CheckIfWordHasFind(string word)
    {
        if (foundWords.Contains(word))
        {
            BonusToast.ToastAni("", BonusToast.Kind.RepeatWord, 0);
            return BonusWordResult.AlreadyFound;
        }
        if (word.Length <= MaxTooShortLength)
        {
            BonusToast.ToastAni(TooShortText, BonusToast.Kind.LengThProhidden, MaxTooShortLength);
            return BonusWordResult.TooShort;
        }
        AddWord(word);
        IntroduceCounter();
        FlyToCounter();
        return BonusWordResult.New;
    }

    /// <summary>Deletes the saved bonus words after the win. They stay in <see cref="ExtraWords"/>, so that the player can still look them up.</summary>
    public void ClearExtraWords()
    {
        if (!IsLastLevel) return;
        Data.PlayerData.SetExtraWords(StorageKey, null);
        if (PlayMode.Current.HasClassicLevels && Data.PlayerData.ExtraProgress > 0) Data.PlayerData.ExtraProgress = 0;
    }

    /// <summary>Opens the list of bonus words.</summary>
    public void ShowExtrawordDialog()
    {
        var parameters = ShowDisableWordGuide ? new DialogParams().putExtraInt(ExtraWordDialog.TooShortLengthKey, MaxTooShortLength) : null;
        DialogController.Instance?.ShowDialog(DialogType.ExtraWord, parameters);
    }

    private List<string> LoadSavedWords()
    {
        var savedWords = ShouldSaveWords ? Data.PlayerData.GetExtraWords(StorageKey) : null;
        return savedWords ?? [];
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
        if (LevelMaster.Instance is not { userGuide: { } lessons } master) return;
        master.gamePtr.Parts.Wheel.RunWhenIdle(FlightDuration + 0.4f, () =>
        {
            if (Data.PlayerData.Unlocked_ExtraWord) return;
            Data.PlayerData.Unlocked_ExtraWord = true;
            lessons.InitUserGuide(UserGuid.GuideType.Bonus);
        });
    }
}

/// <summary>The result of swiping a word that is in the dictionary but not on the board.</summary>
public enum BonusWordResult { New, AlreadyFound, TooShort }
